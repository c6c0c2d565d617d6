using System.Numerics;

namespace Rondeva.Parts;

/// <summary>Finds places for many marbles on a page: as large as they fit, row by row.</summary>
public static class Crowd
{
    const float Largest = 300;

    /// <summary>The cells' middles and their side.</summary>
    public static IEnumerable<(Vector2 At, float Cell)> Places(int count, float top, float bottom, float x = 0, float width = Pieces.Width)
    {
        if (count == 0)
            return [];
        var height = top - bottom;
        float Cell(int columns) => Math.Min(width / columns, height / Rows(columns));
        int Rows(int columns) => (count + columns - 1) / columns;
        var columns = Enumerable.Range(1, count).MaxBy(Cell);
        var cell = Math.Min(Largest, Cell(columns));
        top -= (height - Rows(columns) * cell) / 2;
        return Enumerable.Range(0, count).Select(place =>
        {
            var inRow = Math.Min(columns, count - place / columns * columns);
            return (new Vector2(x + (place % columns - (inRow - 1) / 2f) * cell, top - (place / columns + 0.5f) * cell), cell);
        });
    }
}
