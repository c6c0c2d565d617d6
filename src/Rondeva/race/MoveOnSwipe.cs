using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Lets the player nudge the own marble: a swipe costs a full bar of mana.</summary>
public sealed class MoveOnSwipe : Component
{
    public const float manaMax = 100;

    static readonly Dictionary<string, Vector2> forces = new()
    {
        ["Up"] = new(0, 10),
        ["Down"] = new(0, -10),
        ["Left"] = new(-10, 0),
        ["Right"] = new(10, 0),
        ["UpRight"] = new(5, 10),
        ["UpLeft"] = new(-5, 10),
        ["DownRight"] = new(5, -10),
        ["DownLeft"] = new(-5, -10),
    };

    public float manaAmount;

    public float manaRegenAmount { get; set; } = 50;

    /// <summary>What a swipe does to the marble. None for a push.</summary>
    public Action<Vector2>? Nudge { get; set; }

    double refusedAt = double.NegativeInfinity;

    /// <summary>The player has just swiped without a full bar.</summary>
    public bool IsRefused => Clock.RealNow - refusedAt < 0.2;

    public override void Frame() => manaAmount = Math.Min(manaMax, manaAmount + manaRegenAmount * Clock.Delta);

    public override void Swiped(string direction)
    {
        if (Clock.Scale == 0 || !forces.TryGetValue(direction, out var force))
            return;
        if (manaAmount < manaMax)
        {
            refusedAt = Clock.RealNow;
            return;
        }
        (Nudge ?? Node.Body!.Push)(force);
        Burst.At(Node.At, Colour.White, 0.3f, 1.6f);
        Gust.At(Node.At, force);
        manaAmount = 0;
    }
}
