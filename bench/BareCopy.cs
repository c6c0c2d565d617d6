using nkast.Aether.Physics2D.Dynamics;
using Rondeva.Engine;

namespace Bench;

/// <summary>The bodies of a running scene once more, in the bare physics library: same shapes, places and speeds.</summary>
sealed class BareCopy
{
    readonly World world;

    public BareCopy(Scene scene)
    {
        var from = scene.Bodies.World;
        // Kinematic bodies are told where to go on every step. Here they keep the speed that they have in this one.
        var before = from.BodyList.ToDictionary(body => body, body => (body.Position, body.Rotation));
        scene.Step();
        world = new World(from.Gravity);
        foreach (var body in from.BodyList.Where(body => body.Enabled))
        {
            var copy = new nkast.Aether.Physics2D.Dynamics.Body { BodyType = body.BodyType, LinearDamping = body.LinearDamping };
            world.Add(copy);
            foreach (var fixture in body.FixtureList)
            {
                var shape = copy.CreateFixture(fixture.Shape.Clone());
                (shape.Friction, shape.Restitution, shape.IsSensor) = (fixture.Friction, fixture.Restitution, fixture.IsSensor);
            }
            var at = body.Position;
            copy.SetTransform(ref at, body.Rotation);
            copy.LinearVelocity = body.LinearVelocity;
            copy.AngularVelocity = body.AngularVelocity;
            if (body.BodyType == BodyType.Kinematic && before.TryGetValue(body, out var last))
            {
                copy.LinearVelocity = (body.Position - last.Position) / Clock.StepLength;
                copy.AngularVelocity = (body.Rotation - last.Rotation) / Clock.StepLength;
            }
        }
    }

    public void Step() => world.Step(Clock.StepLength);
}
