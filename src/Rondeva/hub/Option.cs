using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>A lasting whole number, kept under the key that it is named after. A stored 0 means that it was never set.</summary>
public sealed class Option(string key, int start = 0)
{
    public string Key => key;

    public int Value
    {
        get => Settings.GetInt(key) is var stored and not 0 ? stored : start;
        set => Settings.Set(key, value);
    }

    /// <summary>Writes the first-run value, so that whoever reads the key finds it.</summary>
    public void Keep()
    {
        if (Settings.GetInt(key) == 0)
            Settings.Set(key, start);
    }

    public static implicit operator int(Option option) => option.Value;
}
