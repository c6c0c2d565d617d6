using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Leads a nation from its group to the final. What the matches bring lies in a pot until the cup is over.</summary>
public sealed class WorldCupCommand(Setup setup) : FootballMatch(setup with { IsWatched = false })
{
    float step;
    float pot;

    public WorldCup Cup { get; } = new(setup.Nation);

    /// <summary>The tree of the last sixteen is open, not the table of the group.</summary>
    public bool IsTreeOpen { get; private set; }

    static string NameOf(int nation) => Looks.NameOf(Nations.All[nation]);

    public override void Started()
    {
        base.Started();
        (step, Reward) = (Reward, 0);
        StartMatch();
    }

    void StartMatch()
    {
        var (opponent, isHome) = Cup.Fixture;
        KickOff(SideOf(Cup.Own, 1), SideOf(opponent, 2), isHome, Cup.Match switch
        {
            <= WorldCup.GroupMatches => $"Group {Cup.Group}, match {Cup.Match} of {WorldCup.GroupMatches}",
            4 => "Round of 16",
            5 => "Quarter-final",
            6 => "Semi-final",
            _ => "The final",
        });
    }

    Side SideOf(int nation, int team)
    {
        var skin = Nations.All[nation];
        return new(NameOf(nation), Nations.Shorts[nation],
            [.. Enumerable.Range(1, Setup.Marbles).Select(i => new Racer((team - 1) * 11 + i, skin, Looks.NoEyes, Looks.TrailOf(skin), team))]);
    }

    protected override void EndMatch()
    {
        if (Ahead == 0 && !Cup.IsInGroup)
        {
            OfferExtraTime();
            return;
        }
        var (wasGroup, match) = (Cup.IsInGroup, Cup.Match);
        Cup.Book(Ahead);
        pot += Earned(match);
        var (own, other) = (NameOf(Cup.Own), (Home.Team[0].Team == 1 ? Away : Home).Name);
        var text = match switch
        {
            < WorldCup.GroupMatches => Ahead == 0 ? "Draw. Go to the next match" : $"{(Ahead > 0 ? own : other)} won!\nGo to the next match",
            WorldCup.GroupMatches => Cup.IsOver ? "You didn't advance to play off" : "Congratulations on\nadvancing to play off",
            WorldCup.Final => Cup.HasWon ? $"Congratulations!\n{own} won the World Cup!" : $"{own} lost the World Cup",
            _ => Ahead > 0 ? $"{own} won!\nGo to the next match" : $"{own} lost!\nThe World Cup has ended for you",
        };
        List<Button> ways = [];
        if (!Cup.IsOver)
            ways.Add(Onward("NextStageButton", "NEXT MATCH", "icon_next", StartMatch));
        if (wasGroup)
            ways.Add(Table("TableGroupButton", "Group", "icon_list", false));
        if (Cup.PlayOff is not null && !(wasGroup && Cup.IsOver))
            ways.Add(Table("TablePlayOffButton", "Play-offs", "icon_trophy", true));
        if (Cup.IsOver)
            Reward = pot;
        // Where the text names the others as winners, they are seen too.
        var isOwn = match >= WorldCup.GroupMatches || Ahead >= 0;
        var team = (Home.Team[0].Team == 1 == isOwn ? Home : Away).Team;
        var captain = team[1];
        var ending = new Ending(text, [.. ways])
        {
            Face = captain, Mates = [.. team.Where(racer => racer != captain)], Winner = Cup.HasWon ? captain : null, HasCup = Cup.HasWon, WinnerName = "",
            Note = Result,
            Reward = Reward, TellsReward = Cup.IsOver, IsGood = !Cup.IsOver && isOwn, IsMerry = Cup.HasWon,
        };
        if (Cup.IsOver)
            End(ending);
        else
            Show(ending);
    }

    /// <summary>A win fills the pot, a draw half as much. The third match counts by whether it led on.</summary>
    float Earned(int match) => match == WorldCup.GroupMatches ? !Cup.IsOver && Ahead != 0 ? step : 0 : Ahead > 0 ? step : Ahead == 0 ? step / 2 : 0;

    Button Table(string name, string text, string icon, bool isTree) => new(name, text, icon)
    {
        Size = EndPanel.Way,
        Pressed = { () => IsTreeOpen = isTree, InfoClick },
    };
}
