using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Classic.Tournament;

public static class TournamentScene
{
    const float Top = 860, Bottom = -780;

    public static void Build(Scene scene, Setup setup)
    {
        var driver = new TournamentCommand(setup);
        RaceScreen.Build(scene, driver, PlayOff(driver));
    }

    /// <summary>Between two stages: who is left, and whom the player meets next.</summary>
    static Group PlayOff(TournamentCommand driver)
    {
        IReadOnlyList<Racer> drawn = [];
        var heats = new Group("Bracket").Follows(it =>
        {
            if (drawn == driver.Cup.Places)
                return;
            drawn = driver.Cup.Places;
            it.Children.Clear();
            it.Children.AddRange(Heats(driver));
        });
        return new Group("PlayOffUI")
        {
            Children =
            {
                new Shade { Colour = driver.Setup.Theme.Ground },
                new Ground(() => driver.Setup.Theme),
                new Label("playoffText", "YOU ADVANCED") { At = new(0, 1130), Height = Look.Title, OnGround = true },
                new Label("StageText") { At = new(0, 1000), Height = Look.Heading, OnGround = true }.Follows(it => it.Text = driver.Cup.Stage),
                heats,
                new Button("NextStageButton", "Next stage", "icon_next") { At = new(0, -930), Size = EndPanel.FirstWay, Colour = Look.Emerald, Pressed = { driver.NextStageClick } },
                new Button("PlayOffMenu", "Menu", "icon_home") { At = new(0, -1110), Size = EndPanel.Way, Pressed = { () => driver.Controls.MenuClick() } },
            },
        }.Follows(it => it.Shown = driver.Controls.View == View.Info);
    }

    static IEnumerable<Control> Heats(TournamentCommand driver)
    {
        var heats = driver.Cup.Places.Chunk(Cup.Heat).ToArray();
        var columns = heats.Length > 2 ? 2 : 1;
        var rows = heats.Length / columns;
        var cell = new Vector2(Pieces.Width / columns, (Top - Bottom) / Math.Max(2, rows));
        for (var place = 0; place < heats.Length; place++)
            yield return Heat(heats[place], driver.Mode.Steered, cell - new Vector2(28), new(
                (place % columns - (columns - 1) / 2f) * cell.X, (Top + Bottom) / 2 + ((rows - 1) / 2f - place / columns) * cell.Y));
    }

    /// <summary>The player's heat stands out, and in it the player.</summary>
    static Panel Heat(Racer[] heat, int own, Vector2 size, Vector2 at)
    {
        var isOwn = heat.Any(racer => racer.Number == own);
        var panel = new Panel { At = at, Size = size, Colour = isOwn ? Look.Emerald.Darker(0.45f) : null, TakesPointer = false };
        foreach (var (racer, (middle, cell)) in heat.Zip(Crowd.Places(heat.Length, size.Y / 2 - 20, 20 - size.Y / 2, 0, size.X - 40)))
            panel.Children.Add(new Marble { At = middle, Size = new(cell * 0.82f), Ring = racer.Number == own ? Look.Gold : null }.Wearing(racer));
        return panel;
    }
}
