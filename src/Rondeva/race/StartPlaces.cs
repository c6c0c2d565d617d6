using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>The places where marbles wait for the start. Each is given away once.</summary>
public sealed class StartPlaces(IEnumerable<Vector2> places)
{
    // Rows above and below the middle one: how far away they are, how many places they have, and where the two stand
    // that fill the gaps at the gate's edge.
    static readonly (float Away, int Count, float Edge)[] rows =
        [(0.25f, 11, 0), (0.5f, 10, 1.63f), (0.75f, 9, 1.48f), (1, 8, 1.33f), (1.25f, 7, 0), (1.48f, 6, 0), (1.71f, 1, 0)];

    readonly List<Vector2> free = [.. places];

    /// <summary>For up to 120 marbles, around the gate's crossbar.</summary>
    public static StartPlaces InGate() => new(All());

    /// <summary>For up to eight, all equally far from the gate's middle.</summary>
    public static StartPlaces ForFew() => new(
        from side in new[] { -1, 1 }
        from place in new Vector2[] { new(0.15f, 3.45f), new(0.15f, 1.95f), new(0.45f, 3.2f), new(0.45f, 2.2f) }
        select place * new Vector2(side, 1));

    public Vector2 Take()
    {
        var place = Chance.Pick(free);
        free.Remove(place);
        return place;
    }

    static IEnumerable<Vector2> All()
    {
        foreach (var x in new[] { -1.7f, -1.4f, 1.4f, 1.7f })
            yield return Venue.Stacked.Gate.Centre + new Vector2(x, 0);
        foreach (var (away, count, edge) in rows)
            foreach (var y in new[] { away, -away })
            {
                for (var i = 0; i < count; i++)
                    yield return Venue.Stacked.Gate.Centre + new Vector2((i - (count - 1) / 2f) * 0.3f, y);
                if (edge == 0)
                    continue;
                yield return Venue.Stacked.Gate.Centre + new Vector2(edge, y);
                yield return Venue.Stacked.Gate.Centre + new Vector2(-edge, y);
            }
    }
}
