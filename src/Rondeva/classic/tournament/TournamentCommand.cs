using Rondeva.Race;

namespace Rondeva.Classic.Tournament;

/// <summary>
/// The player's way through a cup. It ends with the first heat that the player doesn't get through, or with the final.
/// Whoever only watches follows the winner of each heat.
/// </summary>
public sealed class TournamentCommand(Setup setup) : StagedRace(setup)
{
    public Cup Cup { get; } = new(setup.Field, setup.Mode.Steered);

    /// <summary>The player starts from the same seat in every heat. The others follow in the order of the tree.</summary>
    protected override int SeatOf(Racer racer)
    {
        var own = Cup.Tree.Own;
        return racer.Number == own ? 0 : 1 + Cup.OwnHeat.Where(other => other.Number != own).TakeWhile(other => other != racer).Count();
    }

    public override string Progress => Cup.Stage;

    protected override bool SendsHome => true;

    public override void Started()
    {
        base.Started();
        Wanted = Cup.Tree.Through;
        StartRace(Cup.OwnHeat);
    }

    protected override string Result => IsWatched || Winner!.Number == Own ? "" : $"{Cup.Stage}: Place {PlaceOf(Runner(Own)!)}";

    protected override void EndRace()
    {
        // Several can come in together: what counts is whether the player was one of the first.
        var isThrough = IsWatched || OwnPlace > 0 && OwnPlace <= Wanted;
        if (Cup.Tree.IsFinal)
            Decide(isThrough, Winner!.Racer);
        else if (isThrough)
        {
            var first = IsWatched ? Winner!.Number : Own;
            Cup.GoOn(first, Runners.Where(runner => runner.Place > 0 && runner.Number != first).MinBy(runner => runner.Place)!.Number);
            InfoClick();
        }
        else
            Lose($"{Cup.Stage}: {HowFar(Runner(Own)!)}", othersGoOn: false);
    }

    public override void NextStageClick()
    {
        Wanted = Cup.Tree.Through;
        StartNewRace(Cup.OwnHeat);
    }
}
