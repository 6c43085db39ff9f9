namespace Orvane.Stage;

public partial class Node
{
    Node[]? drawingOrder;

    /// <summary>Reaches all children: the whole group fades as one picture.</summary>
    public float alpha { get; set; } = 1;

    /// <summary>Of the text or the picture, and of all texts below that have none of their own.</summary>
    public Color? color { get; set; }

    /// <summary>The colour that holds here.</summary>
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

    /// <summary>What lies behind the children.</summary>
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

    /// <summary>Children are seen and clicked only inside the node's rectangle, also when it is turned.</summary>
    public bool clip
    {
        get;
        set
        {
            field = value;
            outgrown();
        }
    }

    /// <summary>Higher ones lie above their neighbours; equal ones as they stand in the list. Rows and grids keep their places.</summary>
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

    /// <summary>True when nothing the node paints lies on something else it paints: then it fades without a picture of its own.</summary>
    protected virtual bool isSingleShape => !hasChildren && surface == null;

    /// <summary>Paints in the node's own coordinates.</summary>
    protected virtual void paint(IPainter painter) => surface?.paint(painter, area);

    /// <summary>Paints above the children.</summary>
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
