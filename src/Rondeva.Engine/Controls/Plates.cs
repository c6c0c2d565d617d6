using System.Numerics;

namespace Rondeva.Engine;

/// <summary>The shapes that controls are made of.</summary>
public static class Plates
{
    public static void Plate(this Painter painter, Vector2 centre, Vector2 size, float corner, Colour colour, bool shadow)
    {
        if (shadow && Pictures.Find("ui_shadow") is { } soft)
            painter.Frame(soft, centre + new Vector2(0, -10), size + new Vector2(56), corner + 28, Colour.Black.Fade(0.35f), Colour.Black.Fade(0.35f), 0.45f);
        painter.Round(centre, size, corner, colour);
    }

    public static void Round(this Painter painter, Vector2 centre, Vector2 size, float corner, Colour colour) =>
        painter.Round(centre, size, corner, colour, colour);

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
