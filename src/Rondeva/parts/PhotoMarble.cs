using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Parts;

/// <summary>Shows that a photograph becomes a marble.</summary>
public sealed class PhotoMarble : Control
{
    static readonly Sketch cat = new([new() { obsID = 44 }]);

    public override void Draw(Painter painter) => Draw(painter, Position, Size / 2);

    /// <param name="painter">Draws it.</param>
    /// <param name="at">Its middle.</param>
    /// <param name="room">Half its size. In a narrow one only the marble is seen.</param>
    public static void Draw(Painter painter, Vector2 at, Vector2 room)
    {
        var (alone, both) = (Math.Min(room.X, room.Y), Math.Min(room.Y, room.X / 2.1f));
        var (unit, away) = both > Math.Max(100, 0.75f * alone) ? (both, 1.1f * both) : (alone, 0);
        if (away > 0)
        {
            var photo = at - new Vector2(away, 0);
            painter.Plate(photo, new Vector2(1.5f, 1.8f) * unit, 20, Look.Text, true);
            painter.Round(photo + new Vector2(0, 0.14f * unit), new Vector2(1.32f) * unit, 12, Look.Calm.Lighter(0.4f));
            cat.Draw(painter, photo + new Vector2(0, 0.12f * unit), 1.08f * unit, Look.Text, default);
            painter.Draw("icon_next", at, new(0.4f * unit), 0, Look.Text);
        }
        var ball = at + new Vector2(away, 0);
        painter.Marble(Looks.Plain, Looks.NoEyes, ball, 1.8f * unit);
        cat.Draw(painter, ball, 1.05f * unit, Look.Text, default);
    }
}
