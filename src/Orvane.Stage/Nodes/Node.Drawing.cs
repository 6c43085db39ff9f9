namespace Orvane.Stage;

public partial class Node
{
    Node[]? drawingOrder;

    /// <summary>The opacity, from 0 (invisible) to 1. The node and its children fade together, as one picture.</summary>
    public float alpha { get; set; } = 1;

    /// <summary>The colour of the text, or the tint of the picture. Texts inside the node use it too, unless they have their own.</summary>
    public Color? color { get; set; }

    /// <summary>The colour in which texts and icons in the node are drawn. It is the node's own colour, otherwise that of the nearest node
    /// around it that has one, otherwise that of the theme.</summary>
    public Color ink
    {
        get
        {
            for (var node = this; node != null; node = node.parent)
                if (node.ownInk is { } found)
                    return found;
            return stage?.theme.text ?? Color.White;
        }
    }

    protected virtual Color? ownInk => color;

    /// <summary>The background of the node, which is drawn behind its children.</summary>
    public ISurface? surface
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            outgrown();
        }
    }

    /// <summary>Whether the parts of children outside this node are cut off. They are then invisible and cannot be clicked. This also works
    /// for rotated nodes.</summary>
    public bool clip
    {
        get;
        set
        {
            field = value;
            outgrown();
        }
    }

    /// <summary>Decides which of several siblings is drawn in front: the one with the higher number. If the numbers are equal, it is the
    /// one that was added later. This does not change the places of nodes in rows and grids.</summary>
    public int order
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (parent != null)
                parent.drawingOrder = null;
        }
    }

    public void draw(IPainter painter, in Matrix3x2 parentPlace)
    {
        if (!visible || alpha <= 0)
            return;
        var place = toParent * parentPlace;
        if (!reach.seenThrough(place).meets(painter.seen))
            return;

        painter.place = place;
        float before = painter.alpha;
        bool asOne = alpha < 1 && !isSingleShape;
        if (asOne)
            painter.beginFade(reach, alpha);
        else
            painter.alpha = before * alpha;

        paint(painter);
        if (hasChildren)
        {
            if (clip)
                painter.beginClip(area);
            drawChildren(painter, inner * place);
            painter.place = place;
            if (clip)
                painter.endClip();
        }
        paintOver(painter);

        if (asOne)
            painter.endFade();
        else
            painter.alpha = before;
    }

    /// <summary>Whether the node paints only one shape, or shapes that do not overlap. Such a node can fade without being drawn as a
    /// separate picture first.</summary>
    protected virtual bool isSingleShape => !hasChildren && surface == null;

    /// <summary>Paints what is behind the children of the node, in the node's own coordinates.</summary>
    protected virtual void paint(IPainter painter) => surface?.paint(painter, area);

    /// <summary>Paints what is in front of the children of the node, in the node's own coordinates.</summary>
    protected virtual void paintOver(IPainter painter) { }

    protected virtual void drawChildren(IPainter painter, in Matrix3x2 place)
    {
        foreach (var child in inDrawingOrder())
            child.draw(painter, place);
    }

    internal ReadOnlySpan<Node> inDrawingOrder()
    {
        if (list == null)
            return [];
        return drawingOrder ??= list.Any(child => child.order != 0) ? [.. list.OrderBy(child => child.order)] : [.. list];
    }
}
