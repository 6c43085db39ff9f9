namespace Orvane.Stage;

/// Each key press acts once: on the focused node and what it lies on, then on the screens from the top, then nowhere.
public sealed class Keyboard
{
    readonly StageRoot stage;
    readonly HashSet<Keys> down = [], unused = [];

    internal Keyboard(StageRoot stage) => this.stage = stage;

    /// The node that gets keys and letters first.
    public Node? focus { get; private set; }

    /// The focus is shown once keys have moved it; a click hides it again.
    public bool showsFocus { get; private set; }

    public bool control => down.Contains(Keys.LeftControl) || down.Contains(Keys.RightControl) || down.Contains(Keys.LeftWindows);
    public bool shift => down.Contains(Keys.LeftShift) || down.Contains(Keys.RightShift);
    public bool alt => down.Contains(Keys.LeftAlt) || down.Contains(Keys.RightAlt);

    /// Held down, and nobody has used its press: for keys that act as long as they are held.
    public bool isHeld(Keys key) => unused.Contains(key);

    /// Held keys repeat: call it again for each repetition.
    public void press(Keys key)
    {
        using var _ = stage.loop.hold();
        bool repeated = !down.Add(key);
        stage.hideTip();
        if (deliver(new(key, control, shift, alt, repeated))) unused.Remove(key);
        else if (!repeated) unused.Add(key);
    }

    public void release(Keys key)
    {
        down.Remove(key);
        unused.Remove(key);
    }

    /// The window lost the keyboard: nobody will tell of keys that go up now.
    public void releaseAll()
    {
        down.Clear();
        unused.Clear();
    }

    public void type(string letters)
    {
        using var _ = stage.loop.hold();
        if (usable(focus)) focus!.onType(letters);
    }

    /// Presses and releases, as a user would.
    public void tap(Keys key)
    {
        press(key);
        release(key);
    }

    public void focusOn(Node? node, bool show = false)
    {
        showsFocus = show;
        if (node == focus) return;
        var last = focus;
        focus = node;
        last?.onFocusLost();
        node?.onFocus();
        if (!show) return;
        for (var above = node?.parent; above != null; above = above.parent) (above as ScrollView)?.reveal(node!);
    }

    /// Only a text field gets the focus by a click: a button clicked before must not answer the next Enter.
    internal void focusByPointer(Node? node) => focusOn(usable(node) ? node : null);

    internal void forget(Node node)
    {
        if (focus == node) focusOn(null);
    }

    bool deliver(KeyPress press)
    {
        if (press.key == Keys.Escape && stage.pointer.carried != null)
        {
            stage.pointer.cancel();
            return true;
        }
        if (usable(focus))
            for (var node = focus; node is not (null or Screen); node = node.parent)
                if (node.onKey(press)) return true;

        if (stage.popup is { } popup)
        {
            if (!navigate(press, popup, true) && press.key == Keys.Escape) popup.close();
            return true;
        }
        // A screen may close itself or others while it answers.
        foreach (var screen in stage.screens.all.Reverse().ToArray())
        {
            if (!screen.isOpen) continue;
            if (screen.onKey(press) || shortcut(screen, press)) return true;
            if (screen.isTop && navigate(press, screen, screen.isModal || showsFocus && focus != null)) return true;
            if (screen.isModal) return true;
        }
        return false;
    }

    static bool usable(Node? node) => node is { stage: not null, isSeen: true, isEnabled: true };

    static bool shortcut(Node node, KeyPress press)
    {
        if (!node.visible || !node.enabled) return false;
        if (node is Control { shortcut: { } key } control && key == press.key && press.isPlain && !press.repeated)
        {
            control.click();
            return true;
        }
        if (!node.hasChildren) return false;
        foreach (var child in node.children)
            if (shortcut(child, press)) return true;
        return false;
    }

    bool navigate(KeyPress press, Node within, bool arrows)
    {
        if (press.control || press.alt) return false;
        Vector2 way = press.key switch
        {
            Keys.Left => new(-1, 0),
            Keys.Right => new(1, 0),
            Keys.Up => new(0, -1),
            Keys.Down => new(0, 1),
            _ => default
        };
        if (press.key != Keys.Tab && (way == default || !arrows)) return false;

        List<Node> reachable = [];
        collect(within, reachable);
        if (reachable.Count == 0) return false;
        int now = focus == null ? -1 : reachable.IndexOf(focus);
        if (press.key == Keys.Tab)
        {
            int step = press.shift ? -1 : 1;
            focusOn(reachable[now < 0 ? press.shift ? ^1 : 0 : (now + step + reachable.Count) % reachable.Count], true);
        }
        else if (now < 0) focusOn(reachable[0], true);
        else focusOn(nearest(reachable, focus!, way) ?? focus, true);
        return true;
    }

    static void collect(Node node, List<Node> found)
    {
        if (!node.visible || !node.enabled || !node.touchable) return;
        if (node.canFocus) found.Add(node);
        if (!node.hasChildren) return;
        foreach (var child in node.children) collect(child, found);
    }

    static Node? nearest(List<Node> all, Node from, Vector2 way)
    {
        var start = from.windowCenter;
        Node? best = null;
        float least = float.MaxValue;
        foreach (var node in all)
        {
            var apart = node.windowCenter - start;
            float ahead = Vector2.Dot(apart, way);
            if (node == from || ahead <= 1) continue;
            // What lies aside counts more than what lies farther on.
            float cost = ahead + 3 * (apart - way * ahead).Length();
            if (cost >= least) continue;
            least = cost;
            best = node;
        }
        return best;
    }
}
