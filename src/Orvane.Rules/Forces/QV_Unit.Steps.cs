namespace Orvane.Rules;

public partial class QV_Unit
{
    public bool isDead => stepsCurrent == 0;
    public bool isFullHealth => stepsCurrent == stepsMax;
    public bool isWeakened => stepsCurrent > 0 && stepsCurrent < stepsMax;

    public void takeHit(int count)
    {
        if (isDead)
            return;
        stepsCurrent = Math.Max(stepsCurrent - count, 0);
        if (isDead)
            setDead(true);
    }

    public void refillMaxSteps()
    {
        // If the unit is refilled twice in a row, remember the strength points from before the first refill. Otherwise undoing the refill
        // would leave the unit with points that nobody paid for.
        if (stepsBeforeRefill < 0 || !isFullHealth)
            stepsBeforeRefill = stepsCurrent;
        stepsCurrent = Math.Max(stepsMax, 1);
    }

    public void undoRefillMaxSteps()
    {
        if (stepsBeforeRefill < 0)
            return;
        stepsCurrent = stepsBeforeRefill;
        stepsBeforeRefill = -1;
        if (isDead)
            setDead(true);
    }

    public void setAltered()
    {
        if (!isDead)
            stepsCurrent = (stepsMax + 1) / 2;
    }

    public void fillMaxSteps() => stepsCurrent = stepsMax;

    public void setSteps(int steps) => stepsCurrent = steps;

    public void setDead(bool dead)
    {
        if (!dead)
        {
            if (isDead)
                stepsCurrent = 1;
            return;
        }
        stepsCurrent = 0;
        removeFromHost();
        if (!hasModificatorEffect(ModificatorEffectType.UnitDestroyedOnce))
            addModificator(
                new Modificator(
                    ModificatorEffectType.UnitDestroyedOnce,
                    ModificatorType.Alteration,
                    ModificatorDurationType.Permanent,
                    "Unit has already been destroyed at least once",
                    1,
                    isInternal: true
                )
                {
                    removable = false,
                }
            );
    }

    public void updatePoolStatus()
    {
        if (isDead)
            poolStatus = canBeBought ? UnitStatusType.In_Force_Pool : UnitStatusType.Not_Available;
    }

    /// <summary>Restores the unit to its full strength, after it has been taken off the map.</summary>
    public void reset()
    {
        isInPanic = isBombing = false;
        resetMove();
        resetLastMovementPath();
        resetModificators();
        lastHost = null;
        insideStructure = insideTransport = false;
        shotsFired = 0;
        stepsCurrent = stepsMax;
    }

    public bool isJustWoundedLeader => isLeader && hasModificatorEffect(ModificatorEffectType.JustWounded);

    public bool canPanic() => !isGuard && !isBunker;

    public void setOnPanic(bool state) => isInPanic = state && canPanic();

    public bool isSupplied() =>
        !isSupplyDependant
        || hasMoveDomain(DomainType.Sea)
        || !hasModificatorEffect(ModificatorEffectType.SupplyPenalty)
        || hasModificatorEffect(ModificatorEffectType.SuppliedByCard);

    public void setSupplied(bool state, int currentTurn, int starvationDelay, out bool unitDies)
    {
        unitDies = false;
        if (!isSupplyDependant || isSupply)
            return;

        if (state)
            removeModificators(ModificatorEffectType.SupplyPenalty, false);
        else if (hasModificatorEffect(ModificatorEffectType.SuppliedByCard))
            return;
        else if (!hasModificatorEffect(ModificatorEffectType.SupplyPenalty))
            addModificator(
                new Modificator(
                    ModificatorEffectType.SupplyPenalty,
                    ModificatorType.Malus,
                    ModificatorDurationType.Permanent,
                    "Supply Penalty",
                    -1,
                    isInternal: false
                )
                {
                    turn = currentTurn,
                }
            );
        else
            unitDies = !isSupplied() && currentTurn - unsuppliedSince >= starvationDelay;
    }

    public int lifeExpectancy(int currentTurn, int unsuppliedSurvival) =>
        isSupplied() ? int.MaxValue : unsuppliedSurvival + unsuppliedSince - currentTurn;

    int unsuppliedSince
    {
        get
        {
            var all = modificators;
            for (int i = all.Length - 1; i >= 0; i--)
                if (all[i].effect == ModificatorEffectType.SupplyPenalty)
                    return all[i].turn;
            return 0;
        }
    }
}
