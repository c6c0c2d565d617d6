using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Classic.Arena;

/// <summary>Who has just been thrown out is carried from the corner into the middle, for all to see.</summary>
sealed class Fallen(Gunner gunner, Vector2 from) : Moment(Fallen.Length)
{
    /// <summary>Seconds of real time, as the field stands still when the game ends.</summary>
    public const float Length = 1.6f;

    public override void Draw(Painter painter)
    {
        var come = Motions.Smooth(Math.Min(1, Part * 4));
        var (at, size) = (from * (1 - come), 0.8f + 2.2f * come);
        painter.Cover = Math.Min(1, (1 - Part) * 4);
        painter.Draw("ui_glow", at, new(size * 2.4f), 0, Hollows.Dark);
        painter.Draw("ui_circle", at, new(size * 1.12f), 0, gunner.Colour.Lighter(0.35f));
        painter.Marble(gunner.Racer.Skin, Looks.NoEyes, at, size, 25 * come);
        painter.Draw("ui_circle", at, new(size), 0, new(18, 16, 34, 110));
        painter.Draw("icon_skull", at, new(size * 0.6f), 0, Colour.White);
        painter.Cover = 1;
    }
}
