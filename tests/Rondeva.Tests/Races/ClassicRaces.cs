using Rondeva.Classic;
using Rondeva.Engine;
using Rondeva.Modes;
using Rondeva.Race;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class ClassicRaces
{
    static float Balance => Settings.GetFloat("gemsCount");

    /// <summary>Who comes through in each race; 1 is the player's marble. A won game is counted under two names.</summary>
    public static readonly TheoryData<Kind, int[][], string, float, string, string> Games = new()
    {
        { Kind.Levels, [[4, 1]], "You completed the level!", 0.5f, "", "" },
        { Kind.Levels, [[4, 3, 2]], "You lost the level!", 0, "", "" },
        { Kind.Elimination, [[2, 3, 4, 1], [2, 3, 1], [2, 1], [1]], won, 0.15f, "eliminationswon", "elimination" },
        { Kind.Elimination, [[2, 3, 4, 1], [4, 3, 2]], lost, 0, "", "" },
        { Kind.Elimination, [[2, 3, 4, 1], [2, 3, 1], [2, 1], [2]], lost, 0, "", "" },
        { Kind.Battle, [[1]], wonRace, 0.2f, "battleswon", "battle" },
        { Kind.Battle, [[2]], lostRace, 0, "", "" },
        { Kind.League, [[1, 2, 3, 4, 5], [5, 4, 2, 1, 3], [4, 1, 2, 3, 5]], won, 0.2f, "leagueswon", "league" },
        { Kind.League, [[1, 2, 3, 4, 5], [2, 1, 3, 4, 5], [2, 1, 3, 4, 5]], lost, 0, "", "" },
        { Kind.Duels, [[1]], won, 0.3f, "duelswon", "duels" },
        { Kind.Duels, [[2]], lost, 0, "", "" },
    };

    const string won = "Congratulations!\nYou won!", lost = "You lost", wonRace = "You won the race.", lostRace = "You lost the race.";

    [Theory]
    [MemberData(nameof(Games))]
    public void A_played_game_ends_right_and_pays_once_whatever_is_pressed_meanwhile(Kind kind, int[][] races, string end, float reward, string wins, string board)
    {
        using var track = new Track(Edition.Colors[kind]);

        foreach (var race in races)
        {
            foreach (var number in race)
            {
                Drop(number, Running.Level.Finish + 0.15f);
                for (var step = 0; step < 50 && Running.Runner(number)!.Place == 0; step++)
                    Run(0.02f);
                PressEverything();
            }
            if (race != races[^1])
                Press("NextStageButton");
        }

        Assert.Equal(end, Text("winText"));
        Assert.Equal(reward, Balance, 5);
        if (wins == "")
            return;
        // Whoever closes the game now has won too.
        Assert.Equal(1, Settings.GetInt(wins));
        Press("MenuAfterWin");
        Assert.Equal(1, Settings.GetInt(wins));
        Assert.Equal([1], Leaderboard.Scores(board));
        Assert.Equal(reward, Balance, 5);
    }

    [Theory]
    [InlineData(1, wonRace, 0.2f, 1)]
    [InlineData(2, lostRace, 0, 0)]
    public void A_game_against_the_keeper_pays_once_whatever_is_pressed_meanwhile(int scorer, string end, float reward, int wins)
    {
        using var track = new Track(Edition.Countryballs[Kind.Beat]);
        Scenes.Current.Find<Starter>()!.Die();
        foreach (var marble in Scenes.Current.FindAll<MarbleScript>())
            marble.Node.Body!.Kind = BodyKind.Fixed;

        BeatGames.Score(scorer);
        PressEverything();
        Run(14);
        PressEverything();

        Assert.Equal(end, Text("winText"));
        Assert.Equal(reward, Balance, 5);
        Press(wins > 0 ? "MenuAfterWin" : "MenuButton");
        Assert.Equal(wins, Settings.GetInt("beatswon"));
        Assert.Equal(reward, Balance, 5);
    }

    [Fact]
    public void A_draw_at_the_classic_keeper_is_played_on_without_a_word()
    {
        using var track = new Track(Edition.Colors[Kind.Beat]);
        Scenes.Current.Find<Starter>()!.Die();
        foreach (var marble in Scenes.Current.FindAll<MarbleScript>())
            marble.Node.Body!.Kind = BodyKind.Fixed;

        Run(15.2f);
        Assert.Equal((false, "EXTRA TIME"), (IsSeen("FinishUI"), Text("TextOvertime")));
        BeatGames.Score(1);

        Assert.Equal(wonRace, Text("winText"));
    }

    /// <summary>In every frame, beginning with the one in which a marble has come through: before the race itself knows that it is over.</summary>
    static void PressEverything()
    {
        var contest = Contest.Current!;
        var controls = contest.Controls;
        for (var press = 0; press < 60; press++)
        {
            if (press % 2 == 0)
                controls.PauseClick();
            else
                controls.ResumeClick();
            if (controls is { View: View.Pause, Paused: View.Race })
                contest.RestartClick();
            controls.SpeedClick();
            Run(0.02f);
        }
    }

    [Fact]
    public void A_battle_tells_after_each_race_who_won_it_and_can_be_left_there()
    {
        using var track = new Track(Edition.Countryballs[Kind.Battle], ("battlecountryballsnumber", 4), ("battlecountryballspoint", 3));

        Finish(4);
        Assert.Equal(("The winner is enemy 3.", "You have 0 points."), (Text("winText"), Text("noteText")));
        Press("NextStageButton");
        Finish(1);
        Assert.Equal(("You finished first\nand got one more point.", "You have 1 point."), (Text("winText"), Text("noteText")));
        Press("MenuButton");

        Assert.Equal("MainMenu", Scenes.Name);
    }

    [Theory]
    [InlineData(Kind.Elimination, new[] { 5, 3, 1, 4 }, new[] { 1, 3, 4, 5 })]
    [InlineData(Kind.Battle, new[] { 2 }, new[] { 1, 2 })]
    [InlineData(Kind.Tournament, new[] { 3, 1 }, new[] { 1 })]
    public void A_marble_keeps_its_start_place_in_every_race(Kind kind, int[] finishers, int[] racing)
    {
        using var folder = new TempFolder();
        Game.Begin(folder.Path);
        Scenes.Load(Edition.Colors[kind].Scene);
        Game.Frame(0);
        var spots = racing.Select(number => Marble(number).At).ToArray();

        Finish(finishers);
        Running.NextStageClick();

        Assert.Equal(spots, racing.Select(number => Marble(number).At));
    }

    [Fact]
    public void Every_race_draws_its_track_from_all_that_are_picked()
    {
        using var track = new Track(Edition.Colors[Kind.Battle], [("battlecolorspoint", 6), .. Enumerable.Range(3, 38).Select(number => ($"istrack{number}", 1))]);
        List<int> raced = [];

        for (var race = 0; race < 11; race++)
        {
            raced.Add(Running.Tracks[0]);
            Finish(1 + race % 2);
            if (race < 10)
                Press("NextStageButton");
        }

        Assert.Equal([2001, 2002], raced.Distinct().Order());
        Assert.Contains(raced.Zip(raced.Skip(1)), pair => pair.First == pair.Second);
    }

    [Fact]
    public void In_the_table_of_a_classic_league_everybody_keeps_a_row()
    {
        using var track = new Track(Edition.Colors[Kind.League]);

        Finish(3, 1, 2, 5, 4);

        Assert.Equal([(2, 1), (3, 2), (1, 3), (5, 4), (4, 5)], Scenes.Current.Find<LeagueCommand>()!.Standings.Select(row => (row.Place, row.Racer.Number)));
    }

    [Fact]
    public void A_duel_goes_on_until_one_has_won_it_and_then_comes_the_next_opponent()
    {
        using var track = new Track(Edition.Countryballs[Kind.Duels], ("duelscountryballsmarble", 2), ("duelscountryballspoint", 2));

        Finish(2);
        Finish(1);
        Finish(1);
        Assert.Equal(("You advanced to the next enemy", ""), (Text("winText"), Text("noteText")));
        Press("NextStageButton");
        Assert.Null(Scenes.Find("Marble2"));
        Finish(3);
        Finish(3);

        Assert.Equal((lost, "0 : 2"), (Text("winText"), Text("noteText")));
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
        Assert.Equal("You got 0.00 emeralds", Text("emeraldText"));
    }

    /// <summary>Third and fourth in the same step: one of them has the medal, and the level ends either way.</summary>
    [Fact]
    public void A_level_ends_when_the_player_comes_in_together_with_another()
    {
        using var track = new Track(Edition.Colors[Kind.Levels]);
        Finish(4, 5);

        foreach (var (number, x) in new[] { (6, -1), (1, 1) })
            Drop(number, Running.Level.Finish + 0.15f, x);
        Run(0.2f);
        Finish();

        Assert.Equal(4, Running.Through);
        Assert.Equal(Running.OwnPlace == 3 ? ("You completed the level!", "Your place #3") : ("You lost the level!", "Place 4"), (Text("winText"), Text("noteText")));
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
