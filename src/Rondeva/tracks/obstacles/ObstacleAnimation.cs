using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>
/// Moves, turns and scales an obstacle along its keys, round after round. It runs on physics steps, so that a race
/// takes the same course at any frame rate.
/// </summary>
public sealed class ObstacleAnimation : Component
{
    public List<Key<Vector2>> Path = [], Scales = [];

    /// <summary>Degrees.</summary>
    public List<Key<float>> Angles = [];

    /// <summary>Every round turns further or less far.</summary>
    public List<Key<float>> Sweeps = [];
    public bool IsSweeping = true;

    /// <summary>Every round after the first strikes at another moment.</summary>
    public List<Key<float>> Strikes = [];

    /// <summary>At 0.5 every round is up to half as fast again, or up to half slower, so that nobody learns its beat.</summary>
    public float Varies { get; init; }

    /// <summary>Parts of one thing draw alike, so that they stay together.</summary>
    public Random Luck { get; init; } = Chance.Apart();

    public float Tempo { get; set; } = 1;

    readonly Round way = new(), turn = new(), size = new(), sweep = new(), strike = new();
    float[] sweepAngles = [];

    public override void Started()
    {
        Node.Body!.Kind = BodyKind.Kinematic;
        if (Path.Count > 0)
            Node.At = Path[0].Value;
        if (Angles.Count > 0)
            Node.Rotation = Angles[0].Value;
        if (Scales.Count > 0)
            Node.Scale = Scales[0].Value;
        sweepAngles = [.. Sweeps.Select(key => key.Value)];
        if (sweepAngles.Length > 0)
            DrawSweep(sweepAngles[0]);
    }

    public override void Step()
    {
        if (Varies > 0 && (Tempo == 1 || way.IsNew || turn.IsNew || size.IsNew))
            Tempo = 1 + Varies * (2 * Luck.NextSingle() - 1);
        // Before the rest: another size puts the body down anew, which would undo a move that is under way.
        if (size.Advance(Scales, Tempo))
            Node.Scale = Vector2.Lerp(Scales[size.From].Value, Scales[size.To].Value, size.Part);
        if (way.Advance(Path, Tempo))
            Move();
        Turn(turn, Angles, TurnOn);
        if (IsSweeping)
            Turn(sweep, Sweeps, () => DrawSweep(Sweeps[^1].Value));
        Turn(strike, Strikes, DrawStrike);
    }

    void Move()
    {
        var local = Vector2.Lerp(Path[way.From].Value, Path[way.To].Value, way.Part);
        // Sweeping along a jump would throw every marble on the way.
        if (way.HasJumped || way.IsNew && Vector2.DistanceSquared(Path[0].Value, Path[^1].Value) > 0.0001f)
            Node.At = local;
        else
            Node.Body!.MoveTo(Node.Parent!.ToWorld(local));
    }

    void Turn(Round round, List<Key<float>> keys, Action begin)
    {
        if (!round.Advance(keys, Tempo))
            return;
        if (round.IsNew)
            begin();
        var wanted = float.Lerp(keys[round.From].Value, keys[round.To].Value, round.Part);
        // 360 and 0 are the same direction; only the way between them is long.
        Node.Body!.TurnTo(Node.Rotation + MathF.IEEERemainder(wanted - Node.Rotation, 360));
    }

    /// <summary>A round that ends in another direction than it began goes on from there with full turns.</summary>
    void TurnOn()
    {
        var (first, last) = (Angles[0], Angles[^1]);
        if (Math.Abs(first.Value % 360 - last.Value % 360) < 0.001f)
            return;
        Angles[0] = first with { Value = last.Value };
        Angles[^1] = last with { Value = last.Value + 360 };
    }

    /// <summary>Begins where the round before has ended: on the way back it would throw marbles about.</summary>
    void DrawSweep(float start)
    {
        var factor = 0.5f + Luck.NextSingle();
        for (var i = 0; i < sweepAngles.Length; i++)
            Sweeps[i] = Sweeps[i] with { Value = start + (sweepAngles[i] - sweepAngles[0]) * factor };
    }

    void DrawStrike()
    {
        if (Strikes.Count > 2)
            (Strikes[1], Strikes[2]) = (Strikes[1] with { Seconds = Luck.Next(10, 41) / 60f }, Strikes[2] with { Seconds = 80 / 60f });
    }

    /// <summary>
    /// Where a list of keys stands. Keys count in whole frames of 1/60 s, and time in parts of 1/300 s, which steps and
    /// frames are made of. What is left over at a key counts for the next: so the parts of a round stay together for as
    /// long as a race lasts.
    /// </summary>
    sealed class Round
    {
        const int InStep = 6;
        const int InFrame = 5;

        int passed;

        /// <summary>The keys before and after this moment, and how far it lies between them, 0..1.</summary>
        public int From { get; private set; }

        public int To => From + 1;

        public float Part { get; private set; }

        /// <summary>The last key was reached, and this is the first moment of another round.</summary>
        public bool IsNew { get; private set; }

        /// <summary>Two keys of the same moment were passed.</summary>
        public bool HasJumped { get; private set; }

        public bool Advance<T>(List<Key<T>> keys, float tempo)
        {
            IsNew = HasJumped = false;
            var length = keys.Count < 2 ? 0 : At(keys, keys.Count - 1);
            if (length <= 0)
                return false;
            passed += (int)MathF.Round(InStep * tempo);
            if (passed >= length)
                (passed, From, IsNew) = (passed % length, 0, true);
            for (; From < keys.Count - 2 && passed >= At(keys, To); From++)
                HasJumped |= At(keys, From) == At(keys, To);
            Part = Math.Clamp((float)(passed - At(keys, From)) / Math.Max(1, At(keys, To) - At(keys, From)), 0, 1);
            return true;
        }

        static int At<T>(List<Key<T>> keys, int key) => (Frame(keys[key]) - Frame(keys[0])) * InFrame;

        static int Frame<T>(Key<T> key) => (int)MathF.Round(key.Seconds * 60);
    }
}
