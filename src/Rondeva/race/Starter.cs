using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Carries the marbles round in a turning ring, and lets them go when the countdown ends.</summary>
public sealed class Starter(Gate gate, float seconds, bool countsDown) : Component
{
    /// <summary>Seconds until the gate opens.</summary>
    public float Remaining { get; set; } = seconds;

    Label? digits;
    int shown;

    /// <summary>Opens about so many seconds later: nobody can time a nudge by the clock alone.</summary>
    public static Starter Close(Gate gate, float seconds, bool countsDown) =>
        CloseExactly(gate, About(seconds, Chance.Float(0, 1)), countsDown);

    /// <param name="luck">From 0 to 1.</param>
    public static float About(float seconds, float luck) => seconds >= 1 ? seconds - 0.5f + luck : seconds - 0.1f + luck / 2;

    /// <summary>
    /// Nobody knows when it will open, which way it turns, and how fast. With just these bounds none of its places is
    /// better than the others, though each marble always waits at the same one. The track lab tells how fair it is.
    /// </summary>
    public static Starter CloseFairly(Gate gate) => CloseExactly(gate, Chance.Float(2, 4), turning: Chance.Float(150, 700) * (Chance.Int(0, 2) * 2 - 1));

    /// <summary>Where something is only tried, no setting tells how long to wait.</summary>
    public static Starter CloseForTrial(Gate gate) => CloseExactly(gate, Chance.Float(2, 5));

    /// <summary>Takes the place of a gate that is still closed.</summary>
    public static Starter CloseExactly(Gate gate, float seconds, bool countsDown = false, float turning = 300)
    {
        Scenes.Current.Find<Starter>()?.Node.Remove();
        var starter = new Starter(gate, seconds, countsDown);
        gate.Stand(turning).Parts.Add(starter);
        return starter;
    }

    public override void Started() => digits = Scene.Find("countdownText") as Label;

    public override void Frame()
    {
        if (Remaining <= 0)
        {
            Die();
            return;
        }
        if (Remaining <= 3 && countsDown)
            Count((int)MathF.Ceiling(Remaining));
        Remaining -= Clock.Delta;
    }

    void Count(int second)
    {
        if (digits is null || shown == second)
            return;
        shown = second;
        (digits.Text, digits.Shown) = (second.ToString(), true);
        digits.StopMotions();
        digits.Animate(1, part =>
        {
            digits.Scale = new(1 + 0.8f * MathF.Pow(1 - Math.Min(1, part * 4), 2));
            digits.Cover = 1 - MathF.Pow(part, 4);
        });
    }

    /// <summary>Opens the gate.</summary>
    public void Die()
    {
        Burst.At(Node.At, Look.Gold, 2 * gate.Outer, 3 * gate.Outer, -1);
        Node.Remove();
        Contest.Current?.GateOpened();
    }

    public override void Removed() => digits?.Shown = false;
}
