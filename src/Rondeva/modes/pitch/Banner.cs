using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>Tells across the screen what has just happened. The game goes on behind it.</summary>
public sealed class Banner : Control
{
    const float Length = 1.8f;
    const float Tall = 200;

    double said = double.NegativeInfinity;
    string text = "";
    string note = "";
    Colour colour;

    public void Say(string what, string more, Colour inColour) => (said, text, note, colour) = (Clock.Now, what, more, inColour);

    public override void Draw(Painter painter)
    {
        var part = (float)(Clock.Now - said) / Length;
        if (part >= 1)
            return;
        var open = Motions.Spring(Math.Min(1, part * 5));
        painter.Cover *= Math.Min(1, (1 - part) * 5);
        painter.Box(Position, new(6000, Tall * open), Colour.Black.Fade(0.72f));
        foreach (var side in new[] { -1, 1 })
            painter.Box(Position + new Vector2(0, side * Tall / 2 * open), new(6000, 8), colour);
        painter.Text(text, Position + new Vector2(0, note == "" ? 0 : 26), 120 * open, colour.Lighter(0.25f));
        painter.Text(note, Position - new Vector2(0, 62), 50, Look.Text);
    }
}
