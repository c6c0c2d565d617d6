using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>Mown grass in the light of the theme.</summary>
sealed class Turf(Theme theme) : Visual
{
    const int Stripes = 18;
    static readonly Vector2 size = new(16.2f, 8);

    // Dark grounds get a dark lawn, so that marbles shine on it. What the player has mixed stays as it is.
    readonly Colour grass = theme.IsOwn ? theme.Ground.Lighter(0.06f) : theme.Ground.Mix(new(24, 104, 72), theme.Ground.Brightness > 0.5f ? 0.55f : 0.5f);

    public override void Draw(Painter painter)
    {
        var step = size.X / Stripes;
        for (var i = 0; i < Stripes; i++)
        {
            var left = i * step - size.X / 2;
            // Brightest in the middle, as under floodlights.
            Colour At(float x, bool isMiddle) => (i % 2 == 0 ? grass : grass.Lighter(0.07f)).Darker(0.35f * Math.Abs(x) / size.X * 2 * (isMiddle ? 0.6f : 1) + (isMiddle ? 0 : 0.15f));
            foreach (var side in new[] { -1, 1 })
                painter.Quad(new(left, 0), new(left, side * size.Y / 2), new(left + step, side * size.Y / 2), new(left + step, 0),
                    At(left, true), At(left, false), At(left + step, false), At(left + step, true));
        }
    }
}
