using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Light that turns slowly behind whoever has reason to be glad, in real time.</summary>
sealed class Rays : Control
{
    const int Count = 12;

    /// <summary>Past the corners of a wide window.</summary>
    const float Reach = 2100;

    public Colour Colour { get; set; }

    public override void Draw(Painter painter)
    {
        var turned = (float)(Clock.RealNow * 0.12 % MathF.Tau);
        painter.Draw("ui_glow", Position, new(1400), 0, Colour.Fade(0.8f));
        for (var ray = 0; ray < Count; ray++)
        {
            var (sin, cos) = MathF.SinCos(turned + ray * MathF.Tau / Count);
            var (way, side) = (new Vector2(cos, sin), new Vector2(-sin, cos) * Reach * MathF.PI / Count / 2);
            painter.Band(Position, default, Position + way * Reach, side, Colour.Fade(0.65f), Colour.Fade(0));
        }
    }
}
