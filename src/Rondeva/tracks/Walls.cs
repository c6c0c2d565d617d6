using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>The sides of every track.</summary>
public static class Walls
{
    public const float Inner = 2.5f;

    /// <summary>As seen: up to the edge of the stage.</summary>
    public const float Thick = 0.3125f;

    /// <summary>So far above its segment's height each wall is seen.</summary>
    public const float Top = 10;

    /// <summary>
    /// Stands at the height of its segment. It reaches up past the start gate, so that all segments can have the same
    /// one, and its ends lean outwards, so that no marble gets caught where two overlap.
    /// </summary>
    public static readonly Template Sides = new("sideWalls", () => new Node
    {
        Parts =
        {
            new Body(Side(1), Side(-1)) { Flock = TrackNodes.Fixed },
            // In front of floors and doors that slide into them.
            new Form(Seen(1), Seen(-1)) { Rim = 0, Layer = 2 },
        },
    });

    static Polygon Seen(int side) => Polygon.Box(Thick, Top + 17, new(side * (Inner + Thick / 2), (Top - 17) / 2));

    static Polygon Side(int side) => new(
    [
        new Vector2(side * Inner, 9.5f), new Vector2(side * Inner, -16.5f), new Vector2(side * (Inner + 0.2f), -17),
        new Vector2(side * (Inner + 1), -17), new Vector2(side * (Inner + 1), 10), new Vector2(side * (Inner + 0.2f), 10),
    ]);
}
