using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Points at the player's marble from above, wherever it rolls.</summary>
public sealed class PlayerPointer(float width) : Visual
{
    public override void Draw(Painter painter)
    {
        if (Pictures.Find("ui_circlering") is { } ring)
        {
            // White on dark grounds, and with an edge that holds it on bright ones.
            painter.Draw(ring, Place.Position, new(width * 1.62f), 0, Look.DarkText);
            painter.Draw(ring, Place.Position, new(width * 1.5f), 0, Colour.White);
        }
        DrawArrow(painter, Place.Position, 1);
    }

    void DrawArrow(Painter painter, Vector2 marble, float unit)
    {
        var height = width / 2 + 0.235f + 0.03f * MathF.Sin((float)(Clock.RealNow % 1000) * 5);
        painter.Draw("pointer", marble + new Vector2(0, height * unit), new(0.3f * unit));
    }

    /// <summary>The arrow once more, above the bars and buttons that marbles pass under.</summary>
    public sealed class Above : Control
    {
        public override void Draw(Painter painter)
        {
            if (Scene!.Find("PointPlayer")?.Get<PlayerPointer>() is not { } pointer)
                return;
            var (marble, unit) = Scene.OnCanvas(pointer.Place.Position);
            pointer.DrawArrow(painter, marble, unit);
        }
    }
}
