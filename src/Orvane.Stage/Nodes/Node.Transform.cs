namespace Orvane.Stage;

public partial class Node
{
    Vector2 corner;
    Matrix3x2 local = Matrix3x2.Identity;
    Rect reached;
    bool localStale = true,
        reachStale = true;

    /// <summary>How far the node is moved from the place that the layout has given it. Changing this is quick, because no layout is needed,
    /// so animations can do it in every frame.</summary>
    public Vector2 position
    {
        get;
        set => move(ref field, value);
    }

    public Vector2 scale
    {
        get;
        set => move(ref field, value);
    } = Vector2.One;

    /// <summary>The rotation in degrees, clockwise.</summary>
    public float rotation
    {
        get;
        set => move(ref field, value);
    }

    /// <summary>The point around which the node is rotated and scaled. (0, 0) is its upper left corner and (1, 1) its lower right
    /// one.</summary>
    public Vector2 pivot
    {
        get;
        set => move(ref field, value);
    } = Anchor.center;

    public Matrix3x2 toParent
    {
        get
        {
            if (!localStale)
                return local;
            localStale = false;
            var turn = pivot * actual;
            var place = corner + position;
            return local =
                rotation == 0 && scale == Vector2.One
                    ? Matrix3x2.CreateTranslation(place)
                    : Matrix3x2.CreateTranslation(-turn)
                        * Matrix3x2.CreateScale(scale)
                        * Matrix3x2.CreateRotation(rotation * MathF.PI / 180)
                        * Matrix3x2.CreateTranslation(place + turn);
        }
    }

    /// <summary>A transform that applies to all children in addition to their own, for example to scroll them. Call `outgrown` when it
    /// changes.</summary>
    protected internal virtual Matrix3x2 inner => Matrix3x2.Identity;

    /// <summary>A transform that applies to one child in addition to its own. Override this instead of `inner` if it is not the same for
    /// all children.</summary>
    protected internal virtual Matrix3x2 innerFor(Node child) => inner;

    /// <summary>Converts the node's own coordinates to pixels of the window.</summary>
    public Matrix3x2 toWindow
    {
        get
        {
            var place = toParent;
            for (Node child = this, node = parent!; node != null; child = node, node = node.parent!)
                place = place * node.innerFor(child) * node.toParent;
            return place;
        }
    }

    public Vector2 windowPoint(Vector2 inNode) => Vector2.Transform(inNode, toWindow);

    public Vector2 ownPoint(Vector2 inWindow) =>
        Matrix3x2.Invert(toWindow, out var back) ? Vector2.Transform(inWindow, back) : new(float.NaN);

    /// <summary>The middle of the node in pixels of the window.</summary>
    public Vector2 windowCenter => windowPoint(actual / 2);

    /// <summary>Returns how much must be added to `position` so that the middle of this node is on the middle of another one. For example,
    /// a card moves from the draw pile to its place in the hand like this: `card.position = card.wayTo(pile); card.moveTo(Vector2.Zero,
    /// .25f)`.</summary>
    public Vector2 wayTo(Node other)
    {
        if (parent == null || !Matrix3x2.Invert(parent.innerFor(this) * parent.toWindow, out var back))
            return Vector2.Zero;
        return Vector2.Transform(other.windowCenter, back) - Vector2.Transform(actual / 2, toParent);
    }

    /// <summary>The area that the node and its children paint, in the node's own coordinates. If no part of it is visible, the node is not
    /// drawn.</summary>
    public Rect reach
    {
        get
        {
            if (!reachStale)
                return reached;
            reachStale = false;
            reached = area.grow(bleed);
            if (clip || list == null)
                return reached;
            foreach (var child in list)
                if (child.visible)
                    reached = reached.with(child.reach.seenThrough(child.toParent * innerFor(child)));
            return reached;
        }
    }

    /// <summary>How far the node paints outside its own rectangle, in stage units. Outlines and shadows are examples.</summary>
    protected virtual float bleed => surface?.bleed ?? 0;

    /// <summary>Call this when the area that the node paints outside its own rectangle has become larger or smaller.</summary>
    protected internal void outgrown()
    {
        for (var node = this; node != null && !node.reachStale; node = node.parent)
            node.reachStale = true;
    }

    void move<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        moved();
    }

    void moved()
    {
        localStale = true;
        reachStale = true;
        parent?.outgrown();
    }
}
