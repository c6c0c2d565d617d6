namespace Rondeva;

/// <summary>What the end panel says. Where teams play, {0} stands for the name of the one that has won, and {1} for its number.</summary>
public sealed record Verdict(string Won, string Lost, string Watched)
{
    public static readonly Verdict Standard = new("Congratulations!\nYou won!", "You lost!\nThe winner is", "The winner is") { Out = "You lost!" };

    /// <summary>To a player who is out while others go on.</summary>
    public string Out { get => field ?? Lost; init; }

    /// <summary>Stands before the winner's name, where a player who has lost is told only about the own marble.</summary>
    public string Herald { get; init; } = "";

    /// <summary>The winner sits in a cup.</summary>
    public bool HasCup { get; init; }

    /// <summary>Others share the first place.</summary>
    public string LostToSeveral { get => field ?? Lost; init; }

    public string WatchedSeveral { get => field ?? Watched; init; }

    /// <summary>Another marble has won a race, and the game goes on. {0} is its place among the opponents.</summary>
    public string Point { get; init; } = "A point for";
}
