namespace Orvane.Rules;

/// <summary>Whether the card can be played, and which of its effects is applied next while it is being played.</summary>
public sealed partial class QV_Card
{
    public bool updatePlayableState(ScenarioController? sc, BattleController? bc, bool ignoreCurrentPlayer) =>
        updatePlayableState(sc, bc, sc?.phases.currentPhaseType ?? GamePhaseType.None, ignoreCurrentPlayer);

    /// <summary>Updates whether the card can be played. The main effects count if its conditions are met,
    /// otherwise the alternative ones.</summary>
    public bool updatePlayableState(ScenarioController? sc, BattleController? bc, GamePhaseType phaseType, bool ignoreCurrentPlayer)
    {
        isPlayable = false;
        if (isActive)
            return false; // the effects chosen when it was played stay
        effectsToApply = playableEffects(sc, bc, phaseType, ignoreCurrentPlayer);
        return isPlayable = effectsToApply != null;
    }

    /// <summary>The effects that the card would have if it were played now. Null if it cannot be
    /// played. Does not change the card.</summary>
    public List<CardEffect>? playableEffects(
        ScenarioController? sc,
        BattleController? bc,
        GamePhaseType phaseType,
        bool ignoreCurrentPlayer
    ) => judge(sc, bc, phaseType, ignoreCurrentPlayer).effects;

    /// <summary>Why the card cannot be played now. Does not change the card.</summary>
    public CardObstacle obstacle(ScenarioController? sc, BattleController? bc, GamePhaseType phaseType)
    {
        if (side?.getModificators().hasEffect(ModificatorEffectType.ForbidCardPlay) == true)
            return CardObstacle.NoCardsAllowed;
        var found = judge(sc, bc, phaseType, ignoreCurrentPlayer: true).obstacle;
        return found == CardObstacle.None && !playedUponDrawRule && sc?.players.with(side)?.cardsInHand.hasForcedPlayCards == true
            ? CardObstacle.AnotherFirst
            : found;
    }

    (List<CardEffect>? effects, CardObstacle obstacle) judge(
        ScenarioController? sc,
        BattleController? bc,
        GamePhaseType phaseType,
        bool ignoreCurrentPlayer
    )
    {
        if (sc == null || isActive || side == null || mainEffects == null || !inHand || hasNoEffect)
            return (null, CardObstacle.Cancelled);
        if (!ignoreCurrentPlayer && !side.Equals(sc.players.current?.nationSide) || !fitsPhase(phaseType, bc))
            return (null, CardObstacle.Phase);

        bool holds = evaluateConditions(sc, bc, false);
        var chosen = holds ? mainEffects : altEffects;
        // Alternative effects that only change the aims of computer players do not count: they alone do not make the card playable.
        var tested = holds ? chosen : chosen?.FindAll(effect => effect.type != CardEffectType.CE_ChangeAIEffect);
        return hasEffectsToApply(tested, sc, bc, 0) ? (chosen, CardObstacle.None)
            // A card with alternative effects can be played without its condition, so something else is missing.
            : holds || tested is { Count: > 0 } ? (null, whatIsMissing(tested))
            : (null, CardObstacle.Condition);
    }

    static CardObstacle whatIsMissing(List<CardEffect>? effects) =>
        effects switch
        {
            [PursuitEffect { isForPursuers: true }, ..] => CardObstacle.NoPursuit,
            [PursuitEffect, ..] => CardObstacle.NotPursued,
            _ => CardObstacle.NothingToActOn,
        };

    bool fitsPhase(GamePhaseType phaseType, BattleController? bc)
    {
        // No cards can be played in the phases that only show a list of battles or sieges. If a card names such a phase, for example the
        // one that lists naval battles, it can be played in these battles.
        if (
            phaseType
            is GamePhaseType.PreAerialBattle
                or GamePhaseType.PreGroundBattle
                or GamePhaseType.PreNavalBattle
                or GamePhaseType.PreSiege
        )
            return false;
        if (playablePhases?.Contains(phaseType) == true)
            return true;
        return bc != null
            && phaseType == GamePhaseType.Battle
            && bc.domain switch
            {
                DomainType.Air => playablePhases?.Contains(GamePhaseType.PreAerialBattle) == true,
                DomainType.Land => playablePhases?.Contains(GamePhaseType.PreGroundBattle) == true,
                DomainType.Sea => playablePhases?.Contains(GamePhaseType.PreNavalBattle) == true,
                _ => true,
            };
    }

