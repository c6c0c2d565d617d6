using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>
/// How often each start place of the classic gate is among the first to leave it. In later races of a game only some of its
/// marbles are left, each at the place that it has always had.
/// </summary>
static class Leaving
{
    const float BelowGate = 1.2f;

    static readonly Dictionary<string, Vector2[]> grids = new() { ["few"] = StartGrid.FewClassic, ["many"] = StartGrid.Classic, ["teams"] = StartGrid.ClassicTeams };

    /// <param name="taken">The places that the game's marbles have, counted from 0.</param>
    /// <param name="left">So many of them race; the player's, at the first place, always does.</param>
    public static void Run(string grid, int[] taken, int left, int starts, int seed)
    {
        var wanted = Math.Max(1, left / 5);
        var (raced, first) = (new int[taken.Length], new int[taken.Length]);
        for (var start = 0; start < starts; start++)
        {
            Chance.Seed(seed + start);
            var others = Enumerable.Range(1, taken.Length - 1).ToArray();
            Chance.Shuffle(others);
            int[] racing = [0, .. others.Take(left - 1).Order()];
            Field.Open([TrackLibrary.FirstClassic], left, seed + start, seats: [.. racing.Select(i => grids[grid][taken[i]])]);
            while (Field.Laps.Count(lap => lap.Node.At.Y < BelowGate) < wanted)
                Field.Step();
            foreach (var i in racing)
                raced[i]++;
            foreach (var (lap, _) in Field.Laps.Index().OrderBy(lap => lap.Item.Node.At.Y).Take(wanted))
                first[racing[lap]]++;
        }
        // 1.0 is what each would have if all were equal.
        Console.WriteLine($"{grid,-5} {taken.Length,3} places, {left,3} race, {starts} starts, the first {wanted,2}: " +
            $"{string.Join(' ', first.Zip(raced, (wins, races) => $"{(float)wins / races * left / wanted:0.00}"))}");
    }
}
