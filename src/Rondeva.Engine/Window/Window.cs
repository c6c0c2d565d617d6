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
        // Some desktops remember the size with which a window was first seen.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.HiddenWindow);
        Driver.Watch(() => Raylib.InitWindow(Math.Max(1, width > 0 ? width : height * 9 / 16), Math.Max(1, height), title));
        Raylib.SetExitKey(KeyboardKey.Null);
        Wear(Path.Combine(Pictures.Folder, "logo.png"));
        WindowShape.Begin(isExact: height > 0);
        WindowShape.Show();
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

    /// <summary>Plays the beginnings of the first scene and of another one unseen. Otherwise the compiler would stop the real ones.</summary>
    static void Rehearse(string? scene)
    {
        if (scene is null)
            return;
        var isToScreen = Log.ToScreen;
        Log.ToScreen = false;
        try
        {
            Scenes.LoadFirst();
            Game.Frame(0.1f);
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
        WindowShape.Keep();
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

    static void Fit(Scene scene)
    {
        WindowShape.TurnWith(scene);
        Vector2 size = new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        if (Scenes.Window == size)
            return;
        (Scenes.Window, middle) = (size, size / 2);
        scene.Fit();
    }

    /// <summary>Off while a script moves the pointer.</summary>
    public static bool ListensToPointer { get; set; } = true;

    /// <summary>On the canvas.</summary>
    static Vector2 Mouse
    {
        get
        {
            // On macOS the mouse counts in larger dots. The screen's size would tell too, but not where the system has kept a window from turning.
            var dots = OperatingSystem.IsMacOS() ? Raylib.GetWindowScaleDPI() : Vector2.One;
            var at = (Raylib.GetMousePosition() * dots - middle) / Scenes.Current.Pixels;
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
        var scale = scene.Pixels;
        var (origin, unit) = scene.OnCanvas(default);
        painter.Aim(middle + origin * new Vector2(scale, -scale), unit * scale);
        scene.DrawWorld(painter);
        painter.Aim(middle, scale);
        painter.CoverEnds(scene);
        if (!scene.HasOwnSides)
            painter.ShadeSides(scene);
        scene.Controls.Draw(painter);
        painter.End();
    }

    /// <summary>In a wider window the world goes on at the sides, darker than the stage. So does what covers the world, but no control.</summary>
    public static void ShadeSides(this Painter painter, Scene scene)
    {
        var ground = scene.Camera.Background.Darker(0.25f);
        const float soft = 700;
        // Pale colours would turn to dirt in deep shade.
        var dark = Colour.Black.Fade(Math.Max(0.11f, 0.6f - 0.85f * ground.Brightness));
        foreach (var side in new[] { -1, 1 })
        {
            var edge = side * scene.PageWidth / 2;
            painter.Quad(new(edge, Far), new(edge, -Far), new(edge + side * soft, -Far), new(edge + side * soft, Far), Colour.Black.Fade(0), Colour.Black.Fade(0), dark, dark);
            painter.Box(new(edge + side * (soft + Far / 2), 0), new(Far, 2 * Far), dark);
        }
    }

    /// <summary>In a higher one the world ends softly above and below, as what has left the stage waits there. Pitches go on for a while, pages and shades for ever.</summary>
    static void CoverEnds(this Painter painter, Scene scene)
    {
        var (colour, soft) = scene.Lying ? (scene.Camera.Background.Darker(0.25f), 700) : (scene.Camera.Ground, 200);
        foreach (var side in new[] { -1, 1 })
        {
            var (edge, end) = (side * scene.CanvasSize.Y / 2, side * (scene.CanvasSize.Y / 2 + soft));
            painter.Quad(new(-Far, edge), new(Far, edge), new(Far, end), new(-Far, end), colour.Fade(0), colour.Fade(0), colour, colour);
            painter.Box(new(0, end + side * Far / 2), new(2 * Far, Far), colour);
        }
    }
}
