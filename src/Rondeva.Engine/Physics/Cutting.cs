using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Cuts outlines of any form into convex pieces, which the solver and the graphics card ask for. It ends for every outline, also for one that crosses itself.</summary>
static class Cutting
{
    /// <summary>The solver would take 24, but then marbles lay still for over 5 s on track 20, 22 times in 12 races.</summary>
    const int MostCorners = 8;

    /// <summary>Counter-clockwise, whichever way the outline ran.</summary>
    public static Vector2[] Turned(Vector2[] outline)
    {
        var area = 0f;
        for (var i = 0; i < outline.Length; i++)
            area += Turn(default, outline[i], outline[(i + 1) % outline.Length]);
        return area < 0 ? [.. outline.Reverse()] : outline;
    }

    /// <summary>Leaves out what nobody would miss: most curves have more points than can be told apart.</summary>
    public static Vector2[] Thinned(Vector2[] outline, float unseen)
    {
        List<Vector2> kept = [];
        for (int from = 0, next; from < outline.Length; from = next)
        {
            kept.Add(outline[from]);
            next = from + 1;
            while (next < outline.Length && IsStraight(from, next + 1))
                next++;
        }
        return [.. kept];

        bool IsStraight(int from, int to)
        {
            var (a, b) = (outline[from], outline[to % outline.Length]);
            var most = unseen * Vector2.Distance(a, b);
            return Enumerable.Range(from + 1, to - from - 1).All(i => Math.Abs(Turn(a, b, outline[i])) < most);
        }
    }

    public static List<Vector2[]> Convex(Vector2[] outline)
    {
        outline = Turned(outline);
        int[] all = [.. Enumerable.Range(0, outline.Length)];
        if (outline.Length <= MostCorners && IsConvex(all, outline))
            return [outline];
        var pieces = Triangles(outline);
        for (var i = 0; i < pieces.Count; i++)
            for (var j = i + 1; j < pieces.Count; j++)
                if (Joined(pieces[i], pieces[j], outline) is { } joined)
                {
                    pieces[i] = joined;
                    pieces.RemoveAt(j);
                    // What didn't fit before may fit now.
                    j = i;
                }
        return [.. pieces.Select(piece => piece.Select(corner => outline[corner]).ToArray())];
    }

    /// <summary>Cuts off one corner after the other, the fullest first.</summary>
    static List<int[]> Triangles(Vector2[] outline)
    {
        List<int[]> triangles = [];
        var left = Enumerable.Range(0, outline.Length).ToList();
        while (left.Count > 2)
        {
            var (best, most) = (0, float.NegativeInfinity);
            for (var i = 0; i < left.Count; i++)
            {
                var (before, after) = (left[(i + left.Count - 1) % left.Count], left[(i + 1) % left.Count]);
                var (a, b, c) = (outline[before], outline[left[i]], outline[after]);
                // A full triangle is better than a splinter; one that reaches over the outline's edge comes last.
                var worth = Turn(a, b, c) / (1e-6f + Vector2.DistanceSquared(a, b) + Vector2.DistanceSquared(b, c) + Vector2.DistanceSquared(c, a));
                if (worth > Math.Max(0, most) && left.Exists(other => Covers(a, b, c, outline[other])))
                    worth = -1;
                if (worth > most)
                    (best, most) = (i, worth);
            }
            if (most > 1e-5f)
                triangles.Add([left[(best + left.Count - 1) % left.Count], left[best], left[(best + 1) % left.Count]]);
            left.RemoveAt(best);
        }
        return triangles;
    }

    /// <summary>Both pieces as one, if they share an edge and the whole is convex and small enough.</summary>
    static int[]? Joined(int[] one, int[] other, Vector2[] outline)
    {
        if (one.Length + other.Length - 2 > MostCorners)
            return null;
        for (var i = 0; i < one.Length; i++)
        {
            var (from, to) = (one[i], one[(i + 1) % one.Length]);
            var j = Array.IndexOf(other, to);
            if (j < 0 || other[(j + 1) % other.Length] != from)
                continue;
            int[] joined = [.. From(one, i + 1), .. From(other, j + 1).Skip(1).SkipLast(1)];
            return IsConvex(joined, outline) ? joined : null;
        }
        return null;
    }

    static IEnumerable<int> From(int[] piece, int start) => Enumerable.Range(start, piece.Length).Select(i => piece[i % piece.Length]);

    static bool IsConvex(int[] piece, Vector2[] outline)
    {
        for (var i = 0; i < piece.Length; i++)
            if (Turn(outline[piece[i]], outline[piece[(i + 1) % piece.Length]], outline[piece[(i + 2) % piece.Length]]) <= 0)
                return false;
        return true;
    }

    static bool Covers(Vector2 a, Vector2 b, Vector2 c, Vector2 point) =>
        point != a && point != b && point != c && Turn(a, b, point) >= 0 && Turn(b, c, point) >= 0 && Turn(c, a, point) >= 0;

    /// <summary>Twice the triangle's size; above zero when it turns counter-clockwise.</summary>
    static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
