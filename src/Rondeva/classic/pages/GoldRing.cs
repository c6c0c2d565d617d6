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
            painter.Draw("ui_circle", Position + Dial.At((float)bead / Beads) * Size.X * 0.45f, new(Size.X * 0.075f), 0,
                bead < gold ? Look.Gold : Look.TextOnGround.Fade(0.18f));
        painter.Marble(Medals.Skin(3), Looks.NoEyes, Position + new Vector2(0, Size.X * 0.12f), Size.X * 0.44f);
        painter.Text($"{gold}/{Beads}", Position - new Vector2(0, Size.X * 0.18f), Size.X * 0.137f, Look.TextOnGround);
        painter.Text("gold medals", Position - new Vector2(0, Size.X * 0.29f), Size.X * 0.058f, Look.TextOnGround);
    }
}
