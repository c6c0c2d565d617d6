using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Paper that rains over a winner, in real time.</summary>
public sealed class Confetti : Control
{
    const int Pieces = 200;

    /// <summary>It rains beside the screen too, in a wide window.</summary>
    const float Wide = 4600;

    static readonly Colour[] colours = [Look.Gold, Look.Emerald, Look.Calm, Look.Danger, Colour.White];

    readonly double start = Clock.RealNow;

    public override void Draw(Painter painter)
    {
        var time = (float)(Clock.RealNow - start);
        var high = Scene!.CanvasSize.Y + 2 * Scene.Above;
        for (var i = 0; i < Pieces; i++)
        {
            // Each piece has ways of its own, made from its number.
            var own = i * 0.61803f % 1;
            var fallen = time * (260 + 240 * own) + own * 2731 % high;
            var at = new Vector2((i * 0.7548f % 1 - 0.5f) * Wide + 60 * MathF.Sin(time * 2 + i), high / 2 + 60 - fallen % (high + 120));
            if (!painter.Sees(at, 60))
                continue;
            if (Pictures.Find("confetti" + (i % 4 + 1)) is { } picture)
                painter.Draw(picture, at, new(50 + 30 * own, (50 + 30 * own) * MathF.Cos(time * 3 + i)), time * 120 + i * 40, colours[i % colours.Length]);
        }
    }
}
