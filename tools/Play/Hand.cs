using System.Diagnostics;
using System.Numerics;
using Rondeva.Engine;

namespace Play;

/// <summary>Moves the pointer and types, frame by frame, as a player's hand does.</summary>
static class Hand
{
    // With a window and without one, so that both play the same race.
    const float FrameLength = 1 / 60f;

    /// <summary>Enough for everything that can be swiped.</summary>
    const float SwipeLength = 520;

    /// <summary>Seconds of game time so far. A pause has none, so there the player's own seconds count.</summary>
    public static double Time { get; private set; }

    /// <summary>Other games must be able to keep up, so a second lasts a second.</summary>
    public static bool IsInTime { get; set; }

    /// <summary>Somebody sees the window, or only what is photographed.</summary>
    public static bool IsWatched { get; set; } = true;

    static readonly Stopwatch clock = Stopwatch.StartNew();
    static double due;

    /// <summary>A frame that is passed over isn't drawn, unless somebody watches.</summary>
    public static void Frame(bool isPassedOver = false)
    {
        var (drawing, isUnseen) = (Game.Drawing, isPassedOver && !IsWatched);
        if (isUnseen)
            Game.Drawing = null;
        if (IsInTime)
        {
            var now = clock.Elapsed.TotalSeconds;
            due = Math.Max(due + FrameLength, now - 0.1);
            if (due > now)
                Thread.Sleep(TimeSpan.FromSeconds(due - now));
        }
        if (Window.IsOpen)
            Window.Frame(FrameLength);
        else
            Game.Frame(FrameLength);
        if (isUnseen)
            Game.Drawing = drawing;
        Time += FrameLength * (Clock.Scale > 0 ? Clock.Scale : 1);
        if (Window.IsClosing)
            throw new Failure("the game has been closed");
    }

    /// <summary>What moves on the screen gets a second to come to rest.</summary>
    public static void Wait(double seconds)
    {
        for (var end = Time + seconds - FrameLength / 2; Time < end;)
            Frame(isPassedOver: Time < end - 1);
    }

    static void Point(Vector2 at, bool held)
    {
        Pointer.Report(at, held);
        Frame();
    }

    public static void Press(Control control)
    {
        if (Screen.Obstacle(control, control.Position) is { } reason)
            throw new Failure($"{Screen.NameOf(control)} {reason}");
        while (Controls.IsTooSoon(control, control.Position))
            Frame();
        Drag(control.Position, control.Position, 0.05f);
    }

    public static void Drag(Vector2 from, Vector2 to, float seconds)
    {
        Point(from, false);
        Point(from, true);
        for (var passed = FrameLength; passed < seconds; passed += FrameLength)
            Point(Vector2.Lerp(from, to, passed / seconds), true);
        Point(to, true);
        Point(to, false);
        // A scene that was asked for opens in the next frame.
        Frame();
        Frame();
    }

    public static void Swipe(string direction)
    {
        var way = new Vector2(direction.Contains("Right") ? 1 : direction.Contains("Left") ? -1 : 0, direction.Contains("Up") ? 1 : direction.Contains("Down") ? -1 : 0);
        if (direction is not ("Up" or "UpRight" or "Right" or "DownRight" or "Down" or "DownLeft" or "Left" or "UpLeft"))
            throw new Failure($"{direction} is no direction: Up, UpRight, Right, DownRight, Down, DownLeft, Left, UpLeft");
        var scene = Scenes.Current;
        var free = from x in new[] { 0, -1, 1, -2, 2 }
                   from y in new[] { 0, 1, -1, 2, -2, 3, -3 }
                   let point = new Vector2(x, y) * scene.CanvasSize / new Vector2(6, 8)
                   where scene.Controls.At(point) is null
                   select point;
        if (!free.Any())
            throw new Failure("controls cover the whole screen, so there is no place to swipe");
        Drag(free.First(), free.First() + Vector2.Normalize(way) * SwipeLength, 0.1f);
    }

    public static void Type(Control control, string text)
    {
        if (control is not TextField field)
            throw new Failure($"{Screen.NameOf(control)} is no text field");
        Press(field);
        for (var left = field.Text.Length; left > 0; left--)
            Key(Keys.Back);
        foreach (var letter in text.EnumerateRunes())
            Key(letter.ToString());
        Key(Keys.Enter);
    }

    static void Key(string key)
    {
        Keys.Type(key);
        Frame();
    }

    public static void Slide(Control control, float value)
    {
        if (control is not Slider slider)
            throw new Failure($"{Screen.NameOf(control)} is no slider");
        if (value < slider.Minimum || value > slider.Maximum)
            throw new Failure($"{Screen.NameOf(control)} goes from {slider.Minimum} to {slider.Maximum}");
        var knob = slider.KnobAt(slider.Value);
        if (Screen.Obstacle(slider, knob) is { } reason)
            throw new Failure($"{Screen.NameOf(control)} {reason}");
        Drag(knob, slider.KnobAt(value), 0.2f);
    }
}
