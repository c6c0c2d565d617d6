using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Every race sends its last marbles home, until the first one of the last race has won.</summary>
public sealed class EliminationCommand : StagedRace
{
    protected override Mode Mode => Mode.Elimination;

    public override void Started()
    {
        base.Started();
        int marbles = Mode.Marbles, eliminations = Mode.Rule;
        // A first race with a single place is followed by the last one.
        Admit(marbles - eliminations, 0);
        Promise(marbles, 5, 20, 40, 60, 80, 100, 120);
        Promise(eliminations, 1, 3, 5, 7, 9, 10);
        StartRace(Mode.LineUp!.Slots.Take(marbles));
    }

    protected override void Finished(MarbleScript marble)
    {
        if (IsLastRace && finishedmarbles == 1)
            MarbleScript.CommandFinishedMarble = marble;
    }

    protected override void EndRace()
    {
        var winner = IsLastRace ? MarbleScript.CommandFinishedMarble : null;
        if (!IsLastRace && MainMenu.spectator)
            NextStageClick();
        else if (MainMenu.spectator)
            Show(new("The winner is", "MenuButton") { Winner = winner });
        else if (!MoveOnSwipe.hasPlayerFinished)
            Show(IsLastRace ? new("You lost! The winner is", "MenuButton") { Winner = winner } : new("You lost!", "ContinueWatchingButton", "MenuButton"));
        else if (IsLastRace)
            Show(new("Congratulations! You won!", "RewardButton", "MenuButton") { Winner = winner, Reward = emeraldReward });
        else
            Show(new("", "NextStageButton") { Note = $"You are through!\nPlace {OwnPlace}", Winner = Marble(Own) });
    }
}
