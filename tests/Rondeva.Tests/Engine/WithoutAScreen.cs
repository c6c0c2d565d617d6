using System.Diagnostics;

namespace Rondeva.Tests.Engine;

public sealed class WithoutAScreen
{
    [Theory]
    [InlineData(null)]
    [InlineData(":4711")]
    public void The_game_says_in_a_sentence_what_is_missing(string? screen)
    {
        if (!OperatingSystem.IsLinux())
            return;
        var start = new ProcessStartInfo("dotnet", [typeof(App).Assembly.Location]) { RedirectStandardError = true };
        start.Environment["DISPLAY"] = screen;

        using var game = Process.Start(start)!;
        var said = game.StandardError.ReadToEnd();
        game.WaitForExit();

        Assert.Equal(1, game.ExitCode);
        Assert.StartsWith("There is no screen to open a window on", said);
    }
}
