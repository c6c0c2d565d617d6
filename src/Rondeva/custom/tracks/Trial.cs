using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>Lets some marbles run over a track that is being built, under the rules of a race.</summary>
sealed class Trial : TrackRace
{
    /// <summary>Where a race has it, seen from the track.</summary>
    public static readonly Gate Gate = Venue.Stacked.Gate with { Centre = Venue.Stacked.Gate.Centre - new Vector2(0, Venue.Stacked.Track), Bar = null, Floor = 1.3f };

    static readonly Vector2[] spots = [new(-1.5f, 3.2f), new(-0.75f, 3.5f), new(-0.75f, 2.9f), new(0, 3.7f), new(0, 2.7f), new(0.75f, 3.5f), new(0.75f, 2.9f),
        new(1.5f, 3.2f)];

    static readonly float line = -Venue.Stacked.FinishBelow;

    readonly Racer[] field;
    readonly int number;
    Node? track;

    public Trial(Setup setup, int number) : base(setup with { IsWatched = true, HasCheckpoints = false })
    {
        this.number = number;
        field = [.. setup.Mode.LineUp!.Slots.Take(spots.Length).Select(slot => slot.Racer)];
        Wanted = spots.Length;
    }

    protected override Venue Venue { get; } = Venue.Stacked with { Gate = Gate, Track = 0, Top = Venue.Stacked.Top - Venue.Stacked.Track };

    /// <summary>What obstacles wear here, as in a race.</summary>
    public Colour Colour => TrackColours.Rails(number, Setup.Theme);

    public Colour Sides => TrackColours.Sides(number, Setup.Theme);

    public void Tint(Node node) => ObstacleColors.TintAll(node, Colour, Setup.Theme.IsPure);

    /// <summary>Some marbles aren't through yet.</summary>
    public bool IsRunning => Through < Wanted;

    public override void Started()
    {
        base.Started();
        Scene.Camera.Ground = TrackColours.Lit(number, Setup.Theme);
        const float above = 2 * Camera.HalfHeight;
        var light = Shine.At(default, TrackColours.Light(number, Setup.Theme), Setup.Theme.LeastLight, above);
        Scene.World.Children.AddRange([light, new() { Parts = { new Scenery([], light, above, -Level.SegmentHeight, isEnd: true) { Layer = 2 } } }]);
        Level = Level.EndingAt(line);
        Tint(Scene.World);
        Scenes.Copy(Walls.Sides).Get<Form>()!.Colour = Sides;
        Reset();
    }

    /// <summary>What is being built comes to life.</summary>
    public void Begin(IEnumerable<ObstacleData> obstacles)
    {
        track = ObstacleCatalogue.Build(obstacles);
        Scene.World.Children.Add(track);
        Tint(track);
        Clock.Scale = 1;
    }

    /// <summary>Everything is back where it began.</summary>
    public void End()
    {
        Clock.Scale = 0;
        track?.Remove();
        Reset();
    }

    /// <summary>Puts the marbles back into the gate.</summary>
    public void Reset()
    {
        RemoveRunners();
        ForgetFinishers();
        Starter.CloseForTrial(Gate);
        foreach (var (racer, at) in field.Zip(spots))
            Enter(racer, at).Node.Name = "marble" + racer.Number;
    }
}
