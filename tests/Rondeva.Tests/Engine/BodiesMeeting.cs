using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

public sealed class BodiesMeeting : IDisposable
{
    readonly TempFolder folder = new();
    int first, steps;

    public void Dispose()
    {
        Game.End();
        folder.Dispose();
    }

    void Play(float seconds, params Node[] nodes)
    {
        Scenes.Register("Trial", scene => scene.World.Children.AddRange(nodes));
        Game.Begin(folder.Path, "Trial");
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
        for (var step = 0; step < 100; step++)
            Game.Frame(0.02f);
        Assert.Equal(-1, rail.Travelled, 0.05f);
    }
}
