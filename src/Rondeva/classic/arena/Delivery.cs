using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>Released points fly from the board into the cannon.</summary>
sealed class Delivery(Gunner gunner, Vector2 from, Vector2 to) : Visual
{
    const float Seconds = 0.4f;

    readonly string points = $"{gunner.Points}";
    float part;

    public override void Created() => Node.Animate(Seconds, now => part = now, true, Node.Remove);

    public override void Draw(Painter painter)
    {
        var at = Vector2.Lerp(from, to, Motions.Smooth(part)) + new Vector2(0, 1.2f * MathF.Sin(part * MathF.PI));
        painter.Draw("ui_glow", at, new(2.4f), 0, gunner.Colour.Lighter(0.5f));
        painter.Text(points, at, 0.7f, Colour.White);
    }
}
