using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Finds the control under the pointer and tells it what happens.</summary>
sealed class Controls(Node canvas)
{
    /// <summary>Longer than a double click takes.</summary>
    const double Moment = 0.5;

    /// <summary>In pixels, for a pointer that is still where it was.</summary>
    const float Still = 15;

    /// <summary>The last press, and the name and place of the control that it was for, in pixels: what it opened may be larger, or another scene.</summary>
    static (double Time, Vector2 At, string? Name, Vector2 Position, bool IsWayOut) pressed;

    readonly List<(Control, float Cover)> drawn = [];
    Control? hovered;
    Control? held;

    /// <summary>Whatever should be hidden is. It isn't yet in a scene that has just opened, nor when a press has just led elsewhere.</summary>
    bool isSettled;

    /// <summary>The text field that is being typed into.</summary>
    public TextField? Typed { get; private set; }

    public Control? At(Vector2 point) => At(canvas, point);

    /// <summary>The button that leads back.</summary>
    public Button? WayOut => Reached<Button>().LastOrDefault(button => button.IsWayOut);

    /// <summary>Presses it. A key that chatters, or a mouse let go in the same frame, must not press it twice.</summary>
    public void GoBack()
    {
        if (!isSettled || WayOut is not { } way)
            return;
        isSettled = false;
        LetGo();
        way.Press();
    }

    /// <summary>The field that must be meant, as there is no other.</summary>
    public TextField? OnlyField => Reached<TextField>().ToArray() is [var only] ? only : null;

    /// <summary>All that a press would reach now.</summary>
    public IEnumerable<T> Reached<T>() where T : Control => Seen(canvas).OfType<T>().Where(control => control.Enabled && At(control.Position) == control);

    static IEnumerable<Node> Seen(Node node) => node.Visible ? node.Children.SelectMany(Seen).Prepend(node) : [];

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
        if (Pointer.IsDown && IsMeant(under))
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
                control.Released(control == under && !Pointer.HasSwept);
            }
            else
                control.Dragged(Pointer.At);
        }
        if (Typed is { } field && (!field.Exists() || !field.Visible))
            Type(null);
    }

    /// <summary>
    /// Whoever clicks fast doesn't mean what has just come under the pointer, unless it took the place of what was clicked, like the
    /// arrow on the next page. But what is to be read can't have been read yet, and nobody leaves what has just opened.
    /// </summary>
    internal static bool IsTooSoon(Control? under, Vector2 at) => Clock.RealNow - pressed.Time is >= 0 and < Moment
        && Vector2.Distance(at * Pixels, pressed.At) <= Still && under?.Contains(pressed.At / Pixels) == true
        && (under is Button { EndsReading: true } || LeadsBack(under) != pressed.IsWayOut
            || under.Name != pressed.Name && Vector2.Distance(under.Position * Pixels, pressed.Position) > 1);

    static bool LeadsBack(Control? control) => control is Button { IsWayOut: true };

    static float Pixels => Scenes.Current.Pixels;

    static bool IsMeant(Control? under)
    {
        var isMeant = !IsTooSoon(under, Pointer.At);
        if (isMeant)
            pressed = (Clock.RealNow, Pointer.At * Pixels, under?.Name, (under?.Position ?? default) * Pixels, LeadsBack(under));
        // Whoever clicks on and on buys nothing, but does get from text to text.
        else if (under is not Button { EndsReading: true })
            pressed.Time = Clock.RealNow;
        return isMeant;
    }

    void Let(Control control)
    {
        control.IsHeld = false;
        held = null;
    }

    public void LetGo()
    {
        if (held is { } control)
            Let(control);
        Typed = null;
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
    public void Follow()
    {
        Follow(canvas);
        isSettled = true;
    }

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
