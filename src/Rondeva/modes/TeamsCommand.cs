using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Teams race together. Whoever gets no marble through a stage is out, until one team is left or the last stage decides.</summary>
public sealed class TeamsCommand : StagedRace
{
    /// <summary>Number of the marble that the player steers, one of the first team. 0 while none is chosen.</summary>
    public static int currentmarble;

    /// <summary>The marbles through in this stage, the fastest first.</summary>
    readonly List<Slot> through = [];

    /// <summary>The marbles that may start in the next stage; after the last one, those that got through it.</summary>
    public IReadOnlyList<Slot> Field { get; private set; } = [];

    public bool IsFirstRace => Marbles.Count == 0;

    public bool IsOver { get; private set; }

    /// <summary>The player chooses a marble for the next stage.</summary>
    public bool CanPick => !MainMenu.spectator && !IsOver;

    protected override Mode Mode => Mode.Teams;

    protected override int Own => currentmarble;

    public override void Started()
    {
        base.Started();
        currentmarble = 0;
        int teams = Mode.TeamCount, marbles = Mode.Marbles;
        Admit(teams * marbles - Mode.Rule);
        Promise(marbles, 2, 5, 10, 15, 20, 30, 40, 60);
        Promise(teams, 2, 6, 10);
        Promise(Mode.Rule, 1, 3, 5, 7, 9, 10);
        Field = [.. Mode.LineUp!.Slots.Where(slot => slot.Team <= teams && slot.Number <= marbles)];
        InfoClick();
    }

    /// <summary>How many of a team's marbles are through in this stage.</summary>
    public int Through(int team) => through.Count(slot => slot.Team == team);

    /// <summary>The player takes this marble into the next stage.</summary>
    public void TeamsID(Slot slot)
    {
        currentmarble = slot.Flat;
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
        through.Clear();
        IsOver = false;
        base.NextStageClick();
    }

    protected override void Dress(Node marble, Slot slot) => marble.Parts.Add(TeamColours.Ring(slot.Team));

    protected override void Finished(MarbleScript marble) => through.Add(Mode.LineUp![marble.Number]);

    protected override void EndRace()
    {
        Field = [.. through];
        var teams = through.Select(slot => slot.Team).Distinct().ToList();
        var isIn = !MainMenu.spectator && teams.Contains(1);
        IsOver = teams.Count < 2 || IsLastRace || !MainMenu.spectator && !isIn;
        if (!IsOver)
            InfoClick();
        else if (isIn)
            Show(Won(1, "Congratulations!\nYour team\n{0} won!", "RewardButton", "InfoClick", "MenuButton") with { Reward = emeraldReward });
        else if (MainMenu.spectator)
            Show(Won(teams.Max(), "The winner is\n{0}!", "InfoClick", "MenuButton"));
        else if (IsLastRace)
            Show(Won(teams.Max(), "Your team lost!\nThe winner is\n{0}!", "InfoClick", "MenuButton"));
        else
            Show(new("Your team lost!", "ContinueWatchingButton", "InfoClick", "MenuButton"));
    }

    /// <summary>The team's fastest marble stands before its mates.</summary>
    Ending Won(int team, string text, params string[] buttons)
    {
        var first = through.First(slot => slot.Team == team);
        return new(string.Format(text, TeamData.NameOf(team)), buttons)
        {
            Winner = Marble(first.Flat),
            Mates = [.. Mode.LineUp!.Team(team).Take(Mode.Marbles).Where(slot => slot != first)],
        };
    }
}
