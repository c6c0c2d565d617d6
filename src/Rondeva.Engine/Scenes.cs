using System.Numerics;

namespace Rondeva.Engine;

/// <summary>The scenes that the game knows, and the one that is on.</summary>
public static class Scenes
{
    static readonly List<(string Name, Action<Scene> Build)> known = [];
    static string? asked;

    /// <summary>The running scene.</summary>
    public static Scene Current { get; private set; } = new("");

    public static string Name => Current.Name;

    /// <summary>Size of the window in pixels; none without one.</summary>
    internal static Vector2 Window { get; set; }

    internal static bool IsAsked => asked is not null;

    /// <summary>The first one registered is the game's first scene.</summary>
    public static void Register(string name, Action<Scene> build)
    {
        var index = known.FindIndex(scene => scene.Name == name);
        if (index < 0)
            known.Add((name, build));
        else
            known[index] = (name, build);
    }

    public static bool IsKnown(string name) => known.Exists(scene => scene.Name == name);

    /// <summary>Takes effect after the running handler has returned.</summary>
    public static void Load(string name)
    {
        if (IsKnown(name))
            asked = name;
        else
            Log.Write($"There is no scene \"{name}\".");
    }

    public static void LoadFirst() => Load(known[0].Name);

    internal static void Switch()
    {
        if (asked is not { } name)
            return;
        asked = null;
        Close();
        Settings.Flush();
        Clock.Scale = 1;
        var scene = Current = new Scene(name);
        known.Find(one => one.Name == name).Build(scene);
        scene.Fit();
        scene.Open();
    }

    internal static void Close()
    {
        Current.World.Leave();
        Current.Canvas.Leave();
        Current = new Scene("");
    }

    public static Node? Find(string name) => Current.Find(name);

    /// <summary>Puts a new copy of a template into the world.</summary>
    public static Node Copy(Template template, Vector2 at = default, Node? parent = null)
    {
        var node = template.Build();
        node.Name = template.Name + "(Clone)";
        node.At = at;
        (parent ?? Current.World).Children.Add(node);
        return node;
    }
}

/// <summary>Something that can be put into the world many times.</summary>
public sealed record Template(string Name, Func<Node> Build);
