using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Every round gives points for the place, and the sum of all rounds decides.</summary>
public sealed class LeagueCommand : RaceDriver
{
    /// <summary>For the next finisher of the round.</summary>
    public static int roundpoints;

    /// <summary>By the marble's number, from 1.</summary>
    readonly int[] scores = new int[33];

    /// <summary>All marbles from the leader down; equals stand in the order of the line-up.</summary>
    public IReadOnlyList<(MarbleScript Marble, int Score)> Standings { get; private set; } = [];

    public int Round { get; private set; } = 1;

    public bool IsLastRound => Round >= Mode.Rule;

    protected override Mode Mode => Mode.League;

    public override void Started()
    {
        base.Started();
        maximum = roundpoints = Mode.Marbles;
        Promise(Mode.Marbles, 4, 8, 15, 20, 24, 30, 32);
        Promise(Mode.Rule, 1, 2, 4, 6, 8, 10);
        StartRace(Mode.LineUp!.Slots.Take(maximum));
    }

    public override void NextStageClick()
    {
        Round++;
        roundpoints = maximum;
        base.NextStageClick();
    }

    protected override void Finished(MarbleScript marble) => scores[marble.Number] += roundpoints--;

    protected override void EndRace()
    {
        Standings = [.. Marbles.Select(marble => (marble, scores[marble.Number])).OrderByDescending(row => row.Item2)];
        if (!IsLastRound)
        {
            InfoClick();
            return;
        }
        var (leader, best) = Standings[0];
        var isShared = Standings[1].Score == best;
        var winner = isShared ? null : leader;
        if (MainMenu.spectator)
            Show(new(isShared ? "Draw among winners" : "The winner is", "InfoButton", "MenuButton") { Winner = winner });
        else if (scores[Own] < best)
            Show(new(isShared ? "You lost! There are few winners" : "You lost! The winner is", "InfoButton", "MenuButton") { Winner = winner });
        else
            Show(new("Congratulations! You won!", "RewardButton", "InfoButton", "MenuButton") { Winner = Marble(Own), Reward = emeraldReward });
    }
}
