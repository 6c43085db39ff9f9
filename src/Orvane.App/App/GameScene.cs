namespace Orvane.App;

/// The screen on which a war is played: the map, and over it what its players need to know.
sealed partial class GameScene : Screen
{
    readonly GlobalManager program;
    readonly War war;
    readonly WarReport report;
    readonly WarSounds sounds;
    IDisposable? stopped;

    public GameScene(GlobalManager program, War war)
    {
        (this.program, this.war) = (program, war);
        name = SharedData.sceneNameMainGameScene;
        map = new(sc) { takeOrder = war.order };
        report = new(this);
        sounds = new(this, program.sounds);
        hud = new(this);
        messages = new(this);
        phaseMessages = new(this);
        children.Add([map, hud]);
        map.onMoveStartedEvent += () => lastMove = null;
        map.onMoveEndedEvent += reportMove;
    }

    public ScenarioController sc => war.sc;
    public Map map { get; }
    public HUD hud { get; }
    public InGameMessageManager messages { get; }
    public UserActionsManager userActions { get; } = new();
    public PhaseMessageManager phaseMessages { get; }
    public AlertManager alerts => program.alerts;

    /// Otherwise the phase passes by itself, and whoever has something to say must hold it up.
    public bool isPlayedByHand => war.isPlayedByHand(sc.phases.current);

    /// A lesson points at something on a phase's screen.
    public event Action<UIHighlightableElement, IReadOnlyList<object?>>? highlightRequested;
    public event Action<UIHighlightableElement>? highlightCancelled;

    /// Each screen that asks people something stands here: it takes the questions that it knows, and leaves the others by giving null.
    /// What nobody takes, the computer decides.
    public List<Func<Question, Task?>> askers { get; } = [];

    public Task? ask(Question question) => askers.Select(asker => asker(question)).FirstOrDefault(taken => taken != null);

    protected override void loaded() => map.cursors = new(stage!);

    protected override void closed()
    {
        phaseMessages.reset();
        messages.reset();
        // A phase's screen has nothing left to show.
        foreach (var screen in (GUIScene[])[.. program.stage.screens.all.OfType<GUIScene>()])
            screen.close();
    }

    /// Ends the person's part of the running phase, after the last order.
    public void nextPhase() => sc.phases.current.autoPass();

    public void sendHighlightRequest(UIHighlightableElement type, params IReadOnlyList<object?> args)
    {
        map.handleHighlightRequest(type, args);
        highlightRequested?.Invoke(type, args);
    }

    public void cancelHighlight(UIHighlightableElement type = UIHighlightableElement.None)
    {
        map.handleCancelHighlight(type);
        highlightCancelled?.Invoke(type);
    }

    /// Whoever takes part knows of it; others only of what they see.
    public bool isKnown(QV_Player? viewer, QV_Region? region, params ReadOnlySpan<QV_NationSide?> parties)
    {
        if (viewer?.nationSide is not { } side || region == null)
            return false;
        if (parties.Contains(side) || !sc.userProfile.enableFogOfWar)
            return true;
        return side == map.watcher
            ? map.regionViewFor(region) is { isUnderFOW: false }
            : FogOfWar.getVisibleRegions(sc.regions, side)!.contains(region);
    }

    /// To whoever sits at the screen now.
    public bool isKnown(QV_Region? region, params ReadOnlySpan<QV_NationSide?> parties) =>
        isKnown(sc.currentGameWatcher(false), region, parties);

    public void signal(string sound) => program.sounds.play(sound, SoundType.SOUND_UI);

    /// A menu has closed, in which the player may have lifted or lowered the fog.
    public void resume()
    {
        if (!sc.table.isThinking && map.isLoaded)
            map.updateFOW(false);
    }

    public void openOptions() => program.showInGameOptions();

    /// A copy of the war as it stands now: an order like others, so that nothing moves meanwhile.
    public void saveNow()
    {
        bool isNoted =
            !sc.phases.isInFight
            && war.order(async () =>
                hud.log.tell(L.str(await program.autoSave(onlyCurrentPhase: true) ? "Report_Saved" : "Alert_AutosaveFailed_Title"))
            );
        if (!isNoted)
            hud.log.tell(L.str("Report_NotSavedNow"));
    }

    /// The war stands still: it can be looked at, no more.
    public void stop()
    {
        stopped ??= map.holdInput();
        hud.closePhase();
    }

    public void showOutcome()
    {
        hud.closePhase();
        if (program.stage.screens.knows(SharedData.sceneNameGUIEndGame))
            program.stage.screens.push(SharedData.sceneNameGUIEndGame);
        else
            messages.show(report.outcomeTitle, report.outcome, isBlocking: true);
    }
}
