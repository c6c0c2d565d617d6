namespace Rondeva.Engine;

/// <summary>The debug log: lines of text on the error stream, and kept for whoever wants to look back.</summary>
public static class Log
{
    const int Kept = 2000;
    static readonly Queue<string> lines = new();

    /// <summary>Off while a tool prints its own results.</summary>
    public static bool ToScreen { get; set; } = true;

    /// <summary>As they are now: other threads write too.</summary>
    public static IReadOnlyList<string> Lines
    {
        get
        {
            lock (lines)
                return [.. lines];
        }
    }

    public static void Write(string line)
    {
        lock (lines)
        {
            lines.Enqueue(line);
            if (lines.Count > Kept)
                lines.Dequeue();
        }
        if (ToScreen)
            Console.Error.WriteLine(line);
    }
}
