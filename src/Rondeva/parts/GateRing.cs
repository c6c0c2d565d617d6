using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>The start gate on a page: marbles wait in it, as they will in the race.</summary>
public sealed class GateRing : Control
{
    public const float Thick = 34;

    public override void Draw(Painter painter)
    {
        const int pieces = 90;
        var (scale, thick) = (WorldScale.X, Thick * WorldScale.X);
        var middle = (Size.X * scale - thick) / 2;
        painter.Draw("ui_circle", Position, new(2 * middle), 0, Look.Field);
        painter.Draw("ui_glow", Position - new Vector2(0, middle * 0.3f), new(2 * middle), 0, Look.Button.Fade(0.5f));
        for (var piece = 0; piece < pieces; piece++)
        {
            var (from, to) = (Out(piece), Out(piece + 1));
            painter.Band(Position + from * middle, from * thick / 2, Position + to * middle, to * thick / 2, Look.Gold, Look.Gold);
        }

        static Vector2 Out(int piece)
        {
            var (sin, cos) = MathF.SinCos(piece * MathF.Tau / pieces);
            return new(sin, cos);
        }
    }
}
