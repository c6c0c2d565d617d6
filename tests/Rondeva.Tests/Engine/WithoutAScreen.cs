using System.Diagnostics;

namespace Rondeva.Tests.Engine;

public sealed class WithoutAScreen
{
    [Theory]
    [InlineData("DISPLAY", null, "There is no screen to open a window on")]
    [InlineData("DISPLAY", ":4711", "There is no screen to open a window on")]
    [InlineData("MESA_GL_VERSION_OVERRIDE", "2.1", "has no OpenGL 3.3")]
    public void The_game_says_in_a_sentence_what_is_missing(string variable, string? value, string sentence)
    {
        if (!OperatingSystem.IsLinux())
            return;
        using var folder = new TempFolder();
        var start = new ProcessStartInfo("dotnet", [typeof(App).Assembly.Location]) { RedirectStandardError = true };
        start.Environment["XDG_DATA_HOME"] = folder.Path;
        start.Environment[variable] = value;

        using var game = Process.Start(start)!;
        var said = game.StandardError.ReadToEnd();
        game.WaitForExit();

        Assert.Equal(1, game.ExitCode);
        Assert.Contains(sentence, said);
    }
}
