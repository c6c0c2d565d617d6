using nkast.Aether.Physics2D.Dynamics;
using Solver = nkast.Aether.Physics2D.Dynamics;
using Vector2 = System.Numerics.Vector2;

namespace Rondeva.Engine;

public enum BodyKind
{
    /// <summary>Stands still and can't be pushed.</summary>
    Fixed,

    /// <summary>Goes where it is told and pushes what it meets.</summary>
    Kinematic,

    /// <summary>Falls, rolls and is pushed.</summary>
    Dynamic,
}

/// <summary>Gives its node a place among the bodies.</summary>
public sealed class Body(params Shape[] shapes) : Component
{
    const Solver.Category ordinary = Solver.Category.Cat1, ghosts = Solver.Category.Cat2, seers = Solver.Category.Cat3;

    static int made;

    internal readonly int Number = ++made;

    Solver.Body? solid;
    BodyKind kind = BodyKind.Fixed;
    Vector2? moveTo;
    float? turnTo;
    Vector2 builtScale;
    Vector2 beforePosition;
    float beforeRotation;

    public IReadOnlyList<Shape> Shapes => shapes;

    public BodyKind Kind
    {
        get => kind;
        set
        {
            kind = value;
            if (solid is null)
                return;
            solid.BodyType = SolverKind;
            Scene.Bodies.KindChanged(this);
        }
    }

    /// <summary>Notices others but lets them through.</summary>
    public bool Trigger { get; init; }

    public float Friction { get; init; } = 0.1f;

    /// <summary>0 lands dead, 1 gives all speed back.</summary>
    public float Bounce { get; init; }

    public float Density { get; init; } = 1;

    /// <summary>Where it is given, it counts instead of the density, whatever the size.</summary>
    public float? Mass { get; init; }

    public float Drag { get; init; }

    /// <summary>Off for what hangs on a motor, or flies.</summary>
    public bool Falls { get; init; } = true;

    /// <summary>A body at rest costs nothing, but one that balances on a point would stay there for good.</summary>
    public bool Sleeps
    {
        get;
        set
        {
            field = value;
            solid?.SleepingAllowed = value;
        }
    } = true;

    /// <summary>Off for what may hold a crowd in a jam: to look for those that could slip through would then cost ten times the rest of a step, or far more.</summary>
    public bool SweepsCrowds { get; init; } = true;

    /// <summary>Bodies of one flock pass through each other, and aren't told. 0 is none.</summary>
    public short Flock { get; init; }

    /// <summary>Meets only those who see ghosts.</summary>
    public bool IsGhost
    {
        get;
        set
        {
            field = value;
            if (solid is not null)
                Shapen();
        }
    }

    public bool SeesGhosts { get; init; }

    /// <summary>Others pass through it for now. It still notices them.</summary>
    public bool IsPassed
    {
        set
        {
            foreach (var fixture in solid!.FixtureList)
                fixture.IsSensor = value;
        }
    }

    public Vector2 Velocity
    {
        get => solid?.LinearVelocity.FromSolver() ?? default;
        set
        {
            if (solid is not null)
                solid.LinearVelocity = value.ToSolver();
        }
    }

    /// <summary>Degrees a second.</summary>
    public float Spin
    {
        get => (solid?.AngularVelocity ?? 0) * 180 / MathF.PI;
        set
        {
            if (solid is not null)
                solid.AngularVelocity = value * MathF.PI / 180;
        }
    }

    internal Solver.Body? Solid => solid;
    internal bool HasJustBeenPlaced { get; private set; }

    /// <summary>Pushes for the coming step.</summary>
    public void Push(Vector2 force)
    {
        if (solid is null)
            return;
        solid.Awake = true;
        solid.ApplyForce(force.ToSolver());
    }

    /// <summary>A kinematic body reaches that place in the coming step and pushes what is in the way.</summary>
    public void MoveTo(Vector2 position) => moveTo = position;

    /// <summary>The same for its turn, in degrees.</summary>
    public void TurnTo(float rotation) => turnTo = rotation;