    public void setPlayableState(bool playable) => isPlayable = playable;

    /// <param name="checkAgain">Whether the card is already in play. Only conditions that must stay true are tested then.</param>
    public bool evaluateConditions(ScenarioController? sc, BattleController? bc, bool checkAgain)
    {
        if (sc == null)
            return false;
        bool result = true;
        foreach (var condition in conditions ?? [])
        {
            if (checkAgain && !condition.whileCardIsActive)
                continue;
            result = condition.evaluate(side, sc, bc);
            if (result == (conditionsOp == CardConditionsOperator.AnyCondition))
                return result;
        }
        return result;
    }

    public bool hasEffectsToApply(List<CardEffect>? effectList, ScenarioController? sc, BattleController? bc, int currentDelay)
    {
        if (effectList is not { Count: > 0 } || sc == null || (isActive && currentDelay == 0))
            return false;
        if (effectList.TrueForAll(effect => effect.delay > currentDelay))
            return true;

        bool onlyAdvice = effectList.TrueForAll(effect => effect.type == CardEffectType.CE_ChangeAIEffect);
        return effectList.Exists(effect =>
            isDue(effect, currentDelay)
            && (onlyAdvice || effect.type != CardEffectType.CE_ChangeAIEffect)
            && effect.canBeApplied(sc, bc, CardEffectTargetType.None, currentDelay != 0, false)
        );
    }

    // If the activation die of an effect has failed, the effect is not tried again.
    bool isDue(CardEffect effect, int currentDelay) =>
        effect.delay == currentDelay && !effect.applied && !(isActive && effect.activationDiceRollFailed);

    /// <summary>Whether a card in play has delayed effects that are due now.</summary>
    public bool hasEffectsToApply(ScenarioController? sc, BattleController? bc) =>
        effectsToApply is { Count: > 0 }
        && sc != null
        && lastPlayTurn != -1
        && side != null
        && side.Equals(sc.players.current?.nationSide)
        && effectsToApply.Exists(effect => isDue(effect, turnsSincePlayed(sc.currentTurn)))
        && hasEffectsToApply(effectsToApply, sc, bc, turnsSincePlayed(sc.currentTurn));

    /// <param name="justPlayed">Whether the card is being played from the hand. Otherwise it only goes through its effects
    /// again, to find those that are due now.</param>
    public void initForPlay(bool justPlayed, int curTurnNumber, int playOrder, GamePhaseType phase, QV_Player? currentPlayer)
    {
        if (effectsToApply == null)
            return;
        previousTargetType = CardEffectTargetType.None;
        if (justPlayed)
        {
            if (isActive)
                return;
            phaseLastPlayed = phase;
            isActive = this.justPlayed = true;
            (playTurns ??= []).Add(curTurnNumber);
            if (currentPlayer != null)
                (playTurnsCurrentPlayer ??= []).Add(currentPlayer);
            (playOrders ??= []).Add(playOrder);
            inHand = false;
        }
        currentEffectIndex = -1;
    }

    /// <summary>Returns the next effect to apply, in the order of the list. Null after the last one.</summary>
    public CardEffect? getNextEffect(ScenarioController sc, BattleController? bc)
    {
        int delay = turnsSincePlayed(sc.currentTurn);
        while (!hasNoEffect && effectsToApply != null && isActive && lastPlayTurn != -1 && currentEffectIndex + 1 < effectsToApply.Count)
        {
            var effect = effectsToApply[++currentEffectIndex];
            if (effect.delay != delay)
                continue;
            if (isDue(effect, delay) && effect.canBeApplied(sc, bc, previousTargetType, delay != 0, false))
            {
                previousTargetType = effect.targetType;
                return effect;
            }
            previousTargetType = CardEffectTargetType.None;
        }
        return null;
    }
}
