using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Modes;

public static class LeagueScene
{
    const float RowHeight = 118, Highest = 190;

    /// <summary>Height of what stands above and below the rows, on the card and around it.</summary>
    const float Head = 234, Foot = 306, Around = 132;

    public static void Build(Scene scene, Setup setup)
    {
        var race = new LeagueCommand(setup);
        RaceScreen.BuildChase(scene, race, Standings(race));
    }

    static Group Standings(LeagueCommand race)
    {
        var card = new Panel("StandingsCard") { Corner = 72 };
        var head = new Group
        {
            Children =
            {
                new Label("standingsText") { At = new(0, -108), Height = Look.Title, Width = 1200 }
                    .Follows(it => it.Text = race.IsLastRound ? "FINAL STANDINGS" : "CURRENT STANDINGS"),
                new Label { At = new(0, -196), Height = Look.Small, Colour = Look.SoftText }.Follows(it => it.Text = race.Progress),
            },
        };
        var foot = new Group
        {
            Children =
            {
                new Button("NextStageButton", $"Next {race.Mode.RaceWord}", "icon_next")
                {
                    IsWayOut = true, At = new(0, 150), Size = new(760, 176), Colour = Look.Emerald, Pressed = { race.NextStageClick },
                }.Follows(it => it.Shown = !race.IsLastRound),
                new Button("BackButton", "Back", "icon_back") { IsWayOut = true, At = new(0, 150), Size = new(760, 150), Pressed = { race.BackClick } }
                    .Follows(it => it.Shown = race.IsLastRound),
            },
        };
        var rows = new Group().Fills(it => it.Scene!.CanvasSize, it =>
        {
            card.Size = Fill(it, race, it.Scene!);
            (head.At, foot.At) = (new(0, card.Size.Y / 2), new(0, -card.Size.Y / 2));
        });
        return new Group("InfoUI") { Children = { new Shade(), card, head, foot, rows } }.Follows(it => it.Shown = race.Controls.View == View.Info);
    }

    /// <summary>In a wide window there are more columns. Fewer marbles are seen larger. Tells how large a card they need.</summary>
    static Vector2 Fill(Group page, LeagueCommand race, Scene scene)
    {
        var (marbles, inColumn, most) = (race.Setup.Marbles, scene.HasTwoPages ? 8 : 16, scene.HasTwoPages ? 3 : 2);
        var columns = Math.Clamp((marbles + inColumn - 1) / inColumn, 1, most);
        var rows = (marbles + columns - 1) / columns;
        var height = Math.Min(Highest, (scene.CanvasSize.Y - Around - Head - Foot) / rows);
        var (large, wide) = (height / RowHeight, scene.HasTwoPages && columns > 1 ? 900 : 1272f / columns);
        for (var row = 0; row < marbles; row++)
        {
            var plate = Row(race, row, (wide - 16) / large);
            (plate.Scale, plate.At) = (new(large), new((row / rows - (columns - 1) / 2f) * wide, (rows * height + Foot - Head) / 2 - (row % rows + 0.5f) * height));
            page.Children.Add(plate);
        }
        return new(columns * wide + 68, Head + rows * height + Foot);
    }

    static Panel Row(LeagueCommand race, int row, float wide)
    {
        // Where rows keep their order, places in front of them would look out of order: only medals tell them, beside the points.
        var (edge, isOrdered) = (wide / 2, !race.Setup.IsClassic);
        var first = (isOrdered ? 150 : 64) - edge;
        var medal = new Image { At = new(isOrdered ? 55 - edge : edge - 185, 0), Size = new(96) };
        var place = new Label { At = medal.At, Colour = Look.SoftText };
        var marble = new Marble("marblesObjectList") { At = new(first, 0), Size = new(88) };
        // A long name takes two lines.
        var name = new Label { At = new(first + 60, 0), Width = wide - 320, Height = wide > 640 ? Look.Body : 40, Wraps = true, Align = Align.Left };
        var score = new Label("marbleScoreList") { At = new(edge - 35, 0), Align = Align.Right };
        return new Panel
        {
            Size = new(wide, RowHeight - 12), Corner = 36, HasShadow = false, TakesPointer = false, Children = { medal, place, marble, name, score },
        }.Follows(it =>
        {
            if (row >= race.Standings.Count)
                return;
            var (shown, racer, points) = race.Standings[row];
            medal.Picture = Badge.For(shown);
            place.Text = isOrdered && medal.Picture is null ? $"{shown}" : "";
            marble.Wear(racer);
            it.Mark(race.IsOwn(racer), Look.Field);
            // The leaders' rows are gold from end to end where they aren't the first.
            if (shown == 1 && !isOrdered)
                it.Colour = Look.Gold;
            (name.Text, name.Colour) = (racer.Name, Look.TextOn(it.Colour ?? Look.Field));
            (score.Text, score.Colour) = ($"{points}", shown == 1 && isOrdered ? Look.Gold : name.Colour);
        });
    }
}
