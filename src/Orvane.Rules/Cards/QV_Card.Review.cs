namespace Orvane.Rules;

/// <summary>Whether the card stays in play. These checks also queue the effects that have ended, so
/// that CardController can end them.</summary>
public sealed partial class QV_Card
{
    public bool staysActive(ScenarioController? sc, BattleController? bc) =>
        canStay(sc, bc) && (hasActiveEffects(sc, bc) || hasUpcomingEffects(sc!.currentTurn));

    public bool staysActiveOnNextPhase(ScenarioController? sc, BattleController? bc) =>
        canStay(sc, null) && (hasActiveEffectsOnNextPhase(sc, bc) || hasUpcomingEffects(sc!.currentTurn));

    bool canStay(ScenarioController? sc, BattleController? bc) =>
        sc != null
        && isActive
        && !hasNoEffect
        && effectsToApply != null
        && sc.phases.currentPhaseType != GamePhaseType.None
        && (!ReferenceEquals(effectsToApply, mainEffects) || evaluateConditions(sc, bc, true));

    public bool hasActiveEffects(ScenarioController? sc, BattleController? bc)
    {
        bool any = false;
        foreach (var effect in activeEffects(sc))
        {
            if (effect.staysActive(sc, bc, out int testDice))
                any = true;
            else
                sc!.cards.addEffectToDeactivate(effect);
            if (testDice >= 0 && testDice <= SharedData.diceMaxValue)
                sc!.cards.addEffectToDiceTest(effect);
        }
        return any;
    }

    public bool hasActiveEffectsOnNextPhase(ScenarioController? sc, BattleController? bc)
    {
        bool any = false;
        foreach (var effect in activeEffects(sc))
            if (effect.staysActiveOnNextPhase(sc, bc))
                any = true;
            else
                sc!.cards.addEffectToDeactivate(effect);
        return any;
    }

    List<CardEffect> activeEffects(ScenarioController? sc) =>
        sc == null || !isActive || hasNoEffect ? [] : effectsToApply?.FindAll(effect => effect.active) ?? [];

    /// <summary>Whether the card has delayed effects that are still to be applied. Effects without a delay that were skipped when the card
    /// was played do not count.</summary>
    public bool hasUpcomingEffects(int turnCount) =>
        isActive
        && !hasNoEffect
        && lastPlayTurn != -1
        && effectsToApply != null
        && effectsToApply.Exists(effect =>
            effect.delay > 0 && effect.delay >= turnsSincePlayed(turnCount) && !effect.applied && !effect.activationDiceRollFailed
        );

    /// <summary>Takes the card out of play. The caller decides where it goes.</summary>
    public void deactivate(ScenarioController? sc)
    {
        if (!isActive || sc == null)
            return;
        foreach (var effect in effectsToApply ?? [])
        {
            if (effect.active)
                sc.cards.addEffectToDeactivate(effect);
            // Effects that have already ended must be reset too, otherwise they would be missing the next time the card is played.
            effect.reset();
        }
        isActive = justPlayed = false;
        effectsToApply = null;
    }

    public void onPhaseChanged(ScenarioController sc)
    {
        justPlayed = false;
        foreach (var effect in activeEffects(sc))
            effect.onPhaseChanged(sc);
    }

    public void onTurnChanged()
    {
        if (!isActive)
            return;
        foreach (var effect in effectsToApply ?? [])
            if (effect.active)
                effect.onTurnChanged();
    }
}
