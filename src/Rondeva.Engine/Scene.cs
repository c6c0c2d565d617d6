using System.Numerics;

namespace Rondeva.Engine;

/// <summary>One screen of the game: its nodes, its bodies, and the order in which everything is called.</summary>
public sealed class Scene
{
    /// <summary>More, and too little would be seen of what comes.</summary>
    const float Largest = 1.5f;

    /// <summary>Width of a stage with room for controls on both sides. In a wider window all of it is larger.</summary>
    const float WithSides = 3040;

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

    /// <summary>The screen is turned: 2560 x 1440 instead of 1440 x 2560.</summary>
    public bool Lying { get; set; }

    /// <summary>In a wide window an upright one is less high, and everything on it larger.</summary>
    public Vector2 CanvasSize => Lying ? new(2560, 1440) : new(1440, 2560 / Zoom);

    /// <summary>So much larger than in an upright window all controls are.</summary>
    public float Zoom { get; private set; } = 1;

    /// <summary>
    /// The view goes down a long stage. In a wide window it comes nearer, and shows less of it at a time: the stage grows as
    /// its controls do, to this power. 0 where all of it is seen at once.
    /// </summary>
    public float Approach { get; set; }

    /// <summary>So much larger than in an upright window everything on the stage is.</summary>
    public float Nearness { get; private set; } = 1;

    /// <summary>Of the window, for a unit of the canvas.</summary>
    internal float Pixels { get; private set; } = 1;

    /// <summary>The canvas fills the window, as far as their forms agree.</summary>
    internal void Fit()
    {
        var window = Scenes.Window;
        if (window == default)
            return;
        var wide = 2560 * window.X / window.Y;
        HasTwoPages = !Lying && wide > 3160;
        var large = Approach > 0 ? Math.Clamp(wide / WithSides, 1, Largest) : 1;
        Nearness = MathF.Pow(large, Approach);
        Zoom = Canvas.Children.OfType<Book>().Max(book => book.Arrange(wide)) ?? large;
        Pixels = Math.Min(window.X / CanvasSize.X, window.Y / CanvasSize.Y);
        (Beside, Above) = ((window.X / Pixels - CanvasSize.X) / 2, (window.Y / Pixels - CanvasSize.Y) / 2);
    }

    /// <summary>Free room on each side of the canvas, in a window that is wider.</summary>
    public float Beside { get; internal set; }

    /// <summary>The same above and below it, in one that is higher.</summary>
    public float Above { get; private set; }

    /// <summary>Beside a page there is room for another one.</summary>
    public bool HasTwoPages { get; private set; }

    /// <summary>How much of the width pages take, on the canvas and beside it.</summary>
    public float PageWidth => Canvas.Children.OfType<Book>().Select(book => book.IsOpen ? 2 * CanvasSize.X : CanvasSize.X + 2 * Spare)
        .DefaultIfEmpty(CanvasSize.X).Max();

    /// <summary>What stands across a page has more width than height.</summary>
    public bool IsBroad => HasTwoPages || Spare > 380;

    /// <summary>What an only page may use on each side, as it is too little for another one.</summary>
    internal float Spare => Lying || HasTwoPages ? 0 : Math.Max(0, Beside);

    /// <summary>What the world shows there is as dark as it should be.</summary>
    public bool HasOwnSides { get; set; }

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

    /// <summary>Where a point of the world is seen on the canvas, and how many of its units one of the world takes.</summary>
    public (Vector2 At, float Unit) OnCanvas(Vector2 at)
    {
        var unit = CanvasSize.Y / (2 * Camera.Reach);
        return ((at - Camera.DrawnAt) * unit, unit);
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
