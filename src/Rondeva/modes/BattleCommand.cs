using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>The first marble of every race scores, until one has the points to win.</summary>
public sealed class BattleCommand(Setup setup) : StagedRace(setup)
{
    readonly Dictionary<int, int> points = setup.Field.ToDictionary(racer => racer.Number, _ => 0);
    (int Number, double Until) shining;

    /// <summary>By the marble's number.</summary>
    public IReadOnlyDictionary<int, int> Points => points;

    /// <summary>Scored in the race before; its points shine for a moment.</summary>
    public int Shining => Clock.Now < shining.Until ? shining.Number : 0;

    /// <summary>The leader's points, and how many win.</summary>
    public override string Quota => $"{points.Values.Max()} / {Setup.Rule}";

    public override string QuotaIcon => "icon_trophy";

    public override void Started()
    {
        base.Started();
        Promise(Setup.Marbles, 2, 3, 5, 7, 8);
        Promise(Setup.Rule, 1, 2, 3, 4, 5);
        StartRace(Setup.Field);
    }

    protected override string Result => IsWatched ? "" : $"You have {InPoints(points[Own])}.";

    protected override IReadOnlyList<Vector2> Grid => Venue.SmallGrid;

    protected override bool GoesOn(MarbleScript marble) => true;

    protected override void Finished(MarbleScript marble)
    {
        if (marble == Winner)
            points[marble.Number]++;
    }

    protected override void EndRace()
    {
        var (winner, isOwn) = (Winner!, Winner!.Number == Own);
        if (points[winner.Number] >= Setup.Rule)
            Decide(isOwn, winner.Racer);
        else if (IsWatched)
            NextStageClick();
        else
            Show(new(isOwn ? "You finished first\nand got one more point." : string.Format(Mode.Verdict.Point, winner.Number - 1), WaysOn)
            {
                Face = winner.Racer, Note = Result, IsGood = isOwn, Loser = isOwn ? null : Runner(Own)?.Racer, Points = (points[winner.Number], Setup.Rule),
            });
    }

    public override void NextStageClick()
    {
        shining = (Winner!.Number, Clock.Now + 2);
        base.NextStageClick();
    }
}
