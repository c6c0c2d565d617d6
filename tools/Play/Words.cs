using System.Globalization;

namespace Play;

/// <summary>What a line asks for can't be done, or isn't so.</summary>
sealed class Failure(string reason) : Exception(reason);

/// <summary>Reads a line of a script word by word. Quotes hold words together.</summary>
sealed class Words(string line)
{
    string left = line.Trim();

    public bool AnyLeft => left != "";

    public bool IsQuoted => left.StartsWith('"');

    public string Next(string what)
    {
        if (left == "")
            throw new Failure($"{what} is missing");
        var quoted = left[0] == '"' && left.IndexOf('"', 1) > 0;
        var end = quoted ? left.IndexOf('"', 1) : left.IndexOfAny([' ', '\t']);
        var word = quoted ? left[1..end] : end < 0 ? left : left[..end];
        left = end < 0 ? "" : left[(end + 1)..].TrimStart();
        return word;
    }

    public float Number(string what) => AsNumber(Next(what), what);

    /// <summary>All that is left, which may be nothing.</summary>
    public string Rest()
    {
        var rest = left.Length > 1 && left[0] == '"' && left[^1] == '"' ? left[1..^1] : left;
        left = "";
        return rest;
    }

    public string Rest(string what) => left == "" ? throw new Failure($"{what} is missing") : Rest();

    /// <summary>Takes "within S" off the end.</summary>
    public float Within() => AsNumber(End("within ") ?? throw new Failure("\"within SECONDS\" is missing"), "SECONDS");

    /// <summary>Takes "pressing NAME NAME ..." off the end, which need not be there.</summary>
    public string[] Pressing() => End("pressing ")?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];

    string? End(string word)
    {
        var at = left.LastIndexOf(word, StringComparison.Ordinal);
        if (at < 0)
            return null;
        var end = left[(at + word.Length)..];
        left = left[..at].TrimEnd();
        return end;
    }

    static float AsNumber(string word, string what) =>
        float.TryParse(word, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : throw new Failure($"{what} is no number: {word}");
}
