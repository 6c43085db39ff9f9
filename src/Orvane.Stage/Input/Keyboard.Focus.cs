namespace Orvane.Stage;

/// <summary>Moves the focus from one control to another when the user presses Tab or an arrow key. The control with the focus gets the next
/// key presses.</summary>
public sealed partial class Keyboard
{
    // Where the focused control was in the last frame: the nodes that contain it, its middle in pixels of the window, and its type. When
    // the control disappears, these values help to find the one that gets the focus next.
    readonly List<Node> below = [];
    Vector2? place;
    Type? kind;

    /// <summary>The node that has the focus. It gets all key presses before other nodes.</summary>
    public Node? focus { get; private set; }

    /// <summary>Whether the user can see which node has the focus. A key that moves the focus makes it visible, and a click hides
    /// it.</summary>
    public bool showsFocus { get; private set; }

    /// <summary>Whether the user has moved the focus with Tab or an arrow key since the last click. Other keys do not count, because people
    /// who play with the mouse use Enter too.</summary>
    public bool hasMovedFocus { get; private set; }

    public void focusOn(Node? node, bool show = false)
    {
        showsFocus = show;
        below.Clear();
        place = null;
        if (node != focus)
        {
            var last = focus;
            focus = node;
            if (wasLast)
                stage.hideTip();
            last?.onFocusLost();
            node?.onFocus();
        }
        if (!show || focus != node || node is not { isSeen: true })
            return;
        for (var above = node.parent; above != null; above = above.parent)
            (above as ScrollView)?.reveal(node);
        remember(node);
    }

    /// <summary>Moves the focus to the first control of a page that has just opened.</summary>
    public void focusFirstOn(Node node) => focusOn(controlsOn(node).FirstOrDefault(), true);

    /// <summary>Moves the focus to the first control inside the node, for example to the button that the user needs next. Does nothing
    /// while the focus is hidden, because the user then works with the mouse.</summary>
    public void leadTo(Node? node)
    {
        if (showsFocus && node != null && controlsOn(node).FirstOrDefault() is { } next)
            focusOn(next, true);
    }

    /// <summary>Handles an arrow key by moving the focus to the next control in its direction. Only controls inside the node `within` are
    /// possible. Returns false if there is none.</summary>
    public bool lead(KeyPress press, Node within) => press.key != Keys.Tab && navigate(press, true, within);

    void remember(Node node)
    {
        below.Clear();
        for (var above = node.parent; above is not (null or Screen or Popup); above = above.parent)
            below.Add(above);
        place = node.windowCenter;
        kind = node.GetType();
    }

    /// <summary>Called when the user has clicked a node. A text field gets the focus. If it was anything else, no control has the focus any
    /// more, so that Enter does not press a button that was clicked before.</summary>
    internal void focusByPointer(Node? node)
    {
        hasMovedFocus = false;
        focusOn(usable(node) ? node : null);
    }

    internal void forget(Node node)
    {
        if (focus != node)
            return;
        focus = null;
        node.onFocusLost();
    }

    /// <summary>Called after each layout. If the focused control has disappeared or is covered, moves the focus to another
    /// control.</summary>
    internal void settle()
    {
        letterIsUsed = false;
        if (!showsFocus)
            return;
        if (focus is { isSeen: true } && !isCovered(focus))
        {
            remember(focus);
            return;
        }
        if (place is not { } last)
            return;
        if (successor(last) is { } next)
        {
            focusOn(next, true);
            return;
        }
        below.Clear();
        if (focus != null)
            forget(focus);
    }

    /// <summary>Returns the control that gets the focus when the focused one has disappeared. In a list, this is the row that is now at its
    /// place, so that the user can delete several rows with Enter. Elsewhere it is the main button of the screen.</summary>
    Node? successor(Vector2 last)
    {
        foreach (var node in below)
        {
            if (!usable(node))
                continue;
            var controls = controlsOn(node);
            if (node == below[0] || node is ScrollView or Grid)
            {
                var rows = controls.FindAll(control => control.GetType() == kind);
                if (closest(rows, last) is { } row)
                    return row;
            }
            if (controls.Find(control => control is Control { shortcut: Keys.Enter } or Button { isMain: true }) is { } main)
                return main;
        }
        return null;
    }

