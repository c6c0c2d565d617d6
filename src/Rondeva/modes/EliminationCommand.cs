using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Every race sends its last marbles home, until the first one of the last race has won.</summary>
public sealed class EliminationCommand(Setup setup) : StagedRace(setup)
{
    public override void Started()
    {
        base.Started();
        // A first race with a single place is followed by the last one, but not in a classic game.
        Admit(Setup.Marbles - Setup.Rule, Setup.IsClassic ? 1 : 0);
        Promise(Setup.Marbles, 5, 20, 40, 60, 80, 100, 120);
        Promise(Setup.Rule, 1, 3, 5, 7, 9, 10);
        StartRace(Setup.Field);
    }

    protected override void EndRace()
    {
        if (IsLastRace)
            Decide(Winner!.Number == Own, Winner.Racer);
        else if (IsWatched)
            NextStageClick();
        else if (OwnPlace == 0)
            Drop();
        else
            Show(new("You are through!", WaysOn) { Face = Runner(Own)!.Racer, Note = $"Place {OwnPlace}", IsGood = true });
    }
}
