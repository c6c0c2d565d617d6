using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>Finds cells for many marbles in a part of a page: as large as they fit, row by row.</summary>
public static class Crowd
{
    const float Largest = 300;

    /// <param name="beneath">Room that each one leaves for its name.</param>
    public static IEnumerable<Area> Cells(int count, Area room, float beneath = 0, float largest = Largest)
    {
        if (count == 0)
            return [];
        float Cell(int columns) => Math.Min(room.Size.X / columns, room.Size.Y / Rows(count, columns) - beneath);
        var columns = Columns(count, Cell, largest);
        var cell = Math.Min(largest, Cell(columns));
        // Rows that have room don't crowd.
        var pitch = Math.Min(room.Size.Y / Rows(count, columns), (cell + beneath) * 1.3f);
        return InRows(count, columns, new(cell, pitch)).Select(at => new Area(room.At + new Vector2(0, beneath / 2) + at, new(cell)));
    }

    /// <summary>Pictures that are so many times as high as wide, as large as they fit.</summary>
    public static IEnumerable<Area> Cards(int count, Area area, float tall)
    {
        const float gap = 28;
        float Wide(int columns) => Math.Min((area.Size.X + gap) / columns - gap, ((area.Size.Y + gap) / Rows(count, columns) - gap) / tall);
        var columns = Columns(count, Wide);
        var size = new Vector2(1, tall) * Wide(columns);
        return InRows(count, columns, size + new Vector2(gap)).Select(at => new Area(area.At + at, size));
    }

    /// <summary>Makes all large. They may be a little smaller where that fills the last row.</summary>
    static int Columns(int count, Func<int, float> size, float largest = float.MaxValue) =>
        Enumerable.Range(1, Math.Max(1, count)).MaxBy(columns => (Math.Min(largest, size(columns)) * (0.88f + 0.12f * ((count - 1) % columns + 1) / columns),
            size(columns)));

    static int Rows(int count, int columns) => (count + columns - 1) / columns;

    /// <summary>Seen from the middle of all. The last row stands in the middle too.</summary>
    static IEnumerable<Vector2> InRows(int count, int columns, Vector2 pitch) =>
        from i in Enumerable.Range(0, count)
        let row = i / columns
        let inRow = Math.Min(columns, count - row * columns)
        select new Vector2(i % columns - (inRow - 1) / 2f, (Rows(count, columns) - 1) / 2f - row) * pitch;

    /// <summary>As large as they fit into a round gate: in circles, from the outer one inwards.</summary>
    public static IEnumerable<(Vector2 At, float Wide)> Around(Vector2 middle, float radius, int count)
    {
        var half = radius;
        while (Circles().Sum(Room) < count)
            half *= 0.995f;
        var left = count;
        foreach (var circle in Circles())
        {
            var here = Math.Min(left, Room(circle));
            left -= here;
            for (var i = 0; i < here; i++)
                // Clockwise, but two read from the left.
                yield return (middle + Dial.At((i + (here == 2 ? 1.5f : 0.5f)) / here) * (here == 1 ? 0 : circle), 2 * half);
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
