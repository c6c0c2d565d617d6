using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Modes;

public static class TeamsScene
{
    public static void Build(Scene scene, Setup setup)
    {
        var driver = new TeamsCommand(setup);
        RaceScreen.Build(scene, driver, setup.IsClassic ? new Group("ScoreUI").Follows(new TeamBoxes(driver).Fill) : Scores(driver), Roster(driver));
    }

    static Group Scores(TeamsCommand driver)
    {
        var scores = new ScoreBar(from team in Enumerable.Range(1, driver.Setup.Teams)
                                  select new Scorer("ScoreText" + team, () => driver.ThroughOf(team)) { Colour = TeamColours.Of(team), IsOwn = team == 1 && !driver.IsWatched, IsIn = () => driver.Field.Any(racer => racer.Team == team) });
        return new Group("ScoreUI") { Parts = { scores } }.Follows(it => it.Shown = driver.Controls.View is View.Race or View.Finish);
    }

    /// <summary>The page between the stages, where the player takes a marble into the next one.</summary>
    static Group Roster(TeamsCommand driver) => new Group("InfoUI")
    {
        Children =
        {
            Rolling.Ground(() => driver.Setup.Theme),
            new Button("RosterPause", icon: "icon_pause") { IsWayOut = true, At = new(-600, 1180), Size = new(128), Pressed = { () => driver.Controls.PauseClick() } }.Follows(it => it.Shown = !driver.IsOver),
            new Button("BackButton", icon: "icon_back") { IsWayOut = true, At = new(-600, 1180), Size = new(128), Pressed = { driver.BackClick } }.Follows(it => it.Shown = driver.IsOver),
            new Label("YourTeamText", driver.Setup.NameOf(1).Full) { At = new(0, 1180), Height = Look.Title, Width = 980, OnGround = true }.Follows(it => it.Shown = driver.CanPick),
            new Label("", "Teams") { At = new(0, 1180), Height = Look.Title, OnGround = true }.Follows(it => it.Shown = !driver.CanPick),
            new Label("SelectText") { At = new(0, 1050), OnGround = true }.Follows(it =>
            {
                it.Text = driver.IsFirstRace ? "They start side by side. Who will you steer?" : $"{driver.ThroughOf(1)} {(driver.ThroughOf(1) == 1 ? "is" : "are")} through. Who will you steer?";
                it.Shown = driver.CanPick;
            }),
            new Group("Teams1MarblesList").Follows(new TeamsRoster(driver).Fill),
            new Button("SelectButton", icon: "icon_next") { At = new(0, -1120), Size = new(640, 176), Colour = Look.Emerald, Pressed = { driver.SelectMarbleClick } }.Follows(it =>
            {
                it.Text = driver.IsFirstRace ? "FIRST STAGE" : "NEXT STAGE";
                it.Shown = driver.IsWatched && !driver.IsOver;
            }),
        },
    }.Follows(it => it.Shown = driver.Controls.View == View.Info);
}
