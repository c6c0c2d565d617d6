using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Every race sends its last marbles home, until the first one of the last race has won.</summary>
public sealed class EliminationCommand(Setup setup) : StagedRace(setup)
{
    /// <summary>Whoever is the only one left has won.</summary>
    bool IsLastRace => Wanted == 1;

    public override int Laps => (Setup.Marbles - 2) / Setup.Rule + 1;

    protected override bool SendsHome => true;

    public override void Started()
    {
        base.Started();
        Wanted = Math.Max(1, Setup.Marbles - Setup.Rule);
        Promise(Setup.Marbles, 5, 20, 40, 60, 80, 100, 120);
        Promise(Setup.Rule, 1, 3, 5, 7, 9, 10);
        StartRace(Setup.Field);
    }

    public override void NextStageClick()
    {
        Wanted = Math.Max(1, Wanted - Setup.Rule);
        base.NextStageClick();
    }

    protected override string Result => IsWatched || Winner!.Number == Own ? "" : $"Place {PlaceOf(Runner(Own)!)} of {Setup.Marbles}";

    protected override void EndRace()
    {
        if (IsLastRace)
            Decide(Winner!.Number == Own, Winner.Racer);
        else if (IsWatched)
            NextStageClick();
        else if (OwnPlace == 0)
            Lose(HowFar(Runner(Own)!));
        else
            Advance("You are through!", $"Place {OwnPlace}\n{Through} are left");
    }
}
