using System.Collections;

namespace Orvane.Stage;

/// <summary>The children of a node. If two children overlap, the one that was added later is in front, unless `order` says something
/// else.</summary>
public sealed class NodeList : IReadOnlyList<Node>
{
    readonly Node owner;
    readonly List<Node> nodes = [];

    internal NodeList(Node owner) => this.owner = owner;

    public int Count => nodes.Count;
    public Node this[int index] => nodes[index];

    public void Add(Node node) => Insert(nodes.Count, node);

    /// <summary>Adds several children at once. This also makes it possible to use queries when a node is created: `children = { title,
    /// units.Select(row) }`.</summary>
    public void Add(IEnumerable<Node> many)
    {
        foreach (var node in many.ToArray())
            Add(node);
    }

    public void Insert(int index, Node node)
    {
        for (Node? above = owner; above != null; above = above.parent)
            if (above == node)
                throw new InvalidOperationException("A node cannot lie inside itself.");
        if (node.parent == owner && nodes.IndexOf(node) < index)
            index--;
        node.parent?.children.take(node);
        nodes.Insert(index, node);
        node.joined(owner);
    }

    public int IndexOf(Node node) => nodes.IndexOf(node);

    public void clear()
    {
        while (nodes.Count > 0)
            nodes[^1].remove();
    }

    internal void take(Node node)
    {
        nodes.Remove(node);
        owner.childrenChanged();
    }

    public List<Node>.Enumerator GetEnumerator() => nodes.GetEnumerator();

    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => nodes.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => nodes.GetEnumerator();
}
