using System.Reflection;

namespace Rondeva.Engine;

/// <summary>A piece of behaviour on a node. The engine calls what a component overrides, and nothing else.</summary>
public abstract class Component
{
    static readonly Dictionary<Type, Calls> known = [];

    internal readonly Calls Wanted;

    protected Component() => Wanted = CallsOf(GetType());

    public Node Node { get; internal set; } = null!;

    /// <summary>Switched off, a component gets no steps and no frames.</summary>
    public bool Enabled { get; set; } = true;

    public Scene Scene => Node.Scene!;

    internal bool HasStarted { get; set; }

    internal bool IsActive => HasStarted && Enabled && Node is { IsRemoved: false, Visible: true };

    /// <summary>The node has come into the scene, and so have all that came with it.</summary>
    public virtual void Created() { }

    /// <summary>Before the first step or frame, once the code that made the node has returned.</summary>
    public virtual void Started() { }

    /// <summary>Every 0.02 s of game time, before the bodies move.</summary>
    public virtual void Step() { }

    public virtual void Frame() { }

    /// <summary>After every component's frame.</summary>
    public virtual void LateFrame() { }

    /// <summary>The node's body has begun to touch another one.</summary>
    public virtual void Touched(Node other) { }

    /// <summary>Every step while the bodies touch or, with a trigger, overlap.</summary>
    public virtual void Touching(Node other) { }

    /// <summary>One of the two is a trigger, and they have begun to overlap.</summary>
    public virtual void Entered(Node other) { }

    /// <summary>The player has swiped, or pressed arrow keys: "Up", "UpRight", "Right" and so on.</summary>
    public virtual void Swiped(string direction) { }

    /// <summary>The node has gone, or its scene has.</summary>
    public virtual void Removed() { }

    static Calls CallsOf(Type type)
    {
        if (known.TryGetValue(type, out var calls))
            return calls;
        // By what they override, not by name: a component may have other methods called the same.
        foreach (var method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public))
            if (method.DeclaringType != typeof(Component) && method.GetBaseDefinition().DeclaringType == typeof(Component)
                && Enum.TryParse<Calls>(method.Name, out var call))
                calls |= call;
        return known[type] = calls;
    }

    [Flags]
    internal enum Calls
    {
        Step = 1,
        Frame = 2,
        LateFrame = 4,
        Touched = 8,
        Touching = 16,
        Entered = 32,
        Swiped = 64,
    }
}
