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
            PutAside(file);
        });
    }

    public static void Write(string line)
    {
        if (file is not null)
            Try(() =>
            {
                // What was said last tells why a game has ended, so the oldest goes.
                if (new FileInfo(file) is { Exists: true, Length: >= Largest })
                    PutAside(file);
                File.AppendAllText(file, line + Environment.NewLine);
            });
        else if (ToScreen)
            Console.Error.WriteLine(line);
    }

    static void PutAside(string full)
    {
        if (File.Exists(full))
            File.Move(full, Path.ChangeExtension(full, "last.txt"), overwrite: true);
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
