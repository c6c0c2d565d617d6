using Rondeva.Classic;
using Rondeva.Engine;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class ZombieGames
{
    [Fact]
    public void Who_is_touched_is_out_and_may_watch_the_others()
    {
        using var track = new Track(Edition.Colors[Kind.Zombie]);
        Marble(1).Body!.Kind = BodyKind.Fixed;
        for (var wait = 0; wait < 30 && Scenes.Find("Zombie") is null; wait++)
            Run(1);

        Scenes.Find("Zombie")!.At = Marble(1).At + new System.Numerics.Vector2(0, 0.2f);
        Run(0.2f);
        Assert.Equal("You were infected!", Text("winText"));
        Press("ContinueWatchingButton");
        for (var wait = 0; wait < 600 && !IsSeen("MenuButton"); wait++)
            Run(1);

        Assert.True(IsSeen("MenuButton"));
        Assert.False(IsSeen("ContinueWatchingButton"));
        Assert.Equal(0, Player.gemsCount);
    }

    [Fact]
    public void Who_comes_through_every_race_has_won()
    {
        using var track = new Track(Edition.Countryballs[Kind.Zombie]);

        for (var race = 1; race <= 3; race++)
        {
            Finish([.. Enumerable.Range(1, 10)]);
            if (race < 3)
                Press("NextStageButton");
        }

        Assert.Equal("Congratulations! You won!", Text("winText"));
        Assert.Equal(0.25f, Player.gemsCount, 5);
    }
}
