using System.Numerics;

namespace Rondeva.Parts;

/// <summary>Finds places for many marbles on a page: as large as they fit, row by row.</summary>
public static class Crowd
{
    const float Largest = 300;

    /// <summary>The marbles' middles and their cells' side.</summary>
    /// <param name="beneath">Room that each one leaves for its name.</param>
    public static IEnumerable<(Vector2 At, float Cell)> Places(int count, float top, float bottom, float x = 0, float width = Pieces.Width, float beneath = 0, float largest = Largest)
    {
        if (count == 0)
            return [];
        var height = top - bottom;
        float Cell(int columns) => Math.Min(width / columns, height / Rows(columns) - beneath);
        int Rows(int columns) => (count + columns - 1) / columns;
        var columns = Enumerable.Range(1, count).MaxBy(Cell);
        var cell = Math.Min(largest, Cell(columns));
        top -= (height - Rows(columns) * (cell + beneath)) / 2;
        return Enumerable.Range(0, count).Select(place =>
        {
            var inRow = Math.Min(columns, count - place / columns * columns);
            return (new Vector2(x + (place % columns - (inRow - 1) / 2f) * cell, top - cell / 2 - place / columns * (cell + beneath)), cell);
        });
    }
}
