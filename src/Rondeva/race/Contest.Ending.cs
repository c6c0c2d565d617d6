using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>How a contest ends: what the end panel says, and the ways on from there. Each panel gets buttons of its own.</summary>
public abstract partial class Contest
{
    /// <param name="isOver">Escape leaves no game that can still be won.</param>
    protected Button Menu(bool isOver) => new("MenuButton", "Menu", "icon_home") { IsWayOut = isOver, Size = EndPanel.Way, Pressed = { Controls.MenuClick } };

    Button GetItAgain => new("RewardButton", "Watch and get it again", "icon_video")
    {
        Colour = Look.Gold, Size = EndPanel.Way, Pressed = { Scene.Find<RewardCommand>()!.RewardClick },
    };

    protected Button InfoButton(string text, string icon) => new("InfoButton", text, icon) { Size = EndPanel.Way, Pressed = { InfoClick } };

    /// <summary>Also the way out, where there is no other.</summary>
    protected static Button Onward(string name, string text, string icon, Action pressed) =>
        new(name, text, icon) { IsWayOut = true, Colour = Look.Emerald, Size = EndPanel.FirstWay, Pressed = { pressed } };

    /// <summary>To the standings or the roster, and from there back to the end panel.</summary>
    public void InfoClick() => Controls.Stop(View.Info);

    public void BackClick() => Controls.Stop(View.End);

    /// <summary>Stands below the winner.</summary>
    protected virtual string Result => "";

    /// <summary>The game is decided: the same panel for those who won, lost, or only watched.</summary>
    protected void Decide(bool hasWon, Racer? winner, params Button[] more)
    {
        var verdict = Mode.Verdict;
        if (IsWatched)
            End(new(verdict.Watched, more) { Winner = winner, HasCup = verdict.HasCup, Note = Result, IsMerry = true });
        else if (hasWon)
            End(new(verdict.Won, more) { Winner = winner, HasCup = verdict.HasCup, Note = Result, Reward = Reward, IsMerry = true });
        else
            End(new(verdict.Lost, more)
            {
                Winner = winner, WinnerName = verdict.Herald + winner?.Name, Note = Result, Loser = Setup.Field.FirstOrDefault(racer => racer.Number == Own),
            });
    }

    /// <summary>The player is out. Where others go on, they can be watched.</summary>
    protected void Lose(string note = "", bool othersGoOn = true, params Button[] more)
    {
        Button[] watch = othersGoOn ? [Onward("ContinueWatchingButton", "Continue watching", "icon_eye", ContinueWatchingClick)] : [];
        End(new(Mode.Verdict.Out, [.. watch, .. more]) { Face = Runner(Own)?.Racer, Note = note });
    }

    /// <summary>The game is over for the player. The panel also leads to the menu, and a win can be paid once more. A classic one pays only once, but is counted.</summary>
    protected void End(Ending ending)
    {
        var (isPaid, menu) = (ending.Reward > 0, Menu(true));
        if (isPaid && Mode.CountWin is { } count)
        {
            menu.Name = "MenuAfterWin";
            count();
        }
        Show(ending with { Ways = [.. isPaid && !Setup.IsClassic ? [GetItAgain] : Array.Empty<Button>(), .. ending.Ways, menu] });
    }

    /// <summary>Stops everything, shows an end panel, and pays for a win.</summary>
    protected void Show(Ending ending)
    {
        Controls.Stop(View.End);
        Player.gemsCount += ending.Reward;
        Scene.Find<EndPanel>()!.Show(ending);
    }
}
