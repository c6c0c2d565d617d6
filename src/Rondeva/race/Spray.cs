using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Paper that bursts up where there is reason to cheer, also while the race stands still.</summary>
public sealed class Spray(Colour colour, float reach) : Visual
{
    const int Pieces = 30;
    const float Length = 1.1f;

    readonly Colour[] colours = [colour, Colour.White, colour.Lighter(0.4f), Look.Gold];
    float part;

    public static void At(Vector2 place, Colour colour, float reach) =>
        Scenes.Current.World.Children.Add(new Node { At = place, Parts = { new Spray(colour, reach) { Layer = 20 } } });

    public override void Created() => Node.Animate(Length, now => part = now, true, Node.Remove);

    public override void Draw(Painter painter)
    {
        for (var piece = 0; piece < Pieces; piece++)
        {
            // Each has a way of its own, made from its number.
            var (sin, cos) = MathF.SinCos(piece * 2.4f);
            var far = 0.35f + piece * 0.618f % 0.65f;
            var at = Node.At + new Vector2(cos, sin + 0.5f) * far * reach * MathF.Sqrt(part) - new Vector2(0, reach * 0.8f * part * part);
            if (Pictures.Find("confetti" + (piece % 4 + 1)) is { } picture)
                painter.Draw(picture, at, new Vector2(0.07f + 0.07f * reach) * new Vector2(1, MathF.Cos(part * 9 + piece)), piece * 40 + part * 300, colours[piece % colours.Length].Fade(Math.Min(1, 3 * (1 - part))));
        }
    }
}
