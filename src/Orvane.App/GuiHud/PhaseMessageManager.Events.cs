namespace Orvane.App;

// Shows the scripted messages of cards, such as the lessons of the tutorial, when certain events of the war happen.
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
            // Shows the messages for the start of a phase. This happens only now that the phase is ready: before, cards could be on the
            // table, and the screen of the phase would have covered the message.
            case PhaseReady { player: var player, phase: var phase } when sc.isLocalHuman(player):
                var read = begin(phase);
                // If the computer plays the phase, the phase waits until its message has been read. Otherwise it would be over before that.
                return scene.isPlayedByHand ? Task.CompletedTask : read;
            case PhaseEnded:
                scene.messages.hide();
                break;
            case EffectShown { feedback: { effect: DisplayMessageEffect message } feedback }:
                return showMessage(message, feedback.type);
            // At the beginning of each step of a battle, shows the messages that belong to this step.
            case BattleBegan { battle: var battle } when scene.sight.isFoughtHere(battle):
                // The messages of a battle are found through the current phase, so this phase must be set first. If an opponent attacks in
                // a phase of their own, it has not been set yet, because `PhaseBegan` sets only the phases of players at this device.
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
        // Messages of cards are shown only if a person who is still in the war plays at this device.
        bool isRead = sc.players.Any(player => sc.isLocalHuman(player) && !player.eliminated) && scene.cards.isWatched;
        return isRead ? scene.messages.displayCardMessage(message) : Task.CompletedTask;
    }

    // Reports a move of a stack to the lessons. A long move consists of several events, so this waits for the last one, because lessons ask
    // where the stack has arrived.
    void reportMove()
    {
        if (lastMove is not { } move)
            return;
        lastMove = null;
        // The stack that the lesson pointed at has moved, so the player may pick up other stacks again.
        if (scene.messages.sender is DisplayMessageEffect { highlightedUnit: { } shown } && move.stack.contains(shown))
            scene.cancelHighlight(UIHighlightableElement.MobileUnit);
        scene.userActions.onStackMoved(move.stack, move.path[^1]);
    }
}
