using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using Rondeva;
using Rondeva.Classic.Arena;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Bench;

/// <summary>What the game costs, beside what the bare physics library costs.</summary>
static class Program
{
    const int Steps = 1000;
    const int Frames = 300;

    static int Main(string[] arguments)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Log.ToScreen = false;
        if (RoomsOfFive.Run(arguments))
            return 0;
        App.Prepare();
        foreach (var count in new[] { 8, 120, 309 })
            Scenes.Register($"{count}", scene => EndlessRace.Build(scene, count));
        Scenes.Register("OwnTrack", scene => Thrown.Build(scene, true));
        UserFolders.Data = Directory.CreateTempSubdirectory("rondeva-bench-").FullName;
        if (arguments is ["frames", var scene, var size])
        {
            // As full as the player's own tracks may well become, finished and in the editor.
            var own = Thrown.Track(1, 150);
            Thrown.IsReadBack(own);
            OwnTracks.Keep(1, own);
            Window(scene, size);
        }
        else if (arguments is ["presses"])
            AsPlayed(FirstPresses.Take);
        else if (arguments is ["long"])
            AsPlayed(LongPlay.Play);
        else
            Tables();
        Game.End();
        Directory.Delete(UserFolders.Data, true);
        return 0;
    }

    static void Tables()
    {
        Console.WriteLine("| marbles | step, ms | 99 of 100 below | bare library | times | bytes a step | of the library |");
        Console.WriteLine("| --- | --- | --- | --- | --- | --- | --- |");
        foreach (var count in new[] { 8, 120, 309 })
            Measure(count);
        Console.WriteLine();
        Console.WriteLine("| shown, in a window | first frame after, s | a frame, ms | 99 of 100 below | memory, MB |");
        Console.WriteLine("| --- | --- | --- | --- | --- |");
        foreach (var scene in new[] { "MainMenu", "Elimination", "8", "120", "309", "ColorsMultiplyOrRelease", "LevelBuilder", "OwnTrack" })
            Apart("frames", scene, "upright");
        foreach (var scene in new[] { "Elimination", "120" })
            Apart("frames", scene, "wide");
        Console.WriteLine();
        Console.WriteLine("| after | longest frames, ms |");
        Console.WriteLine("| --- | --- |");
        AsPublished("presses");
        Console.WriteLine();
        Apart("long");
    }

    /// <summary>In a process of its own, as the first time counts.</summary>
    static void Apart(params string[] arguments) => Run(OwnProgram.Command(arguments));

    /// <summary>Compiled ahead, as players get the game.</summary>
    static void AsPublished(string what)
    {
        var folder = Directory.CreateTempSubdirectory("rondeva-bench-").FullName;
        Run("dotnet", "publish", Here(), "-c", "Release", "--use-current-runtime", "--no-self-contained", "-p:PublishReadyToRun=true", "-v", "quiet", "-nologo", "-o", folder);
        Run("dotnet", Path.Combine(folder, "Bench.dll"), what);
        Directory.Delete(folder, true);
    }

    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    static void Run(params string[] words)
    {
        using var process = Process.Start(words[0], words[1..]);
        process.WaitForExit();
    }

    static void Measure(int count)
    {
        Game.Begin(UserFolders.Data, $"{count}");
        for (var i = 0; i < 250; i++)
            Game.Frame(Clock.StepLength);
        var scene = Scenes.Current;
        var (own, others) = (new Samples(Steps), new Samples(Steps));
        BareCopy? bare = null;
        // By turns, so that both see the same machine, and with a new copy from time to time, so that both see the same crowd.
        for (var i = -200; i < Steps; i++)
        {
            if (i % 50 == 0)
                bare = new BareCopy(scene);
            own.Take(i, scene.Step);
            others.Take(i, bare!.Step);
        }
        Console.WriteLine($"| {count} | {own.Mean:0.000} | {own.Highest(0.99):0.000} | {others.Mean:0.000} | {own.Mean / others.Mean:0.00} | {own.Bytes:0} | {others.Bytes:0} |");
    }

    /// <summary>Starts as the game does.</summary>
    static void AsPlayed(Action play)
    {
        if (Rondeva.Engine.Window.Open("Rondeva", 1000, rehearsed: Mode.Elimination.Scene) is { } missing)
        {
            Console.WriteLine(missing);
            return;
        }
        Rondeva.Engine.Window.ListensToPointer = false;
        Game.Begin(UserFolders.Data);
        play();
    }

    static void Window(string scene, string size)
    {
        if (Rondeva.Engine.Window.Open("Rondeva", 1000, size == "wide" ? 1778 : 0) is { } missing)
        {
            Console.WriteLine($"| {scene}, {size} | {missing} |");
            return;
        }
        Game.Begin(UserFolders.Data, scene);
        Rondeva.Engine.Window.Frame(1 / 60f);
        var first = DateTime.Now - Process.GetCurrentProcess().StartTime;
        // Where there are cannons, all of them fire for as long as it takes.
        foreach (var gunner in Scenes.Current.Find<MultiplyOrRelease>()?.Gunners ?? [])
        {
            gunner.Gain(1000);
            gunner.Release(keepsPoints: true);
        }
        var frames = new Samples(Frames);
        for (var i = -200; i < Frames; i++)
            frames.Take(i, () => Rondeva.Engine.Window.Frame(1 / 60f));
        Console.WriteLine($"| {scene}, {size} | {first.TotalSeconds:0.00} | {frames.Mean:0.00} | {frames.Highest(0.99):0.00} | {Process.GetCurrentProcess().WorkingSet64 >> 20} |");
    }
}

/// <summary>Times of the same thing done many times. Those with a number below 0 only warm up.</summary>
sealed class Samples(int count)
{
    readonly double[] times = new double[count];
    long bytes;

    public double Mean => times.Average();

    public double Bytes => (double)bytes / count;

    public double Highest(double part) => times.Order().ElementAt((int)(count * part));

    public void Take(int number, Action act)
    {
        var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
        act();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        if (number < 0)
            return;
        times[number] = time;
        bytes += GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
