using System.Numerics;
using Rondeva.Classic;
using Rondeva.Engine;
using Rondeva.Race;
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

        Scenes.Find("Zombie")!.At = Marble(1).At + new Vector2(0, 0.2f);
        Run(0.2f);
        Assert.Equal(("You lost", "You were infected!"), (Text("winText"), Text("noteText")));
        Press("ContinueWatchingButton");
        Assert.Null(Scenes.Find("PointPlayer"));
        // A watcher's double tap shakes the living only.
        var bodies = new[] { Marble(1).Body!, Marble(2).Body! };
        foreach (var body in bodies)
            (body.Kind, body.Node.At, body.Velocity) = (BodyKind.Dynamic, new(body == bodies[0] ? -1 : 1, -1), default);
        Tap();
        Tap();
        Run(0.02f);
        Assert.Equal([false, true], bodies.Select(body => body.Velocity.Y > 3));
        for (var wait = 0; wait < 600 && !IsSeen("MenuButton"); wait++)
            Run(1);

        Assert.True(IsSeen("MenuButton"));
        Assert.False(IsSeen("ContinueWatchingButton"));
        Assert.Equal(0, Player.gemsCount);
    }

    /// <summary>Two are let go in each race, and one marble is infected in the first.</summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 3)]
    public void The_infected_come_back_as_zombies_if_the_player_wants_so(int wanted, int zombies)
    {
        using var track = new Track(Edition.Colors[Kind.Zombie], ("zombiecolorszombienumber", 2), ("moreZombiesColors", wanted));
        var risen = AwaitZombies();
        Assert.Equal(2, risen.Count);

        // Away from the others, and from then on no zombie moves.
        (risen[1].Body!.Kind, risen[1].At) = (BodyKind.Fixed, new(-2, 4));
        Marble(2).At = new(2, 3);
        risen[0].At = new(2, 3.2f);
        Run(0.1f);
        risen[0].Body!.Kind = BodyKind.Fixed;
        foreach (var node in Scenes.Current.Tagged("Marble"))
            node.Body!.Kind = BodyKind.Dynamic;
        Finish([1, .. Enumerable.Range(3, 8)]);
        Press("NextStageButton");

        Assert.Equal(zombies, AwaitZombies().Count);
    }

    [Theory]
    [InlineData(-1, 1)]
    [InlineData(int.MaxValue, 3)]
    public void A_damaged_number_of_zombies_ends_no_race(int stored, int zombies)
    {
        using var track = new Track(Edition.Colors[Kind.Zombie], ("zombiecolorszombienumber", stored));
        Assert.Equal(zombies, AwaitZombies().Count);
    }

    [Fact]
    public void Zombies_come_when_the_gate_is_empty()
    {
        using var track = new Track(Edition.Colors[Kind.Zombie], ("zombiecolorsnumber", 64));
        for (var wait = 0; wait < 500 && Scenes.Find("Zombie") is null; wait++)
            Run(0.02f);

        Assert.NotNull(Scenes.Find("Zombie"));
        Assert.DoesNotContain(Scenes.Current.Tagged("Marble"), marble => marble.At.Y > 1.6f);
    }

    /// <summary>Nobody else moves until they are there.</summary>
    static IReadOnlyList<Node> AwaitZombies()
    {
        foreach (var marble in Scenes.Current.Tagged("Marble"))
            marble.Body!.Kind = BodyKind.Fixed;
        for (var wait = 0; wait < 1500 && Scenes.Find("Zombie") is null; wait++)
            Run(0.02f);
        return Scenes.Current.FindAll("Zombie");
    }

    /// <summary>Dealt ones would put the player among the infected.</summary>
    [Fact]
    public void Back_to_the_start_everybody_has_the_own_place()
    {
        using var track = new Track(Edition.Colors[Kind.Zombie], ("zombiecolorsnumber", 64));

        Running.RestartClick();

        Assert.Equal(StartGrid.Classic.Take(64), Running.Runners.Select(runner => runner.Node.At));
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

        Assert.Equal(("Congratulations!\nYou won!", "Alive marbles: 10"), (Text("winText"), Text("noteText")));
        Assert.Equal(0.25f, Player.gemsCount, 5);
    }
}
