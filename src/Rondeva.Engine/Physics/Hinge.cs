using nkast.Aether.Physics2D.Dynamics.Joints;
using Solver = nkast.Aether.Physics2D.Dynamics;

namespace Rondeva.Engine;

/// <summary>Lets a dynamic body turn about the place of its node. All is in degrees, counter-clockwise.</summary>
public sealed class Hinge : Mount
{
    RevoluteJoint? joint;

    /// <summary>The same limit to both sides; 180 and more for all the way round.</summary>
    public float Limit
    {
        init => Limits = value < 180 ? (-value, value) : (float.NegativeInfinity, float.PositiveInfinity);
    }

    public float Torque { get; init; }

    /// <summary>Slows the turning more the faster it is, like a wheel in water.</summary>
    public float Drag { get; init; }

    public override float Travelled => (joint?.JointAngle ?? 0) * 180 / MathF.PI;

    private protected override Joint Tie(Solver.Body anchor, Solver.Body body)
    {
        body.AngularDamping = Drag;
        // A see-saw that rests at the end of its way for a moment would fall asleep there, out of balance.
        body.SleepingAllowed = false;
        joint = new(anchor, body, Node.Position.ToSolver(), true) { LimitEnabled = HasLimits, MotorEnabled = Torque > 0, MaxMotorTorque = Torque };
        if (HasLimits)
            joint.SetLimits(Limits.Back * MathF.PI / 180, Limits.Forth * MathF.PI / 180);
        return joint;
    }

    private protected override void Drive(float speed) => joint!.MotorSpeed = speed * MathF.PI / 180;
}
