using Rondeva.Engine;
using Rondeva.Modes;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Classic.Tournament;

public static class TournamentScene
{
    public static void Build(Scene scene, Setup setup)
    {
        var race = new TournamentCommand(setup);
        RaceScreen.BuildChase(scene, race, new Book { Children = { PlayOff(race) } });
    }

    /// <summary>Between two stages: who is left, and who meets in the next race.</summary>
    static Group PlayOff(TournamentCommand race) => new Group("PlayOffUI")
    {
        Fold = 545,
        Children =
        {
            Rolling.Backdrop(() => race.Setup.Theme),
            new Rays { At = new(0, 830), Colour = Look.Emerald.Fade(0.7f) },
            new Label("playoffText", race.IsWatched ? "THE CUP GOES ON" : "YOU ADVANCED") { At = new(0, 1190), Height = Look.Title, OnGround = true },
            Heat(race),
            new Panel
            {
                At = new(0, -145), Size = new(Kit.Width, 1350), Corner = 72,
                Children = { new Bracket(() => race.Cup.Tree, race.Cup.Racer) { Size = new(1230, 1240) } },
            },
            new Button("NextStageButton", "Next stage", "icon_next")
            {
                At = new(0, -945), Size = EndPanel.FirstWay, Colour = Look.Emerald, Pressed = { race.NextStageClick },
            },
            new Button("PlayOffMenu", "Menu", "icon_home")
            {
                IsWayOut = true, At = new(0, -1130), Size = EndPanel.Way, Pressed = { () => race.Controls.MenuClick() },
            },
        },
    }.Follows(it => it.Shown = race.Controls.View == View.Info);

    /// <summary>The next race, with names.</summary>
    static Panel Heat(TournamentCommand race)
    {
        var heat = new Panel { At = new(0, 830), Size = new(Kit.Width, 540), Corner = 72, Colour = Look.Emerald.Darker(0.3f) };
        heat.Children.Add(new Label("StageText") { At = new(0, 206), Height = Look.Heading }.Follows(it => it.Text = race.Cup.Stage));
        for (var i = 0; i < Cup.Heat; i++)
        {
            var (seat, x) = (i, (i - (Cup.Heat - 1) / 2f) * 318);
            heat.Children.Add(new Marble { At = new(x, 5), Size = new(264) }.Follows(it =>
            {
                var racer = race.Cup.OwnHeat[seat];
                it.Wear(racer);
                it.Ring = racer.Number == race.Cup.Tree.Own ? Look.Gold : null;
            }));
            heat.Children.Add(new Label { At = new(x, -188), Height = Look.Small, Width = 300, Wraps = true }
                .Follows(it => it.Text = race.Cup.OwnHeat[seat].Name));
        }
        return heat;
    }
}
