namespace Orvane.Stage;

/// <summary>Where keys act, and how they move from one control to the next.</summary>
public sealed partial class Keyboard
{
    // The middle of the focused node in the last frame, and all it lay on: known also when it is gone.
    readonly List<Node> below = [];
    Vector2? place;
    Type? kind;

    /// <summary>The node that gets keys and letters first.</summary>
    public Node? focus { get; private set; }

    /// <summary>The focus is shown once keys have moved it; a click hides it again.</summary>
    public bool showsFocus { get; private set; }

    /// <summary>Since the last click Tab or arrows have moved the focus. Return alone is pressed by those, too, who play with the mouse.</summary>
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

    /// <summary>On a page that has just opened the keys begin at its first control.</summary>
    public void focusFirstOn(Node node) => focusOn(controlsOn(node).FirstOrDefault(), true);

    /// <summary>The next thing to do is there: whoever plays by keys finds them on it, others notice nothing.</summary>
    public void leadTo(Node? node)
    {
        if (showsFocus && node != null && controlsOn(node).FirstOrDefault() is { } next)
            focusOn(next, true);
    }

    /// <summary>An arrow leads to the next control on that node, and never off it.</summary>
    public bool lead(KeyPress press, Node within) => press.key != Keys.Tab && navigate(press, true, within);

    void remember(Node node)
    {
        below.Clear();
        for (var above = node.parent; above is not (null or Screen or Popup); above = above.parent)
            below.Add(above);
        place = node.windowCenter;
        kind = node.GetType();
    }

    /// <summary>Only a text field gets the focus by a click: a button clicked before must not answer the next Enter.</summary>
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

    /// <summary>After each layout. When the focused control has vanished or something lies over it, the focus goes on.</summary>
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

    /// <summary>In a list the row that took the place: row after row can be moved away by Enter alone, and no Enter falls
    /// through to the screen's main button. Elsewhere the next thing to do, and never just what happens to lie near.</summary>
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

    /// <summary>Something else lies over all of it. What a list has scrolled away can be reached: it comes into sight then.</summary>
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

    /// <summary>A screen begins transparent, and so long a point in it belongs to what lies below.</summary>
    static bool isYetToAppear(Node node)
    {
        for (var above = node; above != null; above = above.parent)
            if (above.alpha <= 0)
                return true;
        return false;
    }

    /// <summary>The control on `within` that lies nearest to a point of the window.</summary>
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
        // What has just come has no place yet.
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

    /// <summary>In the order in which Tab reaches them.</summary>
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
            // What lies aside counts more than what lies farther on.
            float cost = ahead + 3 * (apart - way * ahead).Length();
            // Rows that another list has scrolled away only seem to be near.
            if (cost >= least || node.hiddenBy is { } list && focus?.isInside(list) != true)
                continue;
            least = cost;
            best = node;
        }
        return best;
    }
}
