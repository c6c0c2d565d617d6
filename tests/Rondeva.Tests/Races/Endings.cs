using System.Numerics;
using Rondeva.Engine;
using Rondeva.Modes;
using Rondeva.Race;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class Endings
{
    static float Balance => Settings.GetFloat("gemsCount");

    [Theory]
    [InlineData("eliminationMarbles", 5, "eliminationEliminations", 3, new[] { 2, 3 }, "You lost!", true, 0)]
    [InlineData("eliminationMarbles", 5, "eliminationEliminations", 10, new[] { 2 }, "You lost!\nThe winner is", false, 0)]
    [InlineData("eliminationMarbles", 5, "eliminationEliminations", 10, new[] { 1 }, "Congratulations!\nYou won!", false, 0.0875f)]
    [InlineData("eliminationMarbles", 5, "eliminationEliminations", 4, new[] { 1 }, "Congratulations!\nYou won!", false, 0.0375f)]
    public void An_elimination_ends_once_and_pays_once(
        string marbles, int count, string rule, int eliminations, int[] finishers, string text, bool mayWatchOn, float reward)
    {
        using var track = new Track(Mode.Elimination, (marbles, count), (rule, eliminations));

        Finish(finishers);

        Assert.Equal(text, Text("winText"));
        Assert.Equal(mayWatchOn, IsSeen("ContinueWatchingButton"));
        Assert.False(IsSeen("RaceUI"));
        Clock.Scale = 1;
        Run(1);
        Assert.Equal(reward, Balance, 5);
    }

    [Fact]
    public void A_winner_never_reads_a_balance_that_lacks_the_reward()
    {
        using var track = new Track(Mode.Battle, ("battleMarbles", 8), ("battlePoints", 1));
        Player.gemsCount += 2;

        Finish(1);

        HashSet<string> read = [];
        for (var time = 0f; time < 3; time += 0.1f)
        {
            read.Add(Text("BalanceText"));
            Run(0.1f);
        }
        Assert.Equal(["", FormattableString.Invariant($"Balance: {Player.gemsCount:F2}")], read);
        Assert.True(Player.gemsCount > 2);
    }

    [Fact]
    public void Whoever_is_through_races_on_and_whoever_is_out_can_watch()
    {
        using var track = new Track(Mode.Elimination, ("eliminationMarbles", 7), ("eliminationEliminations", 2));

        Finish(5, 1, 3, 2, 4);
        Assert.True(IsSeen("NextStageButton") && !IsSeen("MenuButton"));
        Press("NextStageButton");
        Assert.Equal([1, 2, 3, 4, 5], Scenes.Current.FindAll<MarbleScript>().Select(marble => marble.Number));
        Finish(2, 3, 4);
        Press("ContinueWatchingButton");

        Assert.Equal([2, 3, 4], Scenes.Current.FindAll<MarbleScript>().Select(marble => marble.Number));
        Finish(4);
        Assert.Equal("The winner is", Text("winText"));
        Assert.Equal(0, Balance);
    }

    /// <summary>A player who swipes all the time still does so when the panel comes up.</summary>
    [Fact]
    public void A_swipe_over_the_end_panel_presses_nothing()
    {
        using var track = new Track(Mode.Battle, ("battlePoints", 3));
        Finish(2);
        var button = ((Control)Scenes.Find("NextStageButton")!).Position;

        Drag(button - new Vector2(100, 0), button + new Vector2(100, 0));
        Assert.True(IsSeen("NextStageButton"));
        Drag(button, button);

        Assert.False(IsSeen("NextStageButton"));
    }

    [Fact]
    public void An_advertisement_pays_the_reward_again_only_when_it_was_seen_to_its_end()
    {
        foreach (var patient in new[] { true, false })
        {
            using var track = new Track(Mode.Battle, ("battleMarbles", 2), ("battlePoints", 1));
            Finish(1);

            Press("RewardButton");
            if (!patient)
                Press("AdvertisementClose");
            Run(10);

            Assert.Equal(patient ? 0.05f : 0.025f, Balance, 5);
            Assert.False(IsSeen("RewardButton") || IsSeen("Advertisement"));
        }
    }

    [Fact]
    public void In_a_wide_window_too_the_way_out_of_an_advertisement_is_seen()
    {
        using var track = new Track(Mode.Battle, ("battleMarbles", 2), ("battlePoints", 1));
        Scenes.Window = new(1920, 1080);
        Finish(1);
        Press("RewardButton");

        var (way, edge) = (Scenes.Current.Controls.WayOut, Scenes.Current.CanvasSize.Y / 2);
        Scenes.Window = default;

        Assert.Equal("AdvertisementClose", way?.Name);
        Assert.InRange(way!.Position.Y - way.Size.Y / 2, -edge, edge);
    }

    [Fact]
    public void Only_the_first_marble_of_a_battle_scores_and_chance_adds_nothing()
    {
        using var track = new Track(Mode.Battle, ("battlePoints", 3));

        Finish(4);
        Scenes.Current.Find<BattleCommand>()!.RandomClick();
        Press("NextStageButton");

        Assert.Equal([0, 0, 0, 1, 0, 0, 0, 0], Scenes.Current.Find<BattleCommand>()!.Points.Values);
        Assert.Equal(8, Scenes.Current.FindAll<MarbleScript>().Count);
    }

    [Fact]
    public void The_leader_of_a_battle_keeps_the_crown_until_another_one_has_more_points()
    {
        using var track = new Track(Mode.Battle, ("battlePoints", 3));
        Assert.False(IsSeen("Crown"));

        var plates = new[] { 4, 2, 2 }.Select(winner =>
        {
            Finish(winner);
            Press("NextStageButton");
            return Scenes.Current.FindAll("Crown").Single(crown => crown.Visible).Parent;
        }).ToArray();

        Assert.Same(plates[0], plates[1]);
        Assert.NotSame(plates[1], plates[2]);
    }

    [Fact]
    public void A_league_gives_every_place_its_points_however_the_round_ends()
    {
        using var track = new Track(Mode.League, ("leagueMarbles", 6), ("leagueRounds", 2));
        var league = Scenes.Current.Find<LeagueCommand>()!;

        Finish(3, 1);
        Press("RandomButton");
        Assert.Equal([6, 5, 4, 3, 2, 1], league.Standings.Select(row => row.Score));
        Assert.Equal([3, 1], league.Standings.Take(2).Select(row => row.Racer.Number));
        Press("NextStageButton");
        Finish(1, 3, 2, 4, 5, 6);

        // 11 points each: a shared first place is a win.
        Assert.Equal("Congratulations!\nYou won!", Text("winText"));
        Assert.Equal(0.0375f, Balance, 5);
    }

    /// <summary>Marbles 2 and 3 have 9 points each, the player's has 6.</summary>
    [Theory]
    [InlineData(0, "You lost!\nThere are few winners")]
    [InlineData(1, "Draw among winners")]
    public void A_league_that_ends_level_crowns_nobody(int watched, string text)
    {
        using var track = new Track(Mode.League, ("spectatorLeague", watched), ("leagueMarbles", 5), ("leagueRounds", 2));

        Finish(2, 3, 1, 4, 5);
        Press("NextStageButton");
        Finish(3, 2, 1, 4, 5);

        Assert.Equal((text, "2 marbles have 9 points each."), (Text("winText"), Text("noteText")));
        Assert.Equal((false, ""), (IsSeen("FinishSkin"), Text("FinishName")));
    }

    [Fact]
    public void All_who_come_through_in_the_last_step_go_on()
    {
        using var track = new Track(Mode.Elimination, ("eliminationMarbles", 7), ("eliminationEliminations", 5));
        Finish(4);

        foreach (var (number, x) in new[] { (6, -1), (1, 1), (2, 0) })
            Drop(number, Running.Level.Finish + 0.15f, x);
        Run(0.2f);
        Finish();

        Press("NextStageButton");
        Assert.Equal([1, 2, 4, 6], Scenes.Current.FindAll<MarbleScript>().Select(marble => marble.Number));
    }
}
