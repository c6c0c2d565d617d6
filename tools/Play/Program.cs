using System.Diagnostics;
using Raylib_cs;
using Rondeva;
using Rondeva.Engine;
using Rondeva.Online;

namespace Play;

static class Program
{
    const string Usage = """
        Plays the game by script: Play [--fast] [--shots] [--log] [--height PIXELS] [--width PIXELS] FILE...
        or at random:             Play [--fast] [--shots] [--log] [--height PIXELS] [--width PIXELS] --monkey SECONDS [--seed N]
        """;

    static int Main(string[] arguments)
    {
        // The game starts the running program once more when it needs rooms.
        if (Service.Run(arguments) is { } served)
            return served;
        if (Options.Read(arguments) is not { } options)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        if (options.Files.Find(file => !File.Exists(file)) is { } missing)
        {
            Console.Error.WriteLine($"There is no file {missing}");
            return 2;
        }
        if (options.Files.Count > 1)
            return options.Files.Count(file => Again([.. options.Shared, file]) != 0) > 0 ? 1 : 0;
        if (!options.Fast && NeedsScreen)
        {
            if (!File.Exists("/usr/bin/xvfb-run"))
            {
                Console.Error.WriteLine("There is no screen for the window: set DISPLAY, install xvfb, or play with --fast.");
                return 1;
            }
            return Again(arguments, "/usr/bin/xvfb-run", "-a", "-s", "-screen 0 3840x2160x24");
        }
        return Play(options);
    }

    static bool NeedsScreen => OperatingSystem.IsLinux()
        && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))
        && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));

    static int Play(Options options)
    {
        Log.ToScreen = options.Log;
        WebPages.UseBrowser = false;
        App.Prepare();
        if (!options.Fast)
        {
            if (Window.Open("Rondeva", options.Height, options.Width) is { } missing)
            {
                Console.Error.WriteLine(missing);
                return 1;
            }
            Window.ListensToPointer = false;
            Hand.IsWatched = !options.Shots;
        }
        using var data = new DataFolder(options.Data);
        if (options.Seed is { } seed)
            Chance.Seed(seed);
        var script = new Script(options, data);
        var isFine = options.Monkey > 0 ? new Monkey(options.Monkey, options.Seed ?? Random.Shared.Next(1000)).Play() : script.Play();
        App.End();
        Window.Close();
        return !isFine ? 1 : script.Continuation is { } rest ? Again(rest) : 0;
    }

    static int Again(IEnumerable<string> arguments, params string[] under)
    {
        string[] words = [.. under, .. OwnProgram.Command(arguments)];
        using var process = Process.Start(words[0], words[1..]);
        process.WaitForExit();
        return process.ExitCode;
    }
}
