using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>Whether a track answers a swipe, stays open until the end, and lets another road win each time.</summary>
static class Liveliness
{
    const float Patience = 90, Every = 0.5f;
    const int SwipesAtOnce = 5, LastOnes = 10;

    public static void Head() => Console.WriteLine("  # name                   jam, s  lost  moves at 1.5 2.5 3.5  swaps  saved  road  same  wins  length, s");

    /// <summary>False when a marble was left behind.</summary>
    public static bool Run(int track, int marbles, int runs, int seed)
    {
        List<(float Time, float Gain)> swipes = [];
        var roads = new Roads();
        var (swaps, saved, length, left) = (0f, 0f, 0f, 0);
        for (var run = 0; run < runs; run++)
        {
            Field.Open([track], marbles, seed + run);
            List<float[]> ahead = [];
            List<Twin> twins = [];
            Field.Run(Patience, () =>
            {
                roads.Watch();
                swipes.AddRange(twins.Where(twin => twin.IsOver).Select(twin => twin.End()));
                twins.RemoveAll(twin => twin.IsOver);
                if (Field.Time < ahead.Count * Every)
                    return;
                // The higher, the further: who is through lies before all that still roll.
                ahead.Add([.. Field.Laps.Select(lap => lap.Finished is { } time ? 1000 - time : -lap.Node.At.Y)]);
                if (Field.Time >= 1)
                    twins.AddRange(Enumerable.Range(0, SwipesAtOnce).Select(_ => Chance.Pick(Field.Laps)).Select(lap => new Twin(lap)));
            });
            left += Field.Laps.Count(lap => lap.Finished is null);
            var places = PlacesOf([.. Field.Laps.Select(lap => -(lap.Finished ?? Patience))]);
            roads.Note(places);
            var end = Field.Laps[Array.IndexOf(places, Math.Max(0, marbles - LastOnes - 1))].Finished ?? Patience;
            length += end / runs;
            var late = PlacesOf(ahead[(int)(end * 2 / 3 / Every)]);
            int[] rolling = [.. Enumerable.Range(0, marbles).Where(i => Field.Laps[i].Finished is not { } time || time > end * 2 / 3)];
            foreach (var i in rolling)
            {
                swaps += rolling.Count(j => late[i] > late[j] != places[i] > places[j]) * 100f / rolling.Length / Math.Max(1, rolling.Length - 1) / runs;
                saved += late[i] >= marbles - LastOnes && places[i] < marbles - LastOnes ? 100f / LastOnes / runs : 0;
            }
        }

        bool IsLost((float, float Gain) swipe) => swipe.Gain < MarbleScript.Width / 2;
        float MovesAt(float time) => swipes.Where(swipe => Math.Abs(swipe.Time - time) < Every / 2).Select(swipe => swipe.Gain).Order().ToList() is { Count: > 0 } gains ? gains[gains.Count / 2] : 0;
        var early = swipes.Where(swipe => swipe.Time < 4).ToList();
        var (weight, same, wins) = roads.Weigh();
        Console.WriteLine($"{track,3} {TrackLibrary.NameOf(track),-22} {Every * swipes.Count(IsLost) / SwipesAtOnce / runs,7:0.0} {100f * early.Count(IsLost) / early.Count,5:0} " +
            $"{MovesAt(1.5f),13:0.00} {MovesAt(2.5f):0.00} {MovesAt(3.5f):0.00} {swaps,6:0} {saved,6:0} {weight,5:0} " +
            $"{(weight < 5.5f ? "-" : $"{same:0}"),5} {wins,5:0} {length,10:0.0}{(left > 0 ? $"  {left} left behind" : "")}");
        return left == 0;
    }

    /// <summary>From 0 for the one that is furthest ahead.</summary>
    static int[] PlacesOf(float[] ahead)
    {
        var places = new int[ahead.Length];
        foreach (var (place, marble) in Enumerable.Range(0, ahead.Length).OrderByDescending(i => ahead[i]).Index())
            places[marble] = place;
        return places;
    }

    /// <summary>Swipes to a side where another marble goes on by itself, and shows how far that has moved it.</summary>
    sealed class Twin
    {
        const float Ahead = 0.3f;

        readonly Lap other;
        readonly Node? node;
        readonly float began = Field.Time;
        readonly int side;

