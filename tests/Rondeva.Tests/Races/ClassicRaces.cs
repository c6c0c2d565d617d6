using Rondeva.Classic;
using Rondeva.Engine;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class ClassicRaces
{
    static float Balance => Settings.GetFloat("gemsCount");

    [Theory]
    [InlineData(Kind.Elimination, "eliminationcolorselimination", 4, "eliminationswon", "elimination", 0.25f)]
    [InlineData(Kind.Battle, "battlecolorsnumber", 2, "battleswon", "battle", 0.2f)]
    [InlineData(Kind.Duels, "duelscolorspoint", 1, "duelswon", "duels", 0.3f)]
    public void A_win_pays_once_and_counts_when_the_player_leaves(Kind kind, string key, int value, string wins, string board, float reward)
    {
        using var track = new Track(Edition.Colors[kind], (key, value));

        Finish(1);
        Assert.Equal("Congratulations! You won!", Text("winText"));
        Scenes.Current.Find<Race.RaceControls>()!.PauseClick();
        Scenes.Current.Find<Race.RaceControls>()!.ResumeClick();
        Run(1);
        Assert.Equal(reward, Balance, 5);
        Assert.Equal(0, Settings.GetInt(wins));
        Press("MenuAfterWin");

        Assert.Equal(1, Settings.GetInt(wins));
        Assert.Equal([1], Leaderboard.Scores(board));
        Assert.Equal(reward, Balance, 5);
    }

    [Fact]
    public void A_duel_goes_on_until_one_has_won_it_and_then_comes_the_next_opponent()
    {
        using var track = new Track(Edition.Countryballs[Kind.Duels], ("duelscountryballsmarble", 2), ("duelscountryballspoint", 2));

        Finish(2);
        Finish(1);
        Finish(1);
        Assert.Equal("You advanced to the next enemy", Text("winText"));
        Press("NextStageButton");
        Assert.Null(Scenes.Find("Marble2"));
        Finish(3);
        Finish(3);

        Assert.Equal("You lost! The winner is", Text("winText"));
        Assert.Equal(0, Balance);
    }

    [Fact]
    public void A_better_medal_pays_only_what_it_adds()
    {
        using var track = new Track(Edition.Colors[Kind.Levels]);

        Finish(5, 6, 7);
        Assert.Equal("You lost the level!", Text("winText"));
        Press("Replay");
        Finish(5, 6, 1);
        Assert.Equal((0.25f, 1), (Balance, Medals.Of(1)));
        Press("NextLevel");
        Finish(1);
        Assert.Equal((1.25f, 3), (Balance, Medals.Of(2)));

        Edition.Colors[Kind.Levels].Rule.Value = 1;
        Scenes.Load("ColorsLevels");
        Run(0.1f);
        Finish(1);
        Assert.Equal((2, 3), (Balance, Medals.Of(1)));
        Scenes.Load("ColorsLevels");
        Run(0.1f);
        Finish(5, 1);
        Assert.Equal((2, 3), (Balance, Medals.Of(1)));
    }

    [Theory]
    [InlineData(Kind.Elimination)]
    [InlineData(Kind.Battle)]
    [InlineData(Kind.League)]
    [InlineData(Kind.Duels)]
    public void The_smallest_and_the_largest_watched_game_end_and_pay_nothing(Kind kind)
    {
        var mode = Edition.Countryballs[kind];
        foreach (var (marbles, rule) in new[] { (mode.Marbles.Least, mode.Rule.Least), (mode.Marbles.Most, mode.Rule.Most) })
        {
            using var track = new Track(mode, (mode.Spectator.Key, 1), (mode.Marbles.Key, marbles), (mode.Rule.Key, rule));

            for (var passed = 0; passed < 1200 && !IsSeen("MenuButton"); passed++)
            {
                if (IsSeen("NextStageButton"))
                    Press("NextStageButton");
                Run(1);
            }

            Assert.NotEqual("", Text("winText"));
            Assert.Equal(0, Balance);
        }
    }
}
