using System.Collections.Concurrent;

namespace Orvane.App;

/// <summary>The log for developers, in a corner of the map. It can be reduced to a small square, and is half transparent while the pointer
/// is elsewhere.</summary>
sealed class GameLogViewer : Node
{
    const int most = 500;
    const float shrunk = 20,
        seconds = .3f,
        pale = .5f;

    readonly ConcurrentQueue<(LogType type, string text)> arrived = [];
    readonly Column lines = new() { gap = 1, stretch = Stretch.Width };
    readonly ScrollView view;
    readonly Button minimizeRestore = new()
    {
        look = GameTheme.iconOnly with { height = shrunk },
        size = new(shrunk),
        undoesItself = true,
    };
    readonly Node resizeHandle = new()
    {
        size = new(16),
        anchor = Anchor.bottomRight,
        surface = new Flat(Palette.knob),
    };
    Vector2 sizeToRestore = new(520, 260);

    public GameLogViewer()
    {
        anchor = Anchor.topLeft;
        margin = new(16, 150, 0, 0);
        size = new(shrunk);
        clip = true;
        alpha = pale;
        surface = new Flat(Palette.ink);
        view = new(lines) { stretch = Stretch.Both, margin = new(4, shrunk, 4, 4) };
        children.Add([view, minimizeRestore, resizeHandle]);
        minimizeRestore.clicked = () => show(isMinimized);
        resizeHandle.pointerMoved = at =>
        {
            if (resizeHandle.isHeld)
                size = Vector2.Max(new(160, 80), resizeHandle.position + size + at - resizeHandle.size / 2);
        };
        entered = () => alpha = 1;
        left = () => alpha = pale;
        setMinimized(true);
    }

    bool isMinimized => !view.visible;
    public IEnumerable<string> texts => lines.children.OfType<Label>().Select(line => line.text);

    protected override void appeared()
    {
        visible = SharedData.debugMode;
        GLV.viewer = take;
        stage!.clock.eachFrame(_ => write(), this);
    }

    protected override void vanished(StageRoot stage)
    {
        if (GLV.viewer == take)
            GLV.viewer = null;
    }

    // Adds a text to the log. May be called on any thread. The text appears in the next frame.
    void take(LogType type, string text) => arrived.Enqueue((type, text));

    void write()
    {
        visible = SharedData.debugMode;
        if (arrived.IsEmpty)
            return;
        while (arrived.TryDequeue(out var one))
            lines.add(line(one.type, one.text));
        while (lines.children.Count > most)
            lines.children[0].remove();
        var newest = lines.children[^1];
        newest.scale = new(1.2f);
        newest.scaleTo(1, .2f);
        view.scrollToEnd();
    }

    static Label line(LogType type, string text) =>
        new(text)
        {
            font = Cuts.note.sized(13),
            hasTags = false,
            wrap = true,
            stretch = Stretch.Width,
            padding = (4, 1),
            color = type == LogType.Warning ? Color.Black : Color.White,
            surface = type switch
            {
                LogType.Error => new Flat(Color.Red),
                LogType.Warning => new Flat(Color.Yellow),
                _ => null,
            },
        };

    /// <summary>Shows the log in full, or reduces it to a small square. Does nothing if it already looks like that: a second call to reduce
    /// it would store the size of the square as the size to restore.</summary>
    public void show(bool state)
    {
        if (state != isMinimized)
            return;
        if (!state)
            sizeToRestore = size;
        var (from, to) = (size, state ? sizeToRestore : new Vector2(shrunk));
        minimizeRestore.enabled = false;
        setMinimized(!state);
        play(Tween.number(0, 1, seconds, part => size = Vector2.Lerp(from, to, part), owner: this))
            .then(() => minimizeRestore.enabled = true);
    }

    void setMinimized(bool state) => view.visible = resizeHandle.visible = !state;
}
