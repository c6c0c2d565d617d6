using System.Globalization;
using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>A statement's values and options, worked out with the names that hold at that place.</summary>
sealed class Words
{
    /// <summary>Every option, and whether a value follows it.</summary>
    static readonly Dictionary<string, bool> known = new()
    {
        ["bounce"] = true, ["grip"] = true, ["kill"] = false, ["belt"] = true, ["boost"] = true, ["fast"] = true, ["paint"] = false, ["cover"] = true,
        ["ink"] = false,
        ["colour"] = true, ["tinted"] = false,
        ["thick"] = true, ["round"] = true, ["smooth"] = false, ["turn"] = true, ["scale"] = true, ["step"] = true, ["as"] = true,
        ["called"] = true, ["unseen"] = false, ["return"] = true,
        ["wait"] = true, ["phase"] = true, ["vary"] = true, ["anew"] = false, ["from"] = true, ["weight"] = true, ["drag"] = true,
    };

    readonly Statement statement;
    readonly IReadOnlyDictionary<string, float> names;
    readonly List<string> values = [];
    readonly Dictionary<string, string> options = [];
    readonly HashSet<string> unread;
    int valuesRead;

    public Words(Statement statement, IReadOnlyDictionary<string, float> names, IEnumerable<string>? parameters = null)
    {
        (this.statement, this.names) = (statement, names);
        string[] own = [.. parameters ?? []];
        for (var i = 1; i < statement.Words.Length; i++)
        {
            var word = statement.Words[i];
            if (!own.Contains(word) && !known.ContainsKey(word))
            {
                if (options.Count > 0)
                    throw statement.Fault($"\"{word}\" is no option. Values stand before the options.");
                values.Add(word);
                continue;
            }
            var takesValue = own.Contains(word) || known[word];
            if (takesValue && i + 1 == statement.Words.Length)
                throw statement.Fault($"A value is missing after \"{word}\".");
            options[word] = takesValue ? statement.Words[++i] : "";
        }
        unread = [.. options.Keys];
    }

    public static bool IsOption(string word) => known.ContainsKey(word);

    public int Count => values.Count;

    public bool Has(string option) => Option(option) is not null;

    public string Text(string option, string otherwise) => Option(option) ?? otherwise;

    /// <summary>Whatever nobody has asked for is a mistake.</summary>
    public void MustBeRead()
    {
        if (valuesRead < values.Count)
            throw statement.Fault($"\"{values[valuesRead]}\" means nothing here.");
        if (unread.Count > 0)
            throw statement.Fault($"\"{unread.First()}\" means nothing to \"{statement.Words[0]}\".");
    }

    string? Option(string name)
    {
        unread.Remove(name);
        return options.GetValueOrDefault(name);
    }

    string Value(int index)
    {
        valuesRead = Math.Max(valuesRead, index + 1);
        return index < values.Count ? values[index] : throw statement.Fault($"\"{statement.Words[0]}\" needs {(index == 0 ? "a value" : "more values")}.");
    }

    /// <summary>Six hexadecimal digits, red, green and blue.</summary>
    public Colour? Colour(string option, Colour? otherwise)
    {
        if (Option(option) is not { } text)
            return otherwise;
        return text.Length == 6 && int.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var digits)
            ? Engine.Colour.Hex(digits)
            : throw statement.Fault($"\"{text}\" should be a colour, such as ffb03a.");
    }

    public float Number(int index) => Number(Value(index));

    public float Number(int index, float otherwise) => index < values.Count ? Number(index) : otherwise;

    public float Number(string option, float otherwise) => Option(option) is { } text ? Number(text) : otherwise;

    public Vector2 Point(int index) => Point(Value(index));

    public Vector2 Point(string option, Vector2 otherwise) => Option(option) is { } text ? Point(text) : otherwise;

    public Vector2[] Points(int least)
    {
        if (values.Count < least)
            throw statement.Fault($"\"{statement.Words[0]}\" needs at least {least} points.");
        valuesRead = values.Count;
        return [.. values.Select(Point)];
    }

    float Number(string text)
    {
        try
        {
            return Formula.Of(text, names);
        }
        catch (FormatException fault)
        {
            throw statement.Fault(fault.Message);
        }
    }

    Vector2 Point(string text)
    {
        var comma = text.IndexOf(',');
        return comma > 0 ? new(Number(text[..comma]), Number(text[(comma + 1)..])) : throw statement.Fault($"\"{text}\" should be a point, such as 0.5,-3.");
    }
}
