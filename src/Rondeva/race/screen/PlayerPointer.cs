using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Marks the player's marble wherever it rolls: an arrow from above, and a ring that fills up until a swipe is ready.</summary>
public sealed class PlayerPointer(float width) : Visual
{
    /// <summary>Seconds for which rings lead the eye to the marble, and how many they are.</summary>
    const float Call = 2.1f, Calls = 3;

    /// <summary>No marble rolls so far in a frame.</summary>
    const float Jump = 1.5f;

    Vector2 last = new(float.MaxValue);
    double since;

    /// <summary>It calls at the start, and where the marble comes back after it was lost.</summary>
    public override void Frame()
    {
        if (Vector2.Distance(Pose.Position, last) > Jump)
            since = Clock.Now;
        last = Pose.Position;
    }

    public override void Draw(Painter painter)
    {
        var at = Pose.Position;
        // White, with an edge that holds it on bright grounds, and dark where the ground itself is white.
        painter.Ring(at, width / 2 + 0.05f, 0.03f, Look.DarkText);
        var colour = Colour.White.ContrastTo(Scene!.Camera.Ground) > 1.5f ? Colour.White : Look.Field;
        painter.Ring(at, width / 2 + 0.025f, 0.06f, colour);
        var called = (float)(Clock.Now - since) / Call;
        if (called < 1)
        {
            var part = called * Calls % 1;
            painter.Draw("ui_circlering", at, new(width + 0.15f + 2 * MathF.Pow(1 - part, 2)), 0, Colour.White.Fade(part));
        }
        if (Contest.Current?.Steered is { Enabled: true } steered)
            DrawCharge(painter, at, steered.manaAmount / MoveOnSwipe.manaMax);
        DrawArrow(painter, at, 1);
    }

    void DrawCharge(Painter painter, Vector2 at, float charge)
    {
        var beat = charge < 1 ? 0 : 0.5f + 0.5f * Motions.Wave(7);
        var (radius, thick) = (width / 2 + 0.072f, 0.033f + 0.012f * beat);
        var colour = charge < 1 ? Look.Calm.Lighter(0.3f) : Look.Emerald.Lighter(0.3f * beat);
        painter.Ring(at, radius, thick, colour, charge);
    }

    /// <summary>At the upper edge of the screen it points from below: the gate throws marbles up there.</summary>
    void DrawArrow(Painter painter, Vector2 marble, float unit)
    {
        var (at, size) = Scene!.OnCanvas(Pose.Position);
        var isBelow = at.Y + 0.6f * size > Scene.CanvasSize.Y / 2;
        var height = width / 2 + 0.3f + 0.03f * Motions.Wave(5);
        painter.Draw("pointer", marble + new Vector2(0, (isBelow ? -height : height) * unit), new(0.34f * unit), isBelow ? 180 : 0);
    }

    /// <summary>The arrow once more, above the bars and buttons that marbles pass under.</summary>
    public sealed class Above : Control
    {
        public override void Draw(Painter painter)
        {
            if (Scene!.Find("PointPlayer")?.Get<PlayerPointer>() is not { } pointer)
                return;
            var (marble, unit) = Scene.OnCanvas(pointer.Pose.Position);
            pointer.DrawArrow(painter, marble, unit);
        }
    }
}
