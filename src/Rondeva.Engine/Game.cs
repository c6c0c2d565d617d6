using System.Collections.Concurrent;

namespace Rondeva.Engine;

/// <summary>The course of a frame. The window calls it, and so does whoever plays without one.</summary>
public static class Game
{
    // A machine that can't keep up plays slower instead of falling further behind.
    const float LongestFrame = 0.1f;

    static readonly ConcurrentQueue<Action> messages = new();
    static float owed;

    /// <summary>Hears what comes from outside, at the start of every frame.</summary>
    public static Action? Listening { get; set; }

    /// <summary>Draws the frame. None without a window.</summary>
    internal static Action? Drawing { get; set; }

    /// <summary>Starts with the first scene or a named one, on the data of that folder.</summary>
    public static void Begin(string dataFolder, string? scene = null)
    {
        Settings.Open(dataFolder);
        owed = 0;
        Pointer.Forget();
        if (scene is null)
            Scenes.LoadFirst();
        else
            Scenes.Load(scene);
    }

    /// <summary>Ends the game as closing the window does: everything is stored.</summary>
    public static void End()
    {
        Scenes.Close();
        Settings.Close();
    }

    /// <summary>Takes work from other threads; it runs at the start of the next frame.</summary>
    public static void Post(Action message) => messages.Enqueue(message);

    public static void Frame(float seconds)
    {
        Scenes.Switch();
        var scene = Scenes.Current;
        Listening?.Invoke();
        for (var count = messages.Count; count > 0 && messages.TryDequeue(out var message); count--)
            message();

        seconds = Math.Min(seconds, LongestFrame);
        Clock.RealDelta = seconds;
        Clock.RealNow += seconds;
        var scaled = Steps(scene, seconds);

        Clock.Delta = scaled;
        Pointer.Frame(scene);
        scene.Frame();
        scene.LateFrame();
        Drawing?.Invoke();
        scene.AfterDrawing();
        Settings.Frame();
    }

    static float Steps(Scene scene, float seconds)
    {
        var scaled = seconds * Clock.Scale;
        owed += scaled;
        Clock.Delta = Clock.StepLength;
        while (owed >= Clock.StepLength && Clock.Scale != 0 && !Scenes.IsAsked)
        {
            scene.Camera.Remember();
            scene.Step();
            if (Clock.Scale == 0)
                break;
            owed -= Clock.StepLength;
            Clock.Now += Clock.StepLength;
        }
        owed = Math.Min(owed, Clock.StepLength);
        Clock.Between = owed / Clock.StepLength;
        return Clock.Scale == 0 ? 0 : scaled;
    }
}
