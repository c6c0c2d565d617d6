using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

public sealed class LeaderboardTests : IDisposable
{
    public void Dispose() => Settings.Close();

    [Fact]
    public void The_ten_best_of_each_board_are_kept()
    {
        foreach (var score in new long[] { 3, long.MaxValue, -5, 3, 12, 1, 2, 4, 5, 6, 7, 8 })
            Leaderboard.Report("league", score);
        Leaderboard.Report("zombie", 1);

        Assert.Equal([long.MaxValue, 12, 8, 7, 6, 5, 4, 3, 2, 1], Leaderboard.Scores("league"));
        Assert.Equal([1], Leaderboard.Scores("zombie"));
        Assert.Empty(Leaderboard.Scores("tournament"));
        Settings.Set("leaderboard zombie", "7 gold  99999999999999999999 1");
        Assert.Equal([7, 1], Leaderboard.Scores("zombie"));
    }
}
