namespace Orvane.App;

/// <summary>Base of all screens that open over the map. Such a screen shows events, may let the player answer questions, can be folded away
/// to look at the map, and ends its phase when it closes.</summary>
abstract class GUIScene : Screen, IWarListener
{
    const float hideShowtimeDelay = .4f;

    readonly Button showWindowObject = new(Icons.path("load"), L.str("GUIScene_ShowWindow"))
    {
        anchor = Anchor.bottomRight,
        // This button is above those that belong to the map.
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

    /// <summary>Shows events that happen while the screen is open. The war waits until this has ended.</summary>
    public virtual Task show(IReadOnlyList<GameEvent> happened) => Task.CompletedTask;

    /// <summary>Lets the player answer a question of the rules, which is answered when the task ends. Null if the question
    /// does not belong to this screen.</summary>
    public virtual Task? ask(Question question) => null;

    /// <summary>Called when a menu over the war has closed, because settings may have changed.</summary>
    public virtual void resume() { }

    /// <summary>Called when a lesson points at something on this screen.</summary>
    public virtual void highlight(UIHighlightableElement type, IReadOnlyList<object?> args) { }

    public virtual void cancelHighlight(UIHighlightableElement type) { }

    /// <summary>Shows everything that the player may know about a unit, a region or a town, at the edge of this
    /// screen. False if there is nothing.</summary>
    public bool showInfo(object? about) => game.showInfo(about);

    /// <summary>The part that can be folded away. Set it in the constructor. Without it the screen cannot be folded.</summary>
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

    /// <summary>Whether the screen belongs to the current phase. Then it closes with the phase, and closing it ends the phase.</summary>
    public virtual bool isPhaseScene => false;

    /// <summary>Whether the map behind the window is dark.</summary>
    protected virtual bool hasDarkFilter => true;

    /// <summary>Whether the map takes no clicks and keys until the window is folded away.</summary>
    protected virtual bool locksMap => true;

    /// <summary>The arrow keys belong to this screen unless they move the map.</summary>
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

    // The screen is built in one frame and drawn from the next, because each of these takes long.
    async Task fadeIn()
    {
        if (await stage!.clock.wait(0, this))
            _ = fadeTo(1, .3f);
    }

    // The phase ends when its screen has closed and the player's last order has been carried out.
    protected override void closed()
    {
        letMapGo();
        if (!isPhaseScene)
            return;
        // In a fight, the last question may have been for another person at this screen. Now the map becomes
        // visible, so the right person must take the seat.
        if (game.isOpen)
            game.seats.giveToWatcher().unawaited();
        game.nextPhase();
    }

    /// <summary>Called by the button that ends the phase. Override it if the player has to be asked first.</summary>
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

    void holdMap()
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

/// <summary>Base of screens that list regions. A click on a region folds the window away and shows the region on the map.</summary>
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
