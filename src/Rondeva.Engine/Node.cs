using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Rondeva.Engine;

/// <summary>A thing in a scene: a name, a place, components that give it behaviour, and nodes below it.</summary>
public class Node
{
    string name;
    string tag = "";
    bool shown = true;
    Vector2 at;
    float angle;
    Vector2 scale = Vector2.One;

    public Node(string name = "")
    {
        this.name = name;
        Children = new NodeList(this);
        Parts = new PartList(this);
    }

    public NodeList Children { get; }
    public PartList Parts { get; }
    public Node? Parent { get; private set; }

    /// <summary>None before the node has come into a scene.</summary>
    public Scene? Scene { get; private set; }

    /// <summary>The body among the parts, if there is one.</summary>
    public Body? Body { get; internal set; }

    internal bool IsRemoved { get; private set; }

    public string Name
    {
        get => name;
        set
        {
            Scene?.Forget(this);
            name = value;
            Scene?.Remember(this);
        }
    }

    public string Tag
    {
        get => tag;
        set
        {
            Scene?.Forget(this);
            tag = value;
            Scene?.Remember(this);
        }
    }

    /// <summary>The node's own switch. Whether it can be seen also depends on those above it.</summary>
    public bool Shown
    {
        get => shown;
        set
        {
            if (shown == value)
                return;
            shown = value;
            UpdateVisible();
        }
    }

    public bool Visible { get; private set; } = true;

    /// <summary>Place in the parent's space.</summary>
    public Vector2 At
    {
        get => at;
        set
        {
            at = value;
            Moved();
        }
    }

    /// <summary>Degrees in the parent's space, counter-clockwise.</summary>
    public float Angle
    {
        get => angle;
        set
        {
            angle = value;
            Moved();
        }
    }

    public Vector2 Scale
    {
        get => scale;
        set
        {
            if (scale == value)
                return;
            scale = value;
            Moved();
        }
    }

    public Vector2 Position
    {
        get => (Parent is null ? at : Parent.ToWorld(at)) + Aside;
        set => At = Parent is null ? value - Aside : Parent.ToLocal(value - Aside);
    }

    /// <summary>So far from its own place the node stands, as its page lies open in a wide window.</summary>
    internal Vector2 Aside { get; set; }

    public float Rotation
    {
        get => Parent is null ? angle : angle + Parent.Rotation;
        set => Angle = Parent is null ? value : value - Parent.Rotation;
    }

    public Vector2 WorldScale => Parent is null ? scale : scale * Parent.WorldScale;

    /// <summary>From now on it is drawn after its siblings.</summary>
    public void ComeToFront() => Parent?.Children.PutLast(this);

    public Vector2 ToWorld(Vector2 local) => Position + Turn(local * WorldScale, Rotation);

    public Vector2 ToLocal(Vector2 world) => Turn(world - Position, -Rotation) / WorldScale;

    public T? Get<T>() where T : Component
    {
        foreach (var part in Parts.All)
            if (part is T found)
                return found;
        return null;
    }

    /// <summary>Looks among the nodes below, nearest first.</summary>
    public Node? Find(string wanted)
    {
        foreach (var child in Children)
            if (child.name == wanted)
                return child;
        foreach (var child in Children)
            if (child.Find(wanted) is { } found)
                return found;
        return null;
    }

    /// <summary>Takes the node and all below it out of the game at once.</summary>
    public void Remove()
    {
        if (IsRemoved)
            return;
        Parent?.Children.Take(this);
        Leave();
    }

    internal void Join(Node parent)
    {
        if (Parent is not null || IsRemoved)
            throw new InvalidOperationException($"\"{name}\" already belongs somewhere or was removed.");
        Parent = parent;
        if (parent.Scene is { } scene)
            scene.Bring(this);
        else
            UpdateVisible();
    }

    /// <summary>Everything below becomes part of the scene before any of it is told so.</summary>
    internal void Enter(Scene scene, List<Component> arrived)
    {
        Scene = scene;
        Visible = shown && (Parent is null || Parent.Visible);
        scene.Remember(this);
        arrived.AddRange(Parts.All);
        foreach (var child in Children)
            child.Enter(scene, arrived);
    }

    internal void Leave()
    {
        IsRemoved = true;
        Scene?.Lose(this);
        foreach (var child in Children)
            child.Leave();
        foreach (var part in Parts.All)
            part.Removed();
    }

    /// <summary>The solver has moved the body: take its place over without telling the body again.</summary>
    internal void Follow(Vector2 position, float rotation)
    {
        if (Parent is null || Parent.Parent is null)
            (at, angle) = (position, rotation);
        else
            (at, angle) = (Parent.ToLocal(position), rotation - Parent.Rotation);
    }

    void Moved()
    {
        if (Scene is null)
            return;
        Body?.Placed();
        foreach (var child in Children)
            child.Moved();
    }

    void UpdateVisible()
    {
        var now = shown && (Parent is null || Parent.Visible);
        if (now == Visible)
            return;
        Visible = now;
        Body?.VisibleChanged();
        foreach (var child in Children)
            child.UpdateVisible();
    }

    internal static Vector2 Turn(Vector2 v, float degrees)
    {
        if (degrees == 0)
            return v;
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new Vector2(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    public override string ToString() => name;
}

/// <summary>The one way to ask whether something is still there: removed nodes and their components are not.</summary>
public static class Existence
{
    public static bool Exists([NotNullWhen(true)] this Node? node) => node is { IsRemoved: false };

    public static bool Exists([NotNullWhen(true)] this Component? component) => component?.Node is { IsRemoved: false };
}
