using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Teams race together. Whoever gets no marble through a stage is out, until one team is left or the last stage decides.</summary>
public sealed class TeamsCommand(Setup setup) : StagedRace(setup)
{
    /// <summary>Number of the marble that the player steers, one of the first team. 0 while none is chosen.</summary>
    int currentmarble;

    /// <summary>The marbles through in this stage, the fastest first.</summary>
    readonly List<Racer> through = [];

    /// <summary>The marbles that may start in the next stage; after the last one, those that got through it.</summary>
    public IReadOnlyList<Racer> Field { get; private set; } = setup.Field;

    public bool IsFirstRace => Runners.Count == 0;

    public bool IsOver { get; private set; }

    bool IsLastRace => Wanted == 1;

    /// <summary>The player chooses a marble for the next stage.</summary>
    public bool CanPick => !IsWatched && !IsOver;

    protected override int Own => currentmarble;

    protected override bool SendsHome => true;

    Button Teams => InfoButton("Teams", "icon_users");

    protected override IReadOnlyList<Vector2> Grid => Setup.IsClassic ? StartGrid.ClassicTeams : base.Grid;

    public override void Started()
    {
        base.Started();
        Wanted = Math.Max(1, Setup.Field.Count - Setup.Rule);
        Promise(Setup.Marbles, 2, 5, 10, 15, 20, 30, 40, 60);
        Promise(Setup.Teams, 2, 6, 10);
        Promise(Setup.Rule, 1, 3, 5, 7, 9, 10);
        Choose();
    }

    /// <summary>A watched classic game goes on by itself.</summary>
    void Choose()
    {
        if (IsWatched && Setup.IsClassic)
            SelectMarbleClick();
        else
            InfoClick();
    }

    /// <summary>How many of a team's marbles are through in this stage.</summary>
    public int ThroughOf(int team) => through.Count(racer => racer.Team == team);

    /// <summary>As which one a marble came through the stage before; 0 before the first.</summary>
    public int LastPlaceOf(Racer racer) => through.IndexOf(racer) + 1;

    /// <summary>The player takes this marble into the next stage.</summary>
    public void TeamsID(Racer racer)
    {
        currentmarble = racer.Number;
        SelectMarbleClick();
    }

    public void SelectMarbleClick()
    {
        if (IsFirstRace)
            StartRace(Field);
        else
            NextStageClick();
    }

    public override void NextStageClick()
    {
        Wanted = Math.Max(1, Wanted - Setup.Rule);
        through.Clear();
        IsOver = false;
        base.NextStageClick();
    }

    protected override void Dress(Node marble, Racer racer)
    {
        var ring = TeamColours.Ring(racer.Team, Physique.Width);
        marble.Parts.Add(ring);
        MarbleScript.AddRim(marble, ring.Tint, ring.Size.X);
    }

    protected override void Finished(MarbleScript marble) => through.Add(marble.Racer);

    protected override void EndRace()
    {
        Field = [.. through];
        // The fastest first: two of them may come in within the last step.
        var teams = through.Select(racer => racer.Team).Distinct().ToList();
        var isIn = !IsWatched && teams.Contains(1);
        IsOver = teams.Count < 2 || IsLastRace || !IsWatched && !isIn;
        if (!IsOver)
            Choose();
        else if (isIn)
            End(Won(1, Mode.Verdict.Won) with { Reward = Reward, IsMerry = true });
        else if (IsWatched)
            End(Won(teams[0], Mode.Verdict.Watched) with { IsMerry = true });
        else if (IsLastRace)
        {
            var ending = Won(teams[0], Mode.Verdict.Lost);
            End(ending with { WinnerName = Mode.Verdict.Herald + ending.Winner!.Name });
        }
        else
            Lose("None of your marbles is through.", more: [Teams]);
    }

    /// <summary>The team's fastest marble stands before its mates.</summary>
    Ending Won(int team, string text)
    {
        var first = through.First(racer => racer.Team == team);
        return new(string.Format(text, Setup.NameOf(team).Full, team), Teams)
        {
            Winner = first,
            Mates = [.. Setup.Field.Where(racer => racer.Team == team && racer != first)],
        };
    }
}
