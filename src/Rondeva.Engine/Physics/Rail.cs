using System.Numerics;
using nkast.Aether.Physics2D.Dynamics.Joints;

namespace Rondeva.Engine;

/// <summary>Lets a dynamic body slide along a line through the place of its node, without turning. Comes after the body.</summary>
public sealed class Rail(Vector2 way) : Component
{
    nkast.Aether.Physics2D.Dynamics.Body? ground;
    PrismaticJoint? joint;
    float speed;

    /// <summary>How far it slides against its way and along it.</summary>
    public (float Back, float Forth) Limits { get; init; } = (float.NegativeInfinity, float.PositiveInfinity);

    /// <summary>Units a second that the motor tries to keep, with no more than its force. At 0 it is a brake.</summary>
    public float Speed
    {
        get => speed;
        set
        {
            speed = value;
            if (joint is null)
                return;
            joint.BodyB.Awake = true;
            joint.MotorSpeed = value;
        }
    }

    public float Force { get; init; }

    /// <summary>How far along its way it is now.</summary>
    public float Travelled => joint?.JointTranslation ?? 0;

    public override void Created()
    {
        var world = Scene.Bodies.World;
        ground = world.CreateBody(Node.Position.ToSolver());
        joint = new PrismaticJoint(ground, Node.Body!.Solid, Node.Position.ToSolver(), Vector2.Normalize(way).ToSolver(), true)
        {
            LimitEnabled = float.IsFinite(Limits.Back) && float.IsFinite(Limits.Forth),
            MotorEnabled = Force > 0,
            MotorSpeed = speed,
            MaxMotorForce = Force,
        };
        if (joint.LimitEnabled)
            joint.SetLimits(Limits.Back, Limits.Forth);
        world.Add(joint);
    }

    public override void Removed()
    {
        if (ground is not null)
            Scene.Bodies.World.Remove(ground);
        (ground, joint) = (null, null);
    }
}
