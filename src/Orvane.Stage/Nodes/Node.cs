namespace Orvane.Stage;

/// <summary>One rectangle of the picture and all that lies on it. Everything but drawing works without a window.</summary>
public partial class Node
{
    NodeList? list;

    /// <summary>For tests and for finding one's way in the live tree; nothing is looked up by it.</summary>
    public string name { get; set; } = "";

    public Node? parent { get; private set; }

    /// <summary>Null while the node lies on no stage.</summary>
    public StageRoot? stage { get; private set; }

    public NodeList children => list ??= new(this);
    public bool hasChildren => list is { Count: > 0 };

    /// <summary>Counts how often the node has left the stage: what was tied to an earlier life is over.</summary>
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

    /// <summary>Takes the node away and ends the calls, waits and tweens tied
    /// to it and to all below it. To move it elsewhere, add it there.</summary>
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

    /// <summary>The node now lies on a stage: fonts, pictures and clock can be reached.</summary>
    protected virtual void appeared() { }

    /// <summary>The node has just left its stage.</summary>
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
        // A child that was added while its parent appeared is there already.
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
