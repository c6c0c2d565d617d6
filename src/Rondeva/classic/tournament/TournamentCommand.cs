using Rondeva.Race;

namespace Rondeva.Classic.Tournament;

/// <summary>The player's way through a cup. It ends with the first heat that the player doesn't get through, or with the final.</summary>
public sealed class TournamentCommand(Setup setup) : StagedRace(setup with { IsWatched = false })
{
    public Cup Cup { get; } = new(setup.Field, setup.Mode.Steered);

    /// <summary>The player's place is the same in every heat. The others follow in the order of the tree.</summary>
    protected override int SeatOf(Racer racer) =>
        racer.Number == Own ? 0 : 1 + Cup.OwnHeat.Where(other => other.Number != Own).TakeWhile(other => other != racer).Count();

    public override string Progress => Cup.Stage;

    protected override bool SendsHome => true;

    public override void Started()
    {
        base.Started();
        Wanted = Cup.Stages.Through;
        StartRace(Cup.OwnHeat);
    }

    protected override void EndRace()
    {
        // Several can come in together: what counts is whether the player was one of the first.
        var isThrough = OwnPlace > 0 && OwnPlace <= Wanted;
        if (Cup.Stages.IsFinal)
            Decide(isThrough, Winner!.Racer);
        else if (isThrough)
        {
            Cup.GoOn(Runners.Where(runner => runner.Place > 0 && runner.Number != Own).MinBy(runner => runner.Place)!.Number);
            InfoClick();
        }
        else
            Lose($"{Cup.Stage}: {HowFar(Runner(Own)!)}", othersGoOn: false);
    }

    public override void NextStageClick()
    {
        Wanted = Cup.Stages.Through;
        StartNewRace(Cup.OwnHeat);
    }
}
