namespace Orvane.Stage;

/// <summary>Base class of all screens. A screen covers the whole stage. It cannot be opened again after it has been closed.</summary>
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

    /// <summary>Whether the screen closes by itself after a moment, and a click anywhere closes it earlier. Such a screen takes clicks as soon
    /// as it has opened.</summary>
    public virtual bool isPassing => false;

    /// <summary>Whether the screen blocks everything behind it, so that the user can reach only this screen.</summary>
    public virtual bool isModal => false;

    /// <summary>Whether the arrow keys always move the focus on this screen. If false, they move it only while the focus is visible,
    /// because the screen uses them for something else.</summary>
    public virtual bool takesArrows => isModal;

    /// <summary>Whether the screen is only a small window beside the others, such as a message. The focus then stays where it is when the
    /// screen is opened or closed.</summary>
    public virtual bool isAside => false;

    public void close() => stage?.screens.close(this);

    /// <summary>Called when the screen has been opened. It is in front of all other screens then.</summary>
    protected internal virtual void loaded() { }

    /// <summary>Called after the screen was closed.</summary>
    protected internal virtual void closed() { }

    protected override bool stopsPointer => isModal || base.stopsPointer;

    protected override void arrangeContent(Rect room) => base.arrangeContent(room.shrink(stage?.safeMargins ?? default));
}
