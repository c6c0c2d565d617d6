using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>How large the window is, and where it stands. It turns with the scene.</summary>
static class WindowShape
{
    /// <summary>The longer side of a window in which texts can just be read.</summary>
    const float Least = 640;

    static bool isLying;

    /// <summary>The size of an upright window that was turned for a scene that lies, and how far the screen's edge has pushed it. None while it isn't turned.</summary>
    static (Vector2 Size, Vector2 Push)? upright;

    /// <summary>A tool has asked for a size, which is kept to the pixel.</summary>
    static bool isExact;

    /// <summary>What the player had left the window at when the game began.</summary>
    static (Vector2 Size, bool IsFilled) kept;

    public static void Begin(bool isExact)
    {
        WindowShape.isExact = isExact;
        if (isExact)
            return;
        kept = KeptSize.Read() ?? (Largest(false), false);
        Shape(kept.Size, Monitor.At + (Monitor.Size - new Vector2(0, kept.Size.Y)) / 2);
    }

    /// <summary>The window is seen from now on.</summary>
    public static void Show()
    {
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        if (!isExact && kept.IsFilled)
            Raylib.MaximizeWindow();
    }

    /// <summary>For the next time. One that fills the screen is afterwards as large as when this game began.</summary>
    public static void Keep()
    {
        if (isExact || Raylib.IsWindowMinimized())
            return;
        var isFilled = Raylib.IsWindowMaximized();
        KeptSize.Write(isFilled ? kept.Size : upright?.Size ?? Size, isFilled);
    }

    /// <summary>The screen that the window is on.</summary>
    static (Vector2 At, Vector2 Size) Monitor
    {
        get
        {
            var monitor = Raylib.GetCurrentMonitor();
            return (Raylib.GetMonitorPosition(monitor), new(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)));
        }
    }

    /// <summary>As large as the screen allows, with its title and a panel or two.</summary>
    static Vector2 Largest(bool lying)
    {
        var screen = Monitor.Size;
        var length = lying ? Math.Min(screen.X * 0.92f, screen.Y * 0.86f * 16 / 9) : Math.Min(Math.Min(screen.Y * 0.9f, screen.Y - 100), screen.X * 0.95f * 16 / 9);
        return OfLength(length, lying);
    }

    static Vector2 OfLength(float length, bool lying) => lying ? new(length, length * 9 / 16) : new(length * 9 / 16, length);

    /// <summary>A scene may lie on its side. For that an upright window turns, and comes back afterwards as it was. A wide one stays as it is, and so does one that fills half the screen: it would cover what stands in the other half.</summary>
    public static void TurnWith(Scene scene)
    {
        var turns = scene.Lying ? upright is null && !IsBroad : upright is not null;
        var size = Size;
        // One that fills the screen waits until it no longer does. So does one whose screen is off, which has no size then.
        if ((!turns && scene.Lying == isLying) || Raylib.GetMonitorCount() == 0 || Raylib.IsWindowMaximized() || size == Monitor.Size)
            return;
        isLying = scene.Lying;
        var title = Raylib.GetWindowPosition() + new Vector2(size.X / 2, 0);
        if (isLying && turns)
        {
            var part = size / Largest(false);
            upright = (size, Shape(isExact ? new(size.Y, size.X) : Largest(true) * Math.Min(1, Math.Min(part.X, part.Y)), title));
        }
        else
        {
            // A wide one may still be too low for what comes.
            var (before, push) = upright ?? (size, default);
            Shape(before, title - push);
            upright = null;
        }
    }

    /// <summary>Gives the window a size, below the middle of its title. Tells how far the screen's edge has pushed it.</summary>
    static Vector2 Shape(Vector2 size, Vector2 title)
    {
        var (at, screen) = Monitor;
        if (!isExact)
        {
            var least = Vector2.Min(OfLength(Least, isLying), Largest(isLying));
            Raylib.SetWindowMinSize((int)least.X, (int)least.Y);
            // The player may have taken it to a smaller screen.
            size = size.X > screen.X || size.Y > screen.Y ? Largest(size.X > size.Y) : Vector2.Max(size, least);
        }
        // Cut off instead of rounded, it would shrink and drift with every match.
        size = Vector2.Round(size);
        if (size == Size)
            return default;
        var half = new Vector2(size.X / 2, 0);
        var corner = Vector2.Round(Vector2.Clamp(title - half, at, Vector2.Max(at, at + screen - size)));
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
        // A picture drawn before the system has done so would be distorted. Some never do.
        for (var patience = 0; patience < 50 && IsWide != size.X > size.Y; patience++)
        {
            Thread.Sleep(1);
            Raylib.PollInputEvents();
        }
        return corner + half - title;
    }

    static Vector2 Size => new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    static bool IsWide => Raylib.GetRenderWidth() > Raylib.GetRenderHeight();

    /// <summary>Wide, or nearly so: what lies finds room in it.</summary>
    static bool IsBroad => Raylib.GetRenderWidth() > Raylib.GetRenderHeight() * 0.75f;
}
