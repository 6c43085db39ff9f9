namespace Orvane.Stage;

public partial class Node
{
    /// Keys can reach the node: it takes part in moving from one control to the next.
    public virtual bool canFocus => false;

    /// A click gives it the focus, to be written in.
    protected internal virtual bool takesLetters => false;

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

    /// Gets keys while the node or something on it has the focus; true uses the press up.
    public Func<KeyPress, bool>? keyPressed { get; set; }

    protected internal virtual bool onKey(KeyPress press) => keyPressed?.Invoke(press) ?? false;

    protected internal virtual void onType(string letters) { }
    protected internal virtual void onFocus() { }
    protected internal virtual void onFocusLost() { }
}
