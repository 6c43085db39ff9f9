namespace Orvane.App;

/// <summary>The base class of all screens that open over the map. Such a screen can show events, ask the player questions, and be hidden
/// for a while so that the player can look at the map. The screen of a phase ends the phase when it closes.</summary>
abstract class GUIScene : Screen, IWarListener
{
    const float hideShowtimeDelay = .4f;

    readonly Button showWindowObject = new(Icons.path("load"), L.str("GUIScene_ShowWindow"))
    {
        anchor = Anchor.bottomRight,
        // The button that shows the hidden window again is a little higher than the lower edge, because the buttons of the map are below
        // it.
        margin = new(0, 0, 16, 68),
        visible = false,
    };
    IDisposable? mapLock;

    protected GUIScene(GameScene game)
    {
        this.game = game;
        alpha = 0;
        showWindowObject.clicked = showWindow;
    }

    protected GameScene game { get; }
    protected War war => game.war;
    protected ScenarioController sc => game.sc;

    /// <summary>Shows events of the war that happen while the screen is open. The war continues when the returned task ends.</summary>
    public virtual Task show(IReadOnlyList<GameEvent> happened) => Task.CompletedTask;

    /// <summary>Asks the player a question of the rules, if it belongs to this screen. The returned task ends when the player has answered.
    /// Null if another screen must ask the question.</summary>
    public virtual Task? ask(Question question) => null;

    /// <summary>Called when a menu over the war has closed, because settings may have changed.</summary>
    public virtual void resume() { }

    /// <summary>Called when a lesson of the tutorial points at something on this screen, so that the screen can highlight it.</summary>
    public virtual void highlight(UIHighlightableElement type, IReadOnlyList<object?> args) { }

    public virtual void cancelHighlight(UIHighlightableElement type) { }

    /// <summary>Opens the info window about a unit, a region or a town, at the edge of this screen. False if the player may know nothing
    /// about it.</summary>
    public bool showInfo(object? about) => game.showInfo(about);

    /// <summary>The part of the screen that the player can hide to look at the map. Set it in the constructor. Without it, the screen
    /// cannot be hidden.</summary>
    protected Node? window
    {
        get;
        set
        {
            field = value;
            if (value != null)
                children.Add([value, showWindowObject]);
        }
    }

    /// <summary>Whether the screen belongs to the current phase. It then closes when the phase ends, and the phase ends when the player
    /// closes the screen.</summary>
    public virtual bool isPhaseScene => false;

    /// <summary>Whether the map is darkened behind the window of this screen.</summary>
    protected virtual bool hasDarkFilter => true;

    /// <summary>Whether the map takes no clicks and keys while the window of this screen is visible.</summary>
    protected virtual bool locksMap => true;

    /// <summary>Whether the arrow keys move the focus on this screen. If the map can be used behind the screen, they move the map
    /// instead.</summary>
    public override bool takesArrows => locksMap && !hidden;

    public bool hidden { get; private set; }

    public bool coversMap => hasDarkFilter && !hidden;

    protected override bool stopsPointer => coversMap || base.stopsPointer;
    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        if (coversMap)
            GameTheme.theme.shade.paint(painter, area);
        base.paint(painter);
    }

    protected override void loaded()
    {
        fadeIn().unawaited();
        holdMap();
    }

    // The screen becomes visible only one frame after it was opened, because building it and drawing it for the first time are both slow.
    async Task fadeIn()
    {
        if (await stage!.clock.wait(0, this))
            _ = fadeTo(1, .3f);
    }

    // Ends the phase when its screen is closed. Orders that are still being carried out are finished first.
    protected override void closed()
    {
        letMapGo();
        if (!isPhaseScene)
            return;
        // If people share the screen, another player may have answered the last question of a fight. Now that the map is visible again, the
        // player whose turn it is must take the seat.
        if (game.isOpen)
            game.seats.giveToWatcher().unawaited();
        game.nextPhase();
    }

    /// <summary>Undoes the last step on this screen. Called when the player presses Escape and no panel is open over the map. Returns false
    /// when there is nothing to undo; the menu opens then.</summary>
    public virtual bool stepBack()
    {
        bool wasHidden = hidden;
        showWindow();
        return wasHidden;
    }

    /// <summary>Called by the button that ends the phase. Override this if the player has to be asked something before.</summary>
    public virtual void onNextPhase() => close();

    public virtual void hideWindow()
    {
        if (hidden)
            return;
        hidden = true;
        letMapGo();
        if (window is not { } folding)
            return;
        folding.touchable = false;
        folding.fadeTo(0, hideShowtimeDelay);
        folding.scaleTo(0, hideShowtimeDelay, Ease.Linear);
        folding
            .moveTo(folding.position + folding.wayTo(showWindowObject), hideShowtimeDelay, Ease.Linear)
            .then(() => showWindowObject.visible = hidden);
    }

    public virtual void showWindow()
    {
        if (!hidden)
            return;
        hidden = false;
        showWindowObject.visible = false;
        holdMap();
        if (window is not { } folded)
            return;
        folded.touchable = true;
        folded.fadeTo(1, hideShowtimeDelay);
        folded.scaleTo(1, hideShowtimeDelay, Ease.Linear);
        folded.moveTo(Vector2.Zero, hideShowtimeDelay, Ease.Linear);
    }

    /// <summary>Locks the map if the screen needs that. Call this if `locksMap` has become true while the screen is open.</summary>
    protected void holdMap()
    {
        if (locksMap)
            mapLock ??= game.map.holdInput();
    }

    void letMapGo()
    {
        mapLock?.Dispose();
        mapLock = null;
    }
}

/// <summary>The base class of screens with a list of regions. A click on a region hides the window and shows the region on the
/// map.</summary>
abstract class GUIRegionListScene(GameScene game) : GUIScene(game)
{
    public void onRegionEntryClicked(QV_Region? region)
    {
        if (game.map.regionViewFor(region) is not { } view)
            return;
        hideWindow();
        VisualEffects.blink(game.map, view, Palette.signal);
        game.map.moveTo(view.position, Map.zoomMapExamineRegion).unawaited();
    }
}
