namespace Rondeva.Engine;

/// <summary>The debug log: lines of text on the error stream, or in a file.</summary>
public static class Log
{
    /// <summary>In bytes. Whoever floods the log must not fill the disk.</summary>
    const int Largest = 1 << 20;

    static readonly Lock turn = new();
    static string? file;

    /// <summary>Off while a tool prints its own results.</summary>
    public static bool ToScreen { get; set; } = true;

    /// <summary>From now on all goes to a file in that folder. The one of the last start stays beside it.</summary>
    public static void KeepIn(string folder)
    {
        file = Path.Combine(folder, "log.txt");
        Try(() =>
        {
            Directory.CreateDirectory(folder);
            if (File.Exists(file))
                File.Move(file, Path.Combine(folder, "log.last.txt"), overwrite: true);
        });
    }

    public static void Write(string line)
    {
        if (file is not null)
            Try(() =>
            {
                if (!File.Exists(file) || new FileInfo(file).Length < Largest)
                    File.AppendAllText(file, line + Environment.NewLine);
            });
        else if (ToScreen)
            Console.Error.WriteLine(line);
    }

    /// <summary>A game that can't write here goes on without a log.</summary>
    static void Try(Action write)
    {
        try
        {
            using var mine = turn.EnterScope();
            write();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
        }
    }
}
