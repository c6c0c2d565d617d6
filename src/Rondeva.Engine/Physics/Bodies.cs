using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;
using nkast.Aether.Physics2D.Dynamics.Contacts;
using Solver = nkast.Aether.Physics2D.Dynamics.Body;

namespace Rondeva.Engine;

/// <summary>The bodies of a scene: moves them, and tells their nodes what touches what.</summary>
public sealed class Bodies
{
    /// <summary>So many that touch one body.</summary>
    const int Crowd = 6;

    readonly World world = new(new Vector2(0, -9.81f).ToSolver());
    readonly List<Body> moving = [];

    /// <summary>Those that sweep no crowds.</summary>
    readonly List<Body> jamming = [];
    readonly Dictionary<long, Meeting> meetings = [];
    readonly List<Meeting> touching = [];
    readonly List<Meeting> begun = [];
    readonly Stack<Meeting> spare = new();
    int placed;

    static Bodies() => nkast.Aether.Physics2D.Settings.MaxPolygonVertices = Circle.EllipseCorners;

    internal Bodies()
    {
        world.ContactManager.BeginContact += Begin;
        world.ContactManager.EndContact += End;
    }

    public Vector2 Gravity
    {
        set => world.Gravity = value.ToSolver();
    }

    internal World World => world;

    internal void Add(Body body)
    {
        world.Add(body.Solid!);
        if (!body.SweepsCrowds)
            jamming.Add(body);
        KindChanged(body);
    }

    internal void Remove(Body body)
    {
        moving.Remove(body);
        jamming.Remove(body);
        world.Remove(body.Solid!);
    }

    internal void KindChanged(Body body)
    {
        moving.Remove(body);
        if (body.Kind != BodyKind.Fixed)
            moving.Add(body);
    }

    internal void Step()
    {
        foreach (var body in moving)
        {
            if (body.HasJustBeenPlaced)
                Unstack(body);
            body.BeforeSolving();
        }
        foreach (var body in jamming)
            body.Solid!.IgnoreCCD = IsCrowded(body.Solid);
        world.Step(Clock.StepLength);
        foreach (var body in moving)
            body.AfterSolving();
        Tell();
    }

    static bool IsCrowded(Solver body)
    {
        var touching = 0;
        for (var edge = body.ContactList; edge is not null; edge = edge.Next)
            touching += edge.Contact.IsTouching ? 1 : 0;
        return touching >= Crowd;
    }

    /// <summary>Bodies put on exactly one point would never come apart: each gets a hair's breadth of its own.</summary>
    void Unstack(Body body)
    {
        if (body.Kind != BodyKind.Dynamic)
            return;
        placed = (placed + 1) % 997;
        var (sin, cos) = MathF.SinCos(placed * 2.39996f);
        var at = body.Solid!.Position + new Vector2(cos, sin).ToSolver() * (0.0001f * MathF.Sqrt(placed));
        body.Solid.SetTransformIgnoreContacts(ref at, body.Solid.Rotation);
    }

    bool Begin(Contact contact)
    {
        var (one, other) = ((Body)contact.FixtureA.Body.Tag, (Body)contact.FixtureB.Body.Tag);
        var key = Key(one, other);
        if (!meetings.TryGetValue(key, out var meeting))
        {
            // Marbles meet and part all the time: a race would leave thousands of these behind.
            meetings[key] = meeting = spare.TryPop(out var used) ? used : new Meeting();
            (meeting.One, meeting.Other, meeting.IsTrigger, meeting.Contacts) = (one, other, one.Trigger || other.Trigger, 0);
        }
        if (meeting.Contacts++ == 0 && !meeting.IsListed)
        {
            meeting.IsListed = true;
            begun.Add(meeting);
        }
        return true;
    }

    void End(Contact contact)
    {
        if (meetings.TryGetValue(Key((Body)contact.FixtureA.Body.Tag, (Body)contact.FixtureB.Body.Tag), out var meeting))
            meeting.Contacts--;
    }

    static long Key(Body one, Body other) => (long)Math.Min(one.Number, other.Number) << 32 | (uint)Math.Max(one.Number, other.Number);

    void Tell()
    {
        // What began in this step is told first, each pair once, however many shapes meet.
        for (var i = 0; i < begun.Count; i++)
        {
            var meeting = begun[i];
            touching.Add(meeting);
            Call(meeting.One, meeting.Other, meeting.IsTrigger ? Component.Calls.Entered : Component.Calls.Touched);
            Call(meeting.Other, meeting.One, meeting.IsTrigger ? Component.Calls.Entered : Component.Calls.Touched);
        }
        begun.Clear();
        for (int i = 0, count = touching.Count; i < count; i++)
        {
            var meeting = touching[i];
            if (meeting.Contacts <= 0)
                continue;
            Call(meeting.One, meeting.Other, Component.Calls.Touching);
            Call(meeting.Other, meeting.One, Component.Calls.Touching);
        }
        touching.RemoveAll(meeting =>
        {
            if (meeting.Contacts > 0 && meeting.One.Exists() && meeting.Other.Exists())
                return false;
            meeting.IsListed = false;
            meetings.Remove(Key(meeting.One, meeting.Other));
            spare.Push(meeting);
            return true;
        });
    }

    static void Call(Body told, Body other, Component.Calls what)
    {
        foreach (var part in told.Node.Parts.All)
        {
            if (!part.Wanted.HasFlag(what) || !part.IsActive || !other.Exists())
                continue;
            if (what == Component.Calls.Touched)
                part.Touched(other.Node);
            else if (what == Component.Calls.Touching)
                part.Touching(other.Node);
            else
                part.Entered(other.Node);
        }
    }

    sealed class Meeting
    {
        public Body One = null!;
        public Body Other = null!;
        public bool IsTrigger;
        public int Contacts;
        public bool IsListed;
    }
}
