using System.Diagnostics;
using Rondeva.Engine;

namespace Bench;

/// <summary>From a start to the first race, pressing what a player presses: how long the longest frame after each press took.</summary>
static class FirstPresses
{
    /// <summary>A player looks at the first screen before pressing anything.</summary>
    const float Looking = 3;

    const float Frame = 1 / 60f;

    public static void Take()
    {
        Settings.Set("finishedTutorial", 1);
        Settings.Set("countdownTime", 1);
        Window.Frame(Frame);
        Console.WriteLine($"| the first screen, {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s after the start | |");
        Watch("a look at it", Looking);
        foreach (var name in new[] { "PlayClick", "RaceClick", "PauseClick", "ResumeClick" })
        {
            var at = ((Control)Scenes.Find(name)!).Position;
            Pointer.Report(at, true);
            Pointer.Report(at, false);
            Watch(name, name == "RaceClick" ? 4 : 1);
        }
    }

    /// <summary>At the pace of a screen, as whatever is made ready meanwhile needs its time.</summary>
    static void Watch(string what, float seconds)
    {
        List<double> frames = [];
        for (var passed = 0f; passed < seconds; passed += Frame)
        {
            var start = Stopwatch.GetTimestamp();
            Window.Frame(Frame);
            var taken = Stopwatch.GetElapsedTime(start);
            frames.Add(taken.TotalMilliseconds);
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, Frame - taken.TotalSeconds)));
        }
        Console.WriteLine($"| {what} | {string.Join(", ", frames.OrderDescending().Take(3).Select(time => $"{time:0.0}"))} |");
    }
}
