using Rondeva.Classic.Arena;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Tests.Races;

public sealed class ArenaGames
{
    static MultiplyOrRelease Begin(TempFolder folder, int players, bool isWatched, params Prize[] specials)
    {
        Scenes.Register("Arena", scene => ArenaScene.Build(scene, new Setup(Mode.Battle)
        {
            Theme = Theme.Of(1),
            IsWatched = isWatched,
            Field = [.. Enumerable.Range(1, players).Select(number => new Racer(number, 430, Looks.NoEyes, Looks.TrailOf(430)))],
        }, specials));
        Chance.Seed(players);
        Game.Begin(folder.Path, "Arena");
        Track.Run(0.1f);
        return Scenes.Current.Find<MultiplyOrRelease>()!;
    }

    [Theory]
    [InlineData(2)]
    [InlineData(4, Prize.Add, Prize.Triple, Prize.FreeRelease)]
    public void A_watched_game_ends_with_one_player_left(int players, params Prize[] specials)
    {
        using var folder = new TempFolder();
        var game = Begin(folder, players, true, specials);
        Assert.Equal(players, game.Gunners.Select(gunner => gunner.Colour).Distinct().Count());

        for (var minutes = 0; minutes < 60 && !Track.IsSeen("MenuButton"); minutes++)
            Track.Run(60);

        Assert.Equal("The winner is", Track.Text("winText"));
        Assert.Single(game.Gunners, gunner => !gunner.IsOut);
        Game.End();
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
