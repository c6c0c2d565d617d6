using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Classic.Arena;

/// <summary>Stands in the middle of the field. Whoever hits it shoots faster for the rest of the game.</summary>
sealed class Bonus : Visual
{
    const float Radius = 0.4f;

    float grown;

    public override void Created() => Node.Animate(0.5f, part => grown = Motions.Spring(part));

    public bool IsHitAt(Vector2 at, float reach) => Vector2.Distance(at, Node.At) < Radius + reach;

    public void Pick(Gunner by)
    {
        Burst.At(Node.At, by.Colour, 0.8f, 4);
        Node.Remove();
    }

    public override void Draw(Painter painter)
    {
        var beat = 1 + 0.08f * Motions.Wave(6);
        painter.Draw("ui_glow", Node.At, new(Radius * 6 * grown * beat), 0, Look.Gold.Fade(0.8f));
        painter.Draw("ui_circle", Node.At, new(Radius * 2.2f * grown), 0, new(40, 26, 10));
        painter.Draw("ui_circle", Node.At, new(Radius * 2 * grown), 0, Look.Gold);
        painter.Draw("icon_speed2", Node.At, new(Radius * 1.3f * grown * beat), 0, Look.DarkText);
    }
}
