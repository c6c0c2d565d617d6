using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>A soft light behind a segment, which wanders from side to side on its way down. One thin sheet: glows that overlap would cost more than the whole race.</summary>
sealed class Shine(Colour colour) : Visual
{
    const int Rows = 8;
    const float Height = Level.SegmentHeight / Rows;

    static readonly Vector2 size = new(Walls.Inner, Height);

    public override void Draw(Painter painter)
    {
        for (var row = 0; row < Rows; row++)
        {
            var top = Node.Position - new Vector2(0, row * Height);
            if (!painter.Sees(top, 2 * Height))
                continue;
            for (var side = -1; side < 1; side++)
            {
                var left = top + new Vector2(side * size.X, 0);
                painter.Quad(left, left - new Vector2(0, Height), left + new Vector2(size.X, -Height), left + new Vector2(size.X, 0),
                    Lit(side, row), Lit(side, row + 1), Lit(side + 1, row + 1), Lit(side + 1, row));
            }
        }
    }

    /// <summary>Columns count -1, 0 and 1. Between two segments it is dark.</summary>
    Colour Lit(int column, int row) => colour.Fade(MathF.Sqrt(MathF.Max(0, MathF.Sin(MathF.PI * row / Rows))) * (0.55f + 0.45f * MathF.Cos(MathF.PI * (row / 2f + column / 2f))));
}
