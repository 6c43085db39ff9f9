namespace Orvane.App;

/// <summary>The log of a fight, with a title for each step. It shows only the last lines until the player opens it.</summary>
sealed class GUIBattleLogViewer : Node
{
    public const float wide = 520,
        high = 200,
        opened = 772;
    const float hoist = 9;
    static readonly Font heads = new(19, FontWeight.Bold, FontWidth.Condensed),
        digits = new(14, FontWeight.ExtraBold, FontWidth.Condensed);

    readonly Column lines = new() { stretch = Stretch.Width, gap = 3 };
    readonly Label title = new()
    {
        font = heads,
        overflow = Overflow.Shrink,
        stretch = Stretch.Width,
    };
    readonly ScrollView view;
    Label? head;
    Vector2 shownIn;

    public GUIBattleLogViewer()
    {
        size = new(wide, high);
        surface = GameTheme.panel;
        padding = new(20, 10, 14, 14);
        view = new(lines) { stretch = Stretch.Both };
        minimizeRestore.clicked = () => open(!isOpen);
        children.Add(
            new Column
            {
                stretch = Stretch.Both,
                gap = 2,
                children =
                {
                    new Row { stretch = Stretch.Width, children = { title, minimizeRestore } },
                    view,
                },
            }
        );
    }

    public Button minimizeRestore { get; } =
        new()
        {
            children = { Icons.image("log", 20) },
            tip = L.str("Battle_Log_Open"),
            width = 40,
            look = GameTheme.button with { height = 36, padding = default },
            shortcut = Keys.L,
            undoesItself = true,
        };

    public bool isOpen { get; private set; }

    public void open(bool state)
    {
        if (isOpen == state)
            return;
        isOpen = state;
        order = state ? 50 : 0;
        sizeTo(new(wide, state ? opened : high), .3f).then(showEnd);
    }

    /// <summary>Begins a new step of the fight. Its title appears in the head of the panel, and in the log above the lines of the
    /// step.</summary>
    public void logPhase(string text)
    {
        title.text = text = Sums.begun(text);
        // If the previous step has no lines, its title is removed from the log.
        if (head != null && lines.children[^1] == head)
            head.remove();
        head?.visible = true;
        head = new(text)
        {
            font = Cuts.row,
            color = Palette.signal,
            margin = new(0, 6, 0, 0),
            visible = false,
        };
        add(head);
    }

    /// <param name="side">The side to which the unit in this line belongs. It must be named, because both sides may have a unit with the
    /// same name.</param>
    public void log(string text, int? die = null, string icon = "", bool isFaint = false, QV_NationSide? side = null)
    {
        head?.visible = lines.children[0] != head;
        text = Sums.begun(text);
        add(
            new Row
            {
                gap = 10,
                stretch = Stretch.Width,
                color = isFaint ? Palette.secondary : null,
                children =
                {
                    side == null ? new Space(hoist) : hoistOf(SideLooks.of(side)),
                    die is { } value ? digit(value) : new Space(22),
                    icon == "" ? new Space(17) : Icons.image(icon, 17),
                    new Label(text)
                    {
                        font = Cuts.caption,
                        wrap = true,
                        stretch = Stretch.Width,
                    },
                },
            }
        );
    }

    /// <summary>The text of every line, for tests.</summary>
    public IEnumerable<string> texts => lines.children.Select(line => (line as Label ?? line.children.OfType<Label>().Last()).text);

    public int diceCount => lines.children.Count(line => line is Row { children: [_, not Space, ..] });

    void add(Node line)
    {
        lines.add(line);
        showEnd();
    }

    /// <summary>Keeps the last lines visible if they were. When the log becomes narrower, its lines break elsewhere, and it becomes
    /// longer.</summary>
    protected override void arrangeContent(Rect room)
    {
        bool showsEnd = view.offset == view.farthest;
        base.arrangeContent(room);
        if (!showsEnd || room.size == shownIn)
            return;
        shownIn = room.size;
        view.offset = view.farthest;
        // Another line may now be the first visible one.
        stage!.clock.nextFrame(showEnd, this);
    }

    /// <summary>Scrolls to the last lines of the log. The first visible line is never cut off in the middle.</summary>
    void showEnd()
    {
        lines.padding = default;
        view.scrollToEnd();
        float top = view.offset.Y;
        if (lines.children.FirstOrDefault(line => line.visible && end(line) > top) is not { } cut || end(cut) - cut.size.Y >= top)
            return;
        lines.padding = new(0, 0, 0, end(cut) + lines.gap - top);
        view.scrollToEnd();

        static float end(Node line) => line.toParent.Translation.Y + line.size.Y;
    }

    static Node hoistOf(SideLook side) =>
        new() { size = new(hoist, 22), surface = new Sketch(pen => side.paintHoist(pen, new(0, 0, hoist, 22))) };

    static Node digit(int value) =>
        new()
        {
            size = new(22, 24),
            surface = new Drawn(paintDie),
            children =
            {
                new Label($"{value}")
                {
                    font = digits,
                    color = Palette.ink,
                    anchor = Anchor.center,
                },
            },
        };

    static void paintDie(IPainter painter, Rect area)
    {
        var (middle, across, up) = (area.center, area.width / 2, area.height / 2);
        painter.polygon(
            [
                middle + new Vector2(0, -up),
                middle + new Vector2(across, -up / 2),
                middle + new Vector2(across, up / 2),
                middle + new Vector2(0, up),
                middle + new Vector2(-across, up / 2),
                middle + new Vector2(-across, -up / 2),
            ],
            Palette.paper
        );
    }
}
