using System.Numerics;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using Vector2 = System.Numerics.Vector2;

namespace Rondeva.Engine;

/// <summary>Shows the shapes of a body, or shapes of its own: one flat colour, lit from above.</summary>
public sealed class Form(params Shape[] shapes) : Visual
{
    const int CirclePoints = 48;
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
        var (sin, cos) = MathF.SinCos(rotation * MathF.PI / 180);
        var scale = Node.WorldScale;
        Vector2 At(Vector2 point)
        {
            var (x, y) = (point.X * scale.X, point.Y * scale.Y);
            return new(position.X + x * cos - y * sin, position.Y + x * sin + y * cos);
        }

        foreach (var outline in outlines)
        {
            if (outline.Triangles.Length == 0)
            {
                for (var i = 0; i + 1 < outline.Points.Length; i++)
                    painter.Line(At(outline.Points[i]), At(outline.Points[i + 1]), LineWidth, Colour);
                continue;
            }
            for (var i = 0; i < outline.Triangles.Length; i += 3)
            {
                var (a, b, c) = (At(outline.Triangles[i]), At(outline.Triangles[i + 1]), At(outline.Triangles[i + 2]));
                painter.Quad(a, b, c, c, Colour);
            }
            Edges(painter, outline, At);
        }
    }

    /// <summary>A soft line around the form, and inside it a band that is lighter where it faces the light.</summary>
    void Edges(Painter painter, Outline outline, Func<Vector2, Vector2> at)
    {
        var points = outline.Points;
        var soft = 1 / painter.Scale;
        var last = at(points[^1]);
        for (var i = 0; i < points.Length; i++)
        {
            var next = at(points[i]);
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

    /// <summary>Points run counter-clockwise; triangles fill the inside, where there is one.</summary>
    sealed record Outline(Vector2[] Points, Vector2[] Triangles)
    {
        public static Outline Of(Shape shape) => shape switch
        {
            Circle circle => Filled([.. Enumerable.Range(0, CirclePoints).Select(i =>
                circle.Centre + circle.Radius * new Vector2(MathF.Cos(i * MathF.Tau / CirclePoints), MathF.Sin(i * MathF.Tau / CirclePoints)))]),
            Polygon polygon => Filled(polygon.Points),
            Chain chain => new(chain.Closed ? [.. chain.Points, chain.Points[0]] : chain.Points, []),
            _ => new([], []),
        };

        static Outline Filled(Vector2[] points)
        {
            var vertices = new Vertices(points.Select(point => point.ToSolver()));
            if (vertices.GetSignedArea() < 0)
            {
                vertices.Reverse();
                points = [.. points.Reverse()];
            }
            var pieces = vertices.IsConvex() ? [vertices] : Triangulate.ConvexPartition(vertices, TriangulationAlgorithm.Earclip);
            return new(points, [.. pieces.SelectMany(piece => Enumerable.Range(1, piece.Count - 2)
                .SelectMany(i => new[] { piece[0].FromSolver(), piece[i].FromSolver(), piece[i + 1].FromSolver() }))]);
        }
    }
}
