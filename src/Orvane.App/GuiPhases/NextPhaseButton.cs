namespace Orvane.App;

/// <summary>The button that ends a step or a phase. It glows when nothing else is left to do. In a computer player's turn it presses itself
/// after a while, if the player has chosen that in the options.</summary>
sealed class NextPhaseButton : Button
{
    const string usualIcon = "next-phase";

    readonly Image picture = Icons.image(usualIcon, 22);
    bool glows;
    float waited;

    public NextPhaseButton(string text, Action? clicked = null)
        : base(text, clicked)
    {
        look = GameTheme.nextButton;
        label!.overflow = Overflow.Shrink;
        children.Insert(0, picture);
    }

    /// <summary>The button that ends the phase of a screen. Its text names the phase that follows.</summary>
    public static NextPhaseButton closing(GUIScene screen, ScenarioController sc)
    {
        var button = new NextPhaseButton(onTo(sc), screen.onNextPhase)
        {
            allowAIAutoPass = true,
            activateOnReturnKey = true,
            stretch = Stretch.Width,
        };
        button.glow(true);
        return button;
    }

    public static string onTo(ScenarioController sc) =>
        sc.phases.getNextPhase(sc) switch
        {
            // Cards are played before the next phase begins, so the button then names the cards instead of the phase.
            { } next when sc.isLocalHuman(sc.players.current) && sc.cards.hasCardFor(sc.players.current, sc, next.type) => L.str(
                "NextPhase_Cards"
            ),
            ZUN_PhaseEndTurn => L.str("NextPhase_EndTurn"),
            { name: not "" } next => L.str("NextPhase_OnTo", Sums.inText(L.str(next.name))),
            _ => L.str("NextPhase_GoOn"),
        };

    /// <summary>Sets a width. Without it, the button is as wide as its panel.</summary>
    public NextPhaseButton wide(float width)
    {
        stretch = Stretch.None;
        minWidth = width;
        return this;
    }

    /// <summary>Whether the button may press itself in a computer player's turn. Set this only if the phase waits for the button.</summary>
    public bool allowAIAutoPass { get; set; }

    public bool activateOnReturnKey
    {
        init => shortcut = value ? Keys.Enter : null;
    }

    /// <summary>The icon before the text. Empty while the button is disabled and only says what is missing.</summary>
    public string icon
    {
        set
        {
            picture.visible = value != "";
            if (value != "")
                picture.show(Icons.path(value));
        }
    }

    public void glow(bool state) => glows = state;

    /// <summary>A button that is ready names the action, and glows. Otherwise it is disabled and says what is missing.</summary>
    public void ask(string text, bool isReady, string icon = usualIcon)
    {
        this.text = text;
        this.icon = isReady ? icon : "";
        enabled = glows = isReady;
    }

    protected override void appeared()
    {
        base.appeared();
        if (allowAIAutoPass)
            stage!.clock.eachFrame(waitToPass, this);
    }

    bool shouldActivateAutoPass =>
        allowAIAutoPass
        && GM.sc is { table.isThinking: false, players.current.isComputer: true, userProfile.aiAutoPass: true, current.tutorial: false }
        && isSeen
        && isEnabled
        // While a menu or a question is open above, the game waits.
        && stage!.screens.all.SkipWhile(above => above != screen).Skip(1).All(above => !above.isModal);

    void waitToPass(float seconds)
    {
        waited = shouldActivateAutoPass ? waited + seconds : 0;
        if (waited < GM.userProfile.aiAutoPassDelay || waited == 0)
            return;
        waited = 0;
        click();
    }

    protected override void paintOver(IPainter painter)
    {
        if (glows && isEnabled)
            Pulse.paint(this, painter);
        base.paintOver(painter);
    }
}
