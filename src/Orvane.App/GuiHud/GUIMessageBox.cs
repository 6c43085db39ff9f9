namespace Orvane.App;

/// <summary>The window for a message or a question. The answer is true if the player presses its main button.</summary>
sealed class GUIMessageBox : Dialog<bool>
{
    readonly Label body = new() { wrap = true, lineHeight = 1.4f };
    readonly Column box;
    readonly Row buttons = new() { gap = 8, anchor = Anchor.right };

    /// <param name="act">The key of the text on the main button. If empty, the box has only a button to close it.</param>
    public GUIMessageBox(string title, string message, MsBoxType type, string act, bool mayStayAway)
    {
        name = ScreenNames.sceneNameGUIMsBoxScene;
        this.message = message;
        var (icon, color) = type switch
        {
            MsBoxType.WARNING or MsBoxType.ERROR => ("panic", Palette.alarm),
            _ => ("info", Palette.signal),
        };
        box = new Column
        {
            width = 480,
            padding = 26,
            gap = 14,
            surface = GameTheme.panel,
        };
        if (title != "")
            box.add(new Label(title) { font = Cuts.heading, wrap = true });
        box.add(
            new Row
            {
                gap = 14,
                stretch = Stretch.Width,
                children =
                {
                    Icons.image(icon, 30, color),
                    new Node { stretch = Stretch.Width, children = { body } },
                },
            }
        );
        if (mayStayAway)
            box.add(new Toggle(L.str("Alert_DontShowAgain")) { stretch = Stretch.Width, changed = isOn => staysAway = isOn });
        if (type != MsBoxType.BLOCKING)
        {
            box.add(buttons);
            if (act != "")
                buttons.add(new Button(L.str("OptionsMenu_Cancel"), () => choose(false)));
            buttons.add(new Button(L.str(act == "" ? "OptionsMenu_Ok" : act), () => choose(true)) { isMain = true, minWidth = 110 });
        }
        children.Add(box);
    }

    /// <summary>Makes the box wider, so that long lines such as paths of files fit.</summary>
    public void widen() => box.width = 660;

    /// <summary>Adds a button whose action does not close the box.</summary>
    public void offer(string text, Action clicked) => buttons.children.Insert(0, new Button(text, clicked));

    /// <summary>Whether the player has ticked that this message should not be shown again.</summary>
    public bool staysAway { get; private set; }

    public string message
    {
        get => body.text;
        set
        {
            body.text = value;
            body.visible = value != "";
        }
    }

    // Return chooses the main button, and Escape closes the box. If there is only a button to close it, both keys do that.
    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Enter or Keys.Escape, isPlain: true, repeated: false })
            return base.onKey(press);
        choose(press.key == Keys.Enter);
        return true;
    }
}
