namespace Orvane.App;

/// <summary>The screen on which a war is played. It contains the map and everything around it.</summary>
sealed partial class GameScene : Screen
{
    readonly PhaseScreens phaseScreens;
    IDisposable? stopped;

    public GameScene(GlobalManager program, War war)
    {
        this.program = program;
        this.war = war;
        name = ScreenNames.sceneNameMainGameScene;
        map = new(sc)
        {
            takeOrder = war.order,
            // The map does not turn to a player who answers a question in a fight, because the screen of the fight hides it. Otherwise the
            // player whose turn it is would not find the map afterwards as he has left it.
            viewer = () => sc.phases.isInFight ? sc.personHere : seats!.viewer,
        };
        map.obstacle = () => cards!.isOpen ? L.str("March_AfterCards") : null;
        map.onCardInTheWay = card => cards!.atWork.shake([card]);
        map.isCovered = () => war.isBeingLeft || openScreens.Any(screen => screen.coversMap);
        sight = new(sc, map);
        map.sounds = sounds = new(sc, sight, program.sounds);
        hud = new(this);
        report = new(sc, sight, hud.log);
        messages = new(this);
        phaseMessages = new(this);
        (hud.log.opened, hud.log.closed) = (messages.fold, messages.unfold);
        phaseScreens = new(this, war);
        map.notes.remove();
        children.Add([map, hud, map.notes]);
        seats = new(this);
        cards = new(this);
        children.Add([cards.hand, cards.atWork.mark]);
        hud.showAboveLog(cards.atWork.list);
        map.onForbiddenByCard = card =>
        {
            CardsShaken acted = new([card]);
            report.show([acted]).unawaited();
            cards.show([acted]).unawaited();
        };
        listeners = [seats, map.audience, report, hud, cards, phaseScreens, phaseMessages, new UnitNews(this), new CapitalNews(this)];
    }

    public GlobalManager program { get; }
    public War war { get; }
    public ScenarioController sc => war.sc;
    public Map map { get; }
    public WarSight sight { get; }
    public WarReport report { get; }
    public WarSounds sounds { get; }
    public HUD hud { get; }
    public Seats seats { get; }
    public CardTable cards { get; }
    public InGameMessageManager messages { get; }
    public UserActionsManager userActions { get; } = new();
    public PhaseMessageManager phaseMessages { get; }
    public AlertManager alerts => program.alerts;

    /// <summary>Whether a person at this device plays the current phase. Other phases end by themselves, so if a listener wants to show
    /// something in them, it must make the phase wait.</summary>
    public bool isPlayedByHand => war.isPlayedByHand(sc.phases.current);

    /// <summary>Whether the current phase opens a screen at this device. The phase of another player may do so too.</summary>
    public bool opensScreen => war.opensScreen(sc.phases.current);

    /// <summary>The screen of the current phase, even if it has been closed already.</summary>
    public GUIScene? phaseScreen => phaseScreens.current;

    public T open<T>(T screen)
        where T : GUIScene => program.stage.screens.push(screen);

    protected override void loaded()
    {
        map.cursors = new(stage!);
        map.cursors.setMouseCursor(CursorType.Standard);
        stage!.keyboard.first = press => takesPicture(press) || map.endsMarch(press);
        stage!.clock.eachFrame(_ => cards.update(), this);
        keepPace(SharedData.mainTimeScale);
    }

    protected override void closed()
    {
        program.stage.clock.haste = program.stage.clock.scale = 1;
        program.stage.keyboard.first = null;
        phaseMessages.reset();
        messages.reset();
        // Closes all screens over the map, because they are useless without it.
        foreach (var screen in (GUIScene[])[.. openScreens])
            screen.close();
        showDebugConsole(false);
    }

    /// <summary>Ends the current phase for the person who plays it, after the last order has been carried out.</summary>
    public void nextPhase() => war.pass();

    public void sendHighlightRequest(UIHighlightableElement type, params IReadOnlyList<object?> args)
    {
        map.handleHighlightRequest(type, args);
        foreach (var screen in openScreens)
            screen.highlight(type, args);
    }

    public void cancelHighlight(UIHighlightableElement type = UIHighlightableElement.None)
    {
        map.handleCancelHighlight(type);
        foreach (var screen in openScreens)
            screen.cancelHighlight(type);
    }

    /// <summary>Opens the info window for a unit, a region or a town. False when there is nothing to show.</summary>
    public bool showInfo(object? about) => !sc.table.isThinking && hud.info.show(about, openScreens.FirstOrDefault() ?? (Screen)this);

    public void signal(string sound) => program.sounds.play(sound, SoundType.SOUND_UI);

    /// <summary>Updates the map and the screens after a menu has closed, because the player may have switched the fog of war or the lessons
    /// on or off in it.</summary>
    public void resume()
    {
        messages.hideUnwanted();
        if (!sc.table.isThinking && map.isLoaded)
            map.updateFOW(false);
        hud.updateMovement();
        foreach (var screen in openScreens)
            screen.resume();
    }

    public Task backToMainMenu() => program.backToMainMenu();

    public Task<string?> sendPBEMSave() => program.sendPBEMSave();

    public void openOptions() => program.showInGameOptions();

    /// <summary>Opens the page of the menu on which the player can save the war under a name.</summary>
    public void openSaves()
    {
        if (!war.maySaveNow)
        {
            hud.log.tell(L.str("Report_NotSavedNow"));
            return;
        }
        openOptions();
        (stage!.screens.top as InGameMenu)?.openSaves();
    }

    /// <summary>Stops all input on the map, and closes the screens and panels of the current phase. Call this before the war is left, or
    /// when it cannot continue because of an error.</summary>
    public void stop()
    {
        stopped ??= map.holdInput();
        hud.closePhase();
    }

    /// <summary>Closes everything that only shows the player something, so that the war no longer waits for it. Call this only while no
    /// question of the rules is open.</summary>
    public void closeNews()
    {
        foreach (var screen in (Screen[])[.. program.stage.screens.all])
            if (screen is { isModal: true } and not (GUIScene or InGameMenu or LeavingScreen))
                screen.close();
        cards.closeNews();
        // In the turn of a computer player, the screen of a phase only shows what has happened. If it is not open yet, it may still become a
        // fight, which the player must see to its end.
        if (sc.players.current is { isComputer: true } && phaseScreen != null)
            war.pass();
    }

    public void showOutcome()
    {
        hud.closePhase();
        open(new GUIEndGame(this));
    }
}
