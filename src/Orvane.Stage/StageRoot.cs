using System.Diagnostics;

namespace Orvane.Stage;

/// <summary>Everything that a window shows, with its clock and its input. The window calls `update` for
/// each frame, and so does a test.</summary>
public sealed partial class StageRoot
{
    /// <summary>The usual height of the stage in its own units. All sizes are given in these units, and the window scales them.</summary>
    public const float height = 900;

    /// <summary>The width that the widest screens need, in stage units. If the window is too narrow for it, everything is drawn smaller,
    /// and the stage becomes higher than usual.</summary>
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

    /// <summary>The clipboard. It exists only in memory until the window replaces it with the system's.</summary>
    public IClipboard clipboard { get; set; } = new OwnClipboard();

    /// <summary>The shape of the pointer over nodes that set none. Null is the system's arrow.</summary>
    public PointerShape? usualPointer { get; set; }

    /// <summary>The shape that the pointer should have now. The window applies it.</summary>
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

    /// <summary>Called for every click on a control, so that the sound of clicks is played in one place.</summary>
    public Action<Control>? controlClicked { get; set; }

    /// <summary>A layer in front of all screens. It contains tooltips, open lists and things that are being dragged.</summary>
    public Node overlay { get; }
    internal Node screenLayer { get; }

    /// <summary>Pixels of the window per unit of the stage.</summary>
    public float scale { get; private set; } = 1;

    /// <summary>The size of the stage in its own units.</summary>
    public Vector2 size => root.size;

    /// <summary>The room that all screens leave free at their edges, in units of the stage, because a display may
    /// have notches and rounded corners.</summary>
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

    /// <summary>Whether the current frame has already taken as long as it should. Work that is not urgent should then wait for the next
    /// frame, so that movements remain smooth.</summary>
    public bool isFrameFull => Stopwatch.GetElapsedTime(frameBegan).TotalMilliseconds > fullFrame;

    /// <summary>The time after which a frame is full, in milliseconds.</summary>
    public double fullFrame { get; set; } = 2;

    /// <summary>Calculates the next frame. Code that was waiting continues, animations go on, and the layout, the focus and the pointer are
    /// updated.</summary>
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

    /// <summary>Updates the layout now. Only needed to read sizes before the next frame.</summary>
    public void layout()
    {
        root.measure(root.size);
        root.arrange(root.area);
    }

    /// <summary>Closes all screens because the program ends. Code that is still waiting for something continues, so that it can end
    /// too.</summary>
    public void close()
    {
        using var _ = loop.hold();
        while (screens.top is { } top)
            top.close();
        clock.endAll();
        loop.run();
    }

    public void draw(IPainter painter) => draw(painter, Matrix3x2.Identity);

    /// <summary>Draws everything with this transform, for example to save a picture that is larger than the window.</summary>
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