        public Twin(Lap other)
        {
            this.other = other;
            if (other.Finished is not null)
                return;
            // Towards the middle, where no wall is in its way.
            side = other.Node.At.X > 0 ? -1 : 1;
            node = MarbleScript.New(new(Field.Laps.Count + 1, Looks.Plain, Looks.NoEyes, Colour.White), hasTrail: false);
            node.At = other.Node.At;
            node.Parts.Add(new Lap(node.At));
            Scenes.Current.World.Children.Add(node);
            Pass(-1);
            (node.Body!.Velocity, node.Body.Spin) = (other.Node.Body!.Velocity, other.Node.Body.Spin);
            node.Body.Push(new(10 * side, 0));
        }

        public bool IsOver => Field.Time >= began + Ahead;

        /// <summary>Whoever is through by then was free.</summary>
        public (float Time, float Gain) End()
        {
            var gain = node.Exists() && other.Exists() ? (node!.At.X - other.Node.At.X) * side : 1;
            Pass(0);
            if (node.Exists())
                node!.Remove();
            return (began, gain);
        }

        /// <summary>Marbles of one group below zero pass through each other.</summary>
        void Pass(short group)
        {
            foreach (var marble in new[] { node, other.Node })
                if (marble.Exists())
                    foreach (var fixture in marble!.Body!.Solid!.FixtureList)
                        fixture.CollisionGroup = group;
        }
    }

    /// <summary>On which side marbles pass certain heights, and what that is worth.</summary>
    sealed class Roads
    {
        static readonly float[] heights = [-3, -5, -7, -9, -11, -13];
        const int Sides = 3;

        /// <summary>What fewer of a field take is no road.</summary>
        const float Taken = 0.1f;

        readonly Dictionary<(Lap, int), int> taken = [];

        /// <summary>For each race and road, how many took it, and by how many places in 100 each half of them came in before the middle.</summary>
        readonly List<(float Share, float Even, float Odd)[]> races = [];

        public void Watch()
        {
            foreach (var lap in Field.Laps.Where(lap => lap.Finished is null))
                for (var row = 0; row < heights.Length; row++)
                    if (lap.Node.At.Y + 1 < heights[row])
                        taken.TryAdd((lap, row), row * Sides + Math.Clamp((int)((lap.Node.At.X + Walls.Inner) / (2 * Walls.Inner / Sides)), 0, Sides - 1));
        }

        public void Note(int[] places)
        {
            var cells = new (float, float, float)[heights.Length * Sides];
            for (var cell = 0; cell < cells.Length; cell++)
            {
                float Gain(int half) => Field.Laps.Index().Where(lap => lap.Index % 2 == half && taken.GetValueOrDefault((lap.Item, cell / Sides), -1) == cell)
                    .Select(lap => 50 - 100f * places[lap.Index] / places.Length).DefaultIfEmpty(0).Average();
                cells[cell] = (taken.Values.Count(other => other == cell) / (float)places.Length, Gain(0), Gain(1));
            }
            races.Add(cells);
            taken.Clear();
        }

        /// <summary>
        /// How many places in 100 a road weighs where it weighs most, and how much of that is alike in every race.
        /// What two halves of a field have in common is the road's doing, not chance. And in how many of 100 races the
        /// same side is the best one.
        /// </summary>
        public (float Weight, float Same, float Wins) Weigh() => Enumerable.Range(0, heights.Length).Select(row =>
        {
            var (each, all) = (0f, 0f);
            for (var cell = row * Sides; cell < (row + 1) * Sides; cell++)
            {
                each += races.Average(race => race[cell].Share * race[cell].Even * race[cell].Odd);
                var gains = races.Select(race => MathF.Sqrt(race[cell].Share) * (race[cell].Even + race[cell].Odd) / 2).ToList();
                all += (gains.Sum() * gains.Sum() - gains.Sum(gain => gain * gain)) / Math.Max(1, gains.Count * (gains.Count - 1));
            }
            var best = races.Select(race => race.Skip(row * Sides).Take(Sides).Index().Where(cell => cell.Item.Share > Taken).MaxBy(cell => cell.Item.Even + cell.Item.Odd).Index);
            return (MathF.Sqrt(Math.Max(0, each)), 100 * Math.Clamp(all / Math.Max(each, 0.01f), 0, 1), 100f * best.CountBy(side => side).Max(side => side.Value) / races.Count);
        }).MaxBy(road => road.Item1);
    }
}
