using System.Numerics;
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
    static Group PlayOff(TournamentCommand race)
    {
        var rays = new Rays { Colour = Look.Emerald.Fade(0.7f) };
        var heat = Heat(race);
        var tree = new Panel { Corner = 72 };
        tree.Children.Add(new Bracket(() => race.Cup.Tree, race.Cup.Racer).Follows(it => it.Size = tree.Size - new Vector2(110)));
        var next = new Button("NextStageButton", "Next stage", "icon_next")
        {
            IsWayOut = true, Size = EndPanel.FirstWay, Colour = Look.Emerald, Pressed = { race.NextStageClick },
        };
        var menu = new Button("PlayOffMenu", "Menu", "icon_home") { Size = EndPanel.Way, Pressed = { () => race.Controls.MenuClick() } };
        return new Group("PlayOffUI")
        {
            Children =
            {
                Rolling.Backdrop(() => race.Setup.Theme),
                rays,
                new Label("playoffText", race.IsWatched ? "THE CUP GOES ON" : "YOU ADVANCED") { At = new(0, 1190), Height = Look.Title, OnGround = true },
                heat, tree, next, menu,
            },
        }.Follows(it => it.Shown = race.Controls.View == View.Info).Follows(it =>
        {
            const float gap = 30;
            if (Spread.On(it.Scene!) is { } open)
            {
                // The tree lies on its side, and has all that the next race leaves.
                var (left, wide) = (open.At.X - open.Size.X / 2, next.Size.X);
                heat.Size = new(wide, open.Size.Y - next.Size.Y - menu.Size.Y - 2 * gap);
                Columns.Under(open.Top, [heat, next, menu], gap, left + wide / 2);
                tree.Size = open.Size - new Vector2(wide + gap, 0);
                tree.At = open.At + new Vector2((wide + gap) / 2, 0);
            }
            else
            {
                (heat.Size, tree.Size) = (new(Kit.Width, 540), new(Kit.Width, 1350));
                Columns.Under(1100, [heat, tree, next, menu], gap);
            }
            rays.At = heat.At;
        });
    }

    /// <summary>The next race, with names.</summary>
    static Panel Heat(TournamentCommand race)
    {
        var heat = new Panel { Corner = 72, Colour = Look.Emerald.Darker(0.3f) };
        heat.Children.Add(new Label("StageText") { Height = Look.Heading }.Follows(it => (it.Text, it.At) = (race.Cup.Stage, new(0, heat.Size.Y / 2 - 64))));
        for (var i = 0; i < Cup.Heat; i++)
        {
            var seat = i;
            var name = new Label { Height = Look.Small, Width = 300, Wraps = true };
            heat.Children.Add(new Marble().Follows(it =>
            {
                var columns = heat.Size.X < heat.Size.Y * 1.5f ? 2 : Cup.Heat;
                var cell = new Area(new(0, -50), heat.Size - new Vector2(40, 100)).Cells(Cup.Heat, columns, 0).ElementAt(seat);
                it.Size = new(Math.Min(cell.Size.X - 54, cell.Size.Y - 140));
                it.At = cell.At + new Vector2(0, 55);
                name.At = it.At - new Vector2(0, it.Size.Y / 2 + 61);
                var racer = race.Cup.OwnHeat[seat];
                it.Wear(racer);
                it.Ring = racer.Number == race.Cup.Tree.Own ? Look.Gold : null;
                name.Text = racer.Name;
            }));
            heat.Children.Add(name);
        }
        return heat;
    }
}
