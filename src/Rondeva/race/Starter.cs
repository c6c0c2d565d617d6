using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Race;

/// <summary>Carries the marbles round in a turning ring, and lets them go when the countdown ends.</summary>
public sealed class Starter : Component
{
    const float Inner = 1.85f;
    const float Outer = 2;
    const int Sides = 48;

    static readonly Template ring = new("circleRotation", () => new Node
    {
        Parts =
        {
            new Body([.. Enumerable.Range(0, Sides).Select(Piece), Bar]) { Kind = BodyKind.Kinematic, Friction = 0.3f },
            new Spin(),
            new Form([Ring(0), Ring(Sides / 2), Bar]) { Layer = 2, Colour = Look.Gold },
        },
    });

    static readonly Template floor = new("invisibleWall", () => new Node { Parts = { new Body(Polygon.Box(5, 0.2f)) } });

    float remaining;
    Label? digits;
    int shown;

    /// <summary>Seconds until it opens. Left out, the player's own setting decides, and a little chance.</summary>
    public float? Seconds { get; init; }

    static Polygon Bar => Polygon.Box(2.5f, 0.2f);

    static Vector2 At(int side, float radius)
    {
        var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
        return new Vector2(cos, sin) * radius;
    }

    static Polygon Piece(int side) => new(At(side, Inner), At(side, Outer), At(side + 1, Outer), At(side + 1, Inner));

    static Polygon Ring(int from) => new(
        [.. Enumerable.Range(from, Sides / 2 + 1).Select(side => At(side, Outer)), .. Enumerable.Range(from, Sides / 2 + 1).Reverse().Select(side => At(side, Inner))]);

    public static Starter Place(float? seconds = null)
    {
        Scenes.Copy(floor, new(0, 0.3f));
        var gate = Scenes.Copy(ring, StartPlaces.Centre);
        var starter = new Starter { Seconds = seconds };
        gate.Parts.Add(starter);
        return starter;
    }

    public override void Started()
    {
        digits = Scene.Find("countdownText") as Label;
        remaining = Seconds ?? Draw(MainMenu.countdownTime * 0.5f);
    }

    /// <summary>Nobody can time a nudge by the clock alone.</summary>
    static float Draw(float seconds) => seconds >= 1 ? Chance.Float(seconds - 0.5f, seconds + 0.5f) : Chance.Float(seconds - 0.1f, seconds + 0.4f);

    public override void Frame()
    {
        if (remaining <= 0)
        {
            Die();
            return;
        }
        if (remaining <= 3 && Seconds is null && MainMenu.isCountdown == 2)
            Count((int)MathF.Ceiling(remaining));
        remaining -= Clock.Delta;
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
        if (digits is not null)
            digits.Shown = false;
        Burst.At(Node.At, Look.Gold, 2 * Outer, 3 * Outer, -1);
        Node.Remove();
        foreach (var name in new[] { "invisibleWall(Clone)", "boxRotation(Clone)" })
            Scenes.Find(name)?.Remove();
        Contest.Current?.GateOpened();
    }
}
