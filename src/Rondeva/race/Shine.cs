using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>A soft light behind a segment, which wanders from side to side on its way down. One thin sheet: glows that overlap would cost more than the whole race.</summary>
sealed class Shine(Colour colour) : Visual
{
    // In a coarser sheet the diagonals of its cells are seen.
    const int Rows = 20, Columns = 4;

    static readonly Vector2 cell = new(2 * Walls.Inner / Columns, Level.SegmentHeight / Rows);

    readonly Colour[,] lit = Light(colour);

    public override void Draw(Painter painter)
    {
        painter.LitGround = Scene.Camera.Background;
        for (var row = 0; row < Rows; row++)
        {
            var top = Node.Position - new Vector2(Walls.Inner, row * cell.Y);
            if (!painter.Sees(top with { X = 0 }, 2 * cell.Y))
                continue;
            for (var column = 0; column < Columns; column++)
            {
                var left = top + new Vector2(column * cell.X, 0);
                painter.Quad(left, left - new Vector2(0, cell.Y), left + new Vector2(cell.X, -cell.Y), left + new Vector2(cell.X, 0),
                    lit[row, column], lit[row + 1, column], lit[row + 1, column + 1], lit[row, column + 1]);
            }
        }
        painter.LitGround = null;
    }

    /// <summary>Between two segments it is dark.</summary>
    static Colour[,] Light(Colour colour)
    {
        var lit = new Colour[Rows + 1, Columns + 1];
        for (var row = 0; row <= Rows; row++)
            for (var column = 0; column <= Columns; column++)
            {
                var (down, across) = ((float)row / Rows, 2f * column / Columns - 1);
                lit[row, column] = colour.Fade(MathF.Sin(MathF.PI * down) * (0.55f + 0.45f * MathF.Cos(MathF.PI * (4 * down + across / 2))));
            }
        return lit;
    }
}
