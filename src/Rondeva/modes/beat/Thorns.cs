using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>They stand in a pit, from a place to the right, with their tips at its height.</summary>
sealed class Thorns(float width, Colour pit) : Visual
{
    const float Apart = 0.5f, Tall = 1.2f;

    public override void Draw(Painter painter)
    {
        var (from, to) = (Node.Position, Node.Position + new Vector2(width, 0));
        var (rise, depth) = (new Vector2(0, 0.6f), new Vector2(0, -Tall));
        painter.Quad(from + rise, from + depth, to + depth, to + rise, pit.Fade(0), pit.Fade(0.7f), pit.Fade(0.7f), pit.Fade(0));
        // Those behind stand in the gaps, in the shade.
        foreach (var (first, tint) in new[] { (0f, new Colour(150, 120, 150)), (Apart / 2, Colour.White) })
            for (var x = first; x <= width; x += Apart)
                painter.Draw("thorn", from + new Vector2(x, depth.Y / 2), new(Apart * 1.15f, Tall), 0, tint);
    }
}
