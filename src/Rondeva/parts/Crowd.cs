using System.Numerics;
using Rondeva.Engine;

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

    /// <summary>Pictures that are so many times as high as wide, as large as they fit; the last row stands in the middle.</summary>
    public static IEnumerable<(Vector2 At, Vector2 Size)> Cards(int count, float top, float bottom, float tall)
    {
        const float gap = 28;
        float Wide(int columns) => Math.Min((Pieces.Width + gap) / columns - gap, ((top - bottom + gap) / Rows(columns) - gap) / tall);
        int Rows(int columns) => (count + columns - 1) / columns;
        var columns = Enumerable.Range(1, Math.Max(1, count)).MaxBy(Wide);
        var size = new Vector2(1, tall) * Wide(columns);
        for (var place = 0; place < count; place++)
        {
            var inRow = Math.Min(columns, count - place / columns * columns);
            yield return (new Vector2(0, (top + bottom) / 2) + new Vector2(place % columns - (inRow - 1) / 2f, (Rows(columns) - 1) / 2f - place / columns) * (size + new Vector2(gap)), size);
        }
    }

    /// <summary>As large as they fit into a round gate: in circles, from the outer one inwards.</summary>
    public static IEnumerable<(Vector2 At, float Cell)> Around(Vector2 middle, float radius, int count)
    {
        var half = radius;
        while (Circles().Sum(Room) < count)
            half *= 0.995f;
        var left = count;
        foreach (var circle in Circles())
        {
            var here = Math.Min(left, Room(circle));
            left -= here;
            for (var place = 0; place < here; place++)
                yield return (middle + Dial.At((place + 0.5f) / here) * (here == 1 ? 0 : circle), 2 * half);
        }

        IEnumerable<float> Circles()
        {
            for (var circle = radius - half; circle >= 0; circle -= 2 * half)
                yield return circle;
        }

        // The last circle may be a mere point.
        int Room(float circle) => circle < half ? 1 : (int)(MathF.PI / MathF.Asin(half / circle));
    }
}
