using System.Reflection;

namespace Rondeva;

/// <summary>The program that runs, to be run once more: what the game keeps in memory lasts as long as a process.</summary>
static class OwnProgram
{
    /// <summary>The words that start it, whether it was started by itself or by "dotnet".</summary>
    public static string[] Command(params IEnumerable<string> arguments)
    {
        var started = Environment.ProcessPath!;
        return Path.GetFileNameWithoutExtension(started) == "dotnet"
            ? [started, Assembly.GetEntryAssembly()!.Location, .. arguments]
            : [started, .. arguments];
    }
}
