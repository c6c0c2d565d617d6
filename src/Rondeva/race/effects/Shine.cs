using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>A soft light behind a segment, which wanders from side to side on its way down. One thin sheet: glows that overlap would cost more than the whole race.</summary>
sealed class Shine : Visual
{
    // In a coarser sheet the diagonals of its cells are seen.
    const int Rows = 20, Columns = 4;

    /// <summary>How many columns the light reaches beside the walls. In the last ones it goes out, as a window can be wider still.</summary>
    const int Beside = 12, GoingOut = 6;

    readonly Vector2 cell;
    readonly Colour colour, before;
    readonly int first, last;
    readonly float least;
    Colour[,]? lit;

    /// <summary>Where the light begins, as a part of its way from weak to weak.</summary>
    readonly float start;

    Shine(Colour colour, Colour before, float least, float above, int first, int last)
    {
        (this.colour, this.before, this.least, this.first, this.last, Layer) = (colour, before, least, first, last, first == 0 ? -5 : 2);
        (cell, start) = (new(2 * Walls.Inner / Columns, (Level.SegmentHeight + above) / Rows), above > 0 ? 0.35f : 0);
    }

    /// <summary>In a wide window the light goes on beside the walls. There it covers what reaches through them.</summary>
    /// <param name="least">How much of it is left between two segments, where one light goes over into the next.</param>
    /// <param name="above">How far above the segment it begins: the first one lights the gate too.</param>
    /// <param name="before">The light of the segment above.</param>
    public static Node At(Vector2 at, Colour colour, float least, float above = 0, Colour? before = null)
    {
        return new()
        {
            At = at + new Vector2(0, above), Parts = { Part(0, Columns), Part(-Beside, 0), Part(Columns, Columns + Beside) },
        };

        Shine Part(int first, int last) => new(colour, before ?? colour, least, above, first, last);
    }

    public override void Draw(Painter painter)
    {
        if (!painter.Sees(Node.Position - new Vector2(0, Rows * cell.Y / 2), Rows * cell.Y / 2))
            return;
        lit ??= Light();
        for (var row = 0; row < Rows; row++)
            for (var column = first; column < last; column++)
            {
                var left = Node.Position + new Vector2(column * cell.X - Walls.Inner, -row * cell.Y);
                if (!painter.Sees(left + cell * new Vector2(0.5f, -0.5f), cell.X))
                    continue;
                var at = column - first;
                painter.Quad(left, left - new Vector2(0, cell.Y), left + new Vector2(cell.X, -cell.Y), left + new Vector2(cell.X, 0),
                    lit[row, at], lit[row + 1, at], lit[row + 1, at + 1], lit[row, at + 1]);
            }
    }

    Colour[,] Light()
    {
        var lit = new Colour[Rows + 1, last - first + 1];
        for (var row = 0; row <= Rows; row++)
            for (var column = first; column <= last; column++)
            {
                var (down, across) = ((float)row / Rows, 2f * column / Columns - 1);
                var strength = MathF.Sin(MathF.PI * float.Lerp(start, 1, down)) * (0.55f + 0.45f * MathF.Cos(MathF.PI * (4 * down + across / 2)));
                strength = float.Lerp(least, 1, strength) * Math.Min(1, (float)Math.Min(column + Beside, Columns + Beside - column) / GoingOut);
                var light = before.Mix(colour, Math.Min(1, 4 * down));
                lit[row, column - first] = Scene.Camera.Background.Mix(light with { A = 255 }, strength * light.A / 255);
            }
        return lit;
    }
}
