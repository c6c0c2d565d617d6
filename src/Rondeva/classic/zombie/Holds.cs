using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Classic.Zombie;

/// <summary>How long the zombies wait once the gate is open, so that they reach the last ones of a field, but not all of it.</summary>
public static class Holds
{
    /// <summary>By then the last marble has left the gate.</summary>
    public const float Least = 1.8f;

    /// <summary>For 10 marbles and for 64, in the order of the levels: where they pass one by one, many take longer. The track lab finds them.</summary>
    public static readonly (float Few, float Many)[] Seconds =
    [
        (4.4f, 4.7f), (3.4f, 7.2f), (4.4f, 6.3f), (6, 10.1f), (2.1f, 5.9f), (2.5f, 4), (2.1f, 4.9f), (5.2f, 12.3f),
        (2.9f, 4.3f), (7, 8.2f), (2.9f, 4.6f), (3.9f, 4.7f), (3.9f, 5.3f), (2.5f, 3.1f), (1.8f, 3.5f), (1.8f, 2.2f),
        (4.7f, 7), (3.5f, 3.5f), (3.3f, 4.6f), (2.3f, 1.9f), (4, 4.4f), (4.6f, 4.7f), (4.6f, 10.5f), (3.2f, 5),
        (1.8f, 1.8f), (1.8f, 2.1f), (2.6f, 3.2f), (1.8f, 1.9f), (2, 2.8f), (1.8f, 2.1f), (4.1f, 4.9f), (2.7f, 3.8f),
        (6, 3.5f), (2.8f, 3.8f), (2.4f, 3.2f), (1.8f, 1.9f), (2, 3.8f), (4.6f, 5.1f), (3.8f, 6.6f), (3.2f, 4),
    ];

    public static float Draw(int track, int marbles)
    {
        if (!TrackLibrary.IsClassic(track))
            return Chance.Float(3, 8);
        var (few, many) = Seconds[track - TrackLibrary.FirstClassic];
        return Math.Max(Least, float.Lerp(few, many, Largeness(marbles)) + Chance.Float(-0.5f, 0.5f));
    }

    /// <summary>0 for 10 marbles, 1 for 64, and half for 25: one more counts for less in a large field.</summary>
    public static float Largeness(int marbles) => Math.Max(0, MathF.Log(marbles / 10f, 6.4f));
}
