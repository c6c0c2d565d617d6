using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>How a contest ends: what the end panel says, and the ways on from there. Each panel gets buttons of its own.</summary>
public abstract partial class Contest
{
    protected Button Menu => ToMenu(true);

    /// <param name="isOver">Escape leaves no game that can still be won.</param>
    protected Button ToMenu(bool isOver) => new("MenuButton", "Menu", "icon_home") { IsWayOut = isOver, Size = EndPanel.Way, Pressed = { Controls.MenuClick } };

    protected Button GetItAgain => new("RewardButton", "Watch and get it again", "icon_video")
    {
        Colour = Look.Gold, Size = EndPanel.Way, Pressed = { Scene.Find<RewardCommand>()!.RewardClick },
    };

    protected Button InfoButton(string text, string icon) => new("InfoButton", text, icon) { Size = EndPanel.Way, Pressed = { InfoClick } };

    /// <summary>Also the way out, where there is no other.</summary>
    protected static Button Onward(string name, string text, string icon, Action pressed) =>
        new(name, text, icon) { IsWayOut = true, Colour = Look.Emerald, Size = EndPanel.FirstWay, Pressed = { pressed } };

    /// <summary>The ways on from a win. A classic one pays only once, but is counted.</summary>
    protected Button[] WaysAfterWin(params Button[] more)
    {
        if (!Setup.IsClassic)
            return [GetItAgain, .. more, Menu];
        var menu = new Button("MenuAfterWin", "Menu", "icon_home") { IsWayOut = true, Size = EndPanel.Way, Pressed = { Mode.CountWin, Controls.MenuClick } };
        return [.. more, menu];
    }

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
            Show(new(verdict.Watched, [.. more, Menu]) { Winner = winner, HasCup = verdict.HasCup, Note = Result, IsMerry = true });
        else if (hasWon)
            Show(new(verdict.Won, WaysAfterWin(more)) { Winner = winner, HasCup = verdict.HasCup, Note = Result, Reward = Reward, IsMerry = true });
        else
            Show(new(verdict.Lost, [.. more, Menu])
            {
                Winner = winner, WinnerName = verdict.Herald + winner?.Name, Note = Result, Loser = Setup.Field.FirstOrDefault(racer => racer.Number == Own),
            });
    }

    /// <summary>The player is out. Where others go on, they can be watched.</summary>
    protected void Lose(string note = "", bool othersGoOn = true, params Button[] more)
    {
        Button[] watch = othersGoOn ? [Onward("ContinueWatchingButton", "Continue watching", "icon_eye", ContinueWatchingClick)] : [];
        Show(new(Mode.Verdict.Out, [.. watch, .. more, Menu]) { Face = Runner(Own)?.Racer, Note = note });
    }

    /// <summary>Stops everything, shows an end panel, and pays for a win.</summary>
    protected void Show(Ending ending)
    {
        Controls.Stop(View.End);
        Player.gemsCount += ending.Reward;
        Scene.Find<EndPanel>()!.Show(ending);
    }
}
