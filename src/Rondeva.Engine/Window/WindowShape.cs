using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>How large the window is, and where it stands. It turns with the scene.</summary>
static class WindowShape
{
    static bool isLying;

    /// <summary>The window was upright before it was turned for this scene.</summary>
    static bool hasTurned;

    /// <summary>Where the window stood before it was turned, and after.</summary>
    static (Vector2 At, Vector2 Size) before, turned;

    /// <summary>When the window last filled the screen. The system gives it its own size back a moment later.</summary>
    static double filled = double.NegativeInfinity;

    /// <summary>A tool has asked for a size, which is kept to the pixel.</summary>
    static bool isExact;

    public static void Begin(bool isExact)
    {
        WindowShape.isExact = isExact;
        if (!isExact)
            Shape(false, 1, Monitor.Middle);
    }

    /// <summary>Where the screen lies that the window is on, and its size.</summary>
    static (Vector2 At, Vector2 Size, Vector2 Middle) Monitor
    {
        get
        {
            var monitor = Raylib.GetCurrentMonitor();
            var (at, size) = (Raylib.GetMonitorPosition(monitor), new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)));
            return (at, size, at + size / 2);
        }
    }

    /// <summary>As large as the screen allows, with its title and a panel or two.</summary>
    static Vector2 Largest(bool lying)
    {
        var screen = Monitor.Size;
        var length = lying ? Math.Min(screen.X * 0.92f, screen.Y * 0.86f * 16 / 9) : Math.Min(Math.Min(screen.Y * 0.9f, screen.Y - 100), screen.X * 0.95f * 16 / 9);
        return lying ? new(length, length * 9 / 16) : new(length * 9 / 16, length);
    }

    /// <summary>Gives the window a part of the largest size, round that point as far as the screen allows.</summary>
    static void Shape(bool lying, float part, Vector2 middle)
    {
        // Cut off instead of rounded, it would shrink and drift with every match.
        var (size, screen) = (Vector2.Round(Largest(lying) * part), Monitor);
        var corner = Vector2.Round(Vector2.Clamp(middle - size / 2, screen.At, screen.At + screen.Size - size));
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    /// <summary>A scene may lie on its side.</summary>
    public static void TurnWith(Scene scene)
    {
        if (Raylib.IsWindowMaximized() || Raylib.IsWindowFullscreen())
            filled = Clock.RealNow;
        // One that fills the screen waits until it no longer does.
        if (scene.Lying == isLying || Clock.RealNow < filled + 0.1)
            return;
        isLying = scene.Lying;
        // A window that the player has made wide already stays as it is.
        var turns = isLying != IsWide && (isLying || hasTurned);
        if (turns)
            TurnRound();
        hasTurned = isLying && turns;
    }

    /// <summary>The window stays as large as the player has made it, and where it is. The system takes a moment for it, and a picture drawn until then would be distorted.</summary>
    static void TurnRound()
    {
        var now = Bounds();
        var (at, size) = now;
        if (isExact)
            Raylib.SetWindowSize((int)size.Y, (int)size.X);
        else if (now == turned)
        {
            // Nobody has touched it since: it comes back to the pixel.
            Raylib.SetWindowSize((int)before.Size.X, (int)before.Size.Y);
            Raylib.SetWindowPosition((int)before.At.X, (int)before.At.Y);
        }
        else
        {
            var part = size / Largest(!isLying);
            Shape(isLying, Math.Min(1, Math.Min(part.X, part.Y)), at + size / 2);
        }
        for (var patience = 0; patience < 50 && isLying != IsWide; patience++)
        {
            Thread.Sleep(1);
            Raylib.PollInputEvents();
        }
        (before, turned) = (now, Bounds());

        static (Vector2 At, Vector2 Size) Bounds() => (Raylib.GetWindowPosition(), new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()));
    }

    static bool IsWide => Raylib.GetRenderWidth() > Raylib.GetRenderHeight();
}
