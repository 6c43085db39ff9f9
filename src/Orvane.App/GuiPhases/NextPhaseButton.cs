namespace Orvane.App;

/// <summary>Ends a step. It glows when nothing else is left to do, and presses
/// itself in a computer player's turn if the player wants so.</summary>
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

    /// <summary>Ends the phase of this screen, and says which one comes then.</summary>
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
            // They are played before the phase begins.
            { } next when sc.isLocalHuman(sc.players.current) && sc.cards.hasCardFor(sc.players.current, sc, next.type) => L.str(
                "NextPhase_Cards"
            ),
            ZUN_PhaseEndTurn => L.str("NextPhase_EndTurn"),
            { name: not "" } next => L.str("NextPhase_OnTo", Sums.inText(L.str(next.name))),
            _ => L.str("NextPhase_GoOn"),
        };

    /// <summary>Beside others, or alone in a corner, instead of as wide as its panel.</summary>
    public NextPhaseButton wide(float width)
    {
        stretch = Stretch.None;
        minWidth = width;
        return this;
    }

    /// <summary>Only buttons for which a computer player's phase waits.</summary>
    public bool allowAIAutoPass { get; set; }

    public bool activateOnReturnKey
    {
        init => shortcut = value ? Keys.Enter : null;
    }

    /// <summary>Stands before the text; none while the button sleeps and only tells what is missing.</summary>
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

    /// <summary>Ready: names the act, and glows. Else it sleeps and says what is missing.</summary>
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
        // Under a menu or a question the game rests.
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
