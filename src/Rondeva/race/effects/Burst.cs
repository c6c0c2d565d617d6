using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>A ring that spreads and fades where something has happened, also while the race stands still at its end.</summary>
public sealed class Burst(Colour colour, float from, float to) : Moment(0.4f)
{
    public static void At(Vector2 at, Colour colour, float from = 0.2f, float to = 1, int layer = 20) => new Burst(colour, from, to) { Layer = layer }.Show(at);

    public override void Draw(Painter painter)
    {
        if (Pictures.Find("ui_circlering") is { } ring)
            painter.Draw(ring, Node.At, new(from + (to - from) * MathF.Sqrt(Part)), 0, colour.Fade(1 - Part));
    }
}
