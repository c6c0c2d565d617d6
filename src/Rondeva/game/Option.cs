using Rondeva.Engine;

namespace Rondeva;

/// <summary>A lasting whole number, kept under the key that it is named after. A stored 0 means that it was never set.</summary>
public sealed class Option(string key, int start, int least, Func<int> most)
{
    readonly int[]? choices;
    int passing;

    public Option(string key, int start = 0, int least = int.MinValue, int most = int.MaxValue) : this(key, start, least, () => most) { }

    /// <summary>Only these values can be chosen. They stand in rising order.</summary>
    public Option(string key, int start, int[] choices) : this(key, start, choices[0], choices[^1]) => this.choices = choices;

    public string Key => key;

    public int Least => least;

    /// <summary>May depend on other options.</summary>
    public int Most => most();

    /// <summary>Forgotten when the game is closed.</summary>
    public bool IsPassing { get; init; }

    public int Value
    {
        get
        {
            var stored = IsPassing ? passing : Settings.GetInt(key);
            // Games are made for these values alone, whatever a damaged file says.
            return stored == 0 ? start : choices is null || choices.Contains(stored) ? stored : Nearest(stored);
        }
        set
        {
            if (IsPassing)
                passing = Nearest(value);
            else
                Settings.Set(key, Nearest(value));
        }
    }

    int Nearest(int value) => choices is null ? Math.Clamp(value, least, most()) : choices.MinBy(choice => Math.Abs((long)choice - value));

    /// <summary>How many of the values that can be chosen are no higher than this one.</summary>
    public int Steps => choices?.Count(choice => choice <= Value) ?? Value - least + 1;

    /// <summary>To the next value, or to the one before.</summary>
    public void Turn(int by) => Value = choices is null ? Value + by : choices[Math.Clamp(Array.IndexOf(choices, Value) + by, 0, choices.Length - 1)];

    /// <summary>Stores a value that was never set, or that lay outside of what can be.</summary>
    public void Fit() => Value = Value;

    /// <summary>What somebody else has set, as far as it can be set here.</summary>
    public int Fitting(int? value) => Math.Clamp(value ?? start, least, most());

    /// <summary>Starts anew where no game could keep a stored number of marbles or teams. Fewer than can be chosen do no harm, down to two.</summary>
    public void Mend()
    {
        if (Settings.GetInt(key) is var stored && (stored < 2 || stored > Most))
            Value = start;
    }

    /// <summary>What on is stored as; off is one less. An option that knows no first-run value is off until it is set. For the others 0 means neither.</summary>
    int On => start == 0 ? 1 : 2;

    public bool IsOn
    {
        get => MeansOn(Value);
        set => Value = value ? On : On - 1;
    }

    public void Flip() => IsOn = !IsOn;

    public bool MeansOn(int stored) => stored == On;

    public static implicit operator int(Option option) => option.Value;

    public override string ToString() => $"{Value}";
}
