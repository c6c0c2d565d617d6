using Rondeva.Classic;
using Rondeva.Classic.Arena;
using Rondeva.Engine;

namespace Rondeva.Tests.Races;

public sealed class ArenaGames
{
    [Theory]
    [InlineData("Colors", 2, 0)]
    [InlineData("CB", 4, 1)]
    public void A_watched_game_of_equal_marbles_ends_with_one_player_left(string edition, int players, int specials)
    {
        using var folder = new TempFolder();
        Chance.Seed(players);
        Game.Begin(folder.Path);
        var mode = Edition.All.First(one => one.Scene == edition)[Kind.Multiply];
        mode.Marbles.Value = players;
        mode.Spectator.IsOn = true;
        foreach (var special in mode.Rules.OfType<Toggle>())
            special.Option.Value = specials;
        Scenes.Load(mode.Scene);
        Track.Run(0.1f);
        var game = Scenes.Current.Find<MultiplyOrRelease>()!;

        for (var minutes = 0; minutes < 60 && !Track.IsSeen("MenuButton"); minutes++)
            Track.Run(60);

        Assert.Equal("The winner is", Track.Text("winText"));
        Assert.Single(game.Gunners, gunner => !gunner.IsOut);
    }

    [Fact]
    public void The_last_one_standing_has_won_even_if_a_late_shot_of_somebody_who_is_out_decides()
    {
        using var track = new Track(Edition.Colors[Kind.Multiply], ("multiplycolorsnumber", 4));
        var (players, cannons) = (Scenes.Current.Find<MultiplyOrRelease>()!.Gunners, Scenes.Current.FindAll<Cannon>());
        var hit = Scenes.Current.Find<TileField>()!.CannonHit;

        hit(players[1], cannons[2]);
        hit(players[1], cannons[3]);
        hit(players[3], cannons[1]);
        Track.Run(2);

        Assert.Equal("You won the race.", Track.Text("winText"));
    }

    /// <summary>Red, orange and crimson are told apart; vermilion is not.</summary>
    [Theory]
    [InlineData(18, 46, 30, new[] { 0, 0, 0, 1 })]
    [InlineData(39, 30, 18, new[] { 0, 1, 2, 0 })]
    public void Who_was_chosen_plays_and_dots_part_those_who_look_alike(int second, int third, int fourth, int[] dots)
    {
        using var track = new Track(Edition.Colors[Kind.Multiply], ("selectedskin", 30), ("multiplycolors1skin", second), ("multiplycolors2skin", third), ("multiplycolors3skin", fourth));
        var field = Scenes.Current.Find<MultiplyOrRelease>()!.Gunners;

        Assert.Equal([30, second, third, fourth], field.Select(gunner => gunner.Racer.Skin - 400));
        Assert.Equal(dots, PlayerColours.Dots([.. field.Select(gunner => gunner.Colour)]));
    }

    /// <summary>Three points before the hit. The fewer players are left, the more it is worth.</summary>
    [Theory]
    [InlineData(Prize.Multiply, 0, 6, 0)]
    [InlineData(Prize.Multiply, 1, 9, 0)]
    [InlineData(Prize.Add, 0, 4, 0)]
    [InlineData(Prize.Add, 1, 5, 0)]
    [InlineData(Prize.Triple, 0, 9, 0)]
    [InlineData(Prize.Triple, 1, 18, 0)]
    [InlineData(Prize.Release, 0, 1, 3)]
    [InlineData(Prize.FreeRelease, 0, 3, 3)]
    public void Every_target_does_what_it_says(Prize prize, int beaten, int points, int shots)
    {
        using var track = new Track(Edition.Colors[Kind.Multiply], ("multiplycolorsnumber", 4), ("multiplyaddcolors", 1), ("multiply3xcolors", 1), ("multiplyfreereleasecolors", 1));
        var game = Scenes.Current.Find<MultiplyOrRelease>()!;
        foreach (var gunner in game.Gunners.TakeLast(beaten))
            gunner.GoOut();
        game.Gunners[0].Gain(3);
        var (marble, target) = (game.Runner(1)!, Scenes.Find($"{prize}")!);
        marble.Node.At = target.Position;

        game.Touched(marble, target);

        Assert.Equal((points, shots), (game.Gunners[0].Points, game.Gunners[0].Shots));
        Assert.True(marble.Node.At.Y > target.Position.Y + 2);
    }

    [Fact]
    public void Points_stay_at_the_greatest_number()
    {
        var gunner = new Gunner(new(1, 430, Looks.NoEyes, Colour.White));

        for (var hit = 0; hit < 40; hit++)
            gunner.Gain(9);
        gunner.Release(true);
        gunner.Release(true);

        Assert.Equal((int.MaxValue, int.MaxValue), (gunner.Points, gunner.Shots));
    }
}
