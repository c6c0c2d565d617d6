using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>Mown grass in the light of the theme.</summary>
sealed class Turf(Theme theme, Vector2 size) : Visual
{
    const float Stripe = 0.9f;

    public override void Draw(Painter painter)
    {
        var (stripes, middle) = (MathF.Round(size.X / Stripe), Node.Position);
        var step = size.X / stripes;
        for (var i = 0; i < stripes; i++)
        {
            var left = i * step - size.X / 2;
            // Brightest in the middle, as under floodlights.
            Colour At(float x, bool isMiddle) =>
                (i % 2 == 0 ? theme.Grass : theme.Grass.Lighter(0.07f)).Darker(0.35f * Math.Abs(x) / size.X * 2 * (isMiddle ? 0.6f : 1) + (isMiddle ? 0 : 0.15f));
            foreach (var side in new[] { -1, 1 })
                painter.Quad(middle + new Vector2(left, 0), middle + new Vector2(left, side * size.Y / 2), middle + new Vector2(left + step, side * size.Y / 2),
                    middle + new Vector2(left + step, 0),
                    At(left, true), At(left, false), At(left + step, false), At(left + step, true));
        }
    }
}
