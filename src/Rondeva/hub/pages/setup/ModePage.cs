using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;
using Group = Rondeva.Engine.Group;

namespace Rondeva.Hub.Pages;

/// <summary>Chooses the mode, and leads to everything that can be set for it.</summary>
static class ModePage
{
    /// <summary>Height of the carousel.</summary>
    const float Tiles = 850;

    public static Group Build(MainMenu menu)
    {
        var carousel = new Carousel(menu);
        return new("ModeUI")
        {
            Fold = 260, Parts = { carousel },
            Children =
            {
                new Group("Carousel") { At = new(0, Tiles), Children = { carousel.Tiles } },
                Kit.InCorner("HomeClick", "icon_home", menu.HomeClick, isWayOut: true),
                Arrow("ModePreviousClick", "icon_back", -646, carousel.ModePreviousClick),
                Arrow("ModeNextClick", "icon_next", 646, carousel.ModeNextClick),
                new Label("modeText") { At = new(0, 472), Height = Look.Heading, OnGround = true }.WhenOpen(_ => new(0, 404)).Follows(it => it.Text = menu.Mode.Title),
                new Panel
                {
                    At = new(0, 48), Size = new(1312, 400),
                    Children =
                    {
                        OwnMarble.New(menu, new(-430, 0), 320),
                        new Figures("infoText") { At = new(195, 0), Size = new(780, 350) }.Follows(it => it.Show(menu.Mode.Summary)),
                    },
                },
                Door("PropertiesClick", "Rules", "icon_sliders", -336, -264, menu.PropertiesClick),
                Door("MarblesClick", "Marbles", "icon_marble", 336, -264, menu.MarblesClick).Follows(it => it.Text = MarblesPage.TitleOf(menu.Mode)),
                Tracks(menu).Follows(it => it.Shown = !menu.Mode.IsTimed),
                new Label("MoreTracksText", $"{TrackLibrary.All.Count - 1} more tracks wait there")
                {
                    At = new(-336, -562), Height = Look.Small, OnGround = true,
                }.Follows(it => it.Shown = menu.Mode.Playlist is { } playlist && playlist.Tracks is [[1]]),
                new Label("LastLevelText") { At = new(0, -562), Height = Look.Small, Width = Kit.Width, OnGround = true }.Follows(it =>
                {
                    var after = menu.Mode.Rules.OfType<Ways>().FirstOrDefault(rule => rule.Name == Mode.AfterLast);
                    it.Shown = menu.Mode.Playlist?.Amount.Value > 1 && after is { Option.IsOn: false };
                    it.Text = $"{after?.Off.Meaning} Rules can change that.";
                }),
                Door("ThemeClick", "Theme", "icon_palette", 336, -450, menu.ThemeClick)
                    .Follows(it => (it.At, it.Size) = (new(menu.Mode.IsTimed ? 0 : 336, -450), new(menu.Mode.IsTimed ? Kit.Width : 640, 160))),
                new Group
                {
                    At = new(0, -690),
                    Children =
                    {
                        new Label("SpectatorText", "Only watch") { At = new(-142, 0), OnGround = true },
                        new Switch("SpectatorClick")
                        {
                            At = new(158, 0), Pressed = { menu.SpectatorClick },
                            Children = { Kit.Check("SpectatorCheck", new(44, 0), 56, Look.Emerald, () => menu.Mode.Spectator.IsOn) },
                        }.Follows(it => it.IsOn = menu.Mode.Spectator.IsOn),
                    },
                }.Follows(it => it.Shown = !menu.IsNation),
                Group().Follows(it => it.Shown = menu.IsNation),
                new Label { At = new(0, 316), Width = Kit.Width, OnGround = true }.WhenOpen(_ => new(0, 270)).Follows(it => it.Text = menu.Mode.Aim),
                new Button("RaceClick", "RACE", "icon_flag")
                {
                    At = new(0, -980), Size = new(920, 290), Colour = Look.Emerald, TextHeight = 140, Corner = 84, Pressed = { menu.RaceClick },
                }.Follows(it => (it.Text, it.Icon) = menu.Mode.IsTimed ? ("PLAY", "icon_play") : ("RACE", "icon_flag")),
            },
        };
    }

    /// <summary>The country that the player leads, among those that it meets first.</summary>
    static Group Group()
    {
        var group = new Group { At = new(0, -668) };
        group.Children.AddRange(Enumerable.Range(0, Nations.GroupSize).Select(position => new Marble
        {
            At = new((position - (Nations.GroupSize - 1) / 2f) * 240, 0), Size = new(176),
        }.Follows(it =>
        {
            var nation = (Nations.Own - 1) / Nations.GroupSize * Nations.GroupSize + position;
            it.Wear(Nations.All[nation]);
            it.Ring = nation == Nations.Own - 1 ? Look.Gold : null;
        })));
        return group;
    }

    /// <summary>Shows the one that comes first.</summary>
    static Button Tracks(MainMenu menu)
    {
        var door = Door("TracksButton", "Tracks", "icon_road", -336, -450, menu.TracksClick);
        door.Children.Add(new TrackButton("", null) { At = new(-226, 5), Size = new(112, 116) }.Follows(it => it.Track = menu.Mode.Playlist?[1, 1] ?? 0));
        return door;
    }

    static Button Arrow(string name, string icon, float x, Action pressed) =>
        new Button(name, icon: icon) { Turns = Math.Sign(x), At = new(x, Tiles), Size = new(112, 160), IsBare = true, Pressed = { pressed } }
            .Follows(it => it.TextColour = Look.TextOnGround);

    static Button Door(string name, string text, string icon, float x, float y, Action pressed) =>
        new(name, text, icon) { At = new(x, y), Size = new(640, 160), Pressed = { pressed } };
}
