using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

public sealed class LogTests
{
    [Fact]
    public void A_flooded_log_stays_small_and_ends_with_what_was_said_last()
    {
        using var folder = new TempFolder();
        Log.KeepIn(folder.Path);

        for (var i = 0; i < 1500; i++)
            Log.Write($"{i} {new string('x', 2000)}");
        Log.Write("The end");

        Assert.Equal("The end", File.ReadLines(Path.Combine(folder.Path, "log.txt")).Last());
        Assert.InRange(Directory.GetFiles(folder.Path).Sum(file => new FileInfo(file).Length), 1, 2_200_000);
    }
}