    /// <summary>Whether another node covers this one completely. If a list has scrolled the node out of sight, it does not count as
    /// covered, because the list scrolls back when the node gets the focus.</summary>
    bool isCovered(Node node)
    {
        if (node.hiddenBy != null || isYetToAppear(node))
            return false;
        ReadOnlySpan<Vector2> places = [new(.5f, .5f), new(.15f, .5f), new(.85f, .5f), new(.5f, .2f), new(.5f, .8f)];
        foreach (var place in places)
            if (stage.hit(node.windowPoint(node.size * place)) is not { } top || top.isInside(node) || node.isInside(top))
                return false;
        return true;
    }

    /// <summary>Whether the node is still completely transparent, because its screen is just beginning to fade in. The pointer cannot hit
    /// such a node yet.</summary>
    static bool isYetToAppear(Node node)
    {
        for (var above = node; above != null; above = above.parent)
            if (above.alpha <= 0)
                return true;
        return false;
    }

    /// <summary>Returns the control inside the node `within` that is nearest to this point of the window, in pixels.</summary>
    internal static Node? closest(Node within, Vector2 point) => closest(controlsOn(within), point);

    static Node? closest(List<Node> controls, Vector2 point) => controls.MinBy(node => Vector2.DistanceSquared(node.windowCenter, point));

    bool navigate(KeyPress press, bool arrows, params ReadOnlySpan<Node> within)
    {
        if (press.control || press.alt || press.shift && press.key != Keys.Tab)
            return false;
        if (press.key != Keys.Tab && (press.way == default || !arrows))
            return false;

        List<Node> reachable = [];
        foreach (var node in within)
            collect(node, reachable);
        // Updates the layout, because new controls have no position before that.
        stage.layout();
        reachable.RemoveAll(isCovered);
        if (reachable.Count == 0)
            return false;
        hasMovedFocus = true;
        int now = focus == null ? -1 : reachable.IndexOf(focus);
        if (press.key == Keys.Tab)
        {
            int step = press.shift ? -1 : 1;
            focusOn(
                now >= 0 ? reachable[(now + step + reachable.Count) % reachable.Count]
                    : place is { } last ? closest(reachable, last)
                    : reachable[press.shift ? ^1 : 0],
                true
            );
        }
        else if (place == null && now < 0)
            focusOn(reachable[0], true);
        else
            focusOn(
                nearest(reachable, now < 0 ? place!.Value : focus!.windowCenter, press.way) ?? focus ?? closest(reachable, place!.Value),
                true
            );
        return true;
    }

    /// <summary>Returns all controls inside the node, in the order in which Tab reaches them.</summary>
    internal static List<Node> controlsOn(Node node)
    {
        List<Node> found = [];
        collect(node, found);
        return found;
    }

    static void collect(Node node, List<Node> found)
    {
        if (!node.visible || !node.enabled || !node.touchable || node.alpha <= 0)
            return;
        if (node.canFocus)
            found.Add(node);
        if (!node.hasChildren)
            return;
        foreach (var child in node.children)
            collect(child, found);
    }

    Node? nearest(List<Node> all, Vector2 start, Vector2 way)
    {
        Node? best = null;
        float least = float.MaxValue;
        foreach (var node in all)
        {
            var apart = node.windowCenter - start;
            float ahead = Vector2.Dot(apart, way);
            if (node == focus || ahead <= 1)
                continue;
            // A control that is to the side counts as farther away than one straight ahead at the same distance.
            float cost = ahead + 3 * (apart - way * ahead).Length();
            // Leaves out controls that are scrolled out of sight in another list, because the user does not see them.
            if (cost >= least || node.hiddenBy is { } list && focus?.isInside(list) != true)
                continue;
            least = cost;
            best = node;
        }
        return best;
    }
}
