namespace Orvane.Rules;

/// <summary>The steps in which an effect is applied and ended, in the order in which `CardPlay` calls them.</summary>
public abstract partial class CardEffect
{
    public bool diceLaunched => diceResult != -1;
    public bool activationDiceRollSuccess => onDiceRoll && diceLaunched && diceResult >= minDice && diceResult <= maxDice;
    public bool activationDiceRollFailed => onDiceRoll && diceLaunched && !activationDiceRollSuccess;

    public bool spansSeveralTurns => duration?.spansSeveralTurns ?? false;

    public ChoiceType targetChoiceType =>
        targetChoice == null || !targetChoice.isValid ? ChoiceType.NoChoice
        : forceRandomTargetChoice && targetChoice.type != ChoiceType.NoChoice ? ChoiceType.RandomChoice
        : targetChoice.type;

    /// <param name="prevTargetType">The target type of the card's previous effect, or None for the first one.</param>
    /// <param name="delayed">Whether the effect is applied in a later turn than the one in which its card was played.</param>
    /// <param name="reapplying">Whether an effect that has already been applied may be applied again.</param>
    public bool canBeApplied(
        ScenarioController? sc,
        BattleController? bc,
        CardEffectTargetType prevTargetType,
        bool delayed,
        bool reapplying
    )
    {
        if (sc == null || (applied && !reapplying))
            return false;
        if (targetType == CardEffectTargetType.PreviousTarget && !possibleTargetTypes.Contains(prevTargetType))
            return false;
        if (delayed && sc.phases.currentPhaseType != delayedApplicationPhase)
            return false;
        if (!(bc == null ? fitsOutsideBattle(sc) : fitsInBattle()))
            return false;

        bool result = canBeAppliedImpl(sc, bc, prevTargetType);
        filterPossibleTargets(sc);
        return result;
    }

    // An effect cannot be applied in a battle if a player has to choose its targets, because players cannot choose targets during battles.
    bool fitsInBattle() => canBeAppliedInBattle && targetChoice?.type != ChoiceType.PlayerChoice;

    bool fitsOutsideBattle(ScenarioController sc) =>
        engagedUnitsSelection == null
        && duration?.type is not (CardEffectDurationType.ThisBattle or CardEffectDurationType.ThisBattle1stRound)
        && (sc.phases.currentPhaseType != GamePhaseType.Siege || canBeAppliedInSiege);

    /// <summary>Removes from the possible targets those units of other sides that the choosing side cannot see. If no target would be left,
    /// all targets stay, but the choice between them is random.</summary>
    public void filterPossibleTargets(ScenarioController? sc)
    {
        if (sc == null || possibleTargets is not { Count: > 0 })
            return;
        forceRandomTargetChoice = false;
        if (targetChoice is not { type: ChoiceType.PlayerChoice, isValid: true })
            return;
        possibleTargets = possibleTargets switch
        {
            List<QV_UnitStackList> stacks when targetType == CardEffectTargetType.Stacks => seen(sc, stacks, stack => stack.firstUnit),
            List<QV_Unit> units when targetType == CardEffectTargetType.Units => seen(sc, units, unit => unit),
            _ => possibleTargets,
        };
    }

    List<T> seen<T>(ScenarioController sc, List<T> candidates, Func<T, QV_Unit?> unitOf)
    {
        if ((targetChoice!.choosingSide ?? card?.side) is not { } side || candidates.TrueForAll(one => side.contains(unitOf(one)?.nation)))
            return candidates;
        if (sc.seenBy(side) is not { } visible)
            return candidates;
        // Units that are not on the map stay in the list, because they reveal no position.
        var left = candidates.FindAll(one =>
            side.contains(unitOf(one)?.nation) || sc.regions.regionWith(unitOf(one), true, true) is not { } place || visible.Contains(place)
        );
        forceRandomTargetChoice = left.Count == 0;
        return forceRandomTargetChoice ? candidates : left;
    }

    /// <summary>Prepares the effect. Returns the requests that must be answered before it is applied,
    /// or null if it has to be skipped.</summary>
    public List<UserSelectionRequest>? init(IList? previousTargets)
    {
        if (targetType == CardEffectTargetType.PreviousTarget && previousTargets is not { Count: > 0 })
            return null;
        selectionRequests.Clear();
        targetRequest = null;
        targets = modifiedModels = null;
        // An effect that is applied again every turn must keep the state of its duration.
        if (!active)
            duration?.reset();
        return initImpl(previousTargets);
    }

