using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>The start gate on a page: marbles wait in it, as they will in the race.</summary>
public sealed class GateRing : Control
{
    public const float Thick = 34;

    public override void Draw(Painter painter)
    {
        var (scale, thick) = (WorldScale.X, Thick * WorldScale.X);
        var middle = (Size.X * scale - thick) / 2;
        painter.Draw("ui_circle", Position, new(2 * middle), 0, Look.Field);
        painter.Draw("ui_glow", Position - new Vector2(0, middle * 0.3f), new(2 * middle), 0, Look.Button.Fade(0.5f));
        painter.Ring(Position, middle, thick, Look.Gold);
    }
}
