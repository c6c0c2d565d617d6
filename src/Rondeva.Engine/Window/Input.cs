using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Reads the window's mouse and keyboard, and tells the pointer and the keys.</summary>
static class Input
{
    static readonly MouseButton[] buttons = Enum.GetValues<MouseButton>();

    /// <summary>Held with a letter, also on macOS.</summary>
    static readonly KeyboardKey[] commands = [KeyboardKey.LeftControl, KeyboardKey.RightControl, KeyboardKey.LeftSuper, KeyboardKey.RightSuper];

    // Two arrows pressed within a moment make a slanted direction.
    static readonly KeyboardKey[] arrowKeys = [KeyboardKey.Up, KeyboardKey.Down, KeyboardKey.Left, KeyboardKey.Right];
    static readonly HashSet<KeyboardKey> arrows = [];
    static double arrowsSince;

    /// <param name="mouse">Where it is on the canvas; none while a script moves the pointer.</param>
    public static void Read(Vector2? mouse)
    {
        if (mouse is { } at)
            Follow(at);
        for (int letter; (letter = Raylib.GetCharPressed()) != 0;)
            // Remote keyboards send some letters in two halves, and neither is one.
            if (Rune.IsValid(letter))
                Keys.Type(char.ConvertFromUtf32(letter));
        // A key may be let go again within the same frame; the list of those that were pressed knows it all the same.
        for (KeyboardKey key; (key = (KeyboardKey)Raylib.GetKeyPressed()) != KeyboardKey.Null;)
            Press(key);
        if (Raylib.IsKeyPressedRepeat(KeyboardKey.Backspace))
            Keys.Type(Keys.Back);
        if (arrows.Count > 0 && Raylib.GetTime() - arrowsSince > 0.04)
        {
            Keys.Arrows(string.Concat(arrowKeys.Where(key => arrows.Contains(key) || Raylib.IsKeyDown(key))));
            arrows.Clear();
        }
    }

    /// <summary>
    /// A touchpad may press and let go within one frame, which the button's state never shows. But every press ends the
    /// gesture that was going on: so there is always one, and when it has gone though no held button was let go, that was a press.
    /// </summary>
    static void Follow(Vector2 mouse)
    {
        if (Raylib.GetGestureDetected() == Gesture.None && !Array.Exists(buttons, button => Raylib.IsMouseButtonReleased(button)))
            Pointer.Report(mouse, true);
        Pointer.Report(mouse, Raylib.IsMouseButtonDown(MouseButton.Left));
        Pointer.Roll(Raylib.GetMouseWheelMoveV().Y);
        BeginGesture();
    }

    /// <summary>A finger on each of the other buttons: however short a press of theirs is, it is seen to be let go.</summary>
    public static void BeginGesture()
    {
        const int fingerDown = 15, gestureBegins = 17;
        foreach (var button in buttons)
            if (button != MouseButton.Left)
                Play(fingerDown, (int)button);
        Play(gestureBegins, (int)Gesture.Drag);
    }

    static unsafe void Play(uint happening, int which)
    {
        var told = new AutomationEvent { Type = happening };
        told.Params[0] = which;
        Raylib.PlayAutomationEvent(told);
    }

    static void Press(KeyboardKey key)
    {
        if (key == KeyboardKey.Backspace)
            Keys.Type(Keys.Back);
        else if (key is KeyboardKey.Enter or KeyboardKey.KpEnter)
            Keys.Type(Keys.Enter);
        else if (key == KeyboardKey.Escape)
            Keys.Type(Keys.Escape);
        else if (key == KeyboardKey.V && Array.Exists(commands, command => Raylib.IsKeyDown(command)))
            Keys.Type(Clipboard.Text);
        else if (arrowKeys.Contains(key))
        {
            if (arrows.Count == 0)
                arrowsSince = Raylib.GetTime();
            arrows.Add(key);
        }
    }
}
