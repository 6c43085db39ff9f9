namespace Orvane.App;

/// The screen on which a war is played: the map, and over it what its players need to know. It follows the events of the table.
sealed class GameScene : Screen
{
    readonly GlobalManager program;
    readonly War war;
    readonly WarReport report;
    readonly WarSounds sounds;
    IDisposable? stopped;
    StackMoved? lastMove;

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
        map.onMoveEndedEvent += reportMove;
    }

    public ScenarioController sc => war.sc;

    /// Otherwise the phase passes by itself, and whoever has something to say must hold it up.
    public bool isPlayedByHand => war.isPlayedByHand(sc.phases.current);
    public Map map { get; }
    public HUD hud { get; }
    public InGameMessageManager messages { get; }
    public UserActionsManager userActions { get; } = new();
    public PhaseMessageManager phaseMessages { get; }
    public AlertManager alerts => program.alerts;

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
        foreach (var screen in (GUIScene[])[.. program.stage.screens.all.OfType<GUIScene>()]) screen.close();
    }

    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Escape, isPlain: true, repeated: false }) return base.onKey(press);
        program.showInGameOptions();
        return true;
    }

    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        // Phases that pass by themselves come one a frame, so that the window stays alive.
        if (happened.Any(one => one is PhaseBegan) && !await program.stage.clock.wait(0, this)) return;
        foreach (var one in happened) await prepare(one);
        if (stage == null) return;
        await map.audience.show(happened);
        foreach (var one in happened)
        {
            if (stage == null) return;
            await follow(one);
        }
    }

    // The phase has become current and nothing of it has happened: the time to save, before anything is drawn.
    async Task prepare(GameEvent happened)
    {
        sounds.begin(happened);
        if (happened is StackMoved moved) lastMove = moved;
        if (happened is not PhaseBegan) return;
        await program.autoSave(onlyCurrentPhase: false);
        messages.hide();
        hud.onPhaseChanged();
    }

    async Task follow(GameEvent happened)
    {
        report.tell(happened);
        switch (happened)
        {
            case PhaseBegan began: await begin(began); break;
            case PhaseReady ready: await open(ready); break;
            case PhaseEnded: end(); break;
            case AllUnitsMoved: hud.onAllUnitsMoved(); break;
            case PlanningBegan: hud.showAIComputation(true); break;
            case PlanningEnded: hud.showAIComputation(false); break;
            case EffectShown { feedback: { effect: DisplayMessageEffect message } feedback }: await showMessage(message, feedback.type); break;
            // Until battles have a screen of their own, their lessons are read beside the map.
            case BattleBegan { battle: var battle } when takesPart(battle): await phaseMessages.displayMessagesOnBattlePhaseStart(BattlePhaseType.Start, battle.domain); break;
            case BattleStepBegan step when takesPart(step.battle): await phaseMessages.displayMessagesOnBattlePhaseStart(step.step, step.battle.domain); break;
            case CardPlayed played when sc.isLocalHuman(played.player): userActions.onCardPlayed(played.card); break;
            case WarDecided or ResourcesChanged or RegionTaken or StructureTaken or BattleEnded or EffectShown or CardsDrawn or CardsDiscarded: hud.updateHUDInfos(); break;
        }
    }

    bool takesPart(BattleController battle) => sc.isLocalHuman(battle.attackerPlayer) || sc.isLocalHuman(battle.defenderPlayer);

    Task showMessage(DisplayMessageEffect message, CardEffectGUIFeedbackType type)
    {
        if (type == CardEffectGUIFeedbackType.HideMessage)
        {
            if (messages.sender == message) messages.hide();
            return Task.CompletedTask;
        }
        return sc.isLocalHuman(sc.players.current) ? messages.displayCardMessage(message) : Task.CompletedTask;
    }

    async Task begin(PhaseBegan began)
    {
        if (war.isPlayedByHand(began.phase) && began.phase.showTitle) await hud.showPhaseTitle(began.phase, began.player);
        if (!sc.isLocalHuman(began.player)) return;
        phaseMessages.setPhase(PhaseMessageManager.sourceOf(began.phase, sc));
        await phaseMessages.displayMessagesOnStart(phaseInitialized: false);
    }

    async Task open(PhaseReady ready)
    {
        hud.show(!ready.phase.hideHUD);
        hud.updateHUDInfos();
        bool byHand = war.isPlayedByHand(ready.phase);
        if (byHand && ready.phase is ZUN_MovementPhase phase) hud.openMovement(phase);
        if (byHand && program.stage.screens.knows(ready.phase.initSceneName)) program.stage.screens.push(ready.phase.initSceneName);
        if (!sc.isLocalHuman(ready.player)) return;
        phaseMessages.setPhase(PhaseMessageManager.sourceOf(ready.phase, sc));
        var read = phaseMessages.displayMessagesOnStart(phaseInitialized: true);
        // A phase that nobody plays by hand would be over before its message is read.
        if (!byHand) await read;
    }

    void end()
    {
        foreach (var screen in (GUIScene[])[.. program.stage.screens.all.OfType<GUIScene>().Where(screen => screen.isPhaseScene)]) screen.close();
        hud.closePhase();
    }

    // A long way comes in parts; the lesson asks where the march has ended.
    void reportMove()
    {
        if (lastMove is not { } move) return;
        lastMove = null;
        hud.updateMovement();
        // The arrow was followed: now the other stacks may be picked up again.
        if (messages.sender is DisplayMessageEffect { highlightedUnit: { } shown } && move.stack.contains(shown)) cancelHighlight(UIHighlightableElement.MobileUnit);
        userActions.onStackMoved(move.stack, move.path[^1]);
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
        if (viewer?.nationSide is not { } side || region == null) return false;
        if (parties.Contains(side) || !sc.userProfile.enableFogOfWar) return true;
        return side == map.watcher ? map.regionViewFor(region) is { isUnderFOW: false } : FogOfWar.getVisibleRegions(sc.regions, side)!.contains(region);
    }

    /// To whoever sits at the screen now.
    public bool isKnown(QV_Region? region, params ReadOnlySpan<QV_NationSide?> parties) => isKnown(sc.currentGameWatcher(false), region, parties);

    public void openOptions() => program.showInGameOptions();

    /// A copy of the war as it stands now: an order like others, so that nothing moves meanwhile.
    public void saveNow()
    {
        bool isNoted = !sc.phases.isInFight && war.order(async () => hud.log.tell(L.str(await program.autoSave(onlyCurrentPhase: true) ? "Report_Saved" : "Alert_AutosaveFailed_Title")));
        if (!isNoted) hud.log.tell(L.str("Report_NotSavedNow"));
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
        if (program.stage.screens.knows(SharedData.sceneNameGUIEndGame)) program.stage.screens.push(SharedData.sceneNameGUIEndGame);
        else messages.show(report.outcomeTitle, report.outcome, isBlocking: true);
    }
}
