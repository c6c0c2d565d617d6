using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>
/// A cup of 32 nations: who meets whom, who has how many points, and who is left. Nations are told by their numbers among
/// <see cref="Nations.All"/>. It knows nothing of pitches: the player's results come in, and chance plays the others.
/// </summary>
public sealed class WorldCup(int own)
{
    public const int GroupMatches = 3;
    public const int Final = 7;

    const int Groups = 8;

    /// <summary>Two matches on each day, by the numbers in the group. The home side stands first.</summary>
    static readonly (int Home, int Away)[][] days = [[(0, 1), (2, 3)], [(0, 2), (3, 1)], [(3, 0), (1, 2)]];

    /// <summary>How a group ends without the player, by rank: the part of all groups up to which the two go on.</summary>
    static readonly (float Up, int Winner, int Second)[] outcomes =
    [
        (0.20f, 1, 2), (0.35f, 2, 1), (0.44f, 1, 3), (0.52f, 3, 1), (0.59f, 1, 4), (0.65f, 4, 1),
        (0.72f, 2, 3), (0.78f, 3, 2), (0.84f, 2, 4), (0.89f, 4, 2), (0.95f, 3, 4), (1, 4, 3),
    ];

    readonly int[] points = new int[Nations.GroupSize];

    /// <summary>The player's nation.</summary>
    public int Own => own;

    /// <summary>A to H.</summary>
    public char Group => (char)('A' + own / Nations.GroupSize);

    /// <summary>Counts from 1: three in the group, then up to the final.</summary>
    public int Match { get; private set; } = 1;

    public bool IsInGroup => Match <= GroupMatches;

    /// <summary>The player's nation has gone home, or has won the cup.</summary>
    public bool IsOver { get; private set; }

    public bool HasWon { get; private set; }

    /// <summary>The nations of the player's group, best first, with their points.</summary>
    public IReadOnlyList<(int Nation, int Points)> Table { get; private set; } = [.. Enumerable.Range(0, Nations.GroupSize).Select(i => (First(own) + i, 0))];

    /// <summary>From the last sixteen on, two after two, the home side first. None before they are known.</summary>
    public Knockout? PlayOff { get; private set; }

    static int First(int nation) => nation / Nations.GroupSize * Nations.GroupSize;

    int InGroup => own % Nations.GroupSize;

    /// <summary>Of the match that comes next.</summary>
    public (int Opponent, bool IsHome) Fixture
    {
        get
        {
            if (!IsInGroup)
                return (PlayOff!.OwnHeat.First(nation => nation != own), PlayOff.OwnHeat[0] == own);
            var (home, away) = days[Match - 1].First(match => match.Home == InGroup || match.Away == InGroup);
            return (First(own) + home + away - InGroup, home == InGroup);
        }
    }

    /// <summary>The player's match has ended by so many goals more, or fewer. All other matches of that day end too.</summary>
    public void Book(int ahead)
    {
        if (IsInGroup)
            BookDay(ahead);
        else
            BookRound(ahead > 0);
        Match++;
    }

    void BookDay(int ahead)
    {
        foreach (var (home, away) in days[Match - 1])
        {
            var result = home == InGroup ? ahead : away == InGroup ? -ahead : Chance.Float(0, 1) switch { <= 0.3f => 1, <= 0.7f => 0, _ => -1 };
            points[home] += result > 0 ? 3 : result == 0 ? 1 : 0;
            points[away] += result < 0 ? 3 : result == 0 ? 1 : 0;
        }
        // Equals stand in the order of the draw. At the end the player's nation wins every tie for the first two places.
        var order = Enumerable.Range(0, Nations.GroupSize).OrderByDescending(i => points[i]).ToArray();
        if (Match == GroupMatches)
        {
            var target = Array.FindIndex(order, 0, 2, i => points[i] == points[InGroup]);
            IsOver = target < 0;
            if (!IsOver)
            {
                var before = Array.IndexOf(order, InGroup);
                (order[target], order[before]) = (order[before], order[target]);
            }
        }
        Table = [.. order.Select(i => (First(own) + i, points[i]))];
        if (Match == GroupMatches)
            DrawSixteen();
    }

    /// <summary>The winner of each group meets the second of its neighbour.</summary>
    void DrawSixteen()
    {
        var through = Enumerable.Range(0, Groups).Select(group => group == own / Nations.GroupSize ? (Table[0].Nation, Table[1].Nation) : Play(group))
            .ToArray();
        PlayOff = new(own, 2,
            from first in new[] { 0, 1 }
            from pair in Enumerable.Range(0, Groups / 2)
            from nation in new[] { through[2 * pair + first].Item1, through[2 * pair + 1 - first].Item2 }
            select nation);
    }

    static (int, int) Play(int group)
    {
        int Ranked(int rank) => Array.IndexOf(Nations.Ranks, rank, group * Nations.GroupSize, Nations.GroupSize);
        var chance = Chance.Float(0, 1);
        var (_, winner, second) = outcomes.First(outcome => chance <= outcome.Up);
        return (Ranked(winner), Ranked(second));
    }

    void BookRound(bool hasWon)
    {
        PlayOff!.GoOn(hasWon ? own : Fixture.Opponent);
        HasWon = hasWon && Match == Final;
        IsOver = !hasWon || HasWon;
    }
}
