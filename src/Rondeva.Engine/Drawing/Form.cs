using System.Numerics;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using Vector2 = System.Numerics.Vector2;

namespace Rondeva.Engine;

/// <summary>Shows the shapes of a body, or shapes of its own: one flat colour, lit from above.</summary>
public sealed class Form(params Shape[] shapes) : Visual
{
    static readonly Vector2 light = Vector2.Normalize(new(-0.35f, 1));

    List<Outline>? outlines;

    public IReadOnlyList<Shape> Shapes => shapes.Length > 0 ? shapes : Node.Body?.Shapes ?? [];

    public Colour Colour { get; set; } = new(120, 130, 160);

    /// <summary>Width of lines that have no inside.</summary>
    public float LineWidth { get; init; } = 0.08f;

    /// <summary>How far the lit edge reaches into the form.</summary>
    public float Rim { get; init; } = 0.045f;

    /// <summary>Forgets the outlines, after the body has been given other shapes.</summary>
    public void Renew() => outlines = null;

    public override void Draw(Painter painter)
    {
        outlines ??= [.. Shapes.Select(Outline.Of)];
        var (position, rotation) = Place;
        var scale = Node.WorldScale;
        var place = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(rotation * MathF.PI / 180) * Matrix3x2.CreateTranslation(position);
        var largest = Math.Max(Math.Abs(scale.X), Math.Abs(scale.Y));
        foreach (var outline in outlines)
        {
            if (!painter.Sees(Vector2.Transform(outline.Centre, place), outline.Reach * largest + LineWidth))
                continue;
            if (outline.Inside.Length == 0)
                for (var i = 0; i + 1 < outline.Points.Length; i++)
                    painter.Line(Vector2.Transform(outline.Points[i], place), Vector2.Transform(outline.Points[i + 1], place), LineWidth, Colour);
            for (var i = 0; i < outline.Inside.Length; i += 4)
                painter.Quad(Vector2.Transform(outline.Inside[i], place), Vector2.Transform(outline.Inside[i + 1], place),
                    Vector2.Transform(outline.Inside[i + 2], place), Vector2.Transform(outline.Inside[i + 3], place), Colour);
            if (outline.Inside.Length > 0)
                Edges(painter, outline.Points, place);
        }
    }

    /// <summary>A soft line around the form, and inside it a band that is lighter where it faces the light.</summary>
    void Edges(Painter painter, Vector2[] points, Matrix3x2 place)
    {
        var soft = 1 / painter.Scale;
        var last = Vector2.Transform(points[^1], place);
        foreach (var point in points)
        {
            var next = Vector2.Transform(point, place);
            var along = next - last;
            if (along.LengthSquared() > 1e-8f)
            {
                along = Vector2.Normalize(along);
                var outward = new Vector2(along.Y, -along.X);
                painter.Quad(last, next, next + outward * soft, last + outward * soft, Colour, Colour, Colour.Fade(0), Colour.Fade(0));
                var lit = Vector2.Dot(outward, light);
                var shade = lit > 0 ? Colour.Lighter(0.45f * lit) : Colour.Darker(-0.3f * lit);
                if (Rim > 0)
                    painter.Quad(last, next, next - outward * Rim, last - outward * Rim, shade, shade, shade.Fade(0), shade.Fade(0));
            }
            last = next;
        }
    }

    /// <summary>Points run counter-clockwise; four corners after four fill the inside, where there is one.</summary>
    sealed record Outline(Vector2[] Points, Vector2[] Inside)
    {
        public Vector2 Centre { get; } = Points.Length == 0 ? default : Points.Aggregate(Vector2.Min) / 2 + Points.Aggregate(Vector2.Max) / 2;

        public float Reach { get; } = Points.Length == 0 ? 0 : Vector2.Distance(Points.Aggregate(Vector2.Min), Points.Aggregate(Vector2.Max)) / 2;

        public static Outline Of(Shape shape) => shape switch
        {
            Circle circle => Filled(Round(circle)),
            Polygon polygon => Filled(polygon.Points),
            Chain chain => new(chain.Closed ? [.. chain.Points, chain.Points[0]] : chain.Points, []),
            _ => new([], []),
        };

        static Vector2[] Round(Circle circle)
        {
            var count = (int)Math.Clamp(16 + circle.Radius * 48, 16, 64);
            return [.. Enumerable.Range(0, count).Select(i => circle.Centre + circle.Radius * new Vector2(MathF.Cos(i * MathF.Tau / count), MathF.Sin(i * MathF.Tau / count)))];
        }

        static Outline Filled(Vector2[] points)
        {
            var vertices = new Vertices(points.Select(point => point.ToSolver()));
            if (vertices.GetSignedArea() < 0)
            {
                vertices.Reverse();
                points = [.. points.Reverse()];
            }
            var pieces = vertices.IsConvex() ? [vertices] : Triangulate.ConvexPartition(vertices, TriangulationAlgorithm.Earclip);
            return new(points, [.. pieces.SelectMany(Fan)]);
        }

        static IEnumerable<Vector2> Fan(Vertices piece)
        {
            for (var i = 1; i + 1 < piece.Count; i += 2)
                foreach (var corner in new[] { 0, i, i + 1, Math.Min(i + 2, piece.Count - 1) })
                    yield return piece[corner].FromSolver();
        }
    }
}
