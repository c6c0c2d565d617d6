using System.Numerics;

namespace Rondeva.Engine;

/// <summary>A shape as it is drawn: points that run counter-clockwise.</summary>
/// <param name="pieces">Convex ones that fill it. A line has none.</param>
sealed class Outline(Vector2[] points, Func<List<Vector2[]>>? pieces = null)
{
    public Vector2[] Points => points;

    public bool IsFilled => pieces is not null;

    /// <summary>Four corners after four, by their places among the points.</summary>
    public int[] Inside => field ??= [.. (pieces?.Invoke() ?? []).SelectMany(Fan).Select(corner => Array.IndexOf(Points, corner))];

    /// <summary>By the point that they lead to.</summary>
    public long[] Sides { get; } = [.. points.Select((to, i) => (long)Key(points[(i + points.Length - 1) % points.Length]) << 32 | Key(to))];

    public Vector2 Centre { get; } = points.Length == 0 ? default : points.Aggregate(Vector2.Min) / 2 + points.Aggregate(Vector2.Max) / 2;

    public float Reach { get; } = points.Length == 0 ? 0 : Vector2.Distance(points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max)) / 2;

    /// <summary>Those where another outline goes on. They are no edges.</summary>
    public static HashSet<long> Seams(IEnumerable<Outline> outlines)
    {
        HashSet<long> sides = [.. outlines.SelectMany(outline => outline.Sides)];
        return [.. sides.Where(side => sides.Contains(side << 32 | side >>> 32))];
    }

    /// <summary>Rounded, as neighbours may be a hair's breadth apart.</summary>
    static uint Key(Vector2 point) => (uint)(ushort)(int)MathF.Round(point.X * 1000) << 16 | (ushort)(int)MathF.Round(point.Y * 1000);

    static IEnumerable<Vector2> Fan(Vector2[] piece)
    {
        for (var i = 1; i + 1 < piece.Length; i += 2)
            foreach (var corner in new[] { 0, i, i + 1, Math.Min(i + 2, piece.Length - 1) })
                yield return piece[corner];
    }
}
