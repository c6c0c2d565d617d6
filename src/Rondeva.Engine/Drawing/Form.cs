using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Shows the shapes of a body, or shapes of its own: one flat colour, lit from above.</summary>
public sealed class Form(params Shape[] shapes) : Visual
{
    /// <summary>Of lines that have no inside.</summary>
    const float LineWidth = 0.08f;

    static readonly Vector2 light = Vector2.Normalize(new(-0.35f, 1));

    List<Outline>? outlines;

    public IReadOnlyList<Shape> Shapes => shapes.Length > 0 ? shapes : Node.Body?.Shapes ?? [];

    public Colour Colour { get; set; } = new(120, 130, 160);

    /// <summary>How far the lit edge reaches into the form.</summary>
    public float Rim { get; init; } = 0.045f;

    /// <summary>So far it reaches over its shapes, where it would be too thin to be seen.</summary>
    public float Bolder { get; set; }

    /// <summary>Length of a unit of the world where it is drawn. On a page that is more than 1.</summary>
    public float Unit { get; set; } = 1;

    public override void Draw(Painter painter)
    {
        outlines ??= Outline.Of(Shapes);
        var (position, rotation) = Place;
        var scale = Node.WorldScale;
        var place = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(rotation * MathF.PI / 180) * Matrix3x2.CreateTranslation(position);
        var largest = Math.Max(Math.Abs(scale.X), Math.Abs(scale.Y));
        foreach (var outline in outlines)
        {
            if (!painter.Sees(Vector2.Transform(outline.Centre, place), outline.Reach * largest + LineWidth * Unit))
                continue;
            if (!outline.IsFilled)
            {
                for (var i = 0; i + 1 < outline.Points.Length; i++)
                    painter.Line(Vector2.Transform(outline.Points[i], place), Vector2.Transform(outline.Points[i + 1], place), LineWidth * Unit, Colour);
                continue;
            }
            for (var i = 0; i < outline.Inside.Length; i += 4)
                painter.Quad(Vector2.Transform(outline.Inside[i], place), Vector2.Transform(outline.Inside[i + 1], place),
                    Vector2.Transform(outline.Inside[i + 2], place), Vector2.Transform(outline.Inside[i + 3], place), Colour);
            Edges(painter, outline, place);
        }
    }

    /// <summary>A soft line around the form, and inside it a band that is lighter where it faces the light.</summary>
    void Edges(Painter painter, Outline outline, Matrix3x2 place)
    {
        // In the mirror the outline runs the other way round.
        var (soft, hand, rim) = (1 / painter.Scale, MathF.Sign(place.GetDeterminant()), Rim * Unit);
        var last = Vector2.Transform(outline.Points[^1], place);
        for (var i = 0; i < outline.Points.Length; i++)
        {
            var next = Vector2.Transform(outline.Points[i], place);
            var along = next - last;
            if (along.LengthSquared() > 1e-8f && !outline.Seams.Contains(i))
            {
                along = Vector2.Normalize(along);
                var outward = new Vector2(along.Y, -along.X) * hand;
                var over = outward * Bolder;
                if (Bolder > 0)
                    painter.Quad(last, next, next + over, last + over, Colour);
                painter.Quad(last + over, next + over, next + over + outward * soft, last + over + outward * soft, Colour, Colour, Colour.Fade(0), Colour.Fade(0));
                var lit = Vector2.Dot(outward, light);
                var shade = lit > 0 ? Colour.Lighter(0.45f * lit) : Colour.Darker(-0.3f * lit);
                if (Rim > 0)
                    painter.Quad(last, next, next - outward * rim, last - outward * rim, shade, shade, shade.Fade(0), shade.Fade(0));
            }
            last = next;
        }
    }

    /// <summary>Points run counter-clockwise.</summary>
    sealed class Outline(Vector2[] points, bool isFilled, Polygon? polygon = null)
    {
        public Vector2[] Points { get; } = points;

        /// <summary>A line has no inside.</summary>
        public bool IsFilled { get; } = isFilled;

        /// <summary>Four corners after four. Not asked for before the form is seen: a long track has many, and the race has to begin.</summary>
        public Vector2[] Inside => field ??= [.. (polygon?.Pieces ?? Cutting.Convex(Points)).SelectMany(Fan)];

        /// <summary>The sides, by the point they lead to, where another shape goes on. They are no edges.</summary>
        public HashSet<int> Seams { get; } = [];

        public Vector2 Centre { get; } = points.Length == 0 ? default : points.Aggregate(Vector2.Min) / 2 + points.Aggregate(Vector2.Max) / 2;

        public float Reach { get; } = points.Length == 0 ? 0 : Vector2.Distance(points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max)) / 2;

        public static List<Outline> Of(IEnumerable<Shape> shapes)
        {
            List<Outline> outlines = [.. shapes.Select(Of)];
            var sides = outlines.SelectMany(outline => outline.Points.Select((_, i) => outline.Side(i))).ToHashSet();
            foreach (var outline in outlines)
                for (var i = 0; i < outline.Points.Length; i++)
                    if (outline.Side(i) is var (from, to) && sides.Contains((to, from)))
                        outline.Seams.Add(i);
            return outlines;
        }

        /// <summary>Rounded, as neighbours may be a hair's breadth apart.</summary>
        (Vector2 From, Vector2 To) Side(int to) => (Round(Points[(to + Points.Length - 1) % Points.Length]), Round(Points[to]));

        static Vector2 Round(Vector2 point) => new(MathF.Round(point.X, 3), MathF.Round(point.Y, 3));

        static Outline Of(Shape shape) => shape switch
        {
            Circle circle => new([.. circle.Around((int)Math.Clamp(16 + circle.Radius * 48, 16, 64))], true),
            Polygon polygon => new(Cutting.Turned(polygon.Points), true, polygon),
            Chain chain => new(chain.Closed ? [.. chain.Points, chain.Points[0]] : chain.Points, false),
            _ => new([], false),
        };

        static IEnumerable<Vector2> Fan(Vector2[] piece)
        {
            for (var i = 1; i + 1 < piece.Length; i += 2)
                foreach (var corner in new[] { 0, i, i + 1, Math.Min(i + 2, piece.Length - 1) })
                    yield return piece[corner];
        }
    }
}
