using Rondeva.Engine;

namespace Rondeva.TrackLab;

/// <summary>Saves tracks that nobody has thought about, reads them back, and races over them.</summary>
static class OwnRaces
{
    /// <summary>False when one isn't read back as it was, or a race over it ends in a fault.</summary>
    public static bool Run(int seed, int runs)
    {
        UserFolders.Data = Directory.CreateTempSubdirectory("tracklab-own-").FullName;
        var ends = new SortedDictionary<string, int>();
        Console.WriteLine("  # obstacles  seconds  helped  step, ms  ended by");
        for (var track = seed; track < seed + runs; track++)
        {
            var isBack = Thrown.IsReadBack(Thrown.Track(track));
            Thrown.Result race;
            try
            {
                race = Thrown.Race(track, track % 2 == 0);
            }
            catch (Exception fault)
            {
                race = new(0, 0, 0, $"a fault: {fault}", 0);
            }
            var end = isBack ? race.End : "not read back";
            Console.WriteLine($"{track,3} {race.Obstacles,9} {race.Seconds,8:0} {race.Helped,7} {race.Step,9:0.00}  {end}");
            ends[end] = ends.GetValueOrDefault(end) + 1;
        }
        Directory.Delete(UserFolders.Data, true);
        Console.WriteLine(string.Join(", ", ends.Select(end => $"{end.Value} {end.Key}")));
        return ends.Keys.All(end => end is "all through" or "chance" or "still racing");
    }
}
