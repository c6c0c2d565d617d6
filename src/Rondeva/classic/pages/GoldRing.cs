using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Pages;

/// <summary>Fills up with every level that is won.</summary>
sealed class GoldRing : Control
{
    const int Beads = Medals.Ring;

    public override void Draw(Painter painter)
    {
        var gold = Math.Min(Medals.Gold, Beads);
        for (var bead = 0; bead < Beads; bead++)
        {
            var (sin, cos) = MathF.SinCos(bead * MathF.Tau / Beads);
            painter.Draw("ui_circle", Position + new Vector2(sin, cos) * Size.X * 0.45f, new(Size.X * 0.075f), 0, bead < gold ? Look.Gold : Look.PanelEdge);
        }
        painter.Text($"{gold}/{Beads}", Position + new Vector2(0, 24), Look.Heading, Look.TextOnGround);
        painter.Text("gold medals", Position - new Vector2(0, 48), Look.Small, Look.TextOnGround);
    }
}
