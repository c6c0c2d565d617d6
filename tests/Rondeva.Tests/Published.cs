using System.Diagnostics;

namespace Rondeva.Tests;

/// <summary>The folder for players who have no SDK: the game in it brings all that it needs.</summary>
[Collection(nameof(Published))]
public sealed class Published : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("rondeva test é ").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_player_without_an_SDK_can_open_rooms_at_home()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var game = Path.Combine(folder, "game");
        var road = Path.Combine(folder, "online.play");
        File.WriteAllLines(road, ["intime", "set finishedTutorial 1", "start", "press OnlineButton", "until shown GoCreateRoom within 20"]);
        // All that such a player surely has.
        var path = Directory.CreateDirectory(Path.Combine(folder, "bin")).FullName;
        File.CreateSymbolicLink(Path.Combine(path, "setsid"), "/usr/bin/setsid");

        Run(new("dotnet", ["publish", PlayedGame.PathOf("../../tools/Play"), "-c", "Release", "--use-current-runtime", "--self-contained", "-p:PublishReadyToRun=false", "-o", game])
        {
            Environment = { ["RONDEVA_OUT"] = Path.Combine(folder, "build") },
        });
        Run(new(Path.Combine(game, "Play"), ["--fast", "--log", road]) { Environment = { ["PATH"] = path, ["DOTNET_ROOT"] = null } });
    }

    static void Run(ProcessStartInfo start)
    {
        start.RedirectStandardOutput = start.RedirectStandardError = true;
        using var process = Process.Start(start)!;
        var faults = process.StandardError.ReadToEndAsync();
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        Assert.True(process.ExitCode == 0, output + faults.Result);
    }
}
