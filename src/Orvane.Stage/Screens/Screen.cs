namespace Orvane.Stage;

/// Covers the whole stage. It builds its parts once and closes itself, once.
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

    /// Nothing below this screen gets keys or clicks.
    public virtual bool isModal => false;

    /// A note beside what goes on: the keys stay where they are.
    public virtual bool isAside => false;

    public void close() => stage?.screens.close(this);

    /// The screen lies on the stage, above all others.
    protected internal virtual void loaded() { }

    /// The screen is gone for good.
    protected internal virtual void closed() { }

    protected override bool stopsPointer => isModal || base.stopsPointer;

    protected override void arrangeContent(Rect room) => base.arrangeContent(room.shrink(stage?.safeMargins ?? default));
}
