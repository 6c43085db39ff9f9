namespace Orvane.Stage;

/// <summary>Passes each key press to the node with the focus and to the nodes around it. If none of them uses it, it is passed to the open
/// screens, beginning with the topmost one.</summary>
public sealed partial class Keyboard
{
    readonly StageRoot stage;
    readonly HashSet<Keys> down = [],
        unused = [];

    // Whether the last key has just moved the focus. The letter of this key must not be written into the text field that has the focus now.
    bool letterIsUsed;

    // Some keyboards have plus or minus on the key of a digit, for example the French one. Such a key is reported as that of the digit. When
    // it types the sign, it counts as the key of the sign too, until it is released.
    readonly Dictionary<Keys, Keys> signs = [];
    Keys last;

    internal Keyboard(StageRoot stage) => this.stage = stage;

    public bool control => down.Contains(Keys.LeftControl) || down.Contains(Keys.RightControl) || down.Contains(Keys.LeftWindows);
    public bool shift => down.Contains(Keys.LeftShift) || down.Contains(Keys.RightShift);
    public bool alt => down.Contains(Keys.LeftAlt) || down.Contains(Keys.RightAlt);

    /// <summary>Called for each key press before any screen gets it. If it returns true, the press is used up, and no screen gets
    /// it.</summary>
    public Func<KeyPress, bool>? first { get; set; }

    /// <summary>Whether the user has used the keyboard more recently than the mouse.</summary>
    public bool wasLast { get; internal set; }

    /// <summary>Whether the key is held down and no screen has used its press. Use this for keys that have an effect as long as they are
    /// held.</summary>
    public bool isHeld(Keys key) => unused.Contains(key);

    /// <summary>Handles the press of a key. If the user holds the key down, call this again for each repetition.</summary>
    public void press(Keys key)
    {
        using var _ = stage.loop.hold();
        bool repeated = !down.Add(key);
        last = key;
        wasLast = true;
        stage.hideTip();
        var writer = focus;
        // These keys press buttons. Just after a screen has opened, the user has meant something else, as with a click.
        bool isMeant = key is not (Keys.Enter or Keys.Space) || !stage.pointer.clicks.isTooEarly;
        if (isMeant && deliver(new(key, control, shift, alt, repeated)))
            unused.Remove(key);
        else if (!repeated)
            unused.Add(key);
        letterIsUsed = focus != writer;
    }

    public void release(Keys key)
    {
        down.Remove(key);
        unused.Remove(key);
        if (signs.Remove(key, out var sign))
            release(sign);
    }

    /// <summary>Treats all keys as released. Call this when the window becomes inactive, because it is not told about keys that are
    /// released after that.</summary>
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
        if (last is >= Keys.D0 and <= Keys.D9 && letters is "+" or "-")
            press(signs[last] = letters == "+" ? Keys.OemPlus : Keys.OemMinus);
    }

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
        // If the focused control is disabled, Enter and Space do nothing. Otherwise they would press the main button of the screen, which
        // the user did not mean.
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
        // Tab can also move the focus to screens behind the topmost one, but not to those behind a screen that blocks everything else.
        Node[] open = [.. stage.screens.all.Reverse()];
        if (Array.FindIndex(open, screen => ((Screen)screen).isModal) is >= 0 and var last)
            open = open[..(last + 1)];
        // Works with a copy of the list, because a screen may close itself or other screens when it gets the key press.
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

    /// <summary>Whether the user can reach the node with keys: it is on the stage, and neither the node nor anything around it is hidden or
    /// ignores the user.</summary>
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
