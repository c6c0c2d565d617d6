using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>The files of the tracks that the player has built: a count, and one file for each obstacle.</summary>
public static class OwnTracks
{
    public const int MostObstacles = 300;

    /// <summary>More than the largest obstacle takes.</summary>
    const int LargestFile = 8192;

    static string CountFile(int slot) => Path.Combine(UserFolders.Data, $"customLevel.count{slot}");

    static string ObstacleFile(int slot, int obstacle) => Path.Combine(UserFolders.Data, $"customLevel{slot}json{obstacle}");

    static string DraftFile(int slot) => Path.Combine(UserFolders.Data, $"customLevel.draft{slot}");

    /// <summary>The one that was saved last.</summary>
    public static int? Latest => Playlist.Customs.Slots.Where(slot => File.Exists(CountFile(slot))).Select(slot => (int?)slot)
        .MaxBy(slot => File.GetLastWriteTimeUtc(CountFile(slot!.Value)));

    /// <summary>Throws when the disk is full, and leaves everything as it was. What was unfinished stays as well, for the day on which the settings forget that the track is there.</summary>
    public static void Save(int slot, IReadOnlyList<ObstacleData> obstacles) => Put(
    [
        .. obstacles.Select((obstacle, i) => (ObstacleFile(slot, i), (Action<Stream>)(stream => ObstacleRecord.Write(stream, obstacle)))),
        (CountFile(slot), stream => ObstacleRecord.WriteCount(stream, obstacles.Count)),
    ]);

    /// <summary>What can't be read is left out, and the log tells why. What was kept while the track was built stands in where that holds more.</summary>
    public static List<ObstacleData> Load(int slot)
    {
        var count = Count(slot);
        List<ObstacleData> obstacles = [];
        for (var i = 0; i < count; i++)
            if (File.Exists(ObstacleFile(slot, i)) && Read(ObstacleFile(slot, i), ObstacleRecord.Read) is { } obstacle && obstacle.obsID >= 0
                && obstacle.obsID < ObstacleCatalogue.All.Count)
                obstacles.Add(obstacle.Mend());
        var isWhole = count > 0 && obstacles.Count == count;
        return !isWhole && Unfinished(slot) is var kept && kept.Count > obstacles.Count ? kept : obstacles;
    }

    /// <summary>Throws when a file can't be deleted, and the track is still there.</summary>
    public static void Remove(int slot)
    {
        var count = Count(slot);
        Delete(CountFile(slot));
        Forget(slot);
        try
        {
            for (var i = 0; i < count; i++)
                Delete(ObstacleFile(slot, i));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            // Without its count the track is gone, and the next one takes the place of what is left.
            Log.Write(fault.Message);
        }
    }

    /// <summary>Unfinished work: all obstacles in one file, as it is written after every change.</summary>
    public static void Keep(int slot, IReadOnlyList<ObstacleData> obstacles)
    {
        if (obstacles.Count == 0)
        {
            Forget(slot);
            return;
        }
        Put((DraftFile(slot), stream =>
        {
            ObstacleRecord.WriteCount(stream, obstacles.Count);
            foreach (var obstacle in obstacles)
                ObstacleRecord.Write(stream, obstacle);
        }
        ));
    }

    public static bool HasUnfinished(int slot) => File.Exists(DraftFile(slot));

    public static List<ObstacleData> Unfinished(int slot)
    {
        List<ObstacleData> obstacles = [];
        if (HasUnfinished(slot))
            Read(DraftFile(slot), stream =>
            {
                for (var left = Math.Min(MostObstacles, ObstacleRecord.ReadCount(stream)); left > 0; left--)
                    if (ObstacleRecord.Read(stream) is { obsID: >= 0 } obstacle && obstacle.obsID < ObstacleCatalogue.All.Count)
                        obstacles.Add(obstacle.Mend());
                return "";
            }, LargestFile * MostObstacles, isPatient: true);
        return obstacles;
    }

    public static void Forget(int slot) => Delete(DraftFile(slot));

    /// <summary>On Windows it can't go while its picture is still being drawn.</summary>
    static void Delete(string path) => Patience.Try(() => File.Delete(path));

    static int Count(int slot) => File.Exists(CountFile(slot))
        ? Math.Min(MostObstacles, Read(CountFile(slot), stream => (int?)ObstacleRecord.ReadCount(stream)) ?? 0)
        : 0;

    /// <summary>All files take the place of the old ones, or none does.</summary>
    static void Put(params (string Path, Action<Stream> Write)[] files)
    {
        static string New(string path) => path + ".new";
        Directory.CreateDirectory(UserFolders.Data);
        try
        {
            foreach (var (path, write) in files)
            {
                using var stream = File.Create(New(path));
                write(stream);
            }
        }
        catch
        {
            foreach (var (path, _) in files)
                File.Delete(New(path));
            throw;
        }
        foreach (var (path, _) in files)
            Patience.Try(() => File.Move(New(path), path, true));
    }

    /// <summary>Whatever is wrong with a file that anyone could have put there, the game goes on. A single one is worth waiting for while somebody holds it.</summary>
    static T? Read<T>(string path, Func<Stream, T> read, int largest = LargestFile, bool isPatient = false)
    {
        try
        {
            using var file = isPatient ? Patience.Try(() => File.OpenRead(path)) : File.OpenRead(path);
            return file.Length <= largest ? read(file) : throw new InvalidDataException("It is far too large.");
        }
        catch (Exception fault)
        {
            Log.Write($"{Path.GetFileName(path)} can't be read: {fault.Message}");
            return default;
        }
    }
}
