using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Points at the player's marble from above, wherever it rolls.</summary>
public sealed class PlayerPointer : Visual
{
    public override void Draw(Painter painter)
    {
        if (Pictures.Find("ui_circlering") is { } ring)
        {
            // White on dark grounds, and with an edge that holds it on bright ones.
            painter.Draw(ring, Place.Position, new(Marbles.Width * 1.62f), 0, Look.DarkText);
            painter.Draw(ring, Place.Position, new(Marbles.Width * 1.5f), 0, Colour.White);
        }
        if (Pictures.Find("pointer") is not { } picture)
            return;
        var height = 0.36f + 0.03f * MathF.Sin((float)(Clock.RealNow % 1000) * 5);
        painter.Draw(picture, Place.Position + new Vector2(0, height), new(0.3f));
    }
}
