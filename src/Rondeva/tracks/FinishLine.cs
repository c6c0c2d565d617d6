using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>From wall to wall, on a track and on every small picture of one.</summary>
public static class FinishLine
{
    /// <param name="painter">Draws two rows of squares.</param>
    /// <param name="left">Their lower end at the left wall.</param>
    /// <param name="square">Side of one. On a small picture they are larger, or nobody would see them.</param>
    /// <param name="unit">Length of a unit of the world there.</param>
    public static void Chequers(this Painter painter, Vector2 left, float square, float unit = 1)
    {
        for (var column = 0; column < 2 * Walls.Inner / square; column++)
            for (var row = 0; row < 2; row++)
                painter.Box(left + new Vector2(column + 0.5f, row + 0.5f) * square * unit, new(square * unit), (column + row) % 2 == 0 ? Colour.White : Colour.Black);
    }
}
