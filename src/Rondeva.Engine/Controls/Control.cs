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
        var reach = Math.Max(0, Scene!.CanvasSize.X / 2 - 2 * Look.Gap - wide / 2);
        var at = new Vector2(Math.Clamp(Position.X, -reach, reach), Position.Y + TipHeight);
        painter.Round(at, new(wide, 62), Look.Corner, IsRefused ? Look.Danger : Look.Text);
        painter.Text(tip, at, Look.Small, IsRefused ? Look.Text : Look.Field);
    }

    /// <summary>The pointer went down on the control.</summary>
    public virtual void Grabbed(Vector2 point) { }

    /// <summary>It moves, and is still down.</summary>
    public virtual void Dragged(Vector2 point) { }

    /// <summary>It was let go; on the control means a press.</summary>
    public virtual void Released(bool onControl) { }
}

public static class Followers
{
    /// <summary>Keeps the control in step with what it shows. A hidden one is still told, so that it can show itself again.</summary>
    public static T Follows<T>(this T control, Action<T> follow) where T : Control
    {
        control.Following += () => follow(control);
        return control;
    }
}

/// <summary>Finds the control under the pointer and tells it what happens.</summary>
sealed class Controls(Node canvas)
{
    readonly List<(Control, float Cover)> drawn = [];
    Control? hovered;
    Control? held;

    /// <summary>The text field that is being typed into.</summary>
    public TextField? Typed { get; private set; }

    public Control? At(Vector2 point) => At(canvas, point);

    /// <summary>The button that leads back, if a press would reach it.</summary>
    public Button? WayOut => Find(canvas) is { Enabled: true } button && At(button.Position) == button ? button : null;

    static Button? Find(Node node) => !node.Visible ? null
        : node is Button { IsWayOut: true } button ? button
        : node.Children.Reverse().Select(Find).FirstOrDefault(found => found is not null);

    static Control? At(Node node, Vector2 point)
    {
        // What has faded away is as good as hidden.
        if (!node.Visible || node is Control { Cover: < 0.05f })
            return null;
        for (var i = node.Children.Count - 1; i >= 0; i--)
            if (At(node.Children[i], point) is { } found)
                return found;
        return node is Control { TakesPointer: true } control && control.Contains(point) ? control : null;
    }

    public void Frame()
    {
        var under = At(Pointer.At);
        if (hovered != under)
        {
            if (hovered is not null)
                hovered.IsHovered = false;
            hovered = under;
            if (hovered is not null)
                hovered.IsHovered = true;
        }
        if (Pointer.IsDown)
        {
            Type(under as TextField);
            if (under is { Enabled: true })
            {
                held = under;
                held.IsHeld = true;
                held.Grabbed(Pointer.At);
            }
        }
        else if (held is { } control)
        {
            if (!control.Exists() || !control.Visible || !control.Enabled)
                Let(control);
            else if (Pointer.IsUp)
            {
                Let(control);
                control.Released(control == under);
            }
            else
                control.Dragged(Pointer.At);
        }
        if (Typed is { } field && (!field.Exists() || !field.Visible))
            Type(null);
    }

    void Let(Control control)
    {
        control.IsHeld = false;
        held = null;
    }

    /// <summary>Ends the typing in one field and begins it in another.</summary>
    public void Type(TextField? field)
    {
        field?.Begin(field == Typed);
        if (field == Typed)
            return;
        var before = Typed;
        Typed = field is { Enabled: true } ? field : null;
        before?.End();
    }

    /// <summary>Lets all that is seen catch up with the game.</summary>
    public void Follow() => Follow(canvas);

    static void Follow(Node node)
    {
        foreach (var child in node.Children)
        {
            (child as Control)?.Following?.Invoke();
            if (child.Visible)
                Follow(child);
        }
    }

    public void Draw(Painter painter)
    {
        drawn.Clear();
        Draw(canvas, painter);
        var cover = painter.Cover;
        foreach (var (control, itsCover) in drawn)
        {
            painter.Cover = itsCover;
            control.DrawOver(painter);
        }
        painter.Cover = cover;
    }

    void Draw(Node node, Painter painter)
    {
        if (!node.Visible)
            return;
        var cover = painter.Cover;
        var control = node as Control;
        painter.Cover *= control?.Cover ?? 1;
        if (painter.Cover > 0.004f)
        {
            if (control is not null)
            {
                control.Draw(painter);
                drawn.Add((control, painter.Cover));
            }
            foreach (var child in node.Children)
                Draw(child, painter);
        }
        painter.Cover = cover;
    }
}
