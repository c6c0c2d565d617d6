using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Online;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>The door to all editions, and all that they share.</summary>
static class EditionsPage
{
    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicEditions")
        {
            Children =
            {
                Pieces.Header("Classic", "ClassicBack", menu.Back),
                new GoldRing { At = new(0, -292), Size = new(640) },
            },
        };
        page.Children.AddRange(Edition.All.Select((edition, place) => Card(menu, edition, place)));
        Button[] doors =
        [
            Door("ClassicTracks", "Tracks", "icon_road", () => menu.Go(ClassicPage.Tracks)),
            Door("ClassicTheme", "Theme", "icon_palette", menu.Hub.ThemeClick),
            Door("ClassicOnline", "Online", "icon_globe", () => Invite(menu.Hub)),
            Door("Leaderboard", "Best scores", "icon_ranking", () => menu.Go(ClassicPage.Scores)),
            Door("ToggleClick", "", "icon_trail", Player.isTrail.Flip).Follows(it => it.Text = Player.isTrail.IsOn ? "TRAIL ON" : "TRAIL OFF"),
        ];
        const int inRow = 2;
        foreach (var (place, door) in doors.Index())
            door.At = new((place % inRow - (Math.Min(inRow, doors.Length - place / inRow * inRow) - 1) / 2f) * 672, -720 - place / inRow * 182);
        page.Children.AddRange(doors);
        return page;
    }

    /// <summary>The same lobby, for rooms that race on the classic levels.</summary>
    static void Invite(MainMenu hub)
    {
        Launcher.IsClassic = true;
        hub.Enter(OnlineScene.Annex);
    }

    static Button Door(string name, string text, string icon, Action pressed) => new(name, text, icon) { Size = new(640, 150), Pressed = { pressed } };

    /// <summary>The cards share the width.</summary>
    static Panel Card(ClassicMenu menu, Edition edition, int place)
    {
        var pitch = (Pieces.Width + Look.Gap) / Edition.All.Length;
        var wide = pitch - Look.Gap;
        return new()
        {
            At = new((place - (Edition.All.Length - 1) / 2f) * pitch, 560), Size = new(wide, 980),
            Children =
            {
                new Marble("Dress" + edition.Name, () => menu.Enter(edition)) { At = new(0, 120), Size = new(Math.Min(540, wide * 0.86f)), IsAlive = true }.Follows(it => it.Wear(edition.Own)),
                new Button(edition.Name, edition.Name) { At = new(0, -350), Size = new(wide - 80, 190), Colour = Look.Emerald, Pressed = { () => menu.Enter(edition) } },
            },
        };
    }
}
