using nkast.Aether.Physics2D.Dynamics.Joints;
using Solver = nkast.Aether.Physics2D.Dynamics;

namespace Rondeva.Engine;

/// <summary>Ties a dynamic body to the place where its node stands, with a motor and with limits. Comes after the body.</summary>
public abstract class Mount : Component
{
    Solver.Body? anchor;

    /// <summary>How far it goes against its way and along it.</summary>
    public (float Back, float Forth) Limits { get; init; } = (float.NegativeInfinity, float.PositiveInfinity);

    /// <summary>What the motor tries to keep, a second. At 0 it is a brake.</summary>
    public float Speed
    {
        get;
        set
        {
            field = value;
            if (anchor is not null)
                Drive(value);
        }
    }

    /// <summary>How far along its way it is now. A limit is reached a hair's breadth before it.</summary>
    public abstract float Travelled { get; }

    protected bool HasLimits => float.IsFinite(Limits.Back) && float.IsFinite(Limits.Forth);

    private protected abstract Joint Tie(Solver.Body anchor, Solver.Body body);

    private protected abstract void Drive(float speed);

    public override void Created()
    {
        var world = Scene.Bodies.World;
        anchor = world.CreateBody(Node.Position.ToSolver());
        world.Add(Tie(anchor, Node.Body!.Solid!));
        Drive(Speed);
    }

    public override void Removed()
    {
        if (anchor is not null)
            Scene.Bodies.World.Remove(anchor);
        anchor = null;
    }
}
