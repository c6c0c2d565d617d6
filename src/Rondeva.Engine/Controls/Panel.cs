using System.Numerics;

namespace Rondeva.Engine;

/// <summary>A ground with soft corners for other controls.</summary>
public sealed class Panel : Control
{
    public Panel(string name = "") : base(name) => TakesPointer = true;

    public Colour? Colour { get; set; }

    public float Corner { get; set; } = Look.Corner;

    /// <summary>Stands out from what lies behind it.</summary>
    public bool HasShadow { get; set; } = true;

    /// <summary>Lies around it, inside its size.</summary>
    public Colour? Frame { get; set; }

    public override void Draw(Painter painter)
    {
        const float frame = 7;
        painter.Plate(Position, Size * WorldScale, Corner, Frame ?? Colour ?? Look.Panel, HasShadow);
        if (Frame is not null)
            painter.Round(Position, Size * WorldScale - new System.Numerics.Vector2(2 * frame), Corner - frame, Colour ?? Look.Panel);
        if (HasShadow)
            painter.Rim(Position, Size * WorldScale, Corner, 0.1f);
    }
}

/// <summary>Holds controls together without being seen.</summary>
public sealed class Group(string name = "") : Control(name);

/// <summary>Darkens everything behind it, and keeps presses from it.</summary>
public sealed class Shade : Control
{
    public Shade() => (TakesPointer, Size) = (true, new(6000, 6000));

    public Colour Colour { get; set; } = new(10, 9, 20, 170);

    public override void Draw(Painter painter) => painter.Box(Position, Size, Colour);
}

/// <summary>The shapes that controls are made of.</summary>
public static class Plates
{
    public static void Plate(this Painter painter, Vector2 centre, Vector2 size, float corner, Colour colour, bool shadow)
    {
        if (shadow && Pictures.Find("ui_shadow") is { } soft)
            painter.Frame(soft, centre + new Vector2(0, -10), size + new Vector2(56), corner + 28, Colour.Black.Fade(0.35f), Colour.Black.Fade(0.35f), 0.45f);
        painter.Round(centre, size, corner, colour);
    }

    public static void Round(this Painter painter, Vector2 centre, Vector2 size, float corner, Colour colour) => painter.Round(centre, size, corner, colour, colour);

    public static void Round(this Painter painter, Vector2 centre, Vector2 size, float corner, Colour top, Colour bottom)
    {
        if (Pictures.Find("ui_round") is { } round)
            painter.Frame(round, centre, size, corner, top, bottom);
        else
            painter.Box(centre, size, top);
    }

    public static void Outline(this Painter painter, Vector2 centre, Vector2 size, float corner, Colour top, Colour bottom)
    {
        if (Pictures.Find("ui_ring") is { } ring)
            painter.Frame(ring, centre, size, corner, top, bottom);
    }

    /// <summary>The light from above catches the upper edge.</summary>
    public static void Rim(this Painter painter, Vector2 centre, Vector2 size, float corner, float strength) =>
        painter.Outline(centre, size, corner, Colour.White.Fade(strength), Colour.White.Fade(0));
}
