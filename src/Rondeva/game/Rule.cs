using System.Globalization;

namespace Rondeva;

/// <summary>Something that the player sets before a race. A mode lists its rules, and a page draws a row for each.</summary>
public abstract record Rule(string Name, string Title, Option Option)
{
    /// <summary>Puts what is set where the race will look for it.</summary>
    public Func<Setup, int, Setup> Tell { get; init; } = (setup, _) => setup;

    /// <summary>The same for what is on or off.</summary>
    public Func<Setup, bool, Setup> TellIsOn { init => Tell = (setup, stored) => value(setup, Option.MeansOn(stored)); }

    /// <summary>Shows in front of the title what it is about.</summary>
    public Func<Engine.Control>? Sign { get; init; }
}

/// <summary>A number on a slider.</summary>
/// <param name="Step">What the player reads for each 1 that is stored.</param>
public sealed record Amount(string Name, string Title, Option Option, float Step = 1) : Rule(Name, Title, Option)
{
    /// <summary>The title where there is little room.</summary>
    public string Short { get => field ?? Title; init; }

    public string Shown => (Option * Step).ToString(Step < 1 ? "0.0" : "0", CultureInfo.InvariantCulture);
}

/// <summary>A number that the player picks from a few.</summary>
/// <param name="Price">Emeralds that a win brings for every step up to what was chosen.</param>
public sealed record Choice(string Title, Option Option, int[] Values, float Price, string Unit = "") : Rule(Option.Key, Title, Option);

/// <summary>Something that is on or off.</summary>
public sealed record Toggle(string Title, Option Option) : Rule(Option.Key, Title, Option);

/// <summary>Two ways, of which one holds, and what each means.</summary>
public sealed record Ways(string Name, Option Option, (string Name, string Meaning) On, (string Name, string Meaning) Off) : Rule(Name, On.Name, Option);
