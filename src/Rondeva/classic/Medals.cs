using Rondeva.Engine;

namespace Rondeva.Classic;

/// <summary>What was won in the forty levels, in either edition.</summary>
public static class Medals
{
    /// <summary>A full ring of gold needs no more.</summary>
    public const int Ring = 35;

    /// <summary>So many win one.</summary>
    public const int Places = 3;

    /// <summary>Emeralds that each medal is worth.</summary>
    static readonly float[] worth = [0, 0.25f, 0.5f, 1];

    /// <summary>None, bronze, silver, gold, as they look.</summary>
    static readonly int[] skins = [0, 498, 461, 452];

    static readonly string[] keys = [.. Enumerable.Range(1, TrackPool.Count).Select(level => $"level{level}completed")];

    /// <summary>0 none, 1 third place, 2 second, 3 first.</summary>
    public static int Of(int level) => Math.Clamp(Settings.GetInt(Key(level)), 0, 3);

    /// <summary>The medal for a place.</summary>
    public static int For(int place) => Math.Max(0, Places + 1 - place);

    /// <summary>The marble that stands for a medal.</summary>
    public static int Skin(int medal) => skins[medal];

    /// <summary>Levels won in first place.</summary>
    public static int Gold
    {
        get => Math.Max(0, Settings.GetInt("goldmedals"));
        set => Settings.Set("goldmedals", value);
    }

    /// <summary>The first level without a medal; once all have one, the first without gold.</summary>
    public static int Next => Enumerable.Range(1, TrackPool.Count).OrderBy(level => Of(level) switch { 0 => 0, < 3 => 1, _ => 2 }).First();

    /// <summary>Keeps the medal for one of the first three places, and tells how much more it is worth than the one that was there.</summary>
    public static float Award(int level, int place)
    {
        var (old, won) = (Of(level), For(place));
        if (won > old)
        {
            Settings.Set(Key(level), won);
            Gold += won == 3 ? 1 : 0;
        }
        Leaderboard.Report("finishedlevels", Gold);
        return Math.Max(0, worth[won] - worth[old]);
    }

    static string Key(int level) => keys[level - 1];
}
