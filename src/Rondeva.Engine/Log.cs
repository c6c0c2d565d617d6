namespace Rondeva.Engine;

/// <summary>The debug log: lines of text on the error stream.</summary>
public static class Log
{
    /// <summary>Off while a tool prints its own results.</summary>
    public static bool ToScreen { get; set; } = true;

    public static void Write(string line)
    {
        if (ToScreen)
            Console.Error.WriteLine(line);
    }
}
