using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Classic.Zombie;

/// <summary>How long the zombies wait on each track, so that they reach the last ones of a field, but not all of it.</summary>
static class Holds
{
    /// <summary>Seconds, in the order of the levels.</summary>
    static readonly float[] least =
    [
        4, 3, 3, 10, 10, 4, 2, 7, 5, 5, 3, 6, 7, 2, 10, 5, 6, 7, 10, 2,
        20, 11, 20, 20, 4, 16, 13, 17, 11, 7, 5, 14, 5, 15, 20, 8, 8, 8, 8, 8,
    ];

    public static float Draw(int track) => TrackLibrary.IsClassic(track)
        ? least[track - TrackLibrary.FirstClassic] + Chance.Float(0, 1)
        : Chance.Float(5, 10);
}
