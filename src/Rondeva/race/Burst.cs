using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>A ring that spreads and fades where something has happened, also while the race stands still at its end.</summary>
public sealed class Burst(Colour colour, float from, float to) : Visual
{
    const float Length = 0.4f;

    float part;

    public static void At(Vector2 place, Colour colour, float from = 0.2f, float to = 1, int layer = 20) =>
        Scenes.Current.World.Children.Add(new Node { At = place, Parts = { new Burst(colour, from, to) { Layer = layer } } });

    public override void Created() => Node.Animate(Length, now => part = now, true, Node.Remove);

    public override void Draw(Painter painter)
    {
        if (Pictures.Find("ui_circlering") is { } ring)
            painter.Draw(ring, Node.At, new(from + (to - from) * MathF.Sqrt(part)), 0, colour.Fade(1 - part));
    }
}
