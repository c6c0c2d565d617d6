using System.Diagnostics;
using System.Runtime.CompilerServices;
using Rondeva.Tests.Rooms;

namespace Rondeva.Tests;

/// <summary>Plays every road in tests/roads. Those that begin with "# window" need to see something.</summary>
public sealed class Roads
{
    static readonly TimeSpan longest = TimeSpan.FromMinutes(5);
    static readonly string folder = Path.Combine(Path.GetDirectoryName(Here())!, "..", "roads");

    public static TheoryData<string> All => [.. Directory.GetFiles(folder).Select(file => Path.GetFileName(file)!).Order()];

    [Theory]
    [MemberData(nameof(All))]
    public Task A_player_can_go(string road) => Play(File.ReadLines(PathOf(road)).First().StartsWith("# window") ? [PathOf(road)] : ["--fast", PathOf(road)]);

    [Theory]
    [InlineData("host")]
    [InlineData("classic-host")]
    public async Task Two_friends_race_online_and_agree_on_the_winner(string host)
    {
        var port = Ports.Free();
        var logs = await Task.WhenAll(Friend(host, port), Friend("guest", port));
        Assert.Contains("Score is : 1", logs[0]);
        Assert.Equal(Scores(logs[0]), Scores(logs[1]));
    }

    [Fact]
    public Task A_room_keeps_its_rules_when_the_host_leaves_it()
    {
        var port = Ports.Free();
        return Task.WhenAll(Friend("going-host", port), Friend("heir", port));
    }

    /// <summary>One of those who stay has a bad line.</summary>
    [Fact]
    public async Task When_the_host_leaves_the_others_race_on_and_agree()
    {
        var port = Ports.Free();
        using var link = new Link(port) { Delay = 0.05, Loss = 0.05 };
        var logs = await Task.WhenAll(Friend("guest", port), Friend("guest", link.Port), Friend("leaving-host", port));
        Assert.Contains("Score is : 2", logs[0]);
        Assert.Equal(Scores(logs[0]), Scores(logs[1]));
    }

    /// <summary>Plays in a game of its own, on rooms where only those of the test meet.</summary>
    static async Task<string> Friend(string road, int port)
    {
        var file = Path.GetTempFileName();
        await File.WriteAllLinesAsync(file, File.ReadLines(PathOf($"online/{road}.play")).Skip(1).Prepend($"set roomsAddress 127.0.0.1:{port}"));
        var log = await Play("--fast", "--log", file);
        File.Delete(file);
        return log;
    }

    static string Scores(string log) => string.Join('\n', log.Split('\n').Where(line => line.Contains("Score is")));

    [Fact]
    public async Task The_same_seed_gives_the_same_race_with_a_window_and_without()
    {
        var road = PathOf("same-race.play");

        // What is printed at the end tells to a hundredth of a second when the last marble was through.
        Assert.Equal(await Play("--fast", road), await Play("--height", "300", road));
    }

    [Theory]
    [InlineData("press PlayClick", "PlayClick is hidden with MainUI")]
    [InlineData("expect setting gemsCount 3", "gemsCount is")]
    [InlineData("until scene Battle within 2", "after 2 s the scene is MainMenu")]
    public async Task A_road_that_leads_nowhere_ends_with_its_line_and_the_reason(string line, string reason)
    {
        var road = Path.GetTempFileName();
        await File.WriteAllLinesAsync(road, ["# A new player is shown around first.", "start", line, "restart"]);

        var (status, output) = await Run("--fast", road);

        File.Delete(road);
        Assert.Equal(1, status);
        Assert.StartsWith($"{road}:3: ", output);
        Assert.Contains(reason, output);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public Task A_monkey_breaks_nothing(int seed) => Play("--fast", "--monkey", "600", "--seed", $"{seed}");

    static async Task<string> Play(params string[] arguments)
    {
        var (status, output) = await Run(arguments);
        Assert.True(status == 0, output);
        return output;
    }

    /// <summary>In a process of its own, as class-level state lasts as long as one.</summary>
    static async Task<(int Status, string Output)> Run(params string[] arguments)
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

    static string PathOf(string road) => Path.GetFullPath(Path.Combine(folder, road));

    static string Here([CallerFilePath] string file = "") => file;
}
