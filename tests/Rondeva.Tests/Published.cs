using System.Diagnostics;
using System.Reflection.PortableExecutable;

namespace Rondeva.Tests;

/// <summary>The game as players get it.</summary>
[Collection(nameof(Published))]
public sealed class Published : IDisposable
{
    /// <summary>Folders are called like this, and compilers may stumble over it.</summary>
    const string Build = "Anna's games, new";

    readonly string folder = Directory.CreateTempSubdirectory("rondeva test é ").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    string PathOf(string file) => Path.Combine(folder, file);

    /// <summary>The folder for those who have no SDK brings all that the game needs.</summary>
    [Fact]
    public void A_player_without_an_SDK_can_open_rooms_at_home()
    {
        if (!OperatingSystem.IsLinux())
            return;
        File.WriteAllLines(PathOf("online.play"), ["intime", "set finishedTutorial 1", "start", "press OnlineButton", "until shown GoCreateRoom within 20"]);
        // All that such a player surely has.
        Directory.CreateDirectory(PathOf("bin"));
        File.CreateSymbolicLink(PathOf("bin/setsid"), "/usr/bin/setsid");

        // A build server that stays would hold the output open for minutes.
        Run("dotnet", "publish", PlayedGame.PathOf("../../tools/Play"), "-c", "Release", "--use-current-runtime", "--self-contained", "--disable-build-servers", "-o", PathOf("game"));
        Run("env", "-u", "DOTNET_ROOT", $"PATH={PathOf("bin")}", PathOf("game/Play"), "--fast", "--log", PathOf("online.play"));
    }

    /// <summary>Otherwise the way into the first race takes twice as long.</summary>
    [Fact]
    public void What_play_builds_is_compiled_ahead()
    {
        if (!OperatingSystem.IsLinux())
            return;
        Run("sh", "-c", "\"$0\" --rooms none || true", PlayedGame.PathOf("../../play"));
        using var game = new PEReader(File.OpenRead(PathOf($"{Build}/play/Rondeva.dll")));
        Assert.NotEqual(0, game.PEHeaders.CorHeader!.ManagedNativeHeaderDirectory.Size);
    }

    void Run(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["RONDEVA_OUT"] = PathOf(Build);
        using var process = Process.Start(start)!;
        var faults = process.StandardError.ReadToEndAsync();
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        Assert.True(process.ExitCode == 0, output + faults.Result);
    }
}
