namespace Orvane.Stage;

public partial class Node
{
    /// <summary>Whether the user can move the focus to the node with a key.</summary>
    public virtual bool canFocus => false;

    /// <summary>Whether the user can write in this node. It then gets the focus when it is clicked.</summary>
    protected internal virtual bool takesLetters => false;

    public bool isFocused => stage?.keyboard.focus == this;

    /// <summary>Whether the node has the focus and this is visible to the user.</summary>
    public bool showsFocus => isFocused && stage!.keyboard.showsFocus;

    /// <summary>The mark around this node while it has the focus. It is drawn in front of everything else. Null if the node shows in
    /// another way that it has the focus.</summary>
    protected internal virtual ISurface? focusMark => null;

    /// <summary>Whether the node is shown on the stage. False if the node or anything around it is hidden.</summary>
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

    /// <summary>The nearest node around this one that hides its middle, for example a list in which it is scrolled out of sight. Null if
    /// the middle is visible.</summary>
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

    /// <summary>Called when a key is pressed while the node or something inside it has the focus. If it returns true, nothing else reacts
    /// to the key.</summary>
    public Func<KeyPress, bool>? keyPressed { get; set; }

    protected internal virtual bool onKey(KeyPress press) => keyPressed?.Invoke(press) ?? false;

    protected internal virtual void onType(string letters) { }

    protected internal virtual void onFocus() { }

    protected internal virtual void onFocusLost() { }
}
