using System.Numerics;
using Rondeva.Classic;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class TeamGames
{
    /// <summary>Two teams of two: 1 and 2 against 61 and 62.</summary>
    [Theory]
    [InlineData(2, new[] { 2, 1 }, "Congratulations!\nYour team\nTeam 1 won!", false, 0.0375f)]
    [InlineData(2, new[] { 61, 62 }, "Your team lost!", true, 0)]
    [InlineData(9, new[] { 62 }, "Your team lost!\nThe winner is\nTeam 2!", false, 0)]
    [InlineData(9, new[] { 2 }, "Congratulations!\nYour team\nTeam 1 won!", false, 0.0875f)]
    public void A_game_of_teams_ends_once_and_pays_once(int eliminations, int[] finishers, string text, bool mayWatchOn, float reward)
    {
        using var track = new Track(Mode.Teams, ("teamsTeams", 2), ("teamsMarbles", 2), ("teamsEliminations", eliminations));
        Press("TeamsID");

        Finish(finishers);
        Press("InfoButton");
        Press("BackButton");

        Assert.Equal(text, Text("winText"));
        Assert.Equal(mayWatchOn, IsSeen("ContinueWatchingButton"));
        Assert.Equal(reward > 0, IsSeen("RewardButton"));
        Clock.Scale = 1;
        Run(1);
        Assert.Equal(reward, Player.gemsCount, 5);
    }

    /// <summary>Two teams of three: 1 to 3 against 13 to 15, in a single race. Names that teams were given elsewhere don't count here.</summary>
    [Theory]
    [InlineData(0, 2, "Congratulations!\nYour team won!", "MenuAfterWin")]
    [InlineData(0, 14, "Your team lost", "MenuButton")]
    [InlineData(1, 14, "The winner is team 2", "MenuButton")]
    public void Classic_teams_go_by_their_numbers(int watched, int first, string text, string way)
    {
        using var track = new Track(Edition.Colors[Kind.Teams], ("spectatorColorsTeams", watched), ("teamscolorselimination", 5));
        TeamData.Rename(2, "Sharks");
        Scenes.Load("ColorsTeams");
        Run(0.1f);
        if (watched == 0)
            Press("TeamsID");

        Finish(first);

        Assert.Equal(text, Text("winText"));
        Assert.True(IsSeen(way));
    }

    [Theory]
    [InlineData(1, "The winner is\nTeam 2!")]
    [InlineData(0, "Your team lost!\nThe winner is\nTeam 2!")]
    public void Of_two_teams_that_come_in_together_the_first_has_won(int watched, string text)
    {
        using var track = new Track(Mode.Teams, ("spectatorTeams", watched), ("teamsTeams", 3), ("teamsMarbles", 2), ("teamsEliminations", 9));
        Press(watched == 1 ? "SelectButton" : "TeamsID");

        foreach (var team in new[] { 2, 3 })
            Running.Finish(Running.Runners.First(runner => runner.Racer.Team == team));
        Run(1);

        Assert.Equal(text, Text("winText"));
    }

    /// <summary>On the walls they are small.</summary>
    [Fact]
    public void In_a_wide_window_classic_teams_stand_beside_the_track_with_their_names()
    {
        using var track = new Track(Edition.Colors[Kind.Teams], ("teamscolorsnumber", 4), ("teamscolorsmarble", 12));
        Press("TeamsID");
        var (edge, top) = (-Scenes.Current.CanvasSize.X / 2, Scenes.Current.CanvasSize.Y / 2);

        Scenes.Current.Beside = 1600;
        Run(0.1f);

        Panel[] boxes = [.. Enumerable.Range(1, 4).Select(team => (Panel)Scenes.Find("Team" + team)!)];
        foreach (var (team, box) in boxes.Index())
        {
            Assert.Contains(box.Children.OfType<Label>(), label => label.Text == $"Team {team + 1}");
            Assert.True(box.At.X + box.Size.X / 2 < edge);
            Assert.InRange(box.At.Y, -top + box.Size.Y / 2, team == 0 ? top : boxes[team - 1].At.Y - (boxes[team - 1].Size.Y + box.Size.Y) / 2);
        }
    }

    /// <summary>Who swipes until the last moment of a race still does so when the marbles for the next one are shown.</summary>
    [Fact]
    public void A_swipe_over_the_marbles_chooses_none()
    {
        using var track = new Track(Mode.Teams, ("teamsTeams", 2), ("teamsMarbles", 2));
        var marble = ((Control)Scenes.Find("TeamsID")!).Position;
        Drag(marble - new Vector2(100, 0), marble + new Vector2(100, 0));
        Assert.Equal(View.Info, Running.Controls.View);
        Drag(marble, marble);
        Assert.Equal(View.Race, Running.Controls.View);
    }

    /// <summary>The page before it has other room at its sides.</summary>
    [Fact]
    public void A_stage_begins_with_everything_in_its_place()
    {
        Scenes.Window = new(1920, 1080);
        using var track = new Track(Mode.Teams);
        ((Control)Scenes.Find("TeamsID")!).Released(true);
        Run(0.02f);
        Scenes.Window = default;

        var mana = (Panel)Scenes.Find("ManaBarUI")!;
        Assert.True(mana.Position.X - mana.Size.X / 2 > Scenes.Current.OnCanvas(new(Walls.Inner, 0)).At.X);
        Assert.DoesNotContain(mana.Children.OfType<Label>(), hint => hint.Visible);
    }

    [Fact]
    public void Finishers_race_on_for_their_teams_until_one_has_won()
    {
        using var track = new Track(Mode.Teams, ("teamsTeams", 3), ("teamsMarbles", 2), ("teamsEliminations", 2));
        Press("TeamsID");

        // The player's marble stays behind, but its mate is through, and is the only one to choose.
        Finish(2, 122, 61, 121);
        Assert.False(IsSeen("BackButton"));
        Assert.Single(Scenes.Current.FindAll("TeamsID"));
        Press("TeamsID");
        Assert.Equal([2, 61, 121, 122], Scenes.Current.FindAll<MarbleScript>().Select(marble => marble.Number).Order());
        Assert.Same(Marble(2), Running.Steered!.Node);

        Finish(61, 122);
        Press("ContinueWatchingButton");
        Finish(122);

        Assert.Equal("The winner is\nTeam 3!", Text("winText"));
        Assert.Equal(0, Player.gemsCount);
    }
}
