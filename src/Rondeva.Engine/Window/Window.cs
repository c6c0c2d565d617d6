using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Shows the running scene, and hands the pointer and the keys to it.</summary>
public static class Window
{
    /// <summary>Beyond the largest window.</summary>
    const float Far = 20000;

    static readonly Painter painter = new();
    static Vector2 middle;
    static float scale = 1;
    static bool isLying;

    /// <summary>The window was upright before it was turned for this scene.</summary>
    static bool hasTurned;
    /// <summary>Where the window stood before it was turned, and after.</summary>
    static (Vector2 At, Vector2 Size) before, turned;

    /// <summary>A tool has asked for a size, which is kept to the pixel.</summary>
    static bool isExact;

    public static bool IsOpen { get; private set; }

    /// <summary>Opens, or says in a sentence what is missing. Meanwhile a scene may be rehearsed.</summary>
    /// <param name="width">0 for an upright window of that height.</param>
    public static string? Open(string title, int height = 0, int width = 0, string? rehearsed = null)
    {
        if (OperatingSystem.IsLinux() && Screen.Missing() is { } missing)
            return missing;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        NativeMemory.GiveBackLargeBlocks();
        var pictures = Pictures.Prepare();
        var rehearsal = Task.Run(() => Rehearse(rehearsed));
        isExact = height > 0;
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint);
        Driver.Watch(() => Raylib.InitWindow(Math.Max(1, width > 0 ? width : height * 9 / 16), Math.Max(1, height), title));
        Raylib.SetExitKey(KeyboardKey.Null);
        Wear(Path.Combine(Pictures.Folder, "logo.png"));
        if (!isExact)
            Shape(false, 1, Monitor.Middle);
        painter.Letters.Open(Path.Combine(Path.GetDirectoryName(Pictures.Folder)!, "fonts"));
        TextField.CanShow = painter.Letters.Has;
        Input.BeginGesture();
        foreach (var picture in pictures)
            picture.Take();
        // What fails there is told once it is played in earnest.
        Task.WaitAny(rehearsal);
        (IsOpen, Game.Drawing) = (true, Draw);
        return null;
    }

    /// <summary>Gives the window its icon.</summary>
    static void Wear(string picture)
    {
        if (!File.Exists(picture))
            return;
        var image = PictureFile.Load(picture);
        Raylib.ImageResize(ref image, 128, 128);
        Raylib.SetWindowIcon(image);
        Raylib.UnloadImage(image);
    }

    /// <summary>Plays the beginning of a scene unseen. Otherwise the compiler would stop the first real one.</summary>
    static void Rehearse(string? scene)
    {
        if (scene is null)
            return;
        var isToScreen = Log.ToScreen;
        Log.ToScreen = false;
        try
        {
            Scenes.Load(scene);
            for (var i = 0; i < 4; i++)
                Game.Frame(0.1f);
        }
        finally
        {
            Log.ToScreen = isToScreen;
        }
    }

    /// <summary>Runs until the window is closed.</summary>
    public static void Run()
    {
        // The driver waits for the screen. Where it doesn't, this does, and a little less, so that the two never wait after each other.
        Raylib.SetTargetFPS(1 + Math.Max(60, Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor())));
        while (!IsClosing)
            Frame(Raylib.GetFrameTime());
    }

    /// <summary>The player has closed the window.</summary>
    public static bool IsClosing => IsOpen && Raylib.WindowShouldClose();

    /// <summary>One frame, of a length that the caller chooses.</summary>
    public static void Frame(float seconds)
    {
        Input.Read(ListensToPointer ? Mouse : null);
        Game.Frame(seconds);
    }

    public static void Close()
    {
        if (!IsOpen)
            return;
        Game.Drawing = null;
        IsOpen = false;
        Raylib.CloseWindow();
    }

    /// <summary>Stores what the window shows now as a PNG file.</summary>
    public static void Shoot(string path)
    {
        Paint();
        Pictures.TakeAll();
        // Once a frame has been handed over, what is left of it is anyone's guess.
        Paint();
        var image = Raylib.LoadImageFromScreen();
        PictureFile.Save(image, path);
        Raylib.UnloadImage(image);
        Raylib.EndDrawing();
    }

    /// <summary>Off where nobody else waits: then a minimised game costs nothing.</summary>
    public static bool RunsMinimised
    {
        set
        {
            if (IsOpen && value)
                Raylib.SetWindowState(ConfigFlags.AlwaysRunWindow);
            else if (IsOpen)
                Raylib.ClearWindowState(ConfigFlags.AlwaysRunWindow);
        }
    }

    /// <summary>Files that were dropped onto the window since the last call.</summary>
    public static string[] TakeDropped() => IsOpen && Raylib.IsFileDropped() ? Raylib.GetDroppedFiles() : [];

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

    /// <summary>As large as the screen allows.</summary>
    static Vector2 Largest(bool lying)
    {
        var screen = Monitor.Size;
        var length = lying ? Math.Min(screen.X * 0.92f, screen.Y * 0.86f * 16 / 9) : Math.Min(screen.Y * 0.9f, screen.X * 0.95f * 16 / 9);
        return lying ? new(length, length * 9 / 16) : new(length * 9 / 16, length);
    }

    /// <summary>Gives the window a part of the largest size, round that point as far as the screen allows.</summary>
    static void Shape(bool lying, float part, Vector2 middle)
    {
        var (size, screen) = (Largest(lying) * part, Monitor);
        var corner = Vector2.Clamp(middle - size / 2, screen.At, screen.At + screen.Size - size);
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    /// <summary>Turns the window with the scene, and sees how large it is.</summary>
    static void Fit(Scene scene)
    {
        if (scene.Lying != isLying)
        {
            isLying = scene.Lying;
            // A window that the player has made wide already, or that fills the screen, stays as it is.
            var turns = isLying != IsWide && (isLying || hasTurned) && !Raylib.IsWindowMaximized() && !Raylib.IsWindowFullscreen();
            if (turns)
                TurnRound();
            hasTurned = isLying && turns;
        }
        var size = new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        middle = size / 2;
        scale = Math.Min(size.X / scene.CanvasSize.X, size.Y / scene.CanvasSize.Y);
        scene.Beside = (size.X / scale - scene.CanvasSize.X) / 2;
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

    /// <summary>Off while a script moves the pointer.</summary>
    public static bool ListensToPointer { get; set; } = true;

    /// <summary>On the canvas.</summary>
    static Vector2 Mouse
    {
        get
        {
            var at = (Raylib.GetMousePosition() * middle * 2 / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()) - middle) / scale;
            return at with { Y = -at.Y };
        }
    }

    static void Draw()
    {
        Paint();
        // Only what has been drawn once has asked for its pictures.
        if (Pictures.TakeMissed())
            Paint();
        Raylib.EndDrawing();
    }

    static void Paint()
    {
        var scene = Scenes.Current;
        Fit(scene);
        var ground = scene.Camera.Background with { A = 255 };
        Raylib.BeginDrawing();
        Raylib.ClearBackground(new Color(ground.R, ground.G, ground.B, (byte)255));
        painter.Begin(middle * 2);
        painter.Cover = 1;
        var (origin, unit) = scene.OnCanvas(default);
        painter.Aim(middle + origin * new Vector2(scale, -scale), unit * scale);
        scene.DrawWorld(painter);
        painter.Aim(middle, scale);
        var edge = ground.Darker(0.25f);
        painter.CoverEnds(scene, edge);
        if (scene.UsesSides)
            painter.ShadeSides(scene, edge);
        scene.Controls.Draw(painter);
        if (!scene.UsesSides)
            painter.ShadeSides(scene, edge);
        painter.End();
    }

    /// <summary>In a wider window the world goes on at the sides, darker than the stage.</summary>
    static void ShadeSides(this Painter painter, Scene scene, Colour ground)
    {
        const float soft = 700;
        // An upright race ends at its walls, fields and menus go on without a line. Pale colours would turn to dirt in deep shade.
        var near = Colour.Black.Fade(scene.Lying || !scene.UsesSides ? 0 : 0.32f - 0.4f * ground.Brightness);
        var dark = Colour.Black.Fade(Math.Max(0.11f, 0.6f - 0.85f * ground.Brightness));
        foreach (var side in new[] { -1, 1 })
        {
            var edge = side * scene.CanvasSize.X / 2;
            painter.Quad(new(edge, Far), new(edge, -Far), new(edge + side * soft, -Far), new(edge + side * soft, Far), near, near, dark, dark);
            painter.Box(new(edge + side * (soft + Far / 2), 0), new(Far, 2 * Far), dark);
        }
    }

    /// <summary>In a higher one nothing of the world is seen above and below: what has left the stage waits there. Pages and shades go on.</summary>
    static void CoverEnds(this Painter painter, Scene scene, Colour colour)
    {
        foreach (var side in new[] { -1, 1 })
            painter.Box(new(0, side * (scene.CanvasSize.Y + Far) / 2), new(3 * Far, Far), colour);
    }
}
