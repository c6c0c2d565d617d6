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
        ["bounce"] = true, ["grip"] = true, ["kill"] = false, ["belt"] = true, ["boost"] = true, ["fast"] = true, ["paint"] = false, ["ink"] = false, ["colour"] = true,
        ["thick"] = true, ["round"] = true, ["smooth"] = false, ["turn"] = true, ["scale"] = true, ["step"] = true, ["as"] = true,
        ["wait"] = true, ["phase"] = true, ["from"] = true, ["weight"] = true, ["drag"] = true, ["motor"] = true,
    };

    readonly Statement statement;
    readonly IReadOnlyDictionary<string, float> names;
    readonly List<string> values = [];
    readonly Dictionary<string, string> options = [];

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
    }

    public static bool IsOption(string word) => known.ContainsKey(word);

    public int Count => values.Count;

    public bool Has(string option) => options.ContainsKey(option);

    public string Text(string option, string otherwise) => options.GetValueOrDefault(option, otherwise);

    /// <summary>Six hexadecimal digits, red, green and blue.</summary>
    public Colour? Colour(string option, Colour? otherwise)
    {
        if (!options.TryGetValue(option, out var text))
            return otherwise;
        return text.Length == 6 && int.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var digits)
            ? Engine.Colour.Hex(digits)
            : throw statement.Fault($"\"{text}\" should be a colour, such as ffb03a.");
    }

    public float Number(int index) => index < values.Count ? Number(values[index]) : throw Missing(index);

    public float Number(int index, float otherwise) => index < values.Count ? Number(values[index]) : otherwise;

    public float Number(string option, float otherwise) => options.TryGetValue(option, out var text) ? Number(text) : otherwise;

    public Vector2 Point(int index) => index < values.Count ? Point(values[index]) : throw Missing(index);

    public Vector2 Point(string option, Vector2 otherwise) => options.TryGetValue(option, out var text) ? Point(text) : otherwise;

    public Vector2[] Points(int least)
    {
        if (values.Count < least)
            throw statement.Fault($"\"{statement.Words[0]}\" needs at least {least} points.");
        return [.. values.Select(Point)];
    }

    TrackFault Missing(int index) => statement.Fault($"\"{statement.Words[0]}\" needs {(index == 0 ? "a value" : "more values")}.");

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
