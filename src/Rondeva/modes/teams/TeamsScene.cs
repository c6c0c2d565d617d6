using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Modes;

public static class TeamsScene
{
    public static void Build(Scene scene, Setup setup)
    {
        var race = new TeamsCommand(setup);
        // A pause lies over it.
        scene.Canvas.Children.Add(new Book { Children = { Roster(race) } });
        RaceScreen.Build(scene, race, setup.IsClassic ? new TeamBoxes(race).Build() : Scores(race));
    }

    static Group Scores(TeamsCommand race)
    {
        var scores = new ScoreBar(from team in Enumerable.Range(1, race.Setup.Teams)
                                  select new Scorer("ScoreText" + team, () => race.ThroughOf(team))
                                  {
                                      Title = race.Setup.NameOf(team).Full, Colour = () => TeamColours.Of(team), IsOwn = team == 1 && !race.IsWatched,
                                      IsIn = () => race.Field.Any(racer => racer.Team == team),
                                  });
        return new Group("ScoreUI") { Parts = { scores } }.Follows(it => it.Shown = race.Controls.View is View.Race or View.Finish);
    }

    /// <summary>The page between the stages, where the player takes a marble into the next one.</summary>
    static Group Roster(TeamsCommand race) => new Group("InfoUI")
    {
        Children =
        {
            Rolling.Backdrop(() => race.Setup.Theme),
            Kit.InCorner("RosterPause", "icon_pause", () => race.Controls.PauseClick(), isWayOut: true).Follows(it => it.Shown = !race.IsOver),
            Kit.InCorner("BackButton", "icon_back", race.BackClick, isWayOut: true).Follows(it => it.Shown = race.IsOver),
            new Label("YourTeamText", race.Setup.NameOf(1).Full) { At = new(0, 1180), Height = Look.Title, Width = 980, OnGround = true }
                .Follows(it => it.Shown = race.CanPick),
            new Label("", "Teams") { At = new(0, 1180), Height = Look.Title, OnGround = true }.Follows(it => it.Shown = !race.CanPick),
            new Label("SelectText") { At = new(0, 1050), Width = Kit.Width, OnGround = true }.Follows(it =>
            {
                it.Text = race.IsFirstRace ? "They start side by side. Press your lucky number!"
                    : $"{race.ThroughOf(1)} {(race.ThroughOf(1) == 1 ? "is" : "are")} through. Press the one to steer!";
                it.Shown = race.CanPick;
            }),
            new TeamsRoster(race).Build(),
            new Button("SelectButton", icon: "icon_next")
            {
                At = new(0, -1120), Size = new(640, 176), Colour = Look.Emerald, Pressed = { race.SelectMarbleClick },
            }.WhenOpen(open => new(Spread.Pitch, open.Bottom + 88))
                .Follows(it => (it.Text, it.Shown) = (race.IsFirstRace ? "FIRST STAGE" : "NEXT STAGE", race.IsWatched && !race.IsOver)),
        },
    }.Follows(it => it.Shown = race.Controls is { View: View.Info } or { View: View.Pause, Paused: View.Info });
}
