using Rondeva.Engine;
using Rondeva.Modes;

namespace Rondeva.Classic.Tournament;

/// <summary>Groups of four, of which two go on, and then heats of four down to a final with one winner.</summary>
public sealed class Cup(IReadOnlyList<Racer> entrants, int own)
{
    public const int Heat = 4;

    /// <summary>What a stage with so many marbles is called.</summary>
    static readonly Dictionary<int, string> names = new() { [32] = "Round of 16", [16] = "Quarter-final", [8] = "Semi-final", [4] = "Final" };

    readonly Dictionary<int, Racer> racers = entrants.ToDictionary(racer => racer.Number);
    bool isDrawn;

    public Knockout Tree { get; private set; } = new(own, Heat, entrants.Select(racer => racer.Number));

    /// <summary>The groups come first, whatever their number.</summary>
    public string Stage => isDrawn ? names[Tree.Left.Length] : "Group stage";

    /// <summary>Everybody that the player races against now, and the player.</summary>
    public IReadOnlyList<Racer> OwnHeat => [.. Tree.OwnHeat.Select(Racer)];

    public Racer Racer(int number) => racers[number];

    /// <summary>Two have come through. The way of the first one goes on.</summary>
    public void GoOn(int first, int other)
    {
        Tree.GoOn(first, other);
        Tree.Own = first;
        if (isDrawn)
            return;
        // After the groups the heats are drawn. From then on it is settled who can meet whom.
        var through = Tree.Left.ToArray();
        Chance.Shuffle(through);
        (Tree, isDrawn) = (new(first, Heat, through), true);
    }
}
