namespace Orvane.App;

// The events of the war at which scripted messages may be due.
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
            // Messages for the start of a phase cannot be shown earlier: cards may still be
            // on the table, and the phase's screen would cover the message.
            case PhaseReady { player: var player, phase: var phase } when sc.isLocalHuman(player):
                var read = begin(phase);
                // If no person plays the phase, it would be over before its message has been read, so it has to wait.
                return scene.isPlayedByHand ? Task.CompletedTask : read;
            case PhaseEnded:
                scene.messages.hide();
                break;
            case EffectShown { feedback: { effect: DisplayMessageEffect message } feedback }:
                return showMessage(message, feedback.type);
            // These messages are read over the battle, once the title of the step is gone.
            case BattleBegan { battle: var battle } when scene.sight.isFoughtHere(battle):
                // An opponent's attack does not begin a phase of a person here, so the phase has not been set yet.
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
        // If only computers play here, nobody can read the message.
        bool isRead = sc.players.Any(player => sc.isLocalHuman(player) && !player.eliminated) && scene.cards.isWatched;
        return isRead ? scene.messages.displayCardMessage(message) : Task.CompletedTask;
    }

    // A long move is reported in several parts, but the lesson asks where it has ended.
    void reportMove()
    {
        if (lastMove is not { } move)
            return;
        lastMove = null;
        // The player has followed the arrow of the lesson, so other stacks can be picked up again.
        if (scene.messages.sender is DisplayMessageEffect { highlightedUnit: { } shown } && move.stack.contains(shown))
            scene.cancelHighlight(UIHighlightableElement.MobileUnit);
        scene.userActions.onStackMoved(move.stack, move.path[^1]);
    }
}
