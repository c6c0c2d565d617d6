using Rondeva.Engine;

namespace Rondeva;

/// <summary>A lasting whole number, kept under the key that it is named after. A stored 0 means that it was never set.</summary>
public sealed class Option(string key, int start, int least, Func<int> most)
{
    readonly int[]? choices;

    public Option(string key, int start = 0, int least = int.MinValue, int most = int.MaxValue) : this(key, start, least, () => most) { }

    /// <summary>Only these values can be chosen. They stand in rising order.</summary>
    public Option(string key, int start, int[] choices) : this(key, start, choices[0], choices[^1]) => this.choices = choices;

    public string Key => key;

    public int Least => least;

    /// <summary>May depend on other options.</summary>
    public int Most => most();

    public int Value
    {
        get => Settings.GetInt(key) is var stored and not 0 ? stored : start;
        set => Settings.Set(key, choices is null ? Math.Clamp(value, least, most()) : choices.MinBy(choice => Math.Abs((long)choice - value)));
    }

    /// <summary>How many of the values that can be chosen are no higher than this one.</summary>
    public int Steps => choices?.Count(choice => choice <= Value) ?? Value - least + 1;

    /// <summary>To the next value, or to the one before.</summary>
    public void Turn(int by) => Value = choices is null ? Value + by : choices[Math.Clamp(Array.IndexOf(choices, Value) + by, 0, choices.Length - 1)];

    /// <summary>Writes the first-run value, so that whoever reads the key finds it.</summary>
    public void Keep()
    {
        if (Settings.GetInt(key) == 0)
            Settings.Set(key, start);
    }

    /// <summary>Brings back a stored value that lies outside of what can be set.</summary>
    public void Fit() => Value = Value;

    /// <summary>Starts anew where no game could keep a stored number of marbles or teams. Fewer than can be chosen do no harm, down to two.</summary>
    public void Mend()
    {
        if (Settings.GetInt(key) is var stored && (stored < 2 || stored > Most))
            Value = start;
    }

    /// <summary>On is stored as 2 and off as 1, so that 0 can mean neither.</summary>
    public void Flip() => Value = Value == 2 ? 1 : 2;

    /// <summary>For the few that know no first-run value: 1 is on, and everything else is off.</summary>
    public void FlipFlag() => Value = Value == 1 ? 0 : 1;

    public static implicit operator int(Option option) => option.Value;

    public override string ToString() => $"{Value}";
}