    Solver.BodyType SolverKind => kind switch
    {
        BodyKind.Fixed => BodyType.Static,
        BodyKind.Kinematic => BodyType.Kinematic,
        _ => BodyType.Dynamic,
    };

    internal void Enter()
    {
        solid = new Solver.Body
        {
            BodyType = SolverKind,
            Tag = this,
            LinearDamping = Drag,
            IgnoreGravity = !Falls,
            SleepingAllowed = Sleeps,
            Position = Node.Position.ToSolver(),
            Rotation = Node.Rotation * MathF.PI / 180,
        };
        Scene.Bodies.Add(this);
        Shapen();
        Placed();
        solid.Enabled = Node.Visible;
    }

    public override void Removed()
    {
        if (solid is not null)
            Scene.Bodies.Remove(this);
        solid = null;
    }

    internal void VisibleChanged()
    {
        if (solid is not null)
            solid.Enabled = Node.Visible;
    }

    /// <summary>The node was put somewhere: the body follows without touching anything on the way.</summary>
    internal void Placed()
    {
        if (solid is null)
            return;
        if (Node.WorldScale != builtScale)
            Shapen();
        var (position, rotation) = (Node.Position, Node.Rotation);
        var at = position.ToSolver();
        solid.SetTransformIgnoreContacts(ref at, rotation * MathF.PI / 180);
        if (kind != BodyKind.Fixed)
            solid.Awake = true;
        HasJustBeenPlaced = true;
        (beforePosition, beforeRotation) = (position, rotation);
        (moveTo, turnTo) = (null, null);
    }

    void Shapen()
    {
        builtScale = Node.WorldScale;
        while (solid!.FixtureList.Count > 0)
            solid.Remove(solid.FixtureList[0]);
        foreach (var shape in shapes.SelectMany(shape => shape.Solid(builtScale, Density)))
        {
            var fixture = solid.CreateFixture(shape);
            (fixture.Friction, fixture.Restitution, fixture.IsSensor, fixture.CollisionGroup) = (Friction, Bounce, Trigger, (short)-Flock);
            (fixture.CollisionCategories, fixture.CollidesWith) = IsGhost ? (ghosts, seers)
                : (SeesGhosts ? ordinary | seers : ordinary, SeesGhosts ? Solver.Category.All : Solver.Category.All & ~ghosts);
        }
        if (Mass / solid.FixtureList.Sum(fixture => fixture.Shape.MassData.Mass) is { } denser)
            foreach (var fixture in solid.FixtureList)
                fixture.Shape.Density *= denser;
        if (kind == BodyKind.Dynamic)
            solid.ResetMassData();
    }

    internal void BeforeSolving()
    {
        if (solid is null)
            return;
        (beforePosition, beforeRotation) = (solid.Position.FromSolver(), solid.Rotation * 180 / MathF.PI);
        if (moveTo is { } at)
            solid.LinearVelocity = ((at - beforePosition) / Clock.StepLength).ToSolver();
        if (turnTo is { } turn)
            solid.AngularVelocity = (turn - beforeRotation) * MathF.PI / 180 / Clock.StepLength;
        HasJustBeenPlaced = false;
    }

    internal void AfterSolving()
    {
        if (solid is null || kind == BodyKind.Dynamic && !solid.Awake)
            return;
        if (moveTo is not null)
            solid.LinearVelocity = default;
        if (turnTo is not null)
            solid.AngularVelocity = 0;
        (moveTo, turnTo) = (null, null);
        Node.Follow(solid.Position.FromSolver(), solid.Rotation * 180 / MathF.PI);
    }

    /// <summary>Where to draw the node between two steps.</summary>
    internal (Vector2 Position, float Rotation) Drawn
    {
        get
        {
            var (position, rotation) = (Node.Position, Node.Rotation);
            if (kind == BodyKind.Fixed || Vector2.DistanceSquared(position, beforePosition) > 2)
                return (position, rotation);
            return (Vector2.Lerp(beforePosition, position, Clock.Between), beforeRotation + (rotation - beforeRotation) * Clock.Between);
        }
    }
}
