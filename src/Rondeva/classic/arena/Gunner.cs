using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>One of the players: the points that its marble gathers, and the shots that they become.</summary>
public sealed class Gunner(Racer racer, int dots = 0)
{
    /// <summary>Seconds between two shots, while the cannon looks into the middle of the field and while it doesn't.</summary>
    const float Fast = 0.05f, Slow = 0.2f;
    const float Bonus = 0.01f;

    int asked;
    int fired;
    float wait;
    float gained;

    public Racer Racer => racer;

    public int Number => racer.Number;

    /// <summary>Of its tiles and shots.</summary>
    public Colour Colour => racer.Trail;

    /// <summary>Of what stands on its tiles and in its column: dark colours are lifted the most.</summary>
    public Colour Light => Colour.Lighter(0.55f - 0.3f * Colour.Brightness);

    /// <summary>Marks what is the player's, where somebody else has nearly the same colour. The dots stand across a square.</summary>
    public void Mark(Painter painter, Vector2 at, float size)
    {
        for (var dot = 0; dot < dots; dot++)
            painter.Draw("ui_circle", at + new Vector2((dot - (dots - 1) / 2f) * size / 3), new(size / (dots == 1 ? 2 : 3)), 0, Look.TextOn(Colour));
    }

    public int Points { get; private set; } = 1;

    public int Tiles { get; set; }

    public bool IsOut { get; private set; }

    /// <summary>When it has last thrown somebody out.</summary>
    public double CheeredAt { get; set; } = double.NegativeInfinity;

    /// <summary>Shots that are still to come.</summary>
    public int Shots => asked - fired;

    bool IsShooting => asked > 0;

    public void Gain(int factor, int more = 0) => Points = Capped((long)Points * factor + more);

    /// <summary>A volley that is under way goes on for longer.</summary>
    public void Release(bool keepsPoints)
    {
        if (!IsShooting)
            wait = Slow;
        // Player 1 shoots once less than the others.
        asked = Capped((long)asked + Points + (IsShooting || Number == 1 ? 0 : 1));
        if (!keepsPoints)
            Points = 1;
    }

    public void HitBonus() => gained += Bonus;

    public void CeaseFire() => asked = fired = 0;

    public void GoOut()
    {
        IsOut = true;
        CeaseFire();
    }

    /// <summary>Asked in every step: whether a shot leaves now.</summary>
    public bool Shoots(bool isQuick)
    {
        if (!IsShooting)
            return false;
        wait -= Clock.StepLength;
        if (wait > 0)
            return false;
        // With enough bonus there is a shot in every step, and no more.
        wait = Math.Max(0, wait + (isQuick ? Fast : Slow) - gained);
        if (++fired >= asked)
            CeaseFire();
        return true;
    }

    static int Capped(long number) => (int)Math.Min(int.MaxValue, number);
}
