using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Classic.Zombie;

/// <summary>How long the zombies wait on each track, so that they reach the last ones of a field, but not all of it.</summary>
public static class Holds
{
    /// <summary>In the order of the levels. The track lab finds them: 32 marbles lose about a third of themselves to one zombie.</summary>
    public static readonly float[] Seconds =
    [
        8, 9, 9, 13, 8, 7.5f, 11.5f, 6, 6.5f, 12, 7, 11, 7, 6.5f, 7, 5, 10, 7, 8, 5,
        7, 8.5f, 11.5f, 6, 7, 4.5f, 6, 4, 6, 4.5f, 8, 7, 8, 5.5f, 6, 5, 9, 6, 5.5f, 6,
    ];

    public static float Draw(int track) => TrackLibrary.IsClassic(track)
        ? Seconds[track - TrackLibrary.FirstClassic] + Chance.Float(-0.5f, 0.5f)
        : Chance.Float(5, 10);
}
