namespace Orvane.Stage;

public partial class Node
{
    /// <summary>Keys can reach the node: it takes part in moving from one control to the next.</summary>
    public virtual bool canFocus => false;

    /// <summary>A click gives it the focus, to be written in.</summary>
    protected internal virtual bool takesLetters => false;

    public bool isFocused => stage?.keyboard.focus == this;

    /// <summary>Focused, and the user should see it.</summary>
    public bool showsFocus => isFocused && stage!.keyboard.showsFocus;

    /// <summary>Drawn around the focused node, above all else. Null: the node shows it itself.</summary>
    protected internal virtual ISurface? focusMark => null;

    /// <summary>Neither it nor anything it lies on is hidden.</summary>
    public bool isSeen
    {
        get
        {
            for (var node = this; node != null; node = node.parent)
                if (!node.visible)
                    return false;
            return stage != null;
        }
    }

    /// <summary>The clipping node beyond whose edge the middle of this one lies.</summary>
    internal Node? hiddenBy
    {
        get
        {
            var middle = windowCenter;
            for (var above = parent; above != null; above = above.parent)
                if (above.clip && !above.area.contains(above.ownPoint(middle)))
                    return above;
            return null;
        }
    }

    /// <summary>Gets keys while the node or something on it has the focus; true uses the press up.</summary>
    public Func<KeyPress, bool>? keyPressed { get; set; }

    protected internal virtual bool onKey(KeyPress press) => keyPressed?.Invoke(press) ?? false;

    protected internal virtual void onType(string letters) { }

    protected internal virtual void onFocus() { }

    protected internal virtual void onFocusLost() { }
}
