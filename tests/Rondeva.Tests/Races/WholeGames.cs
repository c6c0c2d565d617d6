using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class WholeGames
{
    const float LongestGame = 1200;

    [Theory]
    [InlineData("Elimination", "eliminationLevel1_1")]
    [InlineData("Teams", "teamsLevel1_1")]
    [InlineData("Battle", "battleLevel1_1")]
    [InlineData("League", "leagueLevel1_1")]
    public void A_watched_game_comes_to_its_end_by_itself(string scene, string level)
    {
        var mode = Mode.All.First(mode => mode.Scene == scene);
        using var track = new Track(mode, (mode.Spectator.Key, 1), (level, 1), ("countdownTime", 1), ("leagueRounds", 2), ("eliminationMarbles", 30), ("teamsTeams", 3));

        for (var passed = 0; passed < LongestGame && !IsSeen("MenuButton"); passed++)
        {
            foreach (var button in new[] { "SelectButton", "NextStageButton" })
                if (IsSeen(button))
                    Press(button);
            Run(1);
        }

        Assert.NotEqual("", Text("winText"));
    }
}
