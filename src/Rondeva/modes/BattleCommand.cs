using System.Collections;
using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>The first marble of every race scores, until one has the points to win.</summary>
public sealed class BattleCommand : RaceDriver
{
    /// <summary>By the marble's number, from 1.</summary>
    public static readonly int[] points = new int[9];

    /// <summary>Scored in the race before; its points shine for a moment.</summary>
    public int Shining { get; private set; }

    /// <summary>The leader's points, and how many win.</summary>
    public override string Quota => $"{points.Max()} / {Mode.Rule}";

    protected override Mode Mode => Mode.Battle;

    public override void Started()
    {
        base.Started();
        Array.Clear(points);
        Promise(Mode.Marbles, 2, 3, 5, 7, 8);
        Promise(Mode.Rule, 1, 2, 3, 4, 5);
        StartRace(Mode.LineUp!.Slots.Take(Mode.Marbles));
    }

    protected override StartPlaces Places() => new(
        from x in new[] { -1, 1 }
        from place in new Vector2[] { new(0.15f, 3.45f), new(0.15f, 1.95f), new(0.45f, 3.2f), new(0.45f, 2.2f) }
        select place * new Vector2(x, 1));

    protected override bool GoesOn(MarbleScript marble) => true;

    protected override void Finished(MarbleScript marble)
    {
        if (finishedmarbles > 1)
            return;
        points[marble.Number]++;
        MarbleScript.CommandFinishedMarble = marble;
    }

    protected override void EndRace()
    {
        var winner = MarbleScript.CommandFinishedMarble!;
        if (points[winner.Number] < Mode.Rule)
        {
            if (MainMenu.spectator)
                NextStageClick();
            else
                Show(new("", "NextStageButton") { Note = winner.Number == Own ? "A point for you!" : "A point for", Winner = winner });
        }
        else if (MainMenu.spectator)
            Show(new("The winner is", "MenuButton") { Winner = winner });
        else if (winner.Number != Own)
            Show(new("You lost! The winner is", "MenuButton") { Winner = winner });
        else
            Show(new("Congratulations! You won!", "RewardButton", "MenuButton") { Winner = winner, Reward = emeraldReward });
    }

    public override void NextStageClick()
    {
        Run(Shine(MarbleScript.CommandFinishedMarble!.Number));
        base.NextStageClick();
    }

    IEnumerator Shine(int number)
    {
        Shining = number;
        yield return 2;
        Shining = 0;
    }
}
