using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

public sealed class BodiesMeeting : IDisposable
{
    readonly TempFolder folder = new();
    int first, steps;

    public void Dispose() => folder.Dispose();

    void Play(float seconds, params Node[] nodes)
    {
        Scenes.Register("Trial", scene => scene.World.Children.AddRange(nodes));
        Game.Begin(folder.Path, "Trial");
        Advance(seconds);
    }

    static void Advance(float seconds)
    {
        for (var passed = 0f; passed < seconds; passed += 0.02f)
            Game.Frame(0.02f);
    }

    static Node Marble(Vector2 at, params Component[] parts)
    {
        var node = new Node("Marble") { At = at, Parts = { new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic } } };
        foreach (var part in parts)
            node.Parts.Add(part);
        return node;
    }

    [Fact]
    public void A_resting_marble_goes_on_touching_and_touches_two_shapes_of_a_body_once()
    {
        var counter = new Watcher { OnTouched = _ => first++, OnTouching = _ => steps++ };

        Play(10, Marble(new(0, 0.2f), counter), new Node { Parts = { new Body(Polygon.Box(2, 0.2f, new(-1, 0)), Polygon.Box(2, 0.2f, new(1, 0))) } });

        Assert.Equal(1, first);
        Assert.InRange(steps, 480, 501);
    }

    [Fact]
    public void A_field_parked_on_one_point_of_a_closed_box_comes_apart_gently()
    {
        var marbles = Enumerable.Range(0, 119).Select(_ => Marble(new(0, 1))).ToArray();
        var fastest = 0f;
        marbles[0].Parts.Add(new Watcher { OnStep = () => fastest = Math.Max(fastest, marbles.Max(marble => marble.Body!.Velocity.Length())) });
        var box = new Node { Parts = { new Body(Polygon.Box(6, 0.5f), Polygon.Box(6, 0.5f, new(0, 4)), Polygon.Box(0.5f, 4, new(-3, 2)), Polygon.Box(0.5f, 4, new(3, 2))) } };

        Play(8, [.. marbles, box]);

        Assert.All(marbles, marble => Assert.True(Math.Abs(marble.Position.X) < 2.8f && marble.Position.Y is > 0.2f and < 3.8f));
        Assert.All(marbles, marble => Assert.DoesNotContain(marbles, other => other != marble && Vector2.Distance(other.Position, marble.Position) < 0.22f));
        Assert.True(fastest < 12, $"one was thrown at {fastest}");
    }

    [Fact]
    public void A_marble_at_seventy_units_a_second_never_passes_a_thin_turning_bar()
    {
        for (var degrees = 0; degrees < 180; degrees += 20)
        {
            var bar = new Node { Angle = degrees, Parts = { new Body(Polygon.Box(0.05f, 3)) { Kind = BodyKind.Kinematic } } };
            bar.Parts.Add(new Watcher { OnStep = () => bar.Body!.TurnTo(bar.Rotation + 6) });
            var reached = false;
            var marble = Marble(new(-6, 0));
            marble.Parts.Add(new Watcher { OnStarted = _ => marble.Body!.Velocity = new(70, 0), OnTouched = _ => reached = true });

            Play(0.12f, bar, marble);

            Assert.True(reached, $"slipped through at {degrees} degrees");
            Game.End();
        }
    }

    [Fact]
    public void A_body_on_a_rail_stays_on_it_and_stops_at_its_ends()
    {
        var rail = new Rail(new(1, 0)) { Limits = (-1, 2), Speed = 3, Force = 50 };
        var cart = new Node { At = new(0, 5), Parts = { new Body(Polygon.Box(1, 0.2f)) { Kind = BodyKind.Dynamic }, rail } };

        Play(2, cart);
        Assert.Equal((2f, 5f), (MathF.Round(cart.Position.X, 1), MathF.Round(cart.Position.Y, 1)));

        rail.Speed = -3;
        Advance(2);
        Assert.Equal(-1, rail.Travelled, 0.05f);
    }

    [Fact]
    public void A_hinge_turns_from_one_limit_to_the_other_as_its_motor_is_told()
    {
        var hinge = new Hinge { Limits = (-10, 60), Speed = 100, Torque = 400 };
        var arm = new Node { Angle = 30, Parts = { new Body(Polygon.Box(1.5f, 0.14f, new(0.75f, 0))) { Kind = BodyKind.Dynamic, Density = 4, Falls = false }, hinge } };

        Play(0.3f, arm);
        Assert.Equal(30, hinge.Travelled, 3f);

        Advance(1);
        Assert.Equal(60, hinge.Travelled, 2.5f);

        hinge.Speed = -100;
        Advance(2);
        Assert.Equal(-10, hinge.Travelled, 2.5f);
        Assert.Equal(20, arm.Angle, 2.5f);
    }

    [Fact]
    public void A_ghost_holds_only_those_who_see_it_even_where_others_lie_on_it()
    {
        static Node Falling(float x, bool seesGhosts) =>
            new() { At = new(x, 0.3f), Parts = { new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic, SeesGhosts = seesGhosts } } };
        var bar = new Node { Parts = { new Body(Polygon.Box(4, 0.2f)) } };
        var (ball, marble) = (Falling(-1, false), Falling(1, true));

        Play(1, bar, ball, marble);
        bar.Body!.IsGhost = true;
        Advance(1);

        Assert.Equal(0.225f, marble.Position.Y, 0.02f);
        Assert.True(ball.Position.Y < -2);
    }

    [Fact]
    public void Bodies_of_one_flock_pass_through_each_other_and_still_meet_the_rest()
    {
        Node Shot(float y) => new() { At = new(0, y), Parts = { new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic, Flock = 1 }, new Watcher { OnTouched = _ => first++ } } };
        var (lower, upper) = (Shot(1), Shot(2));

        Play(3, lower, upper, new Node { Parts = { new Body(Polygon.Box(4, 0.2f)) } });

        Assert.Equal(2, first);
        Assert.Equal(lower.Position.Y, upper.Position.Y, 0.01f);
    }

    [Theory]
    [InlineData(3, 1, 1.625f)]
    [InlineData(1, 3, 4.625f)]
    [InlineData(-2, 2, 3.125f)]
    public void A_marble_rests_on_a_disc_where_it_is_seen_however_it_is_stretched(float across, float up, float height)
    {
        var disc = new Node { Scale = new(across, up), Parts = { new Body(new Circle(1.5f)) } };
        var marble = Marble(new(0, height + 0.1f));
        marble.Parts.Add(new Watcher { OnTouched = _ => first++ });

        Play(0.3f, disc, marble);

        Assert.Equal(1, first);
        Assert.Equal(height, marble.Position.Y, 0.03f);
    }

    [Fact]
    public void A_marble_weighs_what_it_is_given_whatever_its_size()
    {
        var marbles = new[] { 0.25f, 0.5f, 0.625f }.Select((across, i) => new Node
        {
            At = new(i * 2, 0),
            Scale = new(across),
            Parts = { new Body(new Circle(0.5f)) { Kind = BodyKind.Dynamic, Mass = 0.05f } },
        }).ToArray();

        Play(0.02f, marbles);

        Assert.All(marbles, marble => Assert.Equal(0.05f, marble.Body!.Solid!.Mass, 0.0001f));
    }
}
