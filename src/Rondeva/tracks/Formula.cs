using System.Globalization;

namespace Rondeva.Tracks;

/// <summary>Works out what stands in a track file in place of a number: "0.5", "i*0.8-2", "cos(i*30)".</summary>
sealed class Formula
{
    readonly string text;
    readonly IReadOnlyDictionary<string, float> names;
    int next;

    Formula(string text, IReadOnlyDictionary<string, float> names) => (this.text, this.names) = (text, names);

    public static float Of(string text, IReadOnlyDictionary<string, float> names)
    {
        var formula = new Formula(text, names);
        var value = formula.Sum();
        if (formula.next < text.Length)
            throw new FormatException($"\"{text}\" can't be read as a number.");
        return value;
    }

    bool Take(char sign)
    {
        if (next >= text.Length || text[next] != sign)
            return false;
        next++;
        return true;
    }

    float Sum()
    {
        var value = Product();
        while (true)
        {
            if (Take('+'))
                value += Product();
            else if (Take('-'))
                value -= Product();
            else
                return value;
        }
    }

    float Product()
    {
        var value = Value();
        while (true)
        {
            if (Take('*'))
                value *= Value();
            else if (Take('/'))
                value /= Value();
            else if (Take('%'))
                value %= Value();
            else
                return value;
        }
    }

    float Value()
    {
        if (Take('-'))
            return -Value();
        if (Take('('))
        {
            var inner = Sum();
            return Take(')') ? inner : throw new FormatException($"\"{text}\" lacks a closing bracket.");
        }
        var start = next;
        while (next < text.Length && (char.IsLetterOrDigit(text[next]) || text[next] == '.'))
            next++;
        var word = text[start..next];
        if (word is "sin" or "cos" && next < text.Length && text[next] == '(')
        {
            var (sin, cos) = MathF.SinCos(Value() * MathF.PI / 180);
            return word == "sin" ? sin : cos;
        }
        if (names.TryGetValue(word, out var named))
            return named;
        if (float.TryParse(word, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number))
            return number;
        throw new FormatException(word == "" ? $"\"{text}\" can't be read as a number." : $"Nothing is named \"{word}\" here.");
    }
}