    public bool onSelectionsComplete() => selectionRequests.TrueForAll(request => request.hasEnoughItems) && onSelectionsCompleteImpl();

    public List<CardEffectGUIFeedback>? apply(ScenarioController? sc, BattleController? bc)
    {
        if (sc == null)
            return null;
        applied = active = true;
        return applyImpl(sc, bc);
    }

    /// <param name="testDice">The die rolled to decide whether the effect continues, or -1 if none was rolled.</param>
    public bool staysActive(ScenarioController? sc, BattleController? bc, out int testDice)
    {
        testDice = -1;
        if (sc == null || !active)
            return false;
        if (activationTestLock > 0)
            return true;

        var phase = sc.phases.currentPhaseType;
        bool inPhaseOfPlay = phase == card?.phaseLastPlayed;
        if (instantaneous && !spansSeveralTurns && !inPhaseOfPlay)
            return false;
        if (duration is { isValid: true })
            return !duration.isOver(card, firstTurn, sc, bc, phase, out testDice) && staysActiveImpl(sc);
        return activeUntilPhase switch
        {
            GamePhaseType.None => inPhaseOfPlay && card!.lastPlayTurn == sc.currentTurn,
            GamePhaseType.EndTurn => phase != GamePhaseType.BeginTurn,
            _ => !sc.phases.currentIsAfter(activeUntilPhase),
        };
    }

    /// <summary>Whether the effect lasts into the next phase. Checked at the end of a battle or
    /// siege, for the cards played in it.</summary>
    public bool staysActiveOnNextPhase(ScenarioController? sc, BattleController? bc)
    {
        if (sc == null || !active || (instantaneous && !spansSeveralTurns))
            return false;

        var next = sc.phases.getNextPhase(sc)?.type ?? GamePhaseType.None;
        if (duration is { isValid: true })
            return !duration.isOver(card, firstTurn, sc, bc, next, out _) && staysActiveImpl(sc);
        return activeUntilPhase switch
        {
            GamePhaseType.None => false,
            GamePhaseType.EndTurn => next != GamePhaseType.BeginTurn,
            _ => !sc.phases.phaseIsAfter(next, activeUntilPhase),
        };
    }

    /// <summary>The turn in which the effect is first applied: the one in which the card was played, or a later one.</summary>
    public int firstTurn => (card?.lastPlayTurn ?? 0) + delay;

    /// <summary>The last turn in which the effect is in force. If this is not known yet, because a die or the end of the war ends the
    /// effect, its first turn is returned.</summary>
    public int lastTurn(ScenarioController sc) =>
        activationTestLock > 0 ? ZUN_PhaseReinforcement.nextTurnFor(card?.side, sc)
        : duration is not { isValid: true } || (instantaneous && !spansSeveralTurns) ? firstTurn
        : duration.lastTurn(firstTurn, sc);

    /// <summary>Ends the effect and removes all its modifiers.</summary>
    public List<CardEffectGUIFeedback> deactivate(ScenarioController sc, BattleController? bc)
    {
        active = false;
        activationTestLock = 0;
        var feedback = cancelImpl(sc, bc);

        foreach (var model in modifiedModels?.OfType<IModificator>() ?? [])
            model.removeModificators(id, true);

        // Once the battle is over, the modifiers of the battle must stay, because its result still depends on them.
        if (bc is { isOver: false })
            bc.removeModificators(id, true);

        targets = modifiedModels = possibleTargets = null;
        selectionRequests.Clear();
        return feedback ?? [];
    }

    /// <summary>Called when the card leaves play, so that the effect can be applied again the next time.</summary>
    public void reset()
    {
        applied = false;
        diceResult = -1;
    }

    public void setDiceResult(int dice) => diceResult = dice;

    public void onTurnChanged() => duration?.onTurnChanged();

    /// <summary>Called at the start of each phase while the effect is active, before the cards that have ended leave play.</summary>
    public virtual void onPhaseChanged(ScenarioController sc) { }

    public int lockActivationTest() => ++activationTestLock;

    public int unlockActivationTest() => activationTestLock > 0 ? --activationTestLock : 0;
}
