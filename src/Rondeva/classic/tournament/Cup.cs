using Rondeva.Engine;

namespace Rondeva.Classic.Tournament;

/// <summary>
/// A cup in stages: heats of four, of which two go on, down to a final with one winner. The player's heat is raced, and
/// chance settles the others.
/// </summary>
public sealed class Cup(IReadOnlyList<Racer> entrants, int own)
{
    public const int Heat = 4;

    /// <summary>What a stage with so many places is called.</summary>
    static readonly Dictionary<int, string> names = new() { [32] = "Round of 16", [16] = "Quarter-final", [8] = "Semi-final", [4] = "Final" };

    bool isDrawn;

    /// <summary>Everybody in this stage, heat by heat.</summary>
    public IReadOnlyList<Racer> Places { get; private set; } = entrants;

    /// <summary>The groups come first, whatever their number.</summary>
    public string Stage => isDrawn ? names[Places.Count] : "Group stage";

    public bool IsFinal => Places.Count == Heat;

    /// <summary>So many of a heat go through.</summary>
    public int Through => IsFinal ? 1 : 2;

    /// <summary>Everybody that the player races against now, and the player.</summary>
    public IReadOnlyList<Racer> OwnHeat => [.. Places.Chunk(Heat).First(HasOwn)];

    bool HasOwn(Racer[] heat) => heat.Any(racer => racer.Number == own);

    /// <summary>The player has come through, and one other.</summary>
    public void GoOn(int other)
    {
        List<Racer> through = [];
        foreach (var heat in Places.Chunk(Heat))
            if (HasOwn(heat))
                through.AddRange(heat.Where(racer => racer.Number == own).Concat(heat.Where(racer => racer.Number == other)));
            else
            {
                Chance.Shuffle(heat);
                through.AddRange(heat.Take(2).OrderBy(racer => racer.Number));
            }
        // After the groups the heats are drawn. From then on it is settled who can meet whom.
        if (!isDrawn)
            Chance.Shuffle(through);
        (Places, isDrawn) = (through, true);
    }
}
