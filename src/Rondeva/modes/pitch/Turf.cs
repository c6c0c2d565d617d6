using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>Mown grass in the light of the theme.</summary>
sealed class Turf(Theme theme, Vector2 size) : Visual
{
    const float Stripe = 0.9f;

    // Dark grounds get a dark lawn, so that marbles shine on it. What the player has mixed stays as it is.
    readonly Colour grass = theme.IsOwn ? theme.Ground.Lighter(0.06f) : theme.Ground.Mix(new(24, 104, 72), theme.Ground.Brightness > 0.5f ? 0.55f : 0.5f);

    public override void Draw(Painter painter)
    {
        var (stripes, middle) = (MathF.Round(size.X / Stripe), Node.Position);
        var step = size.X / stripes;
        for (var i = 0; i < stripes; i++)
        {
            var left = i * step - size.X / 2;
            // Brightest in the middle, as under floodlights.
            Colour At(float x, bool isMiddle) => (i % 2 == 0 ? grass : grass.Lighter(0.07f)).Darker(0.35f * Math.Abs(x) / size.X * 2 * (isMiddle ? 0.6f : 1) + (isMiddle ? 0 : 0.15f));
            foreach (var side in new[] { -1, 1 })
                painter.Quad(middle + new Vector2(left, 0), middle + new Vector2(left, side * size.Y / 2), middle + new Vector2(left + step, side * size.Y / 2), middle + new Vector2(left + step, 0),
                    At(left, true), At(left, false), At(left + step, false), At(left + step, true));
        }
    }
}
