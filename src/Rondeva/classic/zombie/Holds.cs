using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Classic.Zombie;

/// <summary>How long the zombies wait on each track, so that they reach the last ones of a field, but not all of it.</summary>
public static class Holds
{
    /// <summary>In the order of the levels. The track lab finds them: 32 marbles lose about a third of themselves to one zombie.</summary>
    public static readonly float[] Seconds =
    [
        7, 8, 8, 12, 7, 6.5f, 10.5f, 5, 5.5f, 11, 6, 10, 6, 5.5f, 6, 4, 9, 6, 7, 4,
        6, 7.5f, 10.5f, 5, 6, 3.5f, 5, 3, 5, 3.5f, 7, 6, 7, 4.5f, 5, 4, 8, 5, 4.5f, 5,
    ];

    public static float Draw(int track) => TrackLibrary.IsClassic(track)
        ? Seconds[track - TrackLibrary.FirstClassic] + Chance.Float(-0.5f, 0.5f)
        : Chance.Float(5, 10);
}
