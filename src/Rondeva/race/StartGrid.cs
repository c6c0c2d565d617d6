using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Where marbles wait for the start. Each start is given away once, by chance.</summary>
public sealed class StartGrid(IEnumerable<Vector2> starts)
{
    /// <summary>For up to 120 marbles, around the gate's crossbar.</summary>
    public static readonly Vector2[] Stacked = [.. AroundBar(new(0, 2.7f))];

    /// <summary>For up to eight, all equally far from the gate's middle.</summary>
    public static readonly Vector2[] FewStacked =
    [
        .. from side in new[] { -1, 1 }
           from start in new Vector2[] { new(0.15f, 3.45f), new(0.15f, 1.95f), new(0.45f, 3.2f), new(0.45f, 2.2f) }
           select start * new Vector2(side, 1),
    ];

    /// <summary>For friends: along the ring, as far apart as can be.</summary>
    public static readonly Vector2[] Online =
    [
        new(0, 4.25f), new(0, 1.12f), new(1.55f, 2.7f), new(-1.55f, 2.7f), new(-1.1f, 3.8f), new(1.1f, 3.8f), new(-1.1f, 1.6f), new(1.1f, 1.6f),
    ];

    /// <summary>For up to 100: five rows above the crossbar, and five below. The player's is the last one of the lowest row.</summary>
    public static readonly Vector2[] Classic =
    [
        new(0.8695f, 2.09f),
        .. (from side in new[] { 1, -1 }
            from row in Enumerable.Range(0, 5)
            from i in Enumerable.Range(0, 12 - row)
            select new Vector2(-1.42f + 0.127f * row + 0.2545f * i, 3.2f + side * (0.23f + 0.22f * row))).SkipLast(1),
    ];

    /// <summary>For up to 15, along the ring from its lowest point up its left side.</summary>
    public static readonly Vector2[] FewClassic =
    [
        new(0.255f, 2), new(0, 2), new(-0.255f, 2), new(-0.5f, 2.085f), new(-0.725f, 2.21f), new(-0.915f, 2.385f), new(-1.058f, 2.6f), new(-1.165f, 2.833f),
        new(-1.215f, 3.085f), new(-1.215f, 3.34f), new(-1.162f, 3.587f), new(-1.052f, 3.816f), new(-0.905f, 4.02f), new(-0.715f, 4.19f), new(-0.498f, 4.32f),
    ];

    /// <summary>A quarter of the gate for each of four teams of up to twelve: above the crossbar on the left, on the right, and below it on the right, on the left.</summary>
    public static readonly Vector2[] ClassicTeams =
    [
        .. from side in new Vector2[] { new(-1, 1), new(1, 1), new(1, -1), new(-1, -1) }
           from start in new Vector2[]
           {
               new(1.2f, 0.3f), new(1.05f, 0.6f), new(0.9f, 0.9f), new(0.5f, 1.2f), new(0.3f, 0.3f), new(0.9f, 0.3f),
               new(0.75f, 0.6f), new(0.6f, 0.9f), new(0.2f, 1.2f), new(0.6f, 0.3f), new(0.45f, 0.6f), new(0.3f, 0.9f),
           }
           select new Vector2(0, 3.2f) + start * side,
    ];

    readonly List<Vector2> free = [.. starts];

    public Vector2 Take()
    {
        var start = Chance.Pick(free);
        free.Remove(start);
        return start;
    }

    static IEnumerable<Vector2> AroundBar(Vector2 centre)
    {
        // Rows above and below the middle one: how far away they are, how many places they have, and where the two stand
        // that fill the gaps at the gate's edge.
        (float Away, int Count, float Edge)[] rows =
            [(0.25f, 11, 0), (0.5f, 10, 1.63f), (0.75f, 9, 1.48f), (1, 8, 1.33f), (1.25f, 7, 0), (1.48f, 6, 0), (1.71f, 1, 0)];
        foreach (var x in new[] { -1.7f, -1.4f, 1.4f, 1.7f })
            yield return centre + new Vector2(x, 0);
        foreach (var (away, count, edge) in rows)
            foreach (var y in new[] { away, -away })
            {
                for (var i = 0; i < count; i++)
                    yield return centre + new Vector2((i - (count - 1) / 2f) * 0.3f, y);
                if (edge == 0)
                    continue;
                yield return centre + new Vector2(edge, y);
                yield return centre + new Vector2(-edge, y);
            }
    }
}
