using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>What a marble can meet at the bottom of its board.</summary>
public enum Prize
{
    Multiply,
    Release,
    Add,
    Triple,
    FreeRelease,
}

/// <summary>A target below a drop board.</summary>
sealed class Target(Prize prize, float width, MultiplyOrRelease game) : Visual
{
    const float Flash = 0.5f;
    const float Height = ArenaPlan.Target;

    double hitAt = double.NegativeInfinity;

    public Prize Prize => prize;

    /// <summary>Left to right, for so many special ones. They are as wide as makes a good game.</summary>
    public static IReadOnlyList<(Prize Prize, float Width)> Row(IReadOnlyList<Prize> specials) => specials.Count switch
    {
        0 => [(Prize.Multiply, 1.55f), (Prize.Release, 1.25f)],
        1 => [(Prize.Multiply, 1.2f), (specials[0], 0.4f), (Prize.Release, 1.2f)],
        2 => [(specials[0], 0.45f), (Prize.Multiply, 0.9f), (Prize.Release, 1), (specials[1], 0.45f)],
        3 => [(specials[0], 0.5f), (Prize.Multiply, 0.5f), (specials[1], 0.35f), (Prize.Release, 0.9f), (specials[2], 0.55f)],
        _ => [(Prize.Multiply, 0.5f), .. specials.Select(special => (special, 1.4f / specials.Count)), (Prize.Release, 0.9f)],
    };

    public static Node New(Prize prize, float width, MultiplyOrRelease game) =>
        new($"{prize}") { Parts = { new Body(Polygon.Box(width, Height)), new Target(prize, width, game) { Layer = 1 } } };

    public void Hit() => hitAt = Clock.RealNow;

    public override void Draw(Painter painter) =>
        Paint(painter, Node.Position, new(width - 0.05f, Height), prize, game.Worth(prize), Math.Max(0, 1 - (float)(Clock.RealNow - hitAt) / Flash));

    /// <summary>On a board, and where the player chooses what stands there.</summary>
    public static void Paint(Painter painter, Vector2 at, Vector2 size, Prize prize, int worth, float flash = 0)
    {
        var (text, icon, colour) = prize switch
        {
            Prize.Multiply => ($"x{worth}", "", new(132, 84, 226)),
            Prize.Release => ("", "icon_lightning", Look.Danger),
            Prize.Add => ($"+{worth}", "", Look.Calm),
            Prize.Triple => ($"x{worth}", "", Look.Emerald.Darker(0.15f)),
            _ => ("FREE", "icon_lightning", Look.Gold),
        };
        var lip = new Vector2(0, size.Y / 20);
        painter.Round(at, size, size.Y / 5, colour.Darker(0.4f));
        painter.Round(at + lip, size - 2 * lip, size.Y / 5, colour.Lighter(0.15f + 0.7f * flash), colour.Lighter(0.7f * flash));
        var ink = Look.TextOn(colour);
        // One with both has its text below.
        var below = text != "" && icon != "" ? new Vector2(0, size.Y / 4) : default;
        if (icon != "")
            painter.Draw(icon, at + below / 2, new(Math.Min(0.77f * size.Y - below.Y / 2, size.X * 0.9f)), 0, ink);
        if (text != "")
            painter.Text(text, at - below, Math.Min(0.7f * size.Y, size.X * 0.84f / painter.Measure(text, 1)), ink);
    }
}

/// <summary>A target as it stands on the boards when a game begins.</summary>
sealed class TargetSign(Prize prize) : Control
{
    public override void Draw(Painter painter) => Target.Paint(painter, Position, Size, prize, MultiplyOrRelease.Worth(prize, 0));
}
