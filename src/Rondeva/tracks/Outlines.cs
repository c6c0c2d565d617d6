using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Makes outlines out of a few points.</summary>
static class Outlines
{
    const float Turn = 22.5f;

    /// <summary>A band along a line, round at its ends and corners. Solid, it is boxes and discs: nothing to get caught on.</summary>
    public static Piece Band(Surface surface, Vector2[] line, float thick)
    {
        List<Shape> solid = [];
        for (var i = 0; i < line.Length; i++)
        {
            solid.Add(new Circle(thick / 2, line[i]));
            if (i == 0)
                continue;
            var along = line[i] - line[i - 1];
            solid.Add(Polygon.Box(along.Length(), thick, (line[i] + line[i - 1]) / 2, Degrees(along)));
        }
        return new(surface, [.. solid], [new Polygon(Around(line, thick / 2))]) { Arrows = Along(line) };
    }

    static Vector2[] Around(Vector2[] line, float half)
    {
        List<Vector2> outline = [];
        foreach (var way in new[] { line, [.. line.Reverse()] })
        {
            for (var i = 1; i < way.Length - 1; i++)
            {
                var (before, after) = (Vector2.Normalize(way[i] - way[i - 1]), Vector2.Normalize(way[i + 1] - way[i]));
                var bend = before.X * after.Y - before.Y * after.X;
                if (bend > 0)
                    Round(outline, way[i], half, Degrees(before) - 90, Degrees(after) - 90);
                else
                {
                    var middle = Right(before) + Right(after);
                    outline.Add(way[i] + middle * (2 * half / Math.Max(middle.LengthSquared(), 0.5f)));
                }
            }
            var end = Degrees(way[^1] - way[^2]);
            Round(outline, way[^1], half, end - 90, end + 90);
        }
        return [.. outline];
    }

    static void Round(List<Vector2> outline, Vector2 centre, float radius, float from, float to)
    {
        if (to < from)
            to += 360;
        var steps = Math.Max(1, (int)MathF.Ceiling((to - from) / Turn));
        for (var i = 0; i <= steps; i++)
            outline.Add(centre + radius * Direction(from + (to - from) * i / steps));
    }

    /// <summary>Cuts the corners of an outline round.</summary>
    public static Vector2[] Soft(Vector2[] points, float radius)
    {
        if (radius <= 0)
            return points;
        List<Vector2> soft = [];
        for (var i = 0; i < points.Length; i++)
        {
            var (before, corner, after) = (points[(i + points.Length - 1) % points.Length], points[i], points[(i + 1) % points.Length]);
            var (back, on) = (before - corner, after - corner);
            var cut = Math.Min(radius, Math.Min(back.Length(), on.Length()) * 0.45f);
            var (start, end) = (corner + Vector2.Normalize(back) * cut, corner + Vector2.Normalize(on) * cut);
            foreach (var part in new[] { 0, 0.5f, 1 })
                soft.Add(Vector2.Lerp(Vector2.Lerp(start, corner, part), Vector2.Lerp(corner, end, part), part));
        }
        return [.. soft];
    }

    /// <summary>A smooth line through the points.</summary>
    public static Vector2[] Smooth(Vector2[] points, bool closed)
    {
        const int steps = 6;
        List<Vector2> line = [];
        var count = points.Length;
        Vector2 Point(int i) => closed ? points[(i + count) % count] : points[Math.Clamp(i, 0, count - 1)];
        for (var i = 0; i < (closed ? count : count - 1); i++)
            for (var step = 0; step < steps; step++)
            {
                var (a, b, c, d, t) = (Point(i - 1), Point(i), Point(i + 1), Point(i + 2), (float)step / steps);
                line.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        if (!closed)
            line.Add(points[^1]);
        return [.. line];
    }

    public static Vector2[] Arc(Vector2 centre, float radius, float from, float to)
    {
        var steps = Math.Max(2, (int)MathF.Ceiling(Math.Abs(to - from) / 8));
        return [.. Enumerable.Range(0, steps + 1).Select(i => centre + radius * Direction(from + (to - from) * i / steps))];
    }

    public static Shape Arrow(Vector2 at, Vector2 direction)
    {
        var ahead = Vector2.Normalize(direction) * 0.07f;
        var side = new Vector2(-ahead.Y, ahead.X);
        return new Polygon(at + ahead, at - ahead * 0.6f + side * 1.1f, at - ahead * 0.1f, at - ahead * 0.6f - side * 1.1f);
    }

    static Vector2[] Along(Vector2[] line)
    {
        const float gap = 0.35f;
        List<Vector2> places = [];
        var next = gap / 2;
        for (var i = 1; i < line.Length; i++)
        {
            var length = Vector2.Distance(line[i - 1], line[i]);
            for (; next < length; next += gap)
                places.Add(Vector2.Lerp(line[i - 1], line[i], next / length));
            next -= length;
        }
        return [.. places];
    }

    static Vector2 Direction(float degrees) => new(MathF.Cos(degrees * MathF.PI / 180), MathF.Sin(degrees * MathF.PI / 180));

    static float Degrees(Vector2 v) => MathF.Atan2(v.Y, v.X) * 180 / MathF.PI;

    static Vector2 Right(Vector2 v) => new(v.Y, -v.X);
}
