using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>Tracks stacked as in a race, with a gate full of marbles above them.</summary>
static class Field
{
    const float SegmentHeight = 17;

    public static int Escapes;
    public static bool Checkpoints;

    static readonly Vector2 gateAt = new(0, 2.7f);
    static int[] tracks = [];
    static int count;
    static float bottom;

    public static float Time { get; private set; }
    public static List<Lap> Laps { get; } = [];

    public static void Open(int[] stacked, int marbles, int seed)
    {
        Chance.Seed(seed);
        (tracks, count, Escapes, Time) = (stacked, marbles, 0, -Chance.Float(2.5f, 3.5f));
        Laps.Clear();
        Scenes.Register("Trial", Build);
        Scenes.Load("Trial");
        Game.Frame(0);
    }

    static void Build(Scene scene)
    {
        var y = -1f;
        foreach (var number in tracks)
        {
            Scenes.Copy(TrackLibrary.Load(number) ?? throw new InvalidOperationException($"Track {number} can't be loaded."), new(0, y));
            Scenes.Copy(Walls.Sides, new(0, y));
            scene.World.Children.Add(new Node { Tag = "Checkpoint", At = new(0, y + 1.5f), Parts = { new Body(Polygon.Box(5, 0.1f)) { Trigger = true } } });
            y -= SegmentHeight;
        }
        scene.World.Children.Add(new Node { Parts = { new TrialRace(Checkpoints) } });
        bottom = y + SegmentHeight - 15.75f;
        if (count > 0)
            scene.World.Children.Add(Gate());
        var places = Places().ToList();
        for (var i = 0; i < count; i++)
        {
            // More marbles than places: the rest comes from above, as in the mode of many teams.
            var at = i < places.Count ? places[i] : places[i % places.Count] * new Vector2(0.9f, 0.9f) + new Vector2(0, 0.3f);
            var lap = new Lap(i);
            Laps.Add(lap);
            var marble = Marbles.New(i + 1, Looks.Plain, 100, Colour.White);
            marble.At = at;
            marble.Parts.Add(lap);
            scene.World.Children.Add(marble);
        }
    }

    /// <summary>Lets the field run until all are through or the time is up.</summary>
    public static void Run(float until, Action? eachStep = null)
    {
        while (Time < until && (count == 0 || Laps.Exists(lap => lap.Finished is null)))
        {
            Game.Frame(Clock.StepLength);
            Time += Clock.StepLength;
            if (Time >= 0 && Scenes.Find("Gate") is { } gate)
                gate.Remove();
            foreach (var lap in Laps)
                if (lap.Finished is null && lap.Node.At.Y < bottom)
                {
                    lap.Finished = Time;
                    lap.Node.Remove();
                }
            eachStep?.Invoke();
        }
    }

    static Node Gate()
    {
        const int parts = 40;
        const float inner = 1.85f, thick = 0.16f;
        var ring = Enumerable.Range(0, parts).Select(i => i * 360f / parts).Select(angle =>
            Polygon.Box(2 * MathF.PI * (inner + thick) / parts, thick,
                (inner + thick / 2) * new Vector2(MathF.Cos(angle * MathF.PI / 180), MathF.Sin(angle * MathF.PI / 180)), angle + 90));
        return new Node("Gate")
        {
            At = gateAt,
            Parts = { new Body([.. ring, Polygon.Box(2.5f, 0.2f)]) { Kind = BodyKind.Kinematic, Friction = 0.3f }, new Form(), new ObstacleColors(), new Spin() },
        };
    }

    /// <summary>The 120 start places.</summary>
    public static IEnumerable<Vector2> Places()
    {
        (float Rise, int Count)[] rows = [(0.25f, 11), (0.5f, 10), (0.75f, 9), (1, 8), (1.25f, 7), (1.48f, 6), (1.71f, 1)];
        Vector2[] edge = [new(1.63f, 0.5f), new(1.48f, 0.75f), new(1.33f, 1)];
        foreach (var side in new[] { 1, -1 })
        {
            foreach (var (rise, count) in rows)
                for (var i = 0; i < count; i++)
                    yield return gateAt + new Vector2((i - (count - 1) / 2f) * 0.3f, side * rise);
            foreach (var place in edge)
            {
                yield return gateAt + new Vector2(place.X, side * place.Y);
                yield return gateAt + new Vector2(-place.X, side * place.Y);
            }
            yield return gateAt + new Vector2(side * 1.4f, 0);
            yield return gateAt + new Vector2(side * 1.7f, 0);
        }
    }
}
