namespace Orvane.App;

/// <summary>The player's log in the lower left corner. It shows the last event in one line, and all earlier ones after a click. If several
/// people share the screen, each of them has a log of their own.</summary>
sealed class GameLogStrip : Column
{
    const int most = 60;
    const float timeToRead = 4;

    // The greatest height of the open log. At the upper edge of the screen it is lower, because it must not cover questions at the lower edge,
    // for example where to place a new unit.
    const float usualHeight = 420,
        heightAside = 280;

    readonly Label last = new()
    {
        font = Cuts.caption.sized(15),
        overflow = Overflow.Cut,
        stretch = Stretch.Width,
    };
    readonly Column lines = new() { gap = 8, stretch = Stretch.Width };
    readonly ScrollView page;
    readonly Node history;
    readonly Control strip;
    readonly Dictionary<QV_Player, List<string>> told = [];
    QV_Player? reader;
    Appointment? answer;

    public GameLogStrip()
    {
        stretch = Stretch.Width;
        gap = 8;
        page = new(lines) { stretch = Stretch.Width };
        history = new Node
        {
            stretch = Stretch.Width,
            maxHeight = usualHeight,
            padding = 20,
            surface = GameTheme.panel,
            visible = false,
            children = { page },
        };
        strip = new Button
        {
            stretch = Stretch.Width,
            minHeight = 58,
            padding = (20, 10),
            gap = 14,
            pack = 0,
            visible = false,
            clicked = toggle,
            undoesItself = true,
            look = GameTheme.button with
            {
                normal = GameTheme.panel,
                hover = GameTheme.panel,
                pressed = GameTheme.panel,
                pressShift = default,
            },
            children = { Icons.image("log", 20, Palette.secondary), last },
        };
        children.Add([history, strip]);
    }

    /// <summary>The lines that the player at the screen can read, the newest first.</summary>
    public IReadOnlyList<string> texts => linesOf(reader);

    public IReadOnlyList<string> linesOf(QV_Player? player) => player != null && told.TryGetValue(player, out var own) ? own : [];

    public void tell(string text, QV_Player to)
    {
        if (!told.TryGetValue(to, out var own))
            told[to] = own = [];
        own.Insert(0, Sums.begun(text));
        if (own.Count > most)
            own.RemoveAt(most);
        if (to != reader)
            return;
        if (history.visible)
            add(own[0]);
        else
            show();
    }

    // Adds a new line at the top of the open log. While the player is reading there, the older lines stay where they are: a short log grows
    // upwards, and a long one is scrolled.
    void add(string text)
    {
        var older = lines.children[0];
        float place = older.windowPoint(Vector2.Zero).Y;
        bool isRead = history.isUnderPointer || page.offset != Vector2.Zero;
        lines.children.Insert(0, line(text));
        if (lines.children.Count > most)
            lines.children[^1].remove();
        show();
        // Lines can still be added after the player has left the war.
        if (!isRead || stage == null)
            return;
        stage.layout();
        page.scrollTo(page.offset + new Vector2(0, (older.windowPoint(Vector2.Zero).Y - place) / stage.scale));
    }

    /// <summary>Writes a line about something that the current player has just done. It is visible for some seconds, even if the log is
    /// hidden because something else needs its room.</summary>
    public void tell(string text)
    {
        if (reader == null)
            return;
        answer?.cancel();
        answer = stage?.clock.after(timeToRead, show, this);
        tell(text, reader);
    }

    public void showTo(QV_Player? player)
    {
        if (player == reader)
            return;
        reader = player;
        history.visible = false;
        answer?.cancel();
        show();
    }

    /// <summary>Whether something else needs the room of the log at the lower edge. The line with the last event is hidden then, but the
    /// player can still open the log.</summary>
    public bool stepsAside
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            history.maxHeight = value ? heightAside : usualHeight;
            show();
        }
    }

    void show()
    {
        strip.visible = texts.Count > 0 && (!stepsAside || history.visible || answer is { isOver: false });
        last.text = texts.FirstOrDefault() ?? "";
        // While the log is open, this line keeps its height, because it would otherwise move the log. The whole text is in the log.
        last.wrap = !history.visible;
    }

    static Label line(string text) =>
        new(text)
        {
            font = Cuts.note,
            wrap = true,
            stretch = Stretch.Width,
            color = Palette.secondary,
        };

    /// <summary>Called when the player opens the log. A message that would cover it can then be made smaller.</summary>
    public Action? opened { get; set; }

    /// <summary>Called when the player folds the log up again.</summary>
    public Action? closed { get; set; }

    public bool isUnfolded => history.visible;

    public void toggle()
    {
        history.visible = !history.visible && texts.Count > 0;
        if (history.visible)
        {
            lines.children.clear();
            lines.children.Add(texts.Select(line));
            page.scrollTo(Vector2.Zero);
        }
        show();
        (history.visible ? opened : closed)?.Invoke();
    }
}
