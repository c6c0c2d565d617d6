using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Classic.Arena;

/// <summary>Released points fly from the board into the cannon.</summary>
sealed class Delivery(Gunner gunner, Vector2 from, Vector2 to) : Moment(0.4f)
{
    readonly string points = $"{gunner.Points}";

    public override void Draw(Painter painter)
    {
        var at = Vector2.Lerp(from, to, Motions.Smooth(Part)) + new Vector2(0, 1.2f * MathF.Sin(Part * MathF.PI));
        painter.Draw("ui_glow", at, new(2.4f), 0, gunner.Colour.Lighter(0.5f));
        painter.Text(points, at, 0.7f, Colour.White);
    }
}
