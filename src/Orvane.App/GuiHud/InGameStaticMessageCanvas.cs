namespace Orvane.App;

/// <summary>The window that shows a message. A message that blocks the game darkens everything else until it has been read. The player can
/// reduce the window to its title, to look at the map.</summary>
sealed class InGameStaticMessageCanvas : Screen
{
    const float wide = 430,
        room = 22;

    /// <summary>Where the free room to the right of a message begins, in stage units from the left edge of the screen.</summary>
    public const float end = 16 + wide + 16;

    readonly TaskCompletionSource read = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly bool isBlocking;
    readonly Column details = new() { gap = 12, stretch = Stretch.Width };
    readonly Image sizeIcon = Icons.image("remove", 20);
    readonly Button minimize;
    bool isLeaving;

    public InGameStaticMessageCanvas(string title, string text, string? picture, bool isBlocking, object? sender, bool passes = false)
    {
        (this.isBlocking, this.sender) = (isBlocking, sender);
        alpha = 0;
        minimize = new()
        {
            children = { sizeIcon },
            clicked = resize,
            undoesItself = true,
            width = 36,
            look = GameTheme.button with { height = 36, padding = default },
        };
        if (AM.pictureFile(picture) is { } file)
            details.add(new Image(file) { width = wide - 2 * room, maxHeight = 220 });
        details.add(new Label(text) { wrap = true, lineHeight = 1.45f });
        if (isBlocking)
        {
            continueButton = new(L.str("CardsGUI_ContinueDiscard"))
            {
                activateOnReturnKey = true,
                allowAIAutoPass = passes,
                anchor = Anchor.right,
                clicked = hide,
            };
            continueButton.glow(true);
        }
        var panel = add(
            new Column
            {
                anchor = Anchor.topLeft,
                margin = new(16, 76, 0, 90),
                width = wide,
                padding = room,
                gap = 12,
                surface = GameTheme.panel,
                children =
                {
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 10,
                        children =
                        {
                            new Label(title)
                            {
                                font = Cuts.heading,
                                wrap = true,
                                stretch = Stretch.Width,
                            },
                            minimize,
                        },
                    },
                    details,
                },
            }
        );
        if (continueButton != null)
            panel.add(continueButton);
        if (isBlocking)
            letMapBeMoved();
    }

    /// <summary>The map behind a message that blocks the game. The player can still move and zoom it while reading.</summary>
    public Map? map { get; init; }

    /// <summary>Called when Escape is pressed while a message blocks the game. Opens the menu.</summary>
    public Action? escaped { get; init; }

    public object? sender { get; }
    public NextPhaseButton? continueButton { get; }

    /// <summary>Ends when the message has disappeared, whatever has closed it.</summary>
    public Task gone => read.Task;

    public override bool isModal => isBlocking && !isLeaving;
    public override bool isAside => !isBlocking;

    protected override void paint(IPainter painter)
    {
        if (isBlocking)
            painter.fill(area, Palette.edge.faded(.35f));
        base.paint(painter);
    }

    protected override bool isSingleShape => false;

    protected override void loaded() => fadeTo(1, .5f, Ease.ExpoIn);

    protected override void closed() => read.TrySetResult();

    // Whether the game has folded up the message to make room for something else. False if the player has folded it up.
    bool isAsideForOthers;

    void resize()
    {
        isAsideForOthers = false;
        show(!details.visible);
    }

    /// <summary>Folds the message up to its title until `unfold` is called.</summary>
    public void fold()
    {
        isAsideForOthers |= details.visible;
        show(false);
    }

    /// <summary>Shows the whole message again, unless the player had folded it up before.</summary>
    public void unfold()
    {
        if (isAsideForOthers)
            resize();
    }

    void show(bool all)
    {
        details.visible = all;
        sizeIcon.show(Icons.path(all ? "remove" : "add"));
    }

    void letMapBeMoved()
    {
        Vector2 last = default;
        pressed = _ => last = stage!.pointer.at;
        pointerMoved = _ =>
        {
            if (!isHeld)
                return;
            map?.onDragMap(stage!.pointer.at - last);
            last = stage!.pointer.at;
        };
        wheeled = steps =>
        {
            map?.onZoom(steps, stage!.pointer.at);
            return map != null;
        };
    }

    protected override bool onKey(KeyPress press)
    {
        if (!isModal)
            return base.onKey(press);
        if (escaped == null || press is not { key: Keys.Escape, isPlain: true, repeated: false })
            return map?.moveBy(press) == true || base.onKey(press);
        escaped();
        return true;
    }

    /// <summary>Fades the window out and closes it. From the start of the fade it no longer takes keys and clicks.</summary>
    public void hide()
    {
        if (isLeaving || !isOpen)
            return;
        isLeaving = true;
        enabled = touchable = false;
        fadeTo(0, .1f).then(close);
    }
}
