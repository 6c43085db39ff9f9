namespace Orvane.App;

/// <summary>The window with the developers' console. It is beside the map, which still reacts to the mouse. All keys except F1 to F24 go to
/// the console.</summary>
sealed class ConsoleWindow : Screen
{
    const float clearing = 28;

    readonly DebugCommand console;
    readonly CommandOutput output = new();
    readonly ScrollView scroll;
    readonly TextField line = new() { font = GameTheme.theme.fieldFont.sized(16.5f), padding = new(0, 0, clearing, 0) };

    public ConsoleWindow(DebugCommand console)
    {
        this.console = console;
        scroll = new(output) { stretch = Stretch.Both };
        output.seen = () => (scroll.offset.Y, scroll.offset.Y + scroll.size.Y);
        line.changed = text => console.input = text;
        line.keyPressed = onLineKey;
        children.Add(
            new Column
            {
                position = new(16, 76),
                size = new(560, 738),
                padding = new(20, 18, 20, 13),
                gap = 13,
                surface = GameTheme.panel,
                children = { head(), well(), entry(), hints() },
            }
        );
        showAnswer();
    }

    Node head() =>
        new Row
        {
            stretch = Stretch.Width,
            gap = 8,
            children =
            {
                new Label(L.str("Console_Title")) { font = Cuts.heading },
                new Space(),
                new Button(Icons.path("info"), L.str("Console_Help"), () => act(console.showHelp))
                {
                    look = GameTheme.iconOnly with { padding = (14, 0) },
                },
                new Button(Icons.path("save"), L.str("Console_Save"), () => act(console.onSaveLog))
                {
                    look = GameTheme.iconOnly with { padding = (14, 0) },
                },
                closeButton(),
            },
        };

    Node closeButton()
    {
        var button = GameTheme.iconButton("close", 36, L.str("Menu_Close"));
        button.clicked = console.onClose;
        return button;
    }

    Node well() =>
        new Node
        {
            stretch = Stretch.Both,
            surface = new Framed(Palette.well, Palette.rowLine),
            padding = new(14, 12, 8, 12),
            children = { scroll },
        };

    Node entry()
    {
        var clear = new Button
        {
            look = new() { padding = default, height = 30 },
            width = clearing,
            anchor = Anchor.right,
            margin = new(0, 0, 6, 0),
            tip = L.str("Console_Clear"),
            children = { Icons.image("close", 13, Palette.onPaper) },
            clicked = () => act(() => console.input = ""),
        };
        return new Row
        {
            stretch = Stretch.Width,
            gap = 8,
            children =
            {
                new Node { stretch = Stretch.Width, children = { line, clear } },
                new Button(Icons.path("right"), L.str("Console_Run"), validate)
                {
                    look = GameTheme.button with { minWidth = 96, padding = (14, 0) },
                },
            },
        };
    }

    static Node hints() =>
        new Label(L.str("Console_Hints"))
        {
            font = Cuts.note,
            color = Palette.secondary,
            wrap = true,
            stretch = Stretch.Width,
        };

    protected override void loaded()
    {
        // Lays out the long help text once while the console opens, because the first time is slow. Otherwise the first long result would
        // appear with a delay.
        output.answer = console.help([]);
        stage!.layout();
        output.answer = console.output;
        stage.clock.eachFrame(_ => keepKeys(), this);
        keepKeys();
    }

    /// <summary>Moves the keyboard focus back to the input line, because clicks on the map or on a screen take it away. Only a screen that
    /// blocks everything else keeps the keyboard, and is drawn above the console, unless it closes by itself after a moment.</summary>
    void keepKeys()
    {
        bool isFirst = stage!.screens.top is not { isModal: true, isPassing: false } top || top == this;
        order = isFirst ? 1 : 0;
        if (isFirst && stage.popup == null && stage.keyboard.focus != line)
            stage.keyboard.focusOn(line);
    }

    protected override bool onKey(KeyPress press) => !isForGame(press);

    static bool isForGame(KeyPress press) => press.key is >= Keys.F1 and <= Keys.F24;

    bool onLineKey(KeyPress press)
    {
        switch (press.key)
        {
            case Keys.Up:
                act(console.recallPreviousCommand);
                return true;
            case Keys.Down:
                act(console.recallNextCommand);
                return true;
            case Keys.Tab:
                act(console.commandCompletion);
                return true;
            case Keys.Enter:
                if (!press.repeated)
                    validate();
                return true;
            case Keys.Escape:
                console.onClose();
                return true;
        }
        console.endCompletion();
        return false;
    }

    protected override void onPress(Press press)
    {
        console.endCompletion();
        base.onPress(press);
    }

    void validate() => act(() => console.onValidateCommand());

    void act(Action deed)
    {
        var before = console.output;
        deed();
        if (stage == null)
            return;
        showLine();
        if (before != console.output)
            showAnswer();
        scroll.scrollTo(Vector2.Zero);
    }

    void showLine()
    {
        line.text = console.input;
        line.select(line.text.Length, line.text.Length);
    }

    void showAnswer()
    {
        output.answer = console.output;
        showLine();
    }

    /// <summary>Adds words to the input line. When the player clicks on the map, these are the ids of the units or the name of the
    /// region.</summary>
    public void add(string words)
    {
        console.input = $"{console.input} {words}";
        console.endCompletion();
        showLine();
    }
}
