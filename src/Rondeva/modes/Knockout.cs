using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>
/// The rounds of a cup. Half of every heat go on, and meet half of the heat beside theirs, until one is left. The player's
/// heat is played, and chance settles the others. Everybody is known by a number.
/// </summary>
public sealed class Knockout(int own, int heat, IEnumerable<int> field)
{
    readonly List<int[]> rounds = [[.. field]];

    /// <summary>The player, or in a cup that is only watched whoever the view follows.</summary>
    public int Own { get; set; } = own;

    /// <summary>So many play together.</summary>
    public int Heat => heat;

    /// <summary>Who is in each round so far, heat after heat. One alone has won.</summary>
    public IReadOnlyList<int[]> Rounds => rounds;

    public int[] Left => rounds[^1];

    public bool IsFinal => Left.Length == heat;

    /// <summary>So many of a heat go through.</summary>
    public int Through => IsFinal ? 1 : heat / 2;

    /// <summary>Everybody that the player plays against now, and the player.</summary>
    public int[] OwnHeat => Left.Chunk(heat).First(it => it.Contains(Own));

    /// <summary>The player's heat has been played.</summary>
    public void GoOn(params int[] through) => rounds.Add([.. Left.Chunk(heat).SelectMany(it => it.Contains(Own) ? through : Draw(it))]);

    IEnumerable<int> Draw(int[] playing)
    {
        var drawn = playing.ToArray();
        Chance.Shuffle(drawn);
        return playing.Where(drawn[..Through].Contains);
    }
}
