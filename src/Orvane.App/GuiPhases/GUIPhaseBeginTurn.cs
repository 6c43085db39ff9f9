namespace Orvane.App;

/// <summary>Announces whose turn it is with a banner, which disappears by itself. If people share the screen, the screen for the change of
/// seats may have announced this already. There is no banner then.</summary>
sealed class GUIPhaseBeginTurn : GUIScene
{
    const float timeToRead = 1.5f,
        fadeIn = 1;

    readonly PhaseBanner banner;
    readonly bool isKnown;
    float shown;

    public GUIPhaseBeginTurn(GameScene game)
        : base(game)
    {
        var player = sc.players.current!;
        isKnown = game.seats.hasAnnounced(player);
        banner = new(
            SideLooks.of(player.nationSide),
            $"{L.str(player.name)} {L.str("General_Playing_Text")}",
            $"{L.str("General_Turn_Text")} {sc.currentTurn}    {TurnSigns.inLine(player, sc)}"
        )
        {
            anchor = Anchor.center,
            position = new(560, -150),
            minWidth = 500,
            alpha = 0,
            visible = !isKnown,
        };
        children.Add(banner);
        clicked = onNextPhase;
    }

    public override bool isPhaseScene => true;
    public override bool isPassing => true;
    protected override bool hasDarkFilter => false;

    protected override void loaded()
    {
        base.loaded();
        if (isKnown)
        {
            onNextPhase();
            return;
        }
        banner.fadeTo(1, fadeIn);
        banner.moveTo(new(0, -150), fadeIn, Ease.ExpoOut);
        stage!.clock.eachFrame(pass, this);
    }

    // Ends the phase when the banner has been visible long enough. If a menu was open over it, the time starts again.
    void pass(float seconds)
    {
        bool rests = stage!.screens.all.SkipWhile(above => above != this).Any(above => above.isModal);
        shown = rests ? 0 : shown + seconds;
        if (shown > timeToRead)
            onNextPhase();
    }

    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Enter, isPlain: true, repeated: false })
            return base.onKey(press);
        onNextPhase();
        return true;
    }
}
