using System.Numerics;

namespace Rondeva.Engine;

/// <summary>The mouse, or the first finger. Points are in canvas units, the origin in the middle.</summary>
public static class Pointer
{
    const float SwipeLength = 110;

    static readonly string[] directions = ["Right", "UpRight", "Up", "UpLeft", "Left", "DownLeft", "Down", "DownRight"];
    static readonly List<(Vector2 At, bool Held)> reports = [];
    static Vector2 pressedAt;
    static bool mayBeSwipe;
    static float rolled;
    static double turned;

    public static Vector2 At { get; private set; }

    /// <summary>Went down in this frame.</summary>
    public static bool IsDown { get; private set; }

    public static bool IsHeld { get; private set; }

    /// <summary>Was let go in this frame.</summary>
    public static bool IsUp { get; private set; }

    /// <summary>The press began on a control, so the world shall not react to it.</summary>
    public static bool IsOnControl { get; private set; }

    /// <summary>Since it went down it has gone as far as a swipe, so letting it go is no press.</summary>
    public static bool HasSwept { get; private set; }

    /// <summary>By how much the wheel lifts the view in this frame, in units of the world. Where controls cover the view, it doesn't.</summary>
    public static float Lift { get; private set; }

    /// <summary>The point of the world under the pointer.</summary>
    public static Vector2 InWorld
    {
        get
        {
            var scene = Scenes.Current;
            return scene.Camera.At + At * (2 * scene.Camera.Reach / scene.CanvasSize.Y);
        }
    }

    /// <summary>Tells where the pointer is now. Every change counts, also several in one frame: each gets a frame of its own.</summary>
    public static void Report(Vector2 at, bool held)
    {
        if (reports.Count > 0 && reports[^1].Held == held)
            reports.RemoveAt(reports.Count - 1);
        reports.Add((at, held));
    }

    /// <summary>The wheel was turned by so many notches, forward or back. On a touchpad they are fractions.</summary>
    public static void Roll(float notches) => rolled += notches;

    public static void Forget()
    {
        reports.Clear();
        (rolled, Lift) = (0, 0);
        (IsDown, IsHeld, IsUp, IsOnControl, HasSwept, mayBeSwipe) = (false, false, false, false, false, false);
    }

    internal static void Frame(Scene scene)
    {
        var before = IsHeld;
        if (reports.Count > 0)
        {
            (At, IsHeld) = reports[0];
            reports.RemoveAt(0);
        }
        IsDown = IsHeld && !before;
        IsUp = before && !IsHeld;
        Keys.Frame(scene);
        if (IsDown)
        {
            pressedAt = At;
            IsOnControl = scene.Controls.At(At) is not null;
            mayBeSwipe = !IsOnControl;
        }
        HasSwept = (HasSwept && !IsDown) || ((IsHeld || IsUp) && Vector2.Distance(pressedAt, At) >= SwipeLength);
        scene.Controls.Frame();
        if (mayBeSwipe && HasSwept)
        {
            mayBeSwipe = false;
            Swipe(scene, Direction(At - pressedAt));
        }
        mayBeSwipe &= IsHeld;
        Roll(scene);
    }

    /// <summary>A notch turns a page where there are any, or moves the view softly.</summary>
    static void Roll(Scene scene)
    {
        const float notch = 1.5f, haste = 14, pause = 0.1f;
        Lift = 0;
        if (rolled == 0)
            return;
        Button[] pages = [.. scene.Controls.Reached<Button>().Where(button => button.Turns != 0)];
        if (pages.Length == 0)
        {
            var part = Math.Abs(rolled) < 0.01f ? 1 : Math.Min(1, Clock.RealDelta * haste);
            // Those beside the view don't keep it from moving.
            Lift = scene.Controls.At(At) is null || scene.Controls.At(default) is null ? rolled * part * notch : 0;
            rolled *= 1 - part;
        }
        // Touchpads roll on for a while.
        else if (Math.Abs(rolled) >= 1 && Clock.RealNow - turned is < 0 or > pause)
        {
            Array.Find(pages, button => button.Turns == -Math.Sign(rolled))?.Press();
            (rolled, turned) = (0, Clock.RealNow);
        }
    }

    internal static void Swipe(Scene scene, string direction)
    {
        // Arrow keys can also point against each other.
        if (!directions.Contains(direction))
            return;
        foreach (var part in scene.FindAll<Component>())
            if (part.Wanted.HasFlag(Component.Calls.Swiped) && part.IsActive)
                part.Swiped(direction);
    }

    static string Direction(Vector2 way) => directions[((int)MathF.Round(MathF.Atan2(way.Y, way.X) / (MathF.PI / 4)) + 8) % 8];
}
