using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>The levels of a mode, each of up to five segments of track.</summary>
public sealed class Playlist(string word)
{
    public const int Levels = 10;
    public const int Segments = 5;

    /// <summary>Segment numbers from here on are tracks that the player has built.</summary>
    public const int FirstCustom = 1001;

    public Option Amount { get; } = new(word + "LevelsAmount", 1);

    /// <summary>Level and segment count from 1. 0 is no segment.</summary>
    public int this[int level, int segment]
    {
        get => Settings.GetInt(Key(level, segment));
        set => Settings.Set(Key(level, segment), value);
    }

    /// <summary>The first run starts every level with the first track.</summary>
    public void Keep()
    {
        if (Settings.GetInt(Amount.Key) != 0)
            return;
        Amount.Keep();
        Settings.Set(word + "LevelsTracks", 1);
        for (var level = 1; level <= Levels; level++)
            this[level, 1] = 1;
    }

    string Key(int level, int segment) => $"{word}Level{level}_{segment}";
}
