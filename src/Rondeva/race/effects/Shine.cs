using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>A soft light behind a segment, which wanders from side to side on its way down. One thin sheet: glows that overlap would cost more than the whole race.</summary>
sealed class Shine : Visual
{
    // In a coarser sheet the diagonals of its cells are seen.
    const int Rows = 20, Columns = 4;

    readonly Vector2 cell;
    readonly Colour colour, before;
    readonly float least;
    Colour[,]? lit;

    /// <summary>Where the light begins, as a part of its way from weak to weak.</summary>
    readonly float start;

    Shine(Colour colour, Colour before, float least, float above)
    {
        (this.colour, this.before, this.least, Layer) = (colour, before, least, -5);
        (cell, start) = (new(2 * Walls.Inner / Columns, (Level.SegmentHeight + above) / Rows), above > 0 ? 0.35f : 0);
    }

    /// <param name="least">How much of it is left between two segments, where one light goes over into the next.</param>
    /// <param name="above">How far above the segment it begins: the first one lights the gate too.</param>
    /// <param name="before">The light of the segment above.</param>
    public static Node At(Vector2 at, Colour colour, float least, float above = 0, Colour? before = null) =>
        new() { At = at + new Vector2(0, above), Parts = { new Shine(colour, before ?? colour, least, above) } };

    public override void Draw(Painter painter)
    {
        if (!painter.Sees(Node.Position - new Vector2(0, Rows * cell.Y / 2), Rows * cell.Y / 2))
            return;
        lit ??= Light();
        for (var row = 0; row < Rows; row++)
            for (var column = 0; column < Columns; column++)
            {
                var left = Node.Position + new Vector2(column * cell.X - Walls.Inner, -row * cell.Y);
                if (!painter.Sees(left + cell * new Vector2(0.5f, -0.5f), cell.X))
                    continue;
                painter.Quad(left, left - new Vector2(0, cell.Y), left + new Vector2(cell.X, -cell.Y), left + new Vector2(cell.X, 0),
                    lit[row, column], lit[row + 1, column], lit[row + 1, column + 1], lit[row, column + 1]);
            }
    }

    Colour[,] Light()
    {
        var lit = new Colour[Rows + 1, Columns + 1];
        for (var row = 0; row <= Rows; row++)
            for (var column = 0; column <= Columns; column++)
            {
                var (down, across) = ((float)row / Rows, 2f * column / Columns - 1);
                var strength = MathF.Sin(MathF.PI * float.Lerp(start, 1, down)) * (0.55f + 0.45f * MathF.Cos(MathF.PI * (4 * down + across / 2)));
                strength = float.Lerp(least, 1, strength);
                var light = before.Mix(colour, Math.Min(1, 4 * down));
                lit[row, column] = Scene.Camera.Background.Mix(light with { A = 255 }, strength * light.A / 255);
            }
        return lit;
    }
}
