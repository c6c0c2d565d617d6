using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Classic.Zombie;

/// <summary>How long the zombies wait on each track, so that they reach the last ones of a field, but not all of it.</summary>
public static class Holds
{
    /// <summary>In the order of the levels. The track lab finds them: 32 marbles lose about a third of themselves to one zombie.</summary>
    public static readonly float[] Seconds =
    [
        6, 7, 12, 5.5f, 10.5f, 6.5f, 8, 6, 6.5f, 5.5f, 5.5f, 9.5f, 8, 4, 9, 6.5f, 6, 12.5f, 6, 4.5f,
        7, 6, 7.5f, 6, 6, 10.5f, 5, 7, 3.5f, 4.5f, 7, 4, 5, 7, 6, 3.5f, 7, 4, 4.5f, 4.5f,
    ];

    public static float Draw(int track) => TrackLibrary.IsClassic(track)
        ? Seconds[track - TrackLibrary.FirstClassic] + Chance.Float(-0.5f, 0.5f)
        : Chance.Float(5, 10);
}
