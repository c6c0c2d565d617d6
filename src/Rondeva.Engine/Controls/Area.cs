using System.Numerics;

namespace Rondeva.Engine;

/// <summary>A part of a page, by its middle.</summary>
public readonly record struct Area(Vector2 At, Vector2 Size)
{
    /// <summary>Of a page, as far as its margins allow.</summary>
    public const float Wide = 1312;

    public float Top => At.Y + Size.Y / 2;

    public float Bottom => At.Y - Size.Y / 2;

    /// <summary>Unless told otherwise, as wide as an upright page allows.</summary>
    public static Area Between(float top, float bottom, float wide = Wide) => new(new(0, (top + bottom) / 2), new(wide, top - bottom));

    /// <summary>What is left of it above something so high.</summary>
    public Area Above(float high) => new(At + new Vector2(0, (high + Look.Gap) / 2), Size - new Vector2(0, high + Look.Gap));

    public Area Below(float high) => new(At - new Vector2(0, (high + Look.Gap) / 2), Size - new Vector2(0, high + Look.Gap));

    /// <summary>Rows of equal height. Whatever stands in one shares its width.</summary>
    public IEnumerable<Area> Cells(int count, int columns, float gap = Look.Gap)
    {
        var high = (Size.Y + gap) / ((count + columns - 1) / columns);
        for (var i = 0; i < count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            var inRow = Math.Min(columns, count - row * columns);
            var wide = (Size.X + gap) / inRow;
            yield return new(new(At.X + (column - (inRow - 1) / 2f) * wide, Top + gap / 2 - (row + 0.5f) * high), new(wide - gap, high - gap));
        }
    }
}
