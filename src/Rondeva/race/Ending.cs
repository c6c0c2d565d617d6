using Rondeva.Hub;

namespace Rondeva.Race;

/// <summary>What the end panel says, and which of its buttons it offers.</summary>
public sealed record Ending(string Text, params string[] Buttons)
{
    /// <summary>Stands between two races. Nothing is decided yet, so nobody wears the crown.</summary>
    public string Note { get; init; } = "";

    /// <summary>Shown large, in the end under a crown.</summary>
    public MarbleScript? Winner { get; init; }

    /// <summary>Stand beside the winner.</summary>
    public IReadOnlyList<Slot> Mates { get; init; } = [];

    /// <summary>Emeralds, for a game that the player has won.</summary>
    public float Reward { get; init; }
}
