using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;

namespace Rondeva.Modes;

static class LeagueScene
{
    const int Rows = 16;
    const float RowHeight = 112;

    public static void Build(Scene scene)
    {
        var driver = new LeagueCommand();
        RaceScreen.Build(scene, driver, controls => [Standings(controls, driver)],
            RaceScreen.Info(driver, "Standings", "icon_ranking"));
    }

    static Group Standings(RaceControls controls, LeagueCommand driver)
    {
        int marbles = Mode.League.Marbles;
        var height = Math.Min(marbles, Rows) * RowHeight + 600;
        var page = new Group("InfoUI")
        {
            Children =
            {
                new Shade(),
                new Panel("StandingsCard") { Size = new(1340, height), Corner = 72 },
                new Label("standingsText") { At = new(0, height / 2 - 108), Height = Look.Title, Width = 1200 }
                    .Follows(it => it.Text = driver.IsLastRound ? "FINAL STANDINGS" : "CURRENT STANDINGS"),
                new Label { At = new(0, height / 2 - 196), Height = Look.Small, Colour = Look.SoftText }.Follows(it => it.Text = $"Round {driver.Round} of {Mode.League.Rule}"),
                new Button("NextStageButton", "Next round", "icon_next") { At = new(0, 150 - height / 2), Size = new(760, 176), Colour = Look.Emerald, Pressed = { driver.NextStageClick } }
                    .Follows(it => it.Shown = !driver.IsLastRound),
                new Button("BackButton", "Back", "icon_back") { IsWayOut = true, At = new(0, 150 - height / 2), Size = new(760, 150), Pressed = { driver.BackClick } }
                    .Follows(it => it.Shown = driver.IsLastRound),
            },
        };
        for (var place = 0; place < marbles; place++)
            page.Children.Add(Row(driver, place, new(marbles > Rows ? (place / Rows * 2 - 1) * 310 : 0, height / 2 - 290 - place % Rows * RowHeight)));
        return page.Follows(it => it.Shown = controls.View == View.Info);
    }

    static Panel Row(LeagueCommand driver, int place, Vector2 at) => new Panel
    {
        At = at, Size = new(590, RowHeight - 12), Corner = 36, HasShadow = false, TakesPointer = false,
        Children =
        {
            new Label("", $"{place + 1}") { At = new(-235, 0), Colour = place == 0 ? Look.Gold : Look.SoftText },
            new Portrait("marblesObjectList") { At = new(-120, 0), Size = new(88) }.Follows(it => it.Wear(driver.Standings.ElementAtOrDefault(place).Marble)),
            new Label("marbleScoreList") { At = new(250, 0), Align = Align.Right }
                .Follows(it => it.Text = driver.Standings.ElementAtOrDefault(place).Score.ToString()),
        },
    }.Follows(it => it.Colour = !MainMenu.spectator && driver.Standings.ElementAtOrDefault(place).Marble?.Number == 1 ? Look.Emerald.Darker(0.35f) : Look.Field);
}
