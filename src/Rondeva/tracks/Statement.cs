namespace Rondeva.Tracks;

/// <summary>A line of a track file, with the lines that stand indented below it.</summary>
sealed record Statement(string File, int Line, string[] Words)
{
    public List<Statement> Inside { get; } = [];

    public TrackFault Fault(string what) => new(File, Line, what);

    public static List<Statement> Read(string file, string text)
    {
        List<Statement> top = [];
        var open = new Stack<(int Indent, List<Statement> Inside)>([(-1, top)]);
        var number = 0;
        foreach (var raw in text.Split('\n'))
        {
            number++;
            var line = raw.Split('#')[0].TrimEnd().Replace("\t", "    ");
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            var indent = line.Length - line.TrimStart().Length;
            while (indent <= open.Peek().Indent)
                open.Pop();
            var statement = new Statement(file, number, words);
            open.Peek().Inside.Add(statement);
            open.Push((indent, statement.Inside));
        }
        return top;
    }
}

/// <summary>What is wrong in a track file, and where.</summary>
public sealed class TrackFault(string file, int line, string what) : Exception($"{file}, line {line}: {what}");
