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
        Assert.Equal(players, game.Gunners.Select(gunner => gunner.Colour).Distinct().Count());

        for (var minutes = 0; minutes < 60 && !Track.IsSeen("MenuButton"); minutes++)
            Track.Run(60);

        Assert.Equal("The winner is", Track.Text("winText"));
        Assert.Single(game.Gunners, gunner => !gunner.IsOut);
    }

    [Fact]
    public void Players_who_look_alike_always_find_a_colour_of_their_own()
    {
        // Orange is near to several plain colours at once.
        Colour[] worn = [new(255, 90, 0), new(0, 130, 0), new(255, 90, 0), new(200, 72, 7)];

        var told = PlayerColours.Distinct([.. worn.Select((colour, place) => new Racer(place + 1, 430, Looks.NoEyes, colour))]);

        Assert.Equal(4, told.Select(racer => racer.Trail).Distinct().Count());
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
