using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Shows the shapes of a body, or shapes of its own: one flat colour, lit from above.</summary>
public sealed class Form(params Shape[] shapes) : Visual
{
    /// <summary>Of lines that have no inside.</summary>
    const float LineWidth = 0.08f;

    const float TrimWidth = 0.12f;

    /// <summary>Pixels a unit of the world, from which on the corners of curves could be seen: more than a window has that fills 1920x1080.</summary>
    const float Large = 190;

    static readonly Vector2 light = Vector2.Normalize(new(-0.35f, 1));

    Outline[]? outlines;
    HashSet<long> seams = [];
    bool isFine;

    public IReadOnlyList<Shape> Shapes => shapes.Length > 0 ? shapes : Node.Body?.Shapes ?? [];

    public Colour Colour { get; set; } = new(120, 130, 160);

    /// <summary>How far the lit edge reaches into the form.</summary>
    public float Rim { get; init; } = 0.045f;

    /// <summary>Painted along its edge, where that has a colour of its own.</summary>
    public Colour? Trim { get; set; }

    /// <summary>So far it reaches over its shapes, where they would be too thin to be seen. There its edge is lit as a whole.</summary>
    public float Bolder { get; set; }

    /// <summary>Length of a unit of the world where it is drawn. On a page that is more than 1.</summary>
    public float Unit { get; set; } = 1;

    /// <summary>It stands behind another one, and only what looks out there is drawn.</summary>
    public bool IsHollow { get; init; }

    public override void Draw(Painter painter)
    {
        if (outlines is null || isFine != painter.Scale * Unit > Large)
        {
            isFine = painter.Scale * Unit > Large;
            seams = Outline.Seams(outlines = [.. Shapes.Select(shape => shape.Outline(isFine))]);
        }
        var (position, rotation) = Pose;
        var scale = Node.WorldScale;
        var pose = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(rotation * MathF.PI / 180) * Matrix3x2.CreateTranslation(position);
        var largest = Math.Max(Math.Abs(scale.X), Math.Abs(scale.Y));
        // What appears and vanishes waits as a crumb.
        if (largest < 0.08f * Unit)
            return;
        foreach (var outline in outlines)
        {
            if (!painter.Sees(Vector2.Transform(outline.Centre, pose), outline.Reach * largest + LineWidth * Unit))
                continue;
            if (!outline.IsFilled)
            {
                for (var i = 0; i + 1 < outline.Points.Length; i++)
                    painter.Line(Vector2.Transform(outline.Points[i], pose), Vector2.Transform(outline.Points[i + 1], pose), LineWidth * Unit, Colour);
                continue;
            }
            Fill(painter, outline, pose);
        }
    }

    /// <summary>With a soft line around it, and inside that a band that is lighter where it faces the light.</summary>
    void Fill(Painter painter, Outline outline, Matrix3x2 pose)
    {
        var count = outline.Points.Length;
        Span<Vector2> points = stackalloc Vector2[count], outward = stackalloc Vector2[count];
        // In the mirror the outline runs the other way round.
        var hand = MathF.Sign(pose.GetDeterminant());
        for (var i = 0; i < count; i++)
            points[i] = Vector2.Transform(outline.Points[i], pose);
        for (var i = 0; i < count; i++)
        {
            var along = points[i] - points[(i + count - 1) % count];
            if (along.LengthSquared() > 1e-8f && !seams.Contains(outline.Sides[i]))
                outward[i] = Vector2.Normalize(new(along.Y, -along.X)) * hand;
        }
        for (var i = 0; i < outline.Inside.Length && !IsHollow; i += 4)
            painter.Quad(points[outline.Inside[i]], points[outline.Inside[i + 1]], points[outline.Inside[i + 2]], points[outline.Inside[i + 3]], Colour);
        for (var i = 0; i < count; i++)
        {
            var (from, to, side) = (points[(i + count - 1) % count], points[i], outward[i]);
            if (side == default)
                continue;
            painter.Edge(Corner(from, side, outward[(i + count - 1) % count]), Corner(to, side, outward[(i + 1) % count]),
                Trim is not null ? TrimWidth * Unit : Bolder > 0 ? Bolder : Rim * Unit, fades: Bolder == 0 && Rim > 0 && Trim is null);
        }
    }

    /// <summary>Where two sides meet, their edges do too. A bend is as good as round, and so is the light on it.</summary>
    Section Corner(Vector2 at, Vector2 outward, Vector2 beyond)
    {
        const float round = 0.8f, sharpest = 0.4f;
        var bend = beyond == default ? 1 : Vector2.Dot(outward, beyond);
        var between = beyond == default ? outward : (outward + beyond) / Math.Max(1 + bend, sharpest);
        return new(at + between * Bolder, between, Lit(bend > round ? between : outward));
    }

    Colour Lit(Vector2 outward)
    {
        if (Trim is { } trim)
            return trim;
        if (Rim == 0)
            return Colour;
        var lit = Vector2.Dot(outward, light);
        // White can't be lit any further. Before a white ground its edge has to show it.
        return (lit > 0 ? Colour.Lighter(0.45f * lit) : Colour.Darker(-0.3f * lit)).Darker(Math.Max(0, 1.6f * Colour.Brightness - 1.3f));
    }
}
