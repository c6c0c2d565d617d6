using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Rondeva.Tests;

/// <summary>Games that are played by script, each in a process of its own, as class-level state lasts as long as one.</summary>
static class PlayedGame
{
    static readonly TimeSpan longest = TimeSpan.FromMinutes(5);

    static readonly string folder = Path.Combine(Path.GetDirectoryName(Here())!, "..", "roads");

    public static string PathOf(string road) => Path.GetFullPath(Path.Combine(folder, road));

    /// <summary>Every script in tests/roads is a test.</summary>
    public static TheoryData<string> Roads(bool isClassic) =>
        [.. from file in Directory.GetFiles(folder) let name = Path.GetFileName(file) where name.StartsWith("classic") == isClassic orderby name select name];

    /// <summary>Those that begin with "# window" need to see something.</summary>
    public static Task Go(string road) => Play(File.ReadLines(PathOf(road)).First().StartsWith("# window") ? [PathOf(road)] : ["--fast", PathOf(road)]);

    /// <summary>Gives what was printed.</summary>
    public static async Task<string> Play(params string[] arguments)
    {
        var (status, output) = await Run(arguments);
        Assert.True(status == 0, output);
        return output;
    }

    public static async Task<(int Status, string Output)> Run(params string[] arguments)
    {
        using var play = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Play.dll"), .. arguments])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            WorkingDirectory = Path.GetTempPath(),
        })!;
        var output = play.StandardOutput.ReadToEndAsync();
        var faults = play.StandardError.ReadToEndAsync();
        using var patience = new CancellationTokenSource(longest);
        try
        {
            await play.WaitForExitAsync(patience.Token);
        }
        catch (OperationCanceledException)
        {
            play.Kill(entireProcessTree: true);
            Assert.Fail($"Not over after {longest.TotalMinutes} minutes.\n{await faults}{await output}");
        }
        return (play.ExitCode, await faults + await output);
    }

    /// <summary>Plays online, in rooms where only those of the test meet.</summary>
    public static async Task<string> Friend(string road, int port)
    {
        var file = Path.GetTempFileName();
        await File.WriteAllLinesAsync(file, File.ReadLines(PathOf($"online/{road}.play")).Skip(1).Prepend($"set roomsAddress 127.0.0.1:{port}"));
        var log = await Play("--fast", "--log", file);
        File.Delete(file);
        return log;
    }

    public static string Scores(string log) => string.Join('\n', log.Split('\n').Where(line => line.Contains("Score is")));

    static string Here([CallerFilePath] string file = "") => file;
}
