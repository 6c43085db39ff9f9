namespace Orvane.App;

// At which events of the war scripted messages may be due.
partial class PhaseMessageManager
{
    StackMoved? lastMove;

    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
            await follow(one);
    }

    Task follow(GameEvent happened)
    {
        switch (happened)
        {
            case PhaseBegan { player: var player, phase: var phase } when sc.isLocalHuman(player):
                setPhase(sourceOf(phase, sc));
                break;
            // Not before: cards may lie on the table until now, and the phase's screen would cover what was said.
            case PhaseReady { player: var player, phase: var phase } when sc.isLocalHuman(player):
                var read = begin(phase);
                // A phase that nobody plays by hand would be over before its message is read.
                return scene.isPlayedByHand ? Task.CompletedTask : read;
            case PhaseEnded:
                scene.messages.hide();
                break;
            case EffectShown { feedback: { effect: DisplayMessageEffect message } feedback }:
                return showMessage(message, feedback.type);
            // Read over the battle, once the title of the step has gone.
            case BattleBegan { battle: var battle } when scene.sight.isFoughtHere(battle):
                // An opponent's attack begins no phase of anybody here.
                setPhase(sourceOf(sc.phases.current, sc));
                return displayMessagesOnBattlePhaseStart(BattlePhaseType.Start, battle.domain);
            case BattleStepBegan step when scene.sight.isFoughtHere(step.battle):
                return displayMessagesOnBattlePhaseStart(step.step, step.battle.domain);
            case CardPlayed played when sc.isLocalHuman(played.player):
                scene.userActions.onCardPlayed(played.card);
                break;
            case StackMoved moved:
                lastMove = moved;
                break;
        }
        return Task.CompletedTask;
    }

    Task begin(QV_Phase phase)
    {
        setPhase(sourceOf(phase, sc));
        bool goesOn = !hasBegun;
        hasBegun = true;
        return goesOn && leftStanding() is { Count: > 0 } messages ? displayMessages(messages) : displayMessagesOnStart();
    }

    Task showMessage(DisplayMessageEffect message, CardEffectGUIFeedbackType type)
    {
        if (type == CardEffectGUIFeedbackType.HideMessage)
        {
            if (scene.messages.sender == message)
                scene.messages.hide();
            return Task.CompletedTask;
        }
        // A war of computers waits for nobody.
        bool isRead = sc.players.Any(player => sc.isLocalHuman(player) && !player.eliminated) && scene.cards.isWatched;
        return isRead ? scene.messages.displayCardMessage(message) : Task.CompletedTask;
    }

    // A long way comes in parts; the lesson asks where the march has ended.
    void reportMove()
    {
        if (lastMove is not { } move)
            return;
        lastMove = null;
        // The arrow was followed: now the other stacks may be picked up again.
        if (scene.messages.sender is DisplayMessageEffect { highlightedUnit: { } shown } && move.stack.contains(shown))
            scene.cancelHighlight(UIHighlightableElement.MobileUnit);
        scene.userActions.onStackMoved(move.stack, move.path[^1]);
    }
}
