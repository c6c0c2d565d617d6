using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Something on the canvas. Its place is its middle, measured from the middle of what it stands on.</summary>
public class Control(string name = "") : Node(name)
{
    public Vector2 Size { get; set; } = new(200, 200);

    /// <summary>How much of the control and of all on it is seen, 0..1.</summary>
    public float Cover { get; set; } = 1;

    /// <summary>Presses end here instead of reaching what lies beneath.</summary>
    public bool TakesPointer { get; set; }

    /// <summary>A switched-off control is still seen, but can't be used.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>Runs before every drawing while what the control stands on is seen.</summary>
    internal Action? Following { get; set; }

    public bool IsHovered { get; internal set; }
    public bool IsHeld { get; internal set; }

    public bool Contains(Vector2 point)
    {
        var (away, reach) = (Vector2.Abs(point - Position), Size * Vector2.Abs(WorldScale) / 2);
        return away.X <= reach.X && away.Y <= reach.Y;
    }

    public virtual void Draw(Painter painter) { }

    /// <summary>A line about it, while the pointer rests on it.</summary>
    public virtual string Tip { get; init; } = "";

    /// <summary>The line says no.</summary>
    protected virtual bool IsRefused => false;

    /// <summary>So far above the middle the line stands.</summary>
    protected virtual float TipHeight => Size.Y * WorldScale.Y / 2 + 42;

    /// <summary>Drawn above all other controls. No line ends beside the screen.</summary>
    public virtual void DrawOver(Painter painter)
    {
        if (!IsHovered && !IsRefused || Tip is not { Length: > 0 } tip)
            return;
        var wide = painter.Measure(tip, Look.Small) + 56;
        var reach = Math.Max(0, Scene!.CanvasSize.X / 2 + Scene.Beside - 2 * Look.Gap - wide / 2);
        var at = new Vector2(Math.Clamp(Position.X, -reach, reach), Position.Y + TipHeight);
        painter.Round(at, new(wide, 62), Look.Corner, IsRefused ? Look.Danger : Look.Text);
        painter.Text(tip, at, Look.Small, IsRefused ? Look.Text : Look.Field);
    }

    /// <summary>The pointer went down on the control.</summary>
    public virtual void Grabbed(Vector2 point) { }

    /// <summary>It moves, and is still down.</summary>
    public virtual void Dragged(Vector2 point) { }

    /// <summary>It was let go. On the control that is a press, but not at the end of a swipe.</summary>
    public virtual void Released(bool isPress) { }
}

public static class Followers
{
    /// <summary>Keeps the control in step with what it shows. A hidden one is still told, so that it can show itself again.</summary>
    public static T Follows<T>(this T control, Action<T> follow) where T : Control
    {
        control.Following += () => follow(control);
        return control;
    }

    /// <summary>Fills a group anew whenever that has changed which its things are made from.</summary>
    public static Group Fills<T>(this Group group, Func<Group, T> from, Action<Group> fill)
    {
        var (isFilled, before) = (false, default(T));
        return group.Follows(_ =>
        {
            var now = from(group);
            if (isFilled && EqualityComparer<T>.Default.Equals(now, before))
                return;
            (isFilled, before) = (true, now);
            group.Children.Clear();
            fill(group);
        });
    }
}
