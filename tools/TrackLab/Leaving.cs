using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>How often each start place of the classic gate is among the first to leave it. Two are a duel.</summary>
static class Leaving
{
    const float BelowGate = 1.2f;

    public static void Run(int marbles, int starts, int seed)
    {
        var wanted = marbles == 2 ? 1 : 3;
        var counts = new int[marbles];
        for (var start = 0; start < starts; start++)
        {
            Field.Open([TrackLibrary.FirstClassic], marbles, seed + start);
            while (Field.Laps.Count(lap => lap.Node.At.Y < BelowGate) < wanted)
                Field.Step();
            foreach (var (place, _) in Field.Laps.Index().OrderBy(lap => lap.Item.Node.At.Y).Take(wanted))
                counts[place]++;
        }
        Console.WriteLine($"{marbles,2} marbles, {starts} starts. Among the first {wanted}, in percent: {string.Join(' ', counts.Select(count => $"{100f * count / starts:0}"))}");
    }
}
