using System.Collections;

namespace Rondeva.Engine;

/// <summary>The nodes below a node, in drawing order. Fits a collection initialiser.</summary>
public sealed class NodeList(Node owner) : IReadOnlyList<Node>
{
    // Replaced on every change, so that a handler can add and remove while someone walks through it.
    Node[] nodes = [];

    public int Count => nodes.Length;
    public Node this[int index] => nodes[index];

    public void Add(Node node)
    {
        nodes = [.. nodes, node];
        node.Join(owner);
    }

    public void AddRange(IEnumerable<Node> several)
    {
        foreach (var node in several)
            Add(node);
    }

    /// <summary>Removes all of them from the game.</summary>
    public void Clear()
    {
        foreach (var node in nodes)
            node.Remove();
    }

    internal void Take(Node node) => nodes = Array.FindAll(nodes, other => other != node);

    internal void PutLast(Node node) => nodes = [.. nodes.Where(other => other != node), node];

    public Enumerator GetEnumerator() => new(nodes);
    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => ((IEnumerable<Node>)nodes).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => nodes.GetEnumerator();

    public struct Enumerator(Node[] nodes)
    {
        int index = -1;

        public readonly Node Current => nodes[index];
        public bool MoveNext() => ++index < nodes.Length;
    }
}

/// <summary>The components of a node, in the order in which they run. Fits a collection initialiser.</summary>
public sealed class PartList(Node owner) : IEnumerable<Component>
{
    /// <summary>Replaced on every change, so that handlers may add some while they run.</summary>
    internal Component[] All { get; private set; } = [];

    public void Add(Component part)
    {
        All = [.. All, part];
        part.Node = owner;
        if (part is Body body)
            owner.Body = body;
        owner.Scene?.Bring(part);
    }

    public IEnumerator<Component> GetEnumerator() => ((IEnumerable<Component>)All).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => All.GetEnumerator();
}
