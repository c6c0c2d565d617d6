using Rondeva.Engine;

namespace Rondeva;

/// <summary>What is stored of a track: nothing yet, that it is there, or that classic races draw it too.</summary>
public enum TrackUse
{
    None,
    Kept,
    Drawn,
}

/// <summary>The levels of a mode, each of up to five segments of track.</summary>
public sealed class Playlist(string word)
{
    public const int Levels = 10;
    public const int Segments = 5;

    /// <summary>Tracks that the player has built.</summary>
    public static readonly Customs Customs = new(1001, 12);

    /// <summary>Tracks that the player has built can stand in it. To other players they don't travel.</summary>
    public bool TakesOwn { get; init; } = true;

    public Option Amount { get; } = new(word + "LevelsAmount", 1, 1, Levels);

    /// <summary>Level and segment count from 1. 0 is no segment.</summary>
    public int this[int level, int segment]
    {
        get => Settings.GetInt(Key(level, segment));
        set => Settings.Set(Key(level, segment), value);
    }

    /// <summary>How many segments a level has. They stand without gaps.</summary>
    public int Length(int level) => Enumerable.Range(1, Segments).LastOrDefault(segment => this[level, segment] != 0);

    /// <summary>The numbers of the tracks that each level is made of.</summary>
    public int[][] Tracks => [.. from level in Enumerable.Range(1, Amount)
                                 select Enumerable.Range(1, Segments).Select(segment => this[level, segment]).Where(track => track != 0).ToArray()];

    /// <summary>Of a track that the player has built.</summary>
    public static TrackUse UseOf(int custom) => (TrackUse)Settings.GetInt($"isMyTrack{custom}");

    public static bool IsSaved(int custom) => UseOf(custom) is TrackUse.Kept or TrackUse.Drawn;

    /// <summary>The player has kept a track, or thrown it away.</summary>
    public static void SetUse(int custom, TrackUse use)
    {
        var wasSaved = IsSaved(custom);
        Settings.Set($"isMyTrack{custom}", (int)use);
        if (IsSaved(custom) != wasSaved)
            Settings.Set("mytrackamount", Math.Max(0, Settings.GetInt("mytrackamount") + (wasSaved ? -1 : 1)));
    }

    /// <summary>The first run gives the first track to every level that has none.</summary>
    public void Keep()
    {
        var isNew = Settings.GetInt(Amount.Key) == 0;
        Amount.Fit();
        if (!TakesOwn)
            foreach (var (level, segment) in Customs.Numbers.SelectMany(UsesOf))
                this[level, segment] = 1;
        if (!isNew)
            return;
        Settings.Set(word + "LevelsTracks", 1);
        for (var level = 1; level <= Levels; level++)
            if (Length(level) == 0)
                this[level, 1] = 1;
    }

    /// <summary>Where a track stands.</summary>
    public IReadOnlyList<(int Level, int Segment)> UsesOf(int track) =>
        [.. from level in Enumerable.Range(1, Levels)
            from segment in Enumerable.Range(1, Segments)
            where this[level, segment] == track
            select (level, segment)];

    string Key(int level, int segment) => $"{word}Level{level}_{segment}";
}
