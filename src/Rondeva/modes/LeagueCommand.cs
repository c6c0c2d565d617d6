using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Every round gives points for the place, and the sum of all rounds decides.</summary>
public sealed class LeagueCommand(Setup setup) : StagedRace(setup)
{
    readonly Dictionary<int, int> scores = setup.Field.ToDictionary(racer => racer.Number, _ => 0);

    /// <summary>All marbles from the leader down; in a classic league each keeps its row. Equals share a place, and stand in the order of the line-up.</summary>
    public IReadOnlyList<(int Place, Racer Racer, int Score)> Standings { get; private set; } = [];

    public override int Laps => Setup.Rule;

    public bool IsLastRound => Lap >= Laps;

    public override void Started()
    {
        base.Started();
        Wanted = Setup.Marbles;
        Promise(Setup.Marbles, 4, 8, 15, 20, 24, 30, 32);
        Promise(Setup.Rule, 1, 2, 4, 6, 8, 10);
        StartRace(Setup.Field);
    }

    protected override string Result =>
        IsWatched ? "" : Standings.Where(row => row.Racer.Number == Own).Select(row => $"Place {row.Place}, {InPoints(row.Score)}").FirstOrDefault("");

    protected override void Finished(MarbleScript marble) => scores[marble.Number] += Wanted + 1 - marble.Place;

    protected override void EndRace()
    {
        Standings =
        [
            .. from racer in Setup.Field
               let score = scores[racer.Number]
               orderby Setup.IsClassic ? 0 : -score
               select (1 + scores.Values.Count(other => other > score), racer, score),
        ];
        if (!IsLastRound)
        {
            InfoClick();
            return;
        }
        var standings = InfoButton("Standings", "icon_ranking");
        var winners = Standings.Where(row => row.Place == 1).Select(row => row.Racer).ToList();
        var hasWon = winners.Exists(IsOwn);
        if (winners.Count == 1 || hasWon)
            Decide(hasWon, hasWon ? Setup.Field.First(racer => racer.Number == Own) : winners[0], standings);
        else
            End(new(IsWatched ? Mode.Verdict.WatchedSeveral : Mode.Verdict.LostToSeveral, standings)
            {
                Mates = winners, Note = $"{winners.Count} marbles have {scores.Values.Max()} points each.", IsMerry = IsWatched,
            });
    }
}
