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

    /// <summary>Best first.</summary>
    public static IReadOnlyList<long> Scores(string board) =>
        [.. Settings.GetText(Key(board)).Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(score => long.Parse(score, CultureInfo.InvariantCulture))];

    static string Key(string board) => $"leaderboard {board}";
}
