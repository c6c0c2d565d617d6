using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Crosses out a marble that goes home, while the race stands still.</summary>
public sealed class Dropout() : Moment(Arrival.Length)
{
    public override void Draw(Painter painter)
    {
        var wide = 1.2f * MarbleScript.Width * Motions.Spring(Math.Min(1, Part * 4));
        painter.Draw("ui_circle", Node.At, new(wide * 1.25f), 0, Look.Danger.Fade(0.5f));
        painter.Draw("icon_close", Node.At, new(wide));
    }
}
