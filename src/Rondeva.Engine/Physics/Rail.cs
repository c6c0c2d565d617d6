using System.Numerics;
using nkast.Aether.Physics2D.Dynamics.Joints;
using Solver = nkast.Aether.Physics2D.Dynamics;

namespace Rondeva.Engine;

/// <summary>Lets a dynamic body slide along a line through the place of its node, without turning.</summary>
public sealed class Rail(Vector2 way) : Mount
{
    PrismaticJoint? joint;

    public float Force { get; init; }

    public override float Travelled => joint?.JointTranslation ?? 0;

    private protected override Joint Tie(Solver.Body anchor, Solver.Body body)
    {
        joint = new(anchor, body, Node.Position.ToSolver(), Vector2.Normalize(way).ToSolver(), true)
        {
            LimitEnabled = HasLimits, MotorEnabled = Force > 0, MaxMotorForce = Force,
        };
        if (HasLimits)
            joint.SetLimits(Limits.Back, Limits.Forth);
        return joint;
    }

    private protected override void Drive(float speed) => joint!.MotorSpeed = speed;
}
