using nkast.Aether.Physics2D.Dynamics.Joints;

namespace Rondeva.Engine;

/// <summary>Holds a dynamic body at the place of its node and lets it turn there. Comes after the body.</summary>
public sealed class Hinge : Component
{
    nkast.Aether.Physics2D.Dynamics.Body? ground;

    /// <summary>Degrees that it turns to each side; 180 and more for all the way round.</summary>
    public float Limit { get; init; } = 180;

    /// <summary>Degrees a second that the motor tries to keep, with no more than its torque. At 0 it is a brake.</summary>
    public float Speed { get; init; }

    public float Torque { get; init; }

    /// <summary>Slows the turning more the faster it is, like a wheel in water.</summary>
    public float Drag { get; init; }

    public override void Created()
    {
        var world = Scene.Bodies.World;
        ground = world.CreateBody(Node.Position.ToSolver());
        Node.Body!.Solid!.AngularDamping = Drag;
        // A see-saw that rests at the end of its way for a moment would fall asleep there, out of balance.
        Node.Body.Solid.SleepingAllowed = false;
        var joint = new RevoluteJoint(ground, Node.Body.Solid, Node.Position.ToSolver(), true)
        {
            LimitEnabled = Limit < 180,
            LowerLimit = -Limit * MathF.PI / 180,
            UpperLimit = Limit * MathF.PI / 180,
            MotorEnabled = Torque > 0,
            MotorSpeed = Speed * MathF.PI / 180,
            MaxMotorTorque = Torque,
        };
        world.Add(joint);
    }

    public override void Removed()
    {
        if (ground is not null)
            Scene.Bodies.World.Remove(ground);
        ground = null;
    }
}
