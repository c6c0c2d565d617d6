using System.Globalization;

namespace Rondeva.Engine;

/// <summary>The best scores reached on this machine.</summary>
public static class Leaderboard
{
    const int Kept = 10;

    public static void Report(string board, long score)
    {
        var best = Scores(board).Append(score).Distinct().OrderDescending().Take(Kept);
        Settings.Set(Key(board), string.Join(' ', best.Select(kept => kept.ToString(CultureInfo.InvariantCulture))));
    }

    /// <summary>Best first. What a damaged file has instead of a number counts as no score.</summary>
    public static IReadOnlyList<long> Scores(string board) =>
        [.. Settings.GetText(Key(board)).Split(' ')
            .Select(text => long.TryParse(text, CultureInfo.InvariantCulture, out var score) ? score : (long?)null).OfType<long>()];

    static string Key(string board) => $"leaderboard {board}";
}
