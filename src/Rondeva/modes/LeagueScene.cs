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
        var driver = new LeagueCommand(setup);
        RaceScreen.Build(scene, driver, Standings(driver));
    }

    static Group Standings(LeagueCommand driver)
    {
        var marbles = driver.Setup.Marbles;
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
                    .Follows(it => it.Text = driver.IsLastRound ? "FINAL STANDINGS" : "CURRENT STANDINGS"),
                new Label { At = new(0, height / 2 - 196), Height = Look.Small, Colour = Look.SoftText }.Follows(it => it.Text = $"Round {driver.Round} of {driver.Setup.Rule}"),
                new Button("NextStageButton", "Next round", "icon_next") { At = new(0, 150 - height / 2), Size = new(760, 176), Colour = Look.Emerald, Pressed = { driver.NextStageClick } }
                    .Follows(it => it.Shown = !driver.IsLastRound),
                new Button("BackButton", "Back", "icon_back") { IsWayOut = true, At = new(0, 150 - height / 2), Size = new(760, 150), Pressed = { driver.BackClick } }
                    .Follows(it => it.Shown = driver.IsLastRound),
            },
        };
        var columns = marbles > Rows ? 2 : 1;
        for (var row = 0; row < marbles; row++)
        {
            var plate = Row(driver, row, (Width / columns - 16) / large);
            (plate.Scale, plate.At) = (new(large), new((row / Rows - (columns - 1) / 2f) * (Width / columns), height / 2 - 234 - (row % Rows + 0.5f) * RowHeight * large));
            page.Children.Add(plate);
        }
        return page.Follows(it => it.Shown = driver.Controls.View == View.Info);
    }

    static Panel Row(LeagueCommand driver, int row, float wide)
    {
        var edge = wide / 2;
        var medal = new Image { At = new(55 - edge, 0), Size = new(96) };
        var place = new Label { At = new(55 - edge, 0), Colour = Look.SoftText };
        var marble = new Marble("marblesObjectList") { At = new(150 - edge, 0), Size = new(88) };
        // A long name takes two lines.
        var name = new Label { At = new(210 - edge, 0), Width = wide - 320, Height = wide > Width / 2 ? Look.Body : 40, Wraps = true, Align = Align.Left };
        var score = new Label("marbleScoreList") { At = new(edge - 35, 0), Align = Align.Right };
        return new Panel { Size = new(wide, RowHeight - 12), Corner = 36, HasShadow = false, TakesPointer = false, Children = { medal, place, marble, name, score } }.Follows(it =>
        {
            if (row >= driver.Standings.Count)
                return;
            var (shown, racer, points) = driver.Standings[row];
            // Rows that aren't sorted only tell who leads.
            place.Text = driver.Setup.IsClassic && shown > 1 ? "" : $"{shown}";
            medal.Picture = place.Text == "" ? null : Badge.For(shown);
            place.Cover = medal.Picture is null ? 1 : 0;
            marble.Wear(racer);
            (name.Text, score.Text, score.Colour) = (racer.Name, $"{points}", shown == 1 ? Look.Gold : Look.Text);
            it.Mark(!driver.IsWatched && racer.Number == driver.Mode.Steered, Look.Field);
        });
    }
}
