using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Shows the shapes of a body, or shapes of its own: one flat colour, lit from above.</summary>
public sealed class Form(params Shape[] shapes) : Visual
{
    /// <summary>Of lines that have no inside.</summary>
    const float LineWidth = 0.08f;

    const float TrimWidth = 0.12f;

    static readonly Vector2 light = Vector2.Normalize(new(-0.35f, 1));

    Outline[]? outlines;
    HashSet<long> seams = [];
    (Colour, Colour) rimFor;
    Colour? rim;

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

    /// <summary>Where it would melt into the ground, its edge doesn't.</summary>
    public bool StandsOut { get; init; }

    /// <summary>What it lies on, where that isn't the ground of its scene.</summary>
    public Colour? Ground { get; set; }

    public override void Draw(Painter painter)
    {
        if (StandsOut && (Ground ?? Node.Scene?.Camera.Ground) is { } ground && rimFor != (Colour, ground))
            (rimFor, rim) = ((Colour, ground), Colour.EdgeOn(ground));
        if (outlines is null)
            seams = Outline.Seams(outlines = [.. Shapes.Select(shape => shape.Outline)]);
        var (position, rotation) = Pose;
        var scale = Node.WorldScale;
        var pose = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(rotation * MathF.PI / 180) * Matrix3x2.CreateTranslation(position);
        var largest = Math.Max(Math.Abs(scale.X), Math.Abs(scale.Y));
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
        // Where shapes overlap, an edge that stands out would run through the form.
        if (rim is not null && Trim is null && outlines.Length > 1)
            foreach (var outline in outlines)
                if (outline.IsFilled && painter.Sees(Vector2.Transform(outline.Centre, pose), outline.Reach * largest))
                    Fill(painter, outline, pose, isCore: true);
    }

    /// <summary>With a soft line around it, and inside that a band that is lighter where it faces the light. The core is what lies within.</summary>
    void Fill(Painter painter, Outline outline, Matrix3x2 pose, bool isCore = false)
    {
        var count = outline.Points.Length;
        Span<Vector2> points = stackalloc Vector2[count], outward = stackalloc Vector2[count], corners = stackalloc Vector2[count];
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
        for (var i = 0; i < count; i++)
            corners[i] = isCore ? points[i] - Corner(points[i], outward[i], outward[(i + 1) % count]).Side * Rim * Unit : points[i];
        for (var i = 0; i < outline.Inside.Length; i += 4)
        {
            var (a, b, c, d) = (corners[outline.Inside[i]], corners[outline.Inside[i + 1]], corners[outline.Inside[i + 2]], corners[outline.Inside[i + 3]]);
            // What is thinner than its edges has no core.
            if (!isCore || ((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) * hand > 0)
                painter.Quad(a, b, c, d, Colour);
        }
        for (var i = 0; i < count && !isCore; i++)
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
        if (rim is { } all)
            return all;
        if (Rim == 0)
            return Colour;
        var lit = Vector2.Dot(outward, light);
        // White can't be lit any further. Before a white ground its edge has to show it.
        return (lit > 0 ? Colour.Lighter(0.45f * lit) : Colour.Darker(-0.3f * lit)).Darker(Math.Max(0, 1.6f * Colour.Brightness - 1.3f));
    }
}
