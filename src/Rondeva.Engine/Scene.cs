namespace Rondeva.Engine;

/// <summary>One screen of the game: its nodes, its bodies, and the order in which everything is called.</summary>
public sealed partial class Scene
{
    readonly Dictionary<string, List<Node>> names = [];
    readonly Dictionary<string, List<Node>> tags = [];
    readonly List<Component> all = [];
    readonly List<Component> steps = [];
    readonly List<Component> frames = [];
    readonly List<Component> lateFrames = [];
    readonly List<Component> toStart = [];
    readonly List<Visual> visuals = [];
    List<Component>? arriving = [];
    bool hasLost;

    public Scene(string name)
    {
        Name = name;
        Bodies = new Bodies();
        World = new Node("World");
        Canvas = new Node("Canvas");
        Controls = new Controls(Canvas);
        Camera = new Camera();
        foreach (var root in new[] { World, Canvas })
            root.Enter(this, arriving!);
        World.Children.Add(Camera);
    }

    public string Name { get; }

    /// <summary>The root of everything that has a place in the world.</summary>
    public Node World { get; }

    /// <summary>The root of all controls.</summary>
    public Node Canvas { get; }

    public Camera Camera { get; }

    public Bodies Bodies { get; }

    internal Controls Controls { get; }

    /// <summary>Whatever the player holds or types right now comes to nothing.</summary>
    public void LetGo() => Controls.LetGo();

    internal List<Motion> Motions { get; } = [];

    public Node? Find(string name) => names.TryGetValue(name, out var nodes) && nodes.Count > 0 ? nodes[0] : null;

    public IReadOnlyList<Node> FindAll(string name) => names.TryGetValue(name, out var nodes) ? [.. nodes] : [];

    public IReadOnlyList<Node> Tagged(string tag) => tags.TryGetValue(tag, out var nodes) ? [.. nodes] : [];

    /// <summary>The first component of that type, in the order in which they came.</summary>
    public T? Find<T>() where T : Component => all.OfType<T>().FirstOrDefault(part => part.Exists());

    public IReadOnlyList<T> FindAll<T>() where T : Component => [.. all.OfType<T>().Where(part => part.Exists())];

    /// <summary>While a scene is built, its nodes only gather; all are told at once when it stands.</summary>
    internal void Open()
    {
        var arrived = arriving!.FindAll(part => part.Exists());
        arriving = null;
        Tell(arrived);
    }

    internal void Bring(Node node)
    {
        var arrived = arriving ?? [];
        node.Enter(this, arrived);
        if (arriving is null)
            Tell(arrived);
    }

    internal void Bring(Component part)
    {
        if (arriving is null)
            Tell([part]);
        else
            arriving.Add(part);
    }

    void Tell(List<Component> arrived)
    {
        foreach (var part in arrived)
        {
            all.Add(part);
            if (part.Wanted.HasFlag(Component.Calls.Step))
                steps.Add(part);
            if (part.Wanted.HasFlag(Component.Calls.Frame))
                frames.Add(part);
            if (part.Wanted.HasFlag(Component.Calls.LateFrame))
                lateFrames.Add(part);
            if (part is Visual visual)
                visuals.Insert(visuals.FindLastIndex(other => other.Order.CompareTo(visual.Order) <= 0) + 1, visual);
            (part as Body)?.Enter();
        }
        foreach (var part in arrived)
            if (part.Exists())
                part.Created();
        toStart.AddRange(arrived);
    }

    internal void Remember(Node node)
    {
        if (node.IsRemoved)
            return;
        Listed(names, node.Name)?.Add(node);
        Listed(tags, node.Tag)?.Add(node);
    }

    internal void Forget(Node node)
    {
        Listed(names, node.Name)?.Remove(node);
        Listed(tags, node.Tag)?.Remove(node);
    }

    /// <summary>Its components leave the lists once the frame is over, as someone may be walking through them.</summary>
    internal void Lose(Node node)
    {
        Forget(node);
        hasLost = true;
    }

    static List<Node>? Listed(Dictionary<string, List<Node>> lists, string key)
    {
        if (key == "")
            return null;
        if (!lists.TryGetValue(key, out var list))
            lists[key] = list = [];
        return list;
    }

    /// <summary>Starts whatever is due. What is hidden or switched off starts once it is seen.</summary>
    internal void StartDue()
    {
        for (var i = 0; i < toStart.Count; i++)
        {
            var part = toStart[i];
            if (!part.Exists() || !part.Enabled || !part.Node.Visible)
                continue;
            part.HasStarted = true;
            part.Started();
        }
        toStart.RemoveAll(part => part.HasStarted || !part.Exists());
    }

    internal void Step()
    {
        StartDue();
        for (int i = 0, count = steps.Count; i < count; i++)
            if (steps[i].IsActive)
                steps[i].Step();
        // Whatever a step has made must have started before it meets anything.
        StartDue();
        if (Clock.Scale != 0)
            Bodies.Step();
    }

    internal void Frame()
    {
        StartDue();
        for (int i = 0, count = frames.Count; i < count; i++)
            if (frames[i].IsActive)
                frames[i].Frame();
        for (int i = 0, count = Motions.Count; i < count && i < Motions.Count; i++)
            Motions[i].Frame();
        Motions.RemoveAll(motion => motion.IsOver);
    }

    internal void LateFrame()
    {
        StartDue();
        for (int i = 0, count = lateFrames.Count; i < count; i++)
            if (lateFrames[i].IsActive)
                lateFrames[i].LateFrame();
        Controls.Follow();
        var before = Beside;
        Fit();
        // A page that has just opened may leave other room at its sides.
        if (Beside != before)
            Controls.Follow();
    }

    internal void DrawWorld(Painter painter)
    {
        foreach (var visual in visuals)
            if (visual.Node is { IsRemoved: false, Visible: true } && visual.Enabled)
                visual.Draw(painter);
    }

    internal void AfterDrawing()
    {
        if (!hasLost)
            return;
        hasLost = false;
        foreach (var list in new[] { all, steps, frames, lateFrames })
            list.RemoveAll(part => !part.Exists());
        visuals.RemoveAll(part => !part.Exists());
    }
}
