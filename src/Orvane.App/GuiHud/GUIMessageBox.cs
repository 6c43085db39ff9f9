namespace Orvane.App;

/// The modal box of an alert. What the player chose happens once the box is gone, so that it may open another one.
sealed class GUIMessageBox : ModalScreen
{
    readonly Label body = new() { wrap = true, lineHeight = 1.4f };
    readonly Action? ok,
        cancel;

    public GUIMessageBox(string title, string message, MsBoxType type, Action? ok, Action? cancel, Action<bool>? dontShow)
    {
        name = SharedData.sceneNameGUIMsBoxScene;
        (this.ok, this.cancel) = (ok, cancel);
        this.message = message;
        var (icon, color) = type switch
        {
            MsBoxType.WARNING or MsBoxType.ERROR => ("panic", Palette.alarm),
            _ => ("info", Palette.signal),
        };
        var box = new Column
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
        if (dontShow != null)
            box.add(new Toggle(L.str("Alert_DontShowAgain")) { stretch = Stretch.Width, changed = dontShow });
        if (type != MsBoxType.BLOCKING)
        {
            var buttons = box.add(new Row { gap = 8, anchor = Anchor.right });
            if (cancel != null)
                buttons.add(new Button(L.str("OptionsMenu_Cancel"), () => answer(cancel)));
            buttons.add(new Button(L.str("OptionsMenu_Ok"), () => answer(ok)) { isMain = true, minWidth = 110 });
        }
        children.Add(box);
    }

    public string message
    {
        get => body.text;
        set
        {
            body.text = value;
            body.visible = value != "";
        }
    }

    // The keys act whatever buttons there are; a box without a choice is only closed.
    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Enter or Keys.Escape, isPlain: true, repeated: false })
            return base.onKey(press);
        answer(press.key == Keys.Enter ? ok : cancel);
        return true;
    }

    void answer(Action? chosen)
    {
        if (!isOpen)
            return;
        close();
        chosen?.Invoke();
    }
}
