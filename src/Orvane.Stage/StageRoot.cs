using System.Diagnostics;

namespace Orvane.Stage;

/// <summary>The stage contains everything that a window shows. It has a clock, and handles the mouse and the keyboard. Its owner, a window
/// or a test, must call `update` for each frame.</summary>
public sealed partial class StageRoot
{
    /// <summary>The usual height of the stage. It defines the stage unit, in which all sizes on the screen are given. The window scales the
    /// stage to its own size.</summary>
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

    /// <summary>The clipboard for copied texts. A stage in a window uses the clipboard of the operating system, and any other stage has a
    /// separate one.</summary>
    public IClipboard clipboard { get; set; } = new OwnClipboard();

    /// <summary>The shape of the pointer over nodes that have no shape of their own for it. Null is the usual arrow of the operating
    /// system.</summary>
    public PointerShape? usualPointer { get; set; }

    /// <summary>The shape that the pointer should have at its present place. The window reads it in every frame.</summary>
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

    /// <summary>Called for each click on a control. The application uses this to play the sound of a click.</summary>
    public Action<Control>? controlClicked { get; set; }

    /// <summary>A layer in front of all screens. It contains tooltips, open lists and things that are being dragged.</summary>
    public Node overlay { get; }
    internal Node screenLayer { get; }

    /// <summary>How many pixels of the window a stage unit is long.</summary>
    public float scale { get; private set; } = 1;

    /// <summary>The size of the stage in stage units.</summary>
    public Vector2 size => root.size;

    /// <summary>The room that screens must leave free at the edges, in stage units. It is needed for displays with round corners or
    /// notches.</summary>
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

    /// <summary>The real time since the start in seconds. It does not depend on the speed of the clock.</summary>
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

    /// <summary>How many milliseconds of work a frame can have before `isFrameFull` becomes true.</summary>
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

    /// <summary>Calculates the layout at once. Needed only if the new size or place of a node must be known before the next
    /// frame.</summary>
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
