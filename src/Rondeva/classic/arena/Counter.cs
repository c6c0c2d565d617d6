using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>A player's points, as large as the column allows, behind the board.</summary>
sealed class Counter(Gunner gunner) : Visual
{
    int shown = 1;
    float beat;

    public override void Draw(Painter painter)
    {
        if (gunner.IsOut)
        {
            painter.Draw("icon_skull", Node.At, new(1.6f), 0, gunner.Colour.Fade(0.6f));
            return;
        }
        if (gunner.Points != shown)
            (shown, beat) = (gunner.Points, 1);
        beat = Math.Max(0, beat - Clock.RealDelta * 3);
        var text = $"{shown}";
        var height = Math.Min(1.7f, 2.1f / painter.Measure(text, 1)) * (1 + 0.25f * beat);
        painter.Text(text, Node.At - new Vector2(0, 0.05f), height, Hollows.Dark);
        painter.Text(text, Node.At, height, gunner.Light.Lighter(0.4f * beat));
    }
}
