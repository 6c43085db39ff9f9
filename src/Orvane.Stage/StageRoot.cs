using System.Diagnostics;

namespace Orvane.Stage;

/// <summary>The whole picture with all that moves it. A window turns its frames, and so does a test.</summary>
public sealed partial class StageRoot
{
    /// <summary>The height of the stage in its own units. All sizes are given for it; the window scales them.</summary>
    public const float height = 900;

    /// <summary>The widest screens need as much. Where a window is narrower for its height, the stage becomes higher instead.</summary>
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

    /// <summary>In memory until the window brings the system's.</summary>
    public IClipboard clipboard { get; set; } = new OwnClipboard();

    /// <summary>What the pointer looks like where no node says otherwise. Null: the system's arrow.</summary>
    public PointerShape? usualPointer { get; set; }

    /// <summary>What the pointer should look like now. The window follows it.</summary>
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

    /// <summary>Every click on a control passes here: one place for its sound.</summary>
    public Action<Control>? controlClicked { get; set; }

    /// <summary>Lies above all screens: tooltips, open lists, what is being dragged.</summary>
    public Node overlay { get; }
    internal Node screenLayer { get; }

    /// <summary>Pixels of the window for one unit of the stage.</summary>
    public float scale { get; private set; } = 1;

    /// <summary>In units.</summary>
    public Vector2 size => root.size;

    /// <summary>Kept free by all screens, in units: notches and rounded corners of a display.</summary>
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

    /// <summary>Real seconds since the start, whatever the clock's scale.</summary>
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

    /// <summary>This frame has worked long enough: whoever can wait goes on in the next one, and the picture does not stutter.</summary>
    public bool isFrameFull => Stopwatch.GetElapsedTime(frameBegan).TotalMilliseconds > fullFrame;

    /// <summary>Milliseconds.</summary>
    public double fullFrame { get; set; } = 2;

    /// <summary>One frame: time passes, then everything finds its place.</summary>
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

    /// <summary>Finds the places at once. Only needed to read sizes before the next frame.</summary>
    public void layout()
    {
        root.measure(root.size);
        root.arrange(root.area);
    }

    /// <summary>The program ends: screens hear of it, and no wait is left open.</summary>
    public void close()
    {
        using var _ = loop.hold();
        while (screens.top is { } top)
            top.close();
        clock.endAll();
        loop.run();
    }

    public void draw(IPainter painter) => draw(painter, Matrix3x2.Identity);

    /// <summary>Larger than the window, or only a part of it.</summary>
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
