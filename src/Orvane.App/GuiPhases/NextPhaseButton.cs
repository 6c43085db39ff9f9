namespace Orvane.App;

/// <summary>The button that ends a step or a phase. It glows when nothing else is left to do. If the player has chosen this in the options,
/// it presses itself after some seconds in the turns of computer players.</summary>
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

    /// <summary>Returns the button that closes the screen of a phase. Its text names the phase that comes next.</summary>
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
            // If the player can play a card before the next phase, the button names the cards and not the phase.
            { } next when sc.isLocalHuman(sc.players.current) && sc.cards.hasCardFor(sc.players.current, sc, next.type) => L.str(
                "NextPhase_Cards"
            ),
            ZUN_PhaseEndTurn => L.str("NextPhase_EndTurn"),
            { name: not "" } next => L.str("NextPhase_OnTo", Sums.inText(L.str(next.name))),
            _ => L.str("NextPhase_GoOn"),
        };

    /// <summary>Gives the button a minimum width. Otherwise it would be as wide as its panel.</summary>
    public NextPhaseButton wide(float width)
    {
        stretch = Stretch.None;
        minWidth = width;
        return this;
    }

    /// <summary>Whether the button may press itself in the turns of computer players. Set this only if the phase would otherwise wait for
    /// the player.</summary>
    public bool allowAIAutoPass { get; set; }

    public bool activateOnReturnKey
    {
        init => shortcut = value ? Keys.Enter : null;
    }

    /// <summary>The name of the icon before the text. If empty, there is no icon.</summary>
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

    /// <summary>If `isReady`, enables the button and makes it glow. Otherwise disables it. The text should then say what the player still
    /// has to do.</summary>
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
        // The button does not press itself while a menu or a question is open above its screen.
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
