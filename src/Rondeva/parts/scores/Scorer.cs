using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>Somebody on the score bar.</summary>
public sealed record Scorer(string Name, Func<int> Score)
{
    /// <summary>Shown above the number.</summary>
    public Func<Racer?>? Face { get; init; }

    /// <summary>Stands beside the number where there is room. None is the name of the marble.</summary>
    public string? Title { get; init; }

    /// <summary>Of a team, or a warning.</summary>
    public Func<Colour?>? Colour { get; init; }

    /// <summary>Stands on the plate instead of the score alone, and makes it larger.</summary>
    public Func<string>? Text { get; init; }

    /// <summary>Is the player's, and stands out.</summary>
    public bool IsOwn { get; init; }

    /// <summary>Whoever is out leaves the bar.</summary>
    public Func<bool> IsIn { get; init; } = () => true;

    /// <summary>Has just scored.</summary>
    public Func<bool> IsShining { get; init; } = () => false;
}
