namespace Orvane.App;

// What the screen does as the war goes on. The war waits until all of it is done.
partial class GameScene
{
    StackMoved? lastMove;

    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        // Phases that pass by themselves come one a frame, so that the window stays alive.
        if (happened.Any(one => one is PhaseBegan) && !await program.stage.clock.wait(0, this))
            return;
        foreach (var one in happened)
            await prepare(one);
        if (stage == null)
            return;
        await map.audience.show(happened);
        foreach (var one in happened)
        {
            if (stage == null)
                return;
            await follow(one);
        }
    }

    // The phase has become current and nothing of it has happened: the time to save, before anything is drawn.
    async Task prepare(GameEvent happened)
    {
        sounds.begin(happened);
        if (happened is StackMoved moved)
            lastMove = moved;
        if (happened is not PhaseBegan)
            return;
        await program.autoSave(onlyCurrentPhase: false);
        messages.hide();
        hud.onPhaseChanged();
    }

    async Task follow(GameEvent happened)
    {
        report.tell(happened);
        switch (happened)
        {
            case PhaseBegan began:
                await begin(began);
                break;
            case PhaseReady ready:
                await open(ready);
                break;
            case PhaseEnded:
                end();
                break;
            case AllUnitsMoved:
                hud.onAllUnitsMoved();
                break;
            case PlanningBegan:
                hud.showAIComputation(true);
                break;
            case PlanningEnded:
                hud.showAIComputation(false);
                break;
            case EffectShown { feedback: { effect: DisplayMessageEffect message } feedback }:
                await showMessage(message, feedback.type);
                break;
            // Until battles have a screen of their own, their lessons are read beside the map.
            case BattleBegan { battle: var battle } when takesPart(battle):
                await phaseMessages.displayMessagesOnBattlePhaseStart(BattlePhaseType.Start, battle.domain);
                break;
            case BattleStepBegan step when takesPart(step.battle):
                await phaseMessages.displayMessagesOnBattlePhaseStart(step.step, step.battle.domain);
                break;
            case CardPlayed played when sc.isLocalHuman(played.player):
                userActions.onCardPlayed(played.card);
                break;
            case WarDecided
            or ResourcesChanged
            or RegionTaken
            or StructureTaken
            or BattleEnded
            or EffectShown
            or CardsDrawn
            or CardsDiscarded:
                hud.updateHUDInfos();
                break;
        }
    }

    bool takesPart(BattleController battle) => sc.isLocalHuman(battle.attacker.player) || sc.isLocalHuman(battle.defender.player);

    Task showMessage(DisplayMessageEffect message, CardEffectGUIFeedbackType type)
    {
        if (type == CardEffectGUIFeedbackType.HideMessage)
        {
            if (messages.sender == message)
                messages.hide();
            return Task.CompletedTask;
        }
        return sc.isLocalHuman(sc.players.current) ? messages.displayCardMessage(message) : Task.CompletedTask;
    }

    async Task begin(PhaseBegan began)
    {
        if (war.isPlayedByHand(began.phase) && began.phase.showTitle)
            await hud.showPhaseTitle(began.phase, began.player);
        if (!sc.isLocalHuman(began.player))
            return;
        phaseMessages.setPhase(PhaseMessageManager.sourceOf(began.phase, sc));
        await phaseMessages.displayMessagesOnStart(phaseInitialized: false);
    }

    async Task open(PhaseReady ready)
    {
        hud.show(!ready.phase.hideHUD);
        hud.updateHUDInfos();
        bool byHand = war.isPlayedByHand(ready.phase);
        if (byHand && ready.phase is ZUN_MovementPhase phase)
            hud.openMovement(phase);
        if (byHand && program.stage.screens.knows(ready.phase.initSceneName))
            program.stage.screens.push(ready.phase.initSceneName);
        if (!sc.isLocalHuman(ready.player))
            return;
        phaseMessages.setPhase(PhaseMessageManager.sourceOf(ready.phase, sc));
        var read = phaseMessages.displayMessagesOnStart(phaseInitialized: true);
        // A phase that nobody plays by hand would be over before its message is read.
        if (!byHand)
            await read;
    }

    void end()
    {
        foreach (var screen in (GUIScene[])[.. program.stage.screens.all.OfType<GUIScene>().Where(screen => screen.isPhaseScene)])
            screen.close();
        hud.closePhase();
    }

    // A long way comes in parts; the lesson asks where the march has ended.
    void reportMove()
    {
        if (lastMove is not { } move)
            return;
        lastMove = null;
        hud.updateMovement();
        // The arrow was followed: now the other stacks may be picked up again.
        if (messages.sender is DisplayMessageEffect { highlightedUnit: { } shown } && move.stack.contains(shown))
            cancelHighlight(UIHighlightableElement.MobileUnit);
        userActions.onStackMoved(move.stack, move.path[^1]);
    }
}
