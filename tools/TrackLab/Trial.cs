using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>Lets fields of marbles through a track and tells how they fared.</summary>
static class Trial
{
    const float Patience = 90;

    /// <summary>False when a marble was left behind.</summary>
    public static bool Run(int track, int marbles, int runs, int seed, bool stacked)
    {
        List<float> firsts = [], medians = [], lasts = [];
        var (left, escapes, back, early) = (0, 0, 0, new Dictionary<Vector2, int>());
        var overtaking = 0.0;
        var stays = new Dictionary<(int X, int Y), int>();
        var lost = new List<string>();
        var rests = new List<(float Seconds, string Where)>();
        for (var run = 0; run < runs; run++)
        {
            int[] stack = stacked ? [Other(seed + run, track, 1), track, Other(seed + run, track, 2)] : [track];
            Field.Open(stack, marbles, seed + run);
            Field.Run(Patience * stack.Length, () =>
            {
                foreach (var lap in Field.Laps)
                    if (Field.Time > 0 && lap.Finished is null)
                    {
                        var cell = ((int)MathF.Floor(lap.Node.At.X * 2), (int)MathF.Floor((lap.Node.At.Y + 1) * 2));
                        stays[cell] = stays.GetValueOrDefault(cell) + 1;
                    }
            });
            var order = Field.Laps.Where(lap => lap.Finished is not null).OrderBy(lap => lap.Finished).ToList();
            lost.AddRange(Field.Laps.Where(lap => lap.Finished is null).Select(lap => Where(lap.Node.At, stack)));
            rests.AddRange(Field.Rests.Select(rest => (rest.Seconds, Where(rest.At, stack))));
            left += marbles - order.Count;
            escapes += Field.Escapes;
            back += Field.Laps.Sum(lap => lap.TimesBack);
            if (order.Count == 0)
                continue;
            overtaking += Overtaking(order) / runs;
            firsts.Add(order[0].Finished!.Value);
            medians.Add(order[order.Count / 2].Finished!.Value);
            lasts.Add(order[^1].Finished!.Value);
            foreach (var lap in order.Take(marbles / 10))
                early[lap.Start] = early.GetValueOrDefault(lap.Start) + 1;
        }

        firsts.Sort();
        medians.Sort();
        lasts.Sort();
        var longest = stays.OrderByDescending(cell => cell.Value).First();
        // How far the luckiest start place lies above its share of early finishers, in standard deviations.
        var luck = (early.Values.DefaultIfEmpty().Max() - runs * 0.1) / Math.Sqrt(runs * 0.09);
        Console.WriteLine(firsts.Count == 0
            ? $"{track,3} {TrackLibrary.NameOf(track),-22} nobody came through"
            : $"{track,3} {TrackLibrary.NameOf(track),-22} {(left == 0 ? "all" : $"-{left}"),6} {firsts[0],7:0.0} {medians[medians.Count / 2],7:0.0} {lasts[lasts.Count / 2],7:0.0} {lasts[^1],7:0.0}" +
              $" {100 * overtaking,6:0} {luck,6:0.0} {100f * back / marbles / runs,5:0.0} {escapes,7} {rests.Count,5}   " +
              $"{longest.Value * Clock.StepLength / marbles / runs:0.0} s at {longest.Key.X / 2f + 0.25f:0.0},{longest.Key.Y / 2f + 0.25f:0.0}");
        foreach (var where in lost.Take(6))
            Console.WriteLine("      left behind at " + where);
        foreach (var (still, where) in rests.OrderDescending().Take(6))
            Console.WriteLine($"      still for {still:0} s at {where}");
        return left == 0;
    }

    /// <summary>How many of all pairs changed their order between the way in and the way out. Chance alone makes it a half.</summary>
    static double Overtaking(List<Lap> finished)
    {
        var changed = 0;
        for (var i = 0; i < finished.Count; i++)
            for (var j = 0; j < i; j++)
                changed += finished[j].Began > finished[i].Began ? 1 : 0;
        return changed / Math.Max(1, finished.Count * (finished.Count - 1) / 2.0);
    }

    /// <summary>Levels of two to five tracks that chance picks. False when a marble was left behind.</summary>
    public static bool Levels(int[] tracks, int marbles, int runs, int seed)
    {
        var all = true;
        for (var run = 0; run < runs; run++)
        {
            var chance = new Random(seed + run);
            var stack = chance.GetItems(tracks, chance.Next(2, 6));
            Field.Open(stack, marbles, seed + run);
            Field.Run(Patience * 2 * stack.Length);
            var times = Field.Laps.Where(lap => lap.Finished is not null).Select(lap => lap.Finished!.Value).Order().ToList();
            all &= times.Count == marbles;
            Console.WriteLine($"{seed + run,5}  {string.Join(" ", stack),-15} {times.Count,4} of {marbles} " +
                $"{times.FirstOrDefault(),7:0.0} {times.ElementAtOrDefault(marbles / 2),7:0.0} {times.LastOrDefault(),7:0.0}   " +
                $"back {Field.Laps.Sum(lap => lap.TimesBack)}, one of them {Field.Laps.Max(lap => lap.TimesBack)} times");
            foreach (var lap in Field.Laps.Where(lap => lap.Finished is null).Take(6))
                Console.WriteLine("      left behind at " + Where(lap.Node.At, stack));
            foreach (var (at, still) in Field.Rests.OrderByDescending(rest => rest.Seconds).Take(6))
                Console.WriteLine($"      still for {still:0} s at {Where(at, stack)}");
        }
        return all;
    }

    /// <summary>In the space of the track that it lies on.</summary>
    static string Where(Vector2 at, int[] stack)
    {
        var segment = Math.Clamp((int)(-(at.Y + 1) / Level.SegmentHeight), 0, stack.Length - 1);
        return $"{at.X:0.00},{at.Y + 1 + Level.SegmentHeight * segment:0.00} on track {stack[segment]}";
    }

    public static void Head() =>
        Console.WriteLine("  # name                  through   first  median    last  latest  mixed  luck  back escapes rests   longest stay");

    static int Other(int seed, int track, int salt)
    {
        int[] known = [.. TrackLibrary.All.Where(number => number != track)];
        return known.Length == 0 ? track : known[new Random(seed * 3 + salt).Next(known.Length)];
    }
}
