namespace Orvane.App;

/// <summary>Base of every screen that opens over the map. It hears what happens, may take questions, can be folded away to look at the map,
/// and ends its phase when it closes.</summary>
abstract class GUIScene : Screen, IWarListener
{
    const float hideShowtimeDelay = .4f;

    readonly Button showWindowObject = new(Icons.path("load"), L.str("GUIScene_ShowWindow"))
    {
        anchor = Anchor.bottomRight,
        // Above the tools of the map.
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

    /// <summary>What happens while the screen is open. The war waits until it has been shown.</summary>
    public virtual Task show(IReadOnlyList<GameEvent> happened) => Task.CompletedTask;

    /// <summary>Takes a question of the rules; it is answered when the task ends. Null leaves it to others.</summary>
    public virtual Task? ask(Question question) => null;

    /// <summary>A menu that lay over the war has closed: its settings may be others now.</summary>
    public virtual void resume() { }

    /// <summary>A lesson points at something on this screen.</summary>
    public virtual void highlight(UIHighlightableElement type, IReadOnlyList<object?> args) { }

    public virtual void cancelHighlight(UIHighlightableElement type) { }

    /// <summary>All that may be known of a unit, a region or a town, beside this screen.</summary>
    public bool showInfo(object? about) => game.showInfo(about);

    /// <summary>The part that folds away. Set it in the constructor; without one the screen cannot fold.</summary>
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

    /// <summary>Belongs to the current phase and goes with it.</summary>
    public virtual bool isPhaseScene => false;

    /// <summary>Darkens the map behind the window.</summary>
    protected virtual bool hasDarkFilter => true;

    /// <summary>The map takes input only while the window is folded away.</summary>
    protected virtual bool locksMap => true;

    /// <summary>As long as the map does not move by them.</summary>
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

    // Built in one frame and drawn from the next: each has enough to do.
    async Task fadeIn()
    {
        if (await stage!.clock.wait(0, this))
            _ = fadeTo(1, .3f);
    }

    // A phase is over when its screen is gone and the last order of the player is done.
    protected override void closed()
    {
        letMapGo();
        if (!isPhaseScene)
            return;
        // In a fight somebody else may have had the last word, and now the map lies open.
        if (game.isOpen)
            game.seats.giveToWatcher().unawaited();
        game.nextPhase();
    }

    /// <summary>For the button that ends the phase. A screen that has to ask first does it here.</summary>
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

/// <summary>Lists regions: a click on one folds the window away and shows it on the map.</summary>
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
