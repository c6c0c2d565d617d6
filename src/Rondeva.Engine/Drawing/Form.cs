using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Shows the shapes of a body, or shapes of its own: one flat colour, lit from above.</summary>
public sealed class Form(params Shape[] shapes) : Visual
{
    /// <summary>Of lines that have no inside.</summary>
    const float LineWidth = 0.08f;

    static readonly Vector2 light = Vector2.Normalize(new(-0.35f, 1));

    Outline[]? outlines;
    HashSet<long> seams = [];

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
        if (outlines is null)
            seams = Outline.Seams(outlines = [.. Shapes.Select(shape => shape.Outline)]);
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
        var hand = MathF.Sign(place.GetDeterminant());
        var last = Vector2.Transform(outline.Points[^1], place);
        for (var i = 0; i < outline.Points.Length; i++)
        {
            var next = Vector2.Transform(outline.Points[i], place);
            var along = next - last;
            if (along.LengthSquared() > 1e-8f && !seams.Contains(outline.Sides[i]))
            {
                along = Vector2.Normalize(along);
                var outward = new Vector2(along.Y, -along.X) * hand;
                var over = outward * Bolder;
                if (Bolder > 0)
                    painter.Quad(last, next, next + over, last + over, Colour);
                var lit = Rim > 0 ? Vector2.Dot(outward, light) : 0;
                painter.Edge(last + over, next + over, outward, Rim * Unit, lit > 0 ? Colour.Lighter(0.45f * lit) : Colour.Darker(-0.3f * lit));
            }
            last = next;
        }
    }
}
