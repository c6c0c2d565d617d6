using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>The puff of air that a nudge leaves behind: it blows away from where the marble is sent.</summary>
sealed class Gust(Vector2 way) : Moment(0.45f)
{
    const int Puffs = 9;

    public static void At(Vector2 at, Vector2 way) => new Gust(-Vector2.Normalize(way)) { Layer = 9 }.Show(at);

    public override void Draw(Painter painter)
    {
        var side = new Vector2(-way.Y, way.X);
        for (var puff = 0; puff < Puffs; puff++)
        {
            // Each has a way of its own, made from its number.
            var (far, aside) = (0.35f + puff * 0.618f % 1, (puff - (Puffs - 1) / 2f) / Puffs);
            var at = Node.At + (way * far + side * aside * (0.4f + far)) * MathF.Sqrt(Part);
            painter.Draw("ui_circle", at, new((0.12f + 0.2f * far) * (1 - 0.6f * Part)), 0, Colour.White.Fade(0.85f * (1 - Part)));
        }
    }
}
