namespace Orvane.Stage;

public partial class Node
{
    /// Keys can reach the node: it takes part in moving from one control to the next.
    public virtual bool canFocus => false;

    public bool isFocused => stage?.keyboard.focus == this;

    /// Focused, and the user should see it.
    public bool showsFocus => isFocused && stage!.keyboard.showsFocus;

    /// Neither it nor anything it lies on is hidden.
    public bool isSeen
    {
        get
        {
            for (var node = this; node != null; node = node.parent)
                if (!node.visible) return false;
            return stage != null;
        }
    }

    /// True uses the press up.
    protected internal virtual bool onKey(KeyPress press) => false;

    protected internal virtual void onType(string letters) { }
    protected internal virtual void onFocus() { }
    protected internal virtual void onFocusLost() { }
}
