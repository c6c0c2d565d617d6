using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Paper that bursts up where there is reason to cheer, also while the race stands still.</summary>
public sealed class Spray(Colour colour, float reach) : Moment(1.1f)
{
    const int Pieces = 30;

    readonly Colour[] colours = [colour, Colour.White, colour.Lighter(0.4f), Look.Gold];

    public static void At(Vector2 at, Colour colour, float reach) => new Spray(colour, reach) { Layer = 20 }.Show(at);

    public override void Draw(Painter painter)
    {
        for (var piece = 0; piece < Pieces; piece++)
        {
            // Each has a way of its own, made from its number.
            var (sin, cos) = MathF.SinCos(piece * 2.4f);
            var far = 0.35f + piece * 0.618f % 0.65f;
            var at = Node.At + new Vector2(cos, sin + 0.5f) * far * reach * MathF.Sqrt(Part) - new Vector2(0, reach * 0.8f * Part * Part);
            var size = (0.07f + 0.07f * reach) * new Vector2(1, MathF.Cos(Part * 9 + piece));
            if (Pictures.Find("confetti" + (piece % 4 + 1)) is { } picture)
                painter.Draw(picture, at, size, piece * 40 + Part * 300, colours[piece % colours.Length].Fade(Math.Min(1, 3 * (1 - Part))));
        }
    }
}
