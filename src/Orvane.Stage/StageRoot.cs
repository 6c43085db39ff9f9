using System.Diagnostics;

namespace Orvane.Stage;

/// The whole picture with all that moves it. A window turns its frames, and so does a test.
public sealed partial class StageRoot
{
    /// The height of the stage in its own units. All sizes are given for it; the window scales them.
    public const float height = 900;

    /// The widest screens need as much. Where a window is narrower for its height, the stage becomes higher instead.
    const float leastWidth = 1380;

    readonly Node root = new() { name = "stage", solid = false };
    long frameBegan;

    public StageRoot(IPictures pictures, Theme? theme = null, ITextMeasure? fonts = null)
    {
        this.pictures = pictures;
        this.theme = theme ?? new();
        this.fonts = fonts ?? new Fonts();
        screens = new(this);
        pointer = new(this);
        keyboard = new(this);
        screenLayer = root.add(new Node { name = "screens", stretch = Stretch.Both });
        overlay = root.add(new Node { name = "overlay", stretch = Stretch.Both });
        root.add(new FocusMark());
        root.setStage(this);
        resize(1600, 900);
    }

    public IPictures pictures { get; }
    public ITextMeasure fonts { get; }
    public Theme theme { get; }
    public FrameLoop loop { get; } = new();
    public Clock clock { get; } = new();
    public ScreenList screens { get; }
    public Pointer pointer { get; }
    public Keyboard keyboard { get; }

    /// In memory until the window brings the system's.
    public IClipboard clipboard { get; set; } = new OwnClipboard();

    /// What the pointer looks like where no node says otherwise. Null: the system's arrow.
    public PointerShape? usualPointer { get; set; }

    /// What the pointer should look like now. The window follows it.
    public PointerShape? pointerShape
    {
        get
        {
            for (var node = pointer.held ?? pointer.top; node != null; node = node.parent)
                if (node.pointerShape is { } shape)
                    return shape;
            return usualPointer;
        }
    }

    /// Every click on a control passes here: one place for its sound.
    public Action<Control>? controlClicked { get; set; }

    /// Lies above all screens: tooltips, open lists, what is being dragged.
    public Node overlay { get; }
    internal Node screenLayer { get; }

    /// Pixels of the window for one unit of the stage.
    public float scale { get; private set; } = 1;

    /// In units.
    public Vector2 size => root.size;

    /// Kept free by all screens, in units: notches and rounded corners of a display.
    public Edges safeMargins
    {
        get;
        set
        {
            field = value;
            foreach (var screen in screens.all)
                screen.relayout();
        }
    }

    /// Real seconds since the start, whatever the clock's scale.
    public double seconds { get; private set; }

    public void resize(int pixelsWide, int pixelsHigh)
    {
        var pixels = new Vector2(MathF.Max(1, pixelsWide), MathF.Max(1, pixelsHigh));
        scale = MathF.Min(pixels.Y / height, pixels.X / leastWidth);
        root.size = pixels / scale;
        root.pivot = Vector2.Zero;
        root.scale = new(scale);
    }

    readonly Housekeeping housekeeping = new();

    /// This frame has worked long enough: whoever can wait goes on in the next one, and the picture does not stutter.
    public bool isFrameFull => Stopwatch.GetElapsedTime(frameBegan).TotalMilliseconds > fullFrame;

    /// Milliseconds.
    public double fullFrame { get; set; } = 3;

    /// One frame: time passes, then everything finds its place.
    public void update(float seconds)
    {
        frameBegan = Stopwatch.GetTimestamp();
        using var _ = loop.hold();
        this.seconds += seconds;
        loop.run();
        clock.update(seconds);
        loop.run();
        layout();
        keyboard.settle();
        pointer.settle();
        pointer.scrollLists(seconds);
        updateTip(seconds);
        layout();
        housekeeping.after(Stopwatch.GetElapsedTime(frameBegan).TotalMilliseconds);
    }

    /// Finds the places at once. Only needed to read sizes before the next frame.
    public void layout()
    {
        root.measure(root.size);
        root.arrange(root.area);
    }

    /// The program ends: screens hear of it, and no wait is left open.
    public void close()
    {
        using var _ = loop.hold();
        while (screens.top is { } top)
            top.close();
        clock.endAll();
        loop.run();
    }

    public void draw(IPainter painter) => draw(painter, Matrix3x2.Identity);

    /// Larger than the window, or only a part of it.
    public void draw(IPainter painter, in Matrix3x2 place) => root.draw(painter, place);

    internal Node? hit(Vector2 pixel) => root.hit(pixel);

    internal void forget(Node node)
    {
        pointer.forget(node);
        keyboard.forget(node);
    }

    sealed class OwnClipboard : IClipboard
    {
        public string text { get; set; } = "";
    }
}
