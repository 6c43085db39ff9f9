namespace Orvane.Stage;

/// <summary>A screen covers the whole stage. Once closed, it is not opened again.</summary>
public class Screen : Node
{
    internal Node? lastFocus;

    public Screen()
    {
        name = GetType().Name;
        stretch = Stretch.Both;
    }

    public bool isOpen => stage?.screens.contains(this) ?? false;
    public bool isTop => stage?.screens.top == this;

    /// <summary>Whether nothing below this screen gets keys or clicks.</summary>
    public virtual bool isModal => false;

    /// <summary>Whether the arrow keys always move the focus on this screen. If false, they move it only while the focus is visible,
    /// because the screen uses them for something else.</summary>
    public virtual bool takesArrows => isModal;

    /// <summary>Whether the screen is only a small window beside the others, such as a message. The focus then stays where it is when the
    /// screen is opened or closed.</summary>
    public virtual bool isAside => false;

    public void close() => stage?.screens.close(this);

    /// <summary>Called when the screen is on the stage, above all others.</summary>
    protected internal virtual void loaded() { }

    /// <summary>Called after the screen was closed.</summary>
    protected internal virtual void closed() { }

    protected override bool stopsPointer => isModal || base.stopsPointer;

    protected override void arrangeContent(Rect room) => base.arrangeContent(room.shrink(stage?.safeMargins ?? default));
}
