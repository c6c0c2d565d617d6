using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Race;

/// <summary>Who has come through the finish, and as which one: rises from the line and fades, as the marble itself is gone at once.</summary>
sealed class Arrival(MarbleScript marble, string? text = null, bool isOwn = false) : Moment(Arrival.Length)
{
    /// <summary>Seconds of real time, as the last one is seen while the race stands still.</summary>
    public const float Length = 0.8f;

    readonly string text = text ?? $"{marble.Place}";
    readonly Picture? ball = marble.Node.Get<Sprite>()?.Picture;

    public override void Draw(Painter painter)
    {
        var large = isOwn ? 1.7f : 1;
        var at = Node.At + new Vector2(0, 0.35f + 0.4f * MathF.Sqrt(Part)) * large;
        if (!painter.Sees(at, 1))
            return;
        painter.Cover = 1 - MathF.Pow(Part, 4);
        var wide = new Vector2(0.7f * large * Motions.Spring(Math.Min(1, Part * 3)));
        foreach (var picture in new[] { ball, Looks.EyesOf(marble.Racer.Eyes) }.OfType<Picture>())
            painter.Draw(picture, at, wide);
        var above = at + new Vector2(0, 0.6f * large);
        if (isOwn && Badge.For(marble.Place) is { } badge)
            painter.Draw(badge, above + new Vector2(0, 0.1f * large), new(0.75f * large));
        else if (isOwn)
        {
            painter.Text(text, above - new Vector2(0, 0.05f), 0.5f * large, Look.DarkText);
            painter.Text(text, above, 0.5f * large, Look.Gold);
        }
        else
            painter.TextOver(Scene.Camera.Ground, text, above, 0.5f);
        painter.Cover = 1;
    }
}
