using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Classic;

/// <summary>The tracks that classic races are drawn from: those of the forty levels that the player hasn't taken out, and own ones that were put in.</summary>
public static class TrackPool
{
    public static readonly int Count = TrackLibrary.Classics;

    const string PickedKey = "trackpicked";

    static readonly string[] official = [.. Enumerable.Range(1, Count).Select(track => $"istrack{track}")];

    public static int Level(int number) => TrackLibrary.FirstClassic + number - 1;

    /// <summary>By the track's number in the game. A level's track that was never touched is in the pool.</summary>
    public static bool Has(int track) => Playlist.Customs.SlotOf(track) is { } own ? Playlist.UseOf(own) == TrackUse.Drawn
        : (TrackUse)Settings.GetInt(Key(track)) != TrackUse.Kept;

    public static void Flip(int track) => Put([track], !Has(track));

    /// <summary>Puts all tracks of the levels in, or takes them out.</summary>
    public static void SetAll(bool isIn) => Put(Official, isIn);

    /// <summary>Forgets what was picked, and what was counted.</summary>
    public static void Reset()
    {
        foreach (var key in official.Append(PickedKey).Append("mytrackamount"))
            Settings.Set(key, 0);
    }

    static void Put(IEnumerable<int> tracks, bool isIn)
    {
        var use = isIn ? TrackUse.Drawn : TrackUse.Kept;
        foreach (var track in tracks)
            if (Playlist.Customs.SlotOf(track) is { } own)
                Playlist.SetUse(own, use);
            else
                Settings.Set(Key(track), (int)use);
        Settings.Set(PickedKey, Official.Count(Has));
    }

    public static bool IsEmpty => !Picked.Any();

    public static IEnumerable<int> Official => Enumerable.Range(TrackLibrary.FirstClassic, Count);

    public static IEnumerable<int> Picked => Official.Concat(Playlist.Customs.Numbers).Where(Has);

    /// <summary>Every picked track as a level; all of them where none was picked.</summary>
    public static IReadOnlyList<int[]> Levels => [.. (IsEmpty ? Official : Picked).Select(track => new[] { track })];

    static string Key(int track) => official[track - TrackLibrary.FirstClassic];
}
