using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Hub.Pages;
using Rondeva.Race;

namespace Rondeva.Modes;

static class TeamsScene
{
    public static void Build(Scene scene)
    {
        var driver = new TeamsCommand();
        RaceScreen.Build(scene, driver, controls => [Standing(controls, driver), Roster(controls, driver)],
            RaceScreen.ContinueWatching(driver), RaceScreen.Info(driver, "Teams", "icon_users", "InfoClick"));
    }

    /// <summary>Who leads, beside the track.</summary>
    static Group Standing(RaceControls controls, TeamsCommand driver) => new Group("ScoreUI")
    {
        Parts = { new TeamsStanding(driver) },
    }.Follows(it => it.Shown = controls.View is View.Race or View.Finish);

    /// <summary>The page between the stages, where the player takes a marble into the next one.</summary>
    static Group Roster(RaceControls controls, TeamsCommand driver) => new Group("InfoUI")
    {
        Children =
        {
            new Shade { Colour = Theme.Current.Ground },
            new Ground(),
            new Button("MenuClick", icon: "icon_home") { IsWayOut = true, At = new(-600, 1180), Size = new(128), Pressed = { controls.MenuClick } }.Follows(it => it.Shown = !driver.IsOver),
            new Button("BackButton", icon: "icon_back") { IsWayOut = true, At = new(-600, 1180), Size = new(128), Pressed = { driver.BackClick } }.Follows(it => it.Shown = driver.IsOver),
            new Label("YourTeamText", TeamData.NameOf(1)) { At = new(0, 1180), Height = Look.Title, Width = 980, OnGround = true }.Follows(it => it.Shown = driver.CanPick),
            new Label("", "Teams") { At = new(0, 1180), Height = Look.Title, OnGround = true }.Follows(it => it.Shown = !driver.CanPick),
            new Label("SelectText") { At = new(0, 1050), OnGround = true }.Follows(it =>
            {
                it.Text = driver.IsFirstRace ? "Who will you steer?" : $"{driver.Through(1)} {(driver.Through(1) == 1 ? "is" : "are")} through. Who will you steer?";
                it.Shown = driver.CanPick;
            }),
            new Group("Teams1MarblesList").Follows(new TeamsRoster(driver).Fill),
            new Button("SelectButton", icon: "icon_next") { At = new(0, -1120), Size = new(640, 176), Colour = Look.Emerald, Pressed = { driver.SelectMarbleClick } }.Follows(it =>
            {
                it.Text = driver.IsFirstRace ? "FIRST STAGE" : "NEXT STAGE";
                it.Shown = MainMenu.spectator && !driver.IsOver;
            }),
        },
    }.Follows(it => it.Shown = controls.View == View.Info);
}
