using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Makes outlines out of a few points. Fine ones are only seen.</summary>
static class Outlines
{
    const float Turn = 22.5f;
    const int MostCorners = 8;

    /// <summary>How far the solid core lies below the skin.</summary>
    const float Depth = 0.02f;

    /// <summary>A band along a line, round at its ends and corners.</summary>
    public static Piece Band(Surface surface, Vector2[] line, float thick, bool moves)
    {
        var outline = Peaked(Around(line, thick / 2));
        List<Shape> solid = moves ? [.. line.Select(point => new Circle(thick / 2, point))] : [new Chain(true, Clean(outline))];
        for (var i = 1; i < line.Length; i++)
        {
            var along = line[i] - line[i - 1];
            solid.Add(Polygon.Box(along.Length(), moves ? thick : thick - 2 * Depth, (line[i] + line[i - 1]) / 2, Degrees(along)));
        }
        return new(surface, [.. solid], [new Polygon(outline)]) { Arrows = Along(line) };
    }

    /// <summary>Gives a small level top a ridge, so that no marble can lie on it.</summary>
    public static Vector2[] Peaked(Vector2[] outline)
    {
        const float widest = 0.3f, level = 0.03f, slope = 0.06f;
        var hand = MathF.Sign(Area(outline));
        List<Vector2> peaked = [];
        for (var i = 0; i < outline.Length; i++)
        {
            var (before, a, b, after) = (outline[(i + outline.Length - 1) % outline.Length], outline[i], outline[(i + 1) % outline.Length],
                outline[(i + 2) % outline.Length]);
            peaked.Add(a);
            var width = (a.X - b.X) * hand;
            if (width > 0.01f && width < widest && Math.Abs(a.Y - b.Y) < level * width
                && a.Y - before.Y > slope * Math.Abs(a.X - before.X) && b.Y - after.Y > slope * Math.Abs(b.X - after.X))
                peaked.Add((a + b) / 2 + new Vector2(0, slope / 2 * width));
        }
        return [.. peaked];
    }

    /// <summary>
    /// What marbles meet of a filled outline. Where two convex pieces join, a slow marble stops as if there were a step,
    /// so a fixed form of several pieces gets a skin. Moving ones get none: it would trap a marble that they run over.
    /// </summary>
    public static Shape[] Solid(Vector2[] outline, bool moves)
    {
        if (moves || outline.Length <= MostCorners && IsConvex(outline))
            return [new Polygon(outline)];
        outline = Clean(outline);
        var hand = MathF.Sign(Area(outline));
        var core = new Vector2[outline.Length];
        for (var i = 0; i < outline.Length; i++)
        {
            var (before, after) = (outline[(i + outline.Length - 1) % outline.Length], outline[(i + 1) % outline.Length]);
            core[i] = outline[i] - hand * Depth * Vector2.Normalize(Right(after - before));
        }
        return [new Chain(true, outline), new Polygon(core)];
    }

    /// <summary>Without the points that lie on top of others: the solver can't stand edges of no length.</summary>
    static Vector2[] Clean(Vector2[] outline) =>
        [.. outline.Where((point, i) => Vector2.Distance(point, outline[(i + 1) % outline.Length]) > 0.01f)];

    static bool IsConvex(Vector2[] outline)
    {
        var hand = MathF.Sign(Area(outline));
        for (var i = 0; i < outline.Length; i++)
        {
            var (a, b, c) = (outline[i], outline[(i + 1) % outline.Length], outline[(i + 2) % outline.Length]);
            if (Vector2.Dot(Right(b - a), c - b) * hand > 0)
                return false;
        }
        return true;
    }

    static float Area(Vector2[] outline)
    {
        var area = 0f;
        for (var i = 0; i < outline.Length; i++)
            area += outline[i].X * outline[(i + 1) % outline.Length].Y - outline[(i + 1) % outline.Length].X * outline[i].Y;
        return area / 2;
    }

    static Vector2[] Around(Vector2[] line, float half)
    {
        // A ring has no ends, but a cut where its outer side goes over into the inner one.
        var isRing = line.Length > 3 && Vector2.Distance(line[0], line[^1]) < 0.01f;
        if (isRing)
            line = [line[^2], .. line[..^1], line[0], line[1]];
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
            if (isRing)
                continue;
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
    public static Vector2[] Soft(Vector2[] points, float radius, bool isFine)
    {
        if (radius <= 0)
            return points;
        var isBlunt = radius <= 0.1f;
        float[] parts = isFine ? [.. Enumerable.Range(0, 9).Select(step => step / 8f)] : isBlunt ? [0, 1] : [0, 0.33f, 0.67f, 1];
        // Twice as wide, the bend touches the blunt corner that marbles meet.
        if (isFine && isBlunt)
            radius *= 2;
        List<Vector2> soft = [];
        for (var i = 0; i < points.Length; i++)
        {
            var (before, corner, after) = (points[(i + points.Length - 1) % points.Length], points[i], points[(i + 1) % points.Length]);
            var (back, on) = (before - corner, after - corner);
            var cut = Math.Min(radius, Math.Min(back.Length(), on.Length()) * 0.45f);
            var (start, end) = (corner + Vector2.Normalize(back) * cut, corner + Vector2.Normalize(on) * cut);
            foreach (var part in parts)
                soft.Add(Vector2.Lerp(Vector2.Lerp(start, corner, part), Vector2.Lerp(corner, end, part), part));
        }
        return [.. soft];
    }

    /// <summary>A smooth line through the points.</summary>
    public static Vector2[] Smooth(Vector2[] points, bool closed, bool isFine)
    {
        var steps = isFine ? 12 : 6;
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

    public static Vector2[] Arc(Vector2 centre, float radius, float from, float to, bool isFine)
    {
        var steps = Math.Max(2, (int)MathF.Ceiling(Math.Abs(to - from) / (isFine ? 2 : 8)));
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
        List<Vector2> spots = [];
        var next = gap / 2;
        for (var i = 1; i < line.Length; i++)
        {
            var length = Vector2.Distance(line[i - 1], line[i]);
            for (; next < length; next += gap)
                spots.Add(Vector2.Lerp(line[i - 1], line[i], next / length));
            next -= length;
        }
        return [.. spots];
    }

    static Vector2 Direction(float degrees) => new(MathF.Cos(degrees * MathF.PI / 180), MathF.Sin(degrees * MathF.PI / 180));

    static float Degrees(Vector2 v) => MathF.Atan2(v.Y, v.X) * 180 / MathF.PI;

    static Vector2 Right(Vector2 v) => new(v.Y, -v.X);
}
