using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>What the end panel says, and the ways on from there.</summary>
public sealed record Ending(string Text, params Button[] Ways)
{
    /// <summary>Stands below the marble.</summary>
    public string Note { get; init; } = "";

    /// <summary>Wears a crown, and stands with its name.</summary>
    public Racer? Winner { get; init; }

    /// <summary>The winner sits in the cup.</summary>
    public bool HasCup { get; init; }

    /// <summary>Shown where nothing is won: the one who goes on, scores, or is out.</summary>
    public Racer? Face { get; init; }

    /// <summary>None for the marble's own, empty where the text tells it already.</summary>
    public string? WinnerName { get; init; }

    /// <summary>The player's own marble, where another one has won: the note is about it.</summary>
    public Racer? Loser { get; init; }

    /// <summary>How many of the points that win somebody has now.</summary>
    public (int Have, int Of) Points { get; init; }

    /// <summary>Stand beside the winner.</summary>
    public IReadOnlyList<Racer> Mates { get; init; } = [];

    /// <summary>Emeralds, for a game that the player has won.</summary>
    public float Reward { get; init; }

    /// <summary>Tells it also where it is nothing.</summary>
    public bool TellsReward { get; init; }

    /// <summary>The player has got on, though not to the end.</summary>
    public bool IsGood { get; init; }

    /// <summary>Confetti isn't for losers.</summary>
    public bool IsMerry { get; init; }
}
