using Rondeva.Classic;
using Rondeva.Classic.Tournament;
using Rondeva.Engine;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class Cups
{
    [Theory]
    [InlineData(2, "Final")]
    [InlineData(4, "Semi-final", "Final")]
    [InlineData(8, "Quarter-final", "Semi-final", "Final")]
    [InlineData(16, "Round of 16", "Quarter-final", "Semi-final", "Final")]
    public void The_player_meets_three_others_in_every_stage_even_if_all_look_the_same(int groups, params string[] stages)
    {
        for (var draw = 0; draw < 250; draw++)
        {
            Racer[] field = [.. Enumerable.Range(1, 4 * groups).Select(number => new Racer(number, draw % 2 == 0 ? 401 : 400 + number, Looks.NoEyes, Colour.White))];
            var cup = new Cup(field, 1);
            List<string> seen = [];
            while (!cup.Tree.IsFinal)
            {
                var before = cup.Tree.Left.Length;
                var rival = Chance.Pick([.. cup.OwnHeat.Where(racer => racer.Number != 1)]);
                cup.GoOn(1, rival.Number);
                seen.Add(cup.Stage);

                Assert.Equal(before / 2, cup.Tree.Left.Distinct().Count());
                Assert.Contains(rival.Number, cup.Tree.Left);
                Assert.Contains(cup.OwnHeat, racer => racer.Number == 1);
                Assert.Equal(Cup.Heat, cup.OwnHeat.Count);
            }
            Assert.Equal(stages, seen);
        }
    }

    [Fact]
    public void A_won_final_pays_once_and_is_counted_when_the_player_leaves()
    {
        using var track = new Track(Edition.Colors[Kind.Tournament], ("tournamentcolorsgroups", 2));

        Finish(3, 1);
        Assert.Equal("YOU ADVANCED", Text("playoffText"));
        Press("NextStageButton");
        Finish(1);
        Press("MenuAfterWin");

        Assert.Equal(0.25f, Player.gemsCount);
        Assert.Equal(1, Settings.GetInt("tournamentswon"));
    }

    [Fact]
    public void A_watched_cup_follows_the_winners_to_the_end_and_pays_nothing()
    {
        using var track = new Track(Edition.Colors[Kind.Tournament], ("tournamentcolorsgroups", 2), ("spectatorColorsTournament", 1));

        Finish(3, 2);
        Press("NextStageButton");
        Assert.Null(Scenes.Find("Marble1"));
        Finish(2);

        Assert.Equal("The winner is", Text("winText"));
        Assert.False(IsSeen("MenuAfterWin"));
        Assert.Equal(0, Player.gemsCount);
    }

    /// <summary>What lies over a game is hidden only once it has been seen for a frame.</summary>
    [Theory]
    [InlineData("League")]
    [InlineData("WorldCup")]
    public void Escape_can_be_pressed_while_a_game_opens(string scene)
    {
        using var track = new Track(Mode.All.First(mode => mode.Scene == scene));
        Scenes.Load(scene);
        Keys.Type(Keys.Escape);
        Run(0.1f);

        Assert.True(IsSeen("RaceUI"));
    }

    /// <summary>In a race it pauses, and nobody who presses it a moment too late wants to give the game up.</summary>
    [Theory]
    [InlineData("ColorsTournament", new[] { 3, 1 })]
    [InlineData("ColorsElimination", new[] { 3, 1, 2, 4 })]
    [InlineData("League", new[] { 3, 1, 2, 4 })]
    public void Escape_leads_into_the_next_race_from_what_stands_before_it(string scene, int[] finishers)
    {
        var mode = Edition.Colors.Modes.Concat(Mode.All).First(mode => mode.Scene == scene);
        using var track = new Track(mode, ("tournamentcolorsgroups", 2), ("leagueMarbles", 4));
        Finish(finishers);
        Assert.False(IsSeen("RaceUI"));

        // Some keys chatter.
        Keys.Type(Keys.Escape);
        Keys.Type(Keys.Escape);
        Run(0.1f);

        Assert.Equal(scene, Scenes.Name);
        Assert.False(IsSeen("NextStageButton"));
        Assert.NotEmpty(Running.Runners);
    }
}
