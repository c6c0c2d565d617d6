using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Classic.Zombie;

/// <summary>How long the zombies wait on each track, so that they reach the last ones of a field, but not all of it.</summary>
public static class Holds
{
    /// <summary>In the order of the levels. The track lab finds them: 32 marbles lose about a third of themselves to one zombie.</summary>
    public static readonly float[] Seconds =
    [
        7.75f, 5.75f, 5.75f, 7.75f, 10.25f, 6.75f, 6.75f, 7.75f, 7.75f, 9.75f, 6.75f, 12.75f, 5.75f, 7.75f, 6.75f, 6.75f, 7.75f, 7.75f, 7.25f, 4.75f,
        6.25f, 6.25f, 7.75f, 6.25f, 5.75f, 10.25f, 5.25f, 7.25f, 3.75f, 5.25f, 7.75f, 3.25f, 5.75f, 6.75f, 5.75f, 3.25f, 7.25f, 4.25f, 5.25f, 4.25f,
    ];

    public static float Draw(int track) => TrackLibrary.IsClassic(track)
        ? Seconds[track - TrackLibrary.FirstClassic] + Chance.Float(-0.5f, 0.5f)
        : Chance.Float(5, 10);
}
