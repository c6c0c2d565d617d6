using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Classic.Arena;

/// <summary>
/// Every player's marble falls through a board again and again, and what it meets there multiplies the player's points
/// or fires them at the others. The last one whose cannon stands has won.
/// </summary>
public sealed class MultiplyOrRelease(Setup setup, IReadOnlyList<Prize> specials) : Contest(setup)
{
    /// <summary>Marbles come in so far from the middle of their column.</summary>
    const float Spread = 0.6f;

    readonly ArenaPlan plan = ArenaPlan.For(setup.Field.Count);
    readonly Node[] boards = new Node[setup.Field.Count];
    Cannon[] cannons = [];
    Shots shots = null!;
    double bonusAt = double.PositiveInfinity;

    public IReadOnlyList<Gunner> Gunners { get; } = [.. setup.Field.Zip(PlayerColours.Dots([.. setup.Field.Select(racer => racer.Trail)]),
        (racer, dots) => new Gunner(racer, dots))];

    int Out => Gunners.Count(gunner => gunner.IsOut);

    internal int Worth(Prize prize) => Worth(prize, Out);

    /// <summary>The fewer players are left, the more a hit is worth.</summary>
    internal static int Worth(Prize prize, int beaten) => prize switch { Prize.Add => 1 + beaten, Prize.Triple => 3 * (1 + beaten), _ => 2 + beaten };

    protected override Physique Physique { get; } = new(Width: 0.5f);

    /// <summary>No marble can be stuck for long, and a throw would change where it lands.</summary>
    public override bool CanFree => false;

    /// <summary>Its colour is that of the player's tiles, whatever it wears.</summary>
    protected override void Dress(Node marble, Racer racer) =>
        marble.Parts.Add(new Sprite { Picture = Pictures.Find("ui_circle"), Size = new(Physique.Width * 1.2f), Tint = racer.Trail.Lighter(0.45f), Layer = 9 });

    public override void Started()
    {
        base.Started();
        Reward = 0.5f;
        cannons = [.. Gunners.Zip(plan.Seats, (gunner, seat) => new Cannon(gunner, seat) { Layer = 4 })];
        var tiles = new TileField(plan, Gunners, cannons) { CannonHit = Hit };
        shots = new Shots(tiles) { Layer = 3 };
        Scene.World.Children.Add(new("Field") { Parts = { tiles, shots } });
        for (var i = 0; i < cannons.Length; i++)
        {
            Scene.World.Children.Add(new($"Cannon{i + 1}") { At = plan.MiddleOf(plan.Seats[i]), Parts = { cannons[i] } });
            boards[i] = DropBoard.Build(plan, plan.Seats[i], Gunners[i].Light, specials, this);
            Drop(Enter(Gunners[i].Racer, default));
        }
        Controls.Begin();
    }

    void Drop(MarbleScript marble)
    {
        var seat = plan.Seats[marble.Number - 1];
        marble.Node.At = new(seat.Targets.X + Chance.Float(-Spread, Spread), seat.Top);
        marble.Node.Body!.Velocity = default;
    }

    public override void Touched(MarbleScript marble, Node other)
    {
        // One that falls onto the seam of two targets is back at the top when it is told of the second.
        if (other.Get<Target>() is not { } target || marble.Node.At.Y > plan.Seats[marble.Number - 1].Targets.Y + 1)
            return;
        var gunner = Gunners[marble.Number - 1];
        target.Hit();
        if (target.Prize is Prize.Release or Prize.FreeRelease)
            new Delivery(gunner, other.Position, cannons[gunner.Number - 1].Node.At) { Layer = 21 }.Show();
        switch (target.Prize)
        {
            case Prize.Multiply or Prize.Triple:
                gunner.Gain(Worth(target.Prize));
                break;
            case Prize.Add:
                gunner.Gain(1, Worth(Prize.Add));
                break;
            default:
                gunner.Release(target.Prize == Prize.FreeRelease);
                break;
        }
        Drop(marble);
    }

    public override void Watch(MarbleScript marble)
    {
        if (Math.Abs(marble.Node.At.X - plan.Seats[marble.Number - 1].Targets.X) > ArenaPlan.Column)
            Drop(marble);
    }

    public override void Step()
    {
        foreach (var cannon in cannons)
            if (cannon.Owner.Shoots(cannon.IsQuick))
                foreach (var other in cannons)
                    if (other == cannon || other.Captor == cannon.Owner)
                        shots.Fire(cannon.Owner, other);
        AwaitBonus();
    }

    /// <summary>Once no more than three play, there is a bonus; and after each one that was hit, another.</summary>
    void AwaitBonus()
    {
        if (shots.Bonus is not null || Gunners.Count - Out > 3)
            return;
        if (double.IsPositiveInfinity(bonusAt))
            bonusAt = Clock.Now + Chance.Float(15, 20);
        if (Clock.Now < bonusAt)
            return;
        bonusAt = double.PositiveInfinity;
        shots.Bonus = new Bonus { Layer = 2 };
        Scene.World.Children.Add(new("Bonus") { Parts = { shots.Bonus } });
    }

    void Hit(Gunner shooter, Cannon cannon)
    {
        var left = Gunners.Count - Out;
        // Two last ones may hit each other in one step: then the first of them is out, and the other one has won.
        if (left < 2 || shooter == cannon.Owner)
            return;
        cannon.Captor = shooter;
        if (cannon.Owner.IsOut)
            return;
        var beaten = cannon.Owner;
        beaten.GoOut();
        shooter.CheeredAt = Clock.Now;
        boards[beaten.Number - 1].Remove();
        Burst.At(cannon.Node.At, beaten.Colour, 0.5f, 7);
        new Fallen(beaten, cannon.Node.At) { Layer = 22 }.Show();
        // The shots of those who are out fly on: the last one standing need not have fired this one.
        if (left == 2 && Gunners.First(gunner => !gunner.IsOut).Racer is var last)
            See(() => Decide(IsOwn(last), last));
        else if (IsOwn(beaten.Racer))
            See(() => Lose());
    }

    /// <summary>The field stands still until the one thrown out has been seen.</summary>
    void See(Action end)
    {
        Controls.Stop(View.Finish);
        Node.Animate(Fallen.Length, _ => { }, true, end);
    }

    public override void ContinueWatchingClick()
    {
        base.ContinueWatchingClick();
        Controls.GoOn();
    }

    public override void RestartClick()
    {
        foreach (var marble in Runners)
            Drop(marble);
        foreach (var gunner in Gunners)
            gunner.CeaseFire();
    }
}
