using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>One match between the two teams of the line-up.</summary>
public sealed class FootballCommand(Setup setup) : FootballMatch(setup)
{
    public static void Build(Scene scene, Setup setup) => Scoreboard.Build(scene, new FootballCommand(setup));

    public override void Started()
    {
        base.Started();
        KickOff(SideOf(1), SideOf(2), Setup.IsHome, "");
    }

    Side SideOf(int team)
    {
        var name = Setup.NameOf(team);
        return new(name.Full, name.Short, [.. Setup.Field.Where(racer => racer.Team == team)]);
    }

    protected override void EndMatch()
    {
        if (Ahead == 0)
        {
            OfferExtraTime(Menu(false));
            return;
        }
        var winner = SideOf(Ahead > 0 ? 1 : 2);
        var hasWon = Ahead > 0 && !IsWatched;
        End(new($"{winner.Name} won!")
        {
            Winner = winner.Team[1], WinnerName = "", Mates = [.. winner.Team.Where((_, i) => i != 1)], Note = Result, Reward = hasWon ? Reward : 0,
            IsMerry = hasWon || IsWatched,
        });
    }
}
