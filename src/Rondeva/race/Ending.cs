namespace Rondeva.Race;

/// <summary>What the end panel says, and which of its buttons it offers.</summary>
public sealed record Ending(string Text, params string[] Buttons)
{
    /// <summary>Stands between two races, where nothing is decided yet.</summary>
    public string Note { get; init; } = "";

    /// <summary>Shown large under a crown.</summary>
    public MarbleScript? Winner { get; init; }

    /// <summary>Emeralds, for a game that the player has won.</summary>
    public float Reward { get; init; }
}
