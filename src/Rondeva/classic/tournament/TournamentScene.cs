using Rondeva.Engine;
using Rondeva.Modes;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Classic.Tournament;

public static class TournamentScene
{
    public static void Build(Scene scene, Setup setup)
    {
        var driver = new TournamentCommand(setup);
        RaceScreen.Build(scene, driver, PlayOff(driver));
    }

    /// <summary>Between two stages: who is left, and whom the player meets next.</summary>
    static Group PlayOff(TournamentCommand driver) => new Group("PlayOffUI")
    {
        Children =
        {
            new Shade { Colour = driver.Setup.Theme.Ground },
            new Ground(() => driver.Setup.Theme),
            new Label("playoffText", "YOU ADVANCED") { At = new(0, 1130), Height = Look.Title, OnGround = true },
            new Label("StageText") { At = new(0, 1000), Height = Look.Heading, OnGround = true }.Follows(it => it.Text = driver.Cup.Stage),
            new Bracket(() => driver.Cup.Stages, driver.Cup.Racer) { At = new(0, 50), Size = new(Pieces.Width, 1720) },
            new Button("NextStageButton", "Next stage", "icon_next") { At = new(0, -930), Size = EndPanel.FirstWay, Colour = Look.Emerald, Pressed = { driver.NextStageClick } },
            new Button("PlayOffMenu", "Menu", "icon_home") { At = new(0, -1110), Size = EndPanel.Way, Pressed = { () => driver.Controls.MenuClick() } },
        },
    }.Follows(it => it.Shown = driver.Controls.View == View.Info);
}
