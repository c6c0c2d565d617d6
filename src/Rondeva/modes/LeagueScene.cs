using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Modes;

public static class LeagueScene
{
    const int Rows = 16;
    const float RowHeight = 118, Highest = 190;
    const float Width = 1272;

    public static void Build(Scene scene, Setup setup)
    {
        var race = new LeagueCommand(setup);
        RaceScreen.BuildChase(scene, race, Standings(race));
    }

    static Group Standings(LeagueCommand race)
    {
        var marbles = race.Setup.Marbles;
        // Fewer marbles are seen larger.
        var large = Math.Min(Highest, Rows * RowHeight / Math.Min(marbles, Rows)) / RowHeight;
        var height = Math.Min(marbles, Rows) * RowHeight * large + 540;
        var page = new Group("InfoUI")
        {
            Children =
            {
                new Shade(),
                new Panel("StandingsCard") { Size = new(1340, height), Corner = 72 },
                new Label("standingsText") { At = new(0, height / 2 - 108), Height = Look.Title, Width = 1200 }
                    .Follows(it => it.Text = race.IsLastRound ? "FINAL STANDINGS" : "CURRENT STANDINGS"),
                new Label { At = new(0, height / 2 - 196), Height = Look.Small, Colour = Look.SoftText }.Follows(it => it.Text = race.Progress),
                new Button("NextStageButton", $"Next {race.Mode.Stage}", "icon_next")
                {
                    IsWayOut = true, At = new(0, 150 - height / 2), Size = new(760, 176), Colour = Look.Emerald, Pressed = { race.NextStageClick },
                }.Follows(it => it.Shown = !race.IsLastRound),
                new Button("BackButton", "Back", "icon_back")
                {
                    IsWayOut = true, At = new(0, 150 - height / 2), Size = new(760, 150), Pressed = { race.BackClick },
                }.Follows(it => it.Shown = race.IsLastRound),
            },
        };
        var columns = marbles > Rows ? 2 : 1;
        for (var row = 0; row < marbles; row++)
        {
            var plate = Row(race, row, (Width / columns - 16) / large);
            (plate.Scale, plate.At) = (new(large), new((row / Rows - (columns - 1) / 2f) * (Width / columns),
                height / 2 - 234 - (row % Rows + 0.5f) * RowHeight * large));
            page.Children.Add(plate);
        }
        return page.Follows(it => it.Shown = race.Controls.View == View.Info);
    }

    static Panel Row(LeagueCommand race, int row, float wide)
    {
        var edge = wide / 2;
        var medal = new Image { At = new(55 - edge, 0), Size = new(96) };
        var place = new Label { At = new(55 - edge, 0), Colour = Look.SoftText };
        var marble = new Marble("marblesObjectList") { At = new(150 - edge, 0), Size = new(88) };
        // A long name takes two lines.
        var name = new Label { At = new(210 - edge, 0), Width = wide - 320, Height = wide > Width / 2 ? Look.Body : 40, Wraps = true, Align = Align.Left };
        var score = new Label("marbleScoreList") { At = new(edge - 35, 0), Align = Align.Right };
        return new Panel
        {
            Size = new(wide, RowHeight - 12), Corner = 36, HasShadow = false, TakesPointer = false, Children = { medal, place, marble, name, score },
        }.Follows(it =>
        {
            if (row >= race.Standings.Count)
                return;
            var (shown, racer, points) = race.Standings[row];
            place.Text = $"{shown}";
            medal.Picture = Badge.For(shown);
            place.Cover = medal.Picture is null ? 1 : 0;
            marble.Wear(racer);
            it.Mark(race.IsOwn(racer), Look.Field);
            // Where rows keep their order, the leaders' are gold from end to end.
            if (shown == 1 && race.Setup.IsClassic)
                it.Colour = Look.Gold;
            (name.Text, name.Colour) = (racer.Name, Look.TextOn(it.Colour ?? Look.Field));
            (score.Text, score.Colour) = ($"{points}", shown == 1 && !race.Setup.IsClassic ? Look.Gold : name.Colour);
        });
    }
}
