namespace Orvane.App;

/// Base of every screen that opens over the map. It can be folded away to look at the map, and ends its phase.
abstract class GUIScene : Screen
{
    const float hideShowtimeDelay = .4f;

    readonly Button showWindowObject = new(Icons.path("load"), L.str("GUIScene_ShowWindow"))
    {
        anchor = Anchor.bottomRight,
        margin = new(0, 0, 16, 16),
        visible = false,
    };
    IDisposable? mapLock;

    protected GUIScene()
    {
        alpha = 0;
        showWindowObject.clicked = showWindow;
    }

    /// The part that folds away. Set it in the constructor; without one the screen cannot fold.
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

    /// Belongs to the current phase and goes with it.
    public virtual bool isPhaseScene => false;

    /// Darkens the map behind the window.
    protected virtual bool hasDarkFilter => true;

    /// The map takes input only while the window is folded away.
    protected virtual bool locksMap => true;

    public bool hidden { get; private set; }

    public GameScene? gameScene => stage?.screens.all.OfType<GameScene>().FirstOrDefault();

    protected override bool stopsPointer => hasDarkFilter && !hidden || base.stopsPointer;
    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        if (hasDarkFilter && !hidden)
            GameTheme.theme.shade.paint(painter, area);
        base.paint(painter);
    }

    protected override void loaded()
    {
        fadeTo(1, .3f);
        holdMap();
        if (isPhaseScene)
            gameScene?.phaseMessages.displayMessageOnSceneLoaded();
    }

    protected override void closed() => letMapGo();

    /// Ends the phase, after the last order that the player gave.
    protected virtual void nextPhase() => GM.currentPhase?.autoPass();

    public virtual void onNextPhase()
    {
        if (!isOpen)
            return;
        close();
        nextPhase();
    }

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
            mapLock ??= gameScene?.map.holdInput();
    }

    void letMapGo()
    {
        mapLock?.Dispose();
        mapLock = null;
    }
}

/// Lists regions: a click on one folds the window away and shows it on the map.
abstract class GUIRegionListScene : GUIScene
{
    public void onRegionEntryClicked(QV_Region? region)
    {
        if (gameScene?.map is not { } map || map.regionViewFor(region) is not { } view)
            return;
        hideWindow();
        VisualEffects.blink(map, view, Palette.signal);
        _ = map.moveTo(view.position, SharedData.zoomMapExamineRegion);
    }
}
