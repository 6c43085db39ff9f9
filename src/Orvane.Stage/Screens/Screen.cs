namespace Orvane.Stage;

/// <summary>Covers the whole stage. It builds its parts once and closes itself, once.</summary>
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

    /// <summary>Nothing below this screen gets keys or clicks.</summary>
    public virtual bool isModal => false;

    /// <summary>Nothing else needs the arrows: they lead from control to control from the first press on.</summary>
    public virtual bool takesArrows => isModal;

    /// <summary>A note beside what goes on: the keys stay where they are.</summary>
    public virtual bool isAside => false;

    public void close() => stage?.screens.close(this);

    /// <summary>The screen lies on the stage, above all others.</summary>
    protected internal virtual void loaded() { }

    /// <summary>The screen is gone for good.</summary>
    protected internal virtual void closed() { }

    protected override bool stopsPointer => isModal || base.stopsPointer;

    protected override void arrangeContent(Rect room) => base.arrangeContent(room.shrink(stage?.safeMargins ?? default));
}
