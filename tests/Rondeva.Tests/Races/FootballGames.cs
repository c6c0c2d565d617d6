using Rondeva.Engine;
using Rondeva.Race;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class FootballGames
{
    const float LongestDelay = 3.2f;

    /// <summary>Two goals fall at the left end: one before half time and one after it, or both in one long period.</summary>
    [Theory]
    [InlineData(2, 1, "YOU    0 - 2    ENM")]
    [InlineData(1, 1, "ENM    0 - 2    YOU")]
    [InlineData(2, 2, "YOU    1 - 1    ENM")]
    [InlineData(1, 2, "ENM    1 - 1    YOU")]
    public void A_goal_counts_for_those_who_attack_that_end_also_after_half_time(int homeAway, int halves, string score)
    {
        using var pitch = new Track(Mode.Football, ("footballDuration", 1), ("footballHomeAway", homeAway), ("footballTwoTimes", halves));

        Score(-1);
        RunFrozen(7.1f + LongestDelay);
        Score(-1);

        Assert.Equal(score, Text("TextScore"));
    }

    /// <summary>Nobody who presses escape a moment too late wants to give the match up.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_draw_goes_on_to_one_more_goal_and_a_win_is_paid_once(bool withEscape)
    {
        using var pitch = new Track(Mode.Football, ("footballDuration", 1), ("footballMarbles", 4));
        RunFrozen(15 + LongestDelay);
        Assert.Equal("Draw. Go to extra time", Text("winText"));

        if (withEscape)
            Keys.Type(Keys.Escape);
        else
            Press("NextStageButton");
        Run(0.1f);
        RunFrozen(20);
        Assert.False(IsSeen("FinishUI"));
        Score(1);
        Run(1);

        Assert.Equal("Your Team won!", Text("winText"));
        Assert.False(IsSeen("RaceUI") || IsSeen("NextStageButton"));
        Assert.Equal(0.025f, Settings.GetFloat("gemsCount"), 5);
    }

    [Fact]
    public void What_was_squeezed_out_of_the_pitch_comes_back()
    {
        using var pitch = new Track(Mode.Football, ("footballMarbles", 4));

        Marble(3).At = new(2, 6);
        Scenes.Find("Ball")!.At = new(-12, 0);
        Scenes.Find("Ball")!.Body!.Spin = 500;
        Run(0.06f);

        Assert.All(new[] { Marble(3), Scenes.Find("Ball")! }, lost => Assert.True(Math.Abs(lost.At.X) < 4 && Math.Abs(lost.At.Y) < 2));
        // Or it would roll away by itself.
        Assert.Equal(0, Scenes.Find("Ball")!.Body!.Spin, 1);
    }

    /// <summary>The ball lies neither straight ahead nor in line with the goal. The swipe means both.</summary>
    [Theory]
    [InlineData(2, "Right", 1)]
    [InlineData(1, "Left", -1)]
    public void A_nudged_marble_runs_for_the_ball_and_shoots_at_the_goal(int homeAway, string swipe, int way)
    {
        using var pitch = new Track(Mode.Football, ("footballMarbles", 4), ("footballHomeAway", homeAway));
        var ball = Scenes.Find("Ball")!;
        var swipes = Scenes.Current.Find<MoveOnSwipe>()!;
        (swipes.Node.At, ball.At) = (new(way * 1.9f, -0.7f), new(way * 3.2f, -0.2f));

        swipes.manaAmount = MoveOnSwipe.manaMax;
        swipes.Swiped(swipe);
        Run(0.3f);

        var flight = ball.Body!.Velocity;
        Assert.Equal(way, Math.Sign(flight.X));
        Assert.True(flight.Length() > 10);
        Assert.InRange(ball.At.Y + flight.Y / flight.X * (way * 8.1f - ball.At.X), -0.3f, 0.3f);
    }

    [Fact]
    public void Nobody_stands_still_for_long()
    {
        using var pitch = new Track(Mode.Football, ("footballMarbles", 4));
        Freeze();
        var idle = Marble(3);
        (idle.At, idle.Body!.Kind) = (new(-6.5f, 3.4f), BodyKind.Dynamic);

        Run(7);

        Assert.True(idle.At.X > -6);
    }

    [Theory]
    [InlineData(7, 1, "Congratulations!\nQatar won the World Cup!", 7 * 0.025f, "You got 0.18 emeralds")]
    [InlineData(3, -1, "You didn't advance to play off", 0, "You got 0.00 emeralds")]
    public void The_pot_of_a_cup_is_paid_once_when_it_is_over(int matches, int way, string end, float reward, string told)
    {
        using var pitch = new Track(Mode.WorldCup, ("wcDuration", 1), ("wcMarbles", 4), ("wcTwoTimes", 1));
        for (var match = 1; match <= matches; match++)
        {
            Assert.Equal(0, Settings.GetFloat("gemsCount"));
            Score(Marble(2).At.X < 0 ? way : -way);
            RunFrozen(15 + LongestDelay);
            if (match < matches)
                Press("NextStageButton");
            Run(0.06f);
        }

        Assert.Equal((end, told), (Text("winText"), Text("emeraldText")));
        Assert.Equal(reward, Settings.GetFloat("gemsCount"), 5);
    }

    [Fact]
    public void A_watcher_shakes_the_teams_only_after_the_kick_off()
    {
        using var pitch = new Track(Mode.Football, ("spectatorFootball", 1), ("footballMarbles", 4));
        bool Throws()
        {
            Tap();
            Tap();
            Run(0.02f);
            return Marble(3).Body!.Velocity.Y > 3;
        }

        Assert.False(Throws());
        Run(LongestDelay);
        Assert.True(Throws());
    }

    /// <summary>At the left end, or at the right one.</summary>
    static void Score(int end)
    {
        var ball = Scenes.Find("Ball")!;
        ball.Body!.Kind = BodyKind.Dynamic;
        ball.At = new(end * 8.35f, 0);
        Run(0.06f);
        Freeze();
    }

    static void Freeze()
    {
        foreach (var node in Scenes.Current.Tagged("Marble").Append(Scenes.Find("Ball")!))
            node.Body!.Kind = BodyKind.Fixed;
    }

    /// <summary>Nobody moves, so nobody scores.</summary>
    static void RunFrozen(float seconds)
    {
        for (; seconds > 0 && !IsSeen("FinishUI"); seconds -= 0.1f)
        {
            Freeze();
            Run(0.1f);
        }
    }
}
