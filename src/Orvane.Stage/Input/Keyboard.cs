namespace Orvane.Stage;

/// <summary>Each key press acts once: on the focused node and what it lies on, then on the screens from the top, then nowhere.</summary>
public sealed partial class Keyboard
{
    readonly StageRoot stage;
    readonly HashSet<Keys> down = [],
        unused = [];

    // The key that opens a field also sends its letter, which is not meant for the field.
    bool letterIsUsed;

    internal Keyboard(StageRoot stage) => this.stage = stage;

    public bool control => down.Contains(Keys.LeftControl) || down.Contains(Keys.RightControl) || down.Contains(Keys.LeftWindows);
    public bool shift => down.Contains(Keys.LeftShift) || down.Contains(Keys.RightShift);
    public bool alt => down.Contains(Keys.LeftAlt) || down.Contains(Keys.RightAlt);

    /// <summary>Hears every press before anybody else, whatever screen is open.</summary>
    public Func<KeyPress, bool>? first { get; set; }

    /// <summary>Since the last press nobody has touched the pointer.</summary>
    public bool wasLast { get; internal set; }

    /// <summary>Held down, and nobody has used its press: for keys that act as long as they are held.</summary>
    public bool isHeld(Keys key) => unused.Contains(key);

    /// <summary>Held keys repeat: call it again for each repetition.</summary>
    public void press(Keys key)
    {
        using var _ = stage.loop.hold();
        bool repeated = !down.Add(key);
        wasLast = true;
        stage.hideTip();
        var writer = focus;
        if (deliver(new(key, control, shift, alt, repeated)))
            unused.Remove(key);
        else if (!repeated)
            unused.Add(key);
        letterIsUsed = focus != writer;
    }

    public void release(Keys key)
    {
        down.Remove(key);
        unused.Remove(key);
    }

    /// <summary>The window lost the keyboard: nobody will tell of keys that go up now.</summary>
    public void releaseAll()
    {
        down.Clear();
        unused.Clear();
    }

    public void type(string letters)
    {
        using var _ = stage.loop.hold();
        if (usable(focus) && !letterIsUsed)
            focus!.onType(letters);
    }

    /// <summary>Presses and releases, as a user would.</summary>
    public void tap(Keys key)
    {
        press(key);
        release(key);
    }

    bool deliver(KeyPress press)
    {
        if (first?.Invoke(press) == true)
            return true;
        if (press.key == Keys.Escape && stage.pointer.carried != null)
        {
            stage.pointer.cancel();
            return true;
        }
        // Where the user stands nothing can be done now; the screen's main button is not meant.
        if (showsFocus && isThere(focus) && !focus!.isEnabled && press.key is Keys.Enter or Keys.Space)
            return true;
        if (usable(focus))
            for (var node = focus; node is not (null or Screen); node = node.parent)
                if (node.onKey(press))
                    return true;

        if (stage.popup is { } popup)
        {
            if (!navigate(press, true, popup) && press.key == Keys.Escape)
                popup.close();
            return true;
        }
        // From the topmost screen Tab leads on to those below, as far as keys reach them.
        Node[] open = [.. stage.screens.all.Reverse()];
        if (Array.FindIndex(open, screen => ((Screen)screen).isModal) is >= 0 and var last)
            open = open[..(last + 1)];
        // A screen may close itself or others while it answers.
        foreach (var screen in stage.screens.all.Reverse().ToArray())
        {
            if (!screen.isOpen)
                continue;
            if (screen.onKey(press) || shortcut(screen, press))
                return true;
            if (screen.isTop && navigate(press, screen.takesArrows || showsFocus && focus != null, open))
                return true;
            if (screen.isModal)
                return true;
        }
        return false;
    }

    static bool usable(Node? node) => isThere(node) && node!.isEnabled;

    /// <summary>A window that is folded away hides from the pointer and from keys alike.</summary>
    static bool isThere(Node? node)
    {
        if (node?.stage == null)
            return false;
        for (var above = node; above != null; above = above.parent)
            if (!above.visible || !above.touchable)
                return false;
        return true;
    }

    static bool shortcut(Node node, KeyPress press)
    {
        if (!node.visible || !node.enabled || !node.touchable)
            return false;
        if (node is Control { shortcut: { } key } control && key == press.key && press.isPlain && !press.repeated)
        {
            control.click();
            return true;
        }
        if (!node.hasChildren)
            return false;
        foreach (var child in node.children)
            if (shortcut(child, press))
                return true;
        return false;
    }
}
