using Rondeva.Race;

namespace Rondeva.Classic;

/// <summary>The player meets one opponent after the other. Whoever is first through often enough wins the duel.</summary>
public sealed class DuelsCommand(Setup setup) : StagedRace(setup)
{
    int duel = 1;

    public Racer First => Setup.Field[0];

    public Racer Opponent => Setup.Field[duel];

    /// <summary>Races won in this duel.</summary>
    public int FirstScore { get; private set; }

    public int OpponentScore { get; private set; }

    /// <summary>The player's points stand first, or the winner's where nobody plays.</summary>
    protected override string Result => IsWatched ? $"{Setup.Rule} : {Math.Min(FirstScore, OpponentScore)}" : $"{FirstScore} : {OpponentScore}";

    public override string Quota => $"Duel {duel} / {Setup.Field.Count - 1}";

    protected override int SeatOf(Racer racer) => racer == First ? 0 : 1;

    public override void Started()
    {
        base.Started();
        StartRace([First, Opponent]);
    }

    protected override void Finished(MarbleScript marble)
    {
        if (marble != Winner)
            return;
        if (marble.Racer == First)
            FirstScore++;
        else
            OpponentScore++;
    }

    protected override void EndRace()
    {
        var (winner, isFirst) = (Winner!.Racer, Winner!.Racer == First);
        if (Math.Max(FirstScore, OpponentScore) < Setup.Rule)
            StartNewRace([First, Opponent]);
        else if (duel == Setup.Field.Count - 1 || !IsWatched && !isFirst)
            Decide(isFirst, winner);
        else if (IsWatched)
            NextStageClick();
        else
            Show(new("You advanced to the next enemy", Next) { Face = Setup.Field[duel + 1], IsGood = true });
    }

    public override void NextStageClick()
    {
        duel++;
        (FirstScore, OpponentScore) = (0, 0);
        StartNewRace([First, Opponent]);
    }
}
