using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>One thing of a track: what marbles meet, and what is seen of it.</summary>
sealed record Piece(Surface Surface, Shape[] Solid, Shape[] Seen)
{
    /// <summary>Where arrows stand on a piece that pushes.</summary>
    public Vector2[] Arrows { get; init; } = [];
}

/// <summary>Pieces that stand still, or that move together.</summary>
sealed class PieceGroup
{
    public readonly List<Piece> Pieces = [];
    public Vector2 Pivot;
    public List<Key<Vector2>> Path = [];
    public List<Key<float>> Angles = [];
    public List<Key<Vector2>> Scales = [];

    /// <summary>Turns that chance makes longer or shorter in every round.</summary>
    public readonly List<Key<float>> Sweeps = [];

    /// <summary>A turn there and back that comes at a moment nobody knows.</summary>
    public readonly List<Key<float>> Strikes = [];

    /// <summary>How much faster or slower than told a round may be.</summary>
    public float Varies;

    public Bond? Bond;

    /// <summary>None stands in every race.</summary>
    public Toss? Toss;

    /// <summary>How fast its rounds are in one race.</summary>
    public float Tempo = 1;

    /// <summary>Chance says at which moment of its round a race finds it, and which way a wheel turns.</summary>
    public bool IsDrawn;

    /// <summary>What its parts draw from in one race, each for itself and all alike.</summary>
    public int Seed;

    /// <summary>Goes by to the left, again and again.</summary>
    public bool Passes;

    public Shuttling? Shuttling;

    /// <summary>Hangs on its pivot and is moved by marbles; this is how far it turns to each side.</summary>
    public float? Swings;

    public float Weight = 1;
    public float Drag;

    public bool Moves => Path.Count > 0 || Angles.Count > 0 || Scales.Count > 0 || Sweeps.Count > 0 || Strikes.Count > 0 || Passes;

    /// <summary>Held by its pivot or its way, and moved by whatever is strong enough.</summary>
    public bool IsMounted => Swings is not null || Shuttling is not null;

    /// <summary>As one race finds it.</summary>
    public PieceGroup Drawn(Dictionary<Bond, int> bonds, Random luck)
    {
        var drawn = (PieceGroup)MemberwiseClone();
        drawn.Seed = luck.Next();
        if (Bond is not null)
        {
            // Whole tenths of a second: keys count in frames, and would be rounded apart.
            var common = new Random(bonds.TryGetValue(Bond, out var seed) ? seed : bonds[Bond] = drawn.Seed);
            var later = common.Next((int)MathF.Round(Bond.Latest * 10)) / 10f;
            List<Key<T>> Later<T>(List<Key<T>> keys, Func<T, T, float, T> between) =>
                keys.Count < 2 ? keys : Cycle.From(later / keys[^1].Seconds, keys, between);
            (drawn.Path, drawn.Angles, drawn.Scales) = (Later(Path, Vector2.Lerp), Later(Angles, float.Lerp), Later(Scales, Vector2.Lerp));
            drawn.Tempo = 1 + Bond.Varies * (2 * common.NextSingle() - 1);
            return drawn;
        }
        if (!IsDrawn)
            return drawn;
        var phase = luck.NextSingle();
        var turnsBack = Angles is [var first, var last] && first.Value != last.Value && luck.Next(2) == 0;
        drawn.Path = Cycle.From(phase, Path, Vector2.Lerp);
        drawn.Angles = Cycle.From(phase, turnsBack ? [Angles[0], Angles[1] with { Value = 2 * Angles[0].Value - Angles[1].Value }] : Angles, float.Lerp);
        drawn.Scales = Cycle.From(phase, Scales, Vector2.Lerp);
        return drawn;
    }
}

/// <summary>Holds together what would go its own way: each race finds all of it as many seconds on, and as much faster or slower.</summary>
sealed class Bond(float varies, float latest)
{
    public float Varies => varies;
    public float Latest => latest;
}

/// <summary>Each race finds one side of a coin, and what stands on it.</summary>
sealed record Toss(object Coin, bool IsMirrored);

/// <summary>Between which ends a strong motor drives something, and at which speeds. Without a way it turns.</summary>
sealed record Shuttling(Vector2 Way, float Degrees, float Slowest, float Fastest)
{
    public float Return { get; init; }
    public float Wait { get; init; }
}
