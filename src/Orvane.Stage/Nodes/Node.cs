namespace Orvane.Stage;

/// <summary>Everything on the screen is a node: screens, buttons, texts and pictures. A node has a rectangular area and can contain other
/// nodes. Nodes also work without a window. Only drawing needs one.</summary>
public partial class Node
{
    NodeList? list;

    /// <summary>A name that is used in logs and tests. Screens and entries of menus can be found by it.</summary>
    public string name { get; set; } = "";

    public Node? parent { get; private set; }

    /// <summary>The stage that contains the node. Null if there is none.</summary>
    public StageRoot? stage { get; private set; }

    public NodeList children => list ??= new(this);
    public bool hasChildren => list is { Count: > 0 };

    /// <summary>How often the node has left the stage. If this number has changed, calls and animations that were started before have
    /// ended.</summary>
    internal int life { get; private set; }

    public Screen? screen
    {
        get
        {
            for (var node = this; node != null; node = node.parent)
                if (node is Screen screen)
                    return screen;
            return null;
        }
    }

    public T add<T>(T node)
        where T : Node
    {
        children.Add(node);
        return node;
    }

    /// <summary>Removes the node from its parent, and ends all its animations and waiting calls. To move the node to another parent, only
    /// add it there, without calling this method.</summary>
    public void remove()
    {
        if (parent == null)
            return;
        parent.children.take(this);
        parent = null;
        if (stage != null)
            setStage(null);
    }

    public bool isInside(Node other)
    {
        for (var node = this; node != null; node = node.parent)
            if (node == other)
                return true;
        return false;
    }

    public override string ToString() => name == "" ? GetType().Name : $"{GetType().Name} \"{name}\"";

    /// <summary>Called when the node has been put on a stage. It can use fonts, pictures and the clock from now on.</summary>
    protected virtual void appeared() { }

    /// <summary>Called when the node has been removed from its stage.</summary>
    protected virtual void vanished(StageRoot stage) { }

    internal void joined(Node newParent)
    {
        parent = newParent;
        newParent.childrenChanged();
        if (stage != newParent.stage)
            setStage(newParent.stage);
    }

    internal virtual void childrenChanged()
    {
        drawingOrder = null;
        relayout();
        outgrown();
    }

    internal void setStage(StageRoot? next)
    {
        // Does nothing if the node is already on this stage. That happens if a parent adds this node while the parent itself is being put
        // on the stage.
        if (stage == next)
            return;
        var last = stage;
        stage = next;
        if (last != null)
            life++;
        measureStale = arrangeStale = true;
        if (list != null)
            for (int i = 0; i < list.Count; i++)
                list[i].setStage(next);
        if (last != null)
        {
            last.forget(this);
            vanished(last);
        }
        if (next != null)
        {
            appeared();
            startWaiting();
        }
    }
}
