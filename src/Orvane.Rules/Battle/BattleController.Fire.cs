namespace Orvane.Rules;

// Decides which unit fires, at which domain, and what the die means.
public partial class BattleController
{
    QV_UnitStack? pAttackingUnits;
    int currentAttackingUnitIndex;
    List<DomainType> currentAttackingUnitAtkDomains = [];

    /// <summary>The domain at which the unit fires next. None when it has fired at every domain that it can reach.</summary>
    public DomainType currentCombatDomain { get; private set; }

    public QV_Unit? currentAttackingUnit() => pAttackingUnits?[currentAttackingUnitIndex];

    public BattleRole currentAttackingPlayer => battleRole(currentAttackingUnit());
    public BattleRole currentDefendingPlayer => currentAttackingPlayer == BattleRole.Attacker ? BattleRole.Defender : BattleRole.Attacker;
    public bool attackingUnitsEnded => currentAttackingUnitIndex >= (pAttackingUnits?.count ?? 0);

    /// <summary>Sets the firing order and selects the first unit that can fire.</summary>
    public void setAttackingUnits(QV_UnitStack? attackingUnits)
    {
        pAttackingUnits = attackingUnits;
        currentAttackingUnitIndex = -1;
        shiftAttackingUnit();
    }

    public void shiftAttackingUnit()
    {
        currentCombatDomain = DomainType.None;
        if (pAttackingUnits == null)
            return;
        while (++currentAttackingUnitIndex < pAttackingUnits.count)
        {
            var unit = pAttackingUnits[currentAttackingUnitIndex]!;
            if (!unit.isCombat || unit.isDead || !unit.canShoot())
                continue;
            var targets = fit(otherSide(battleRole(unit)), withPanic: currentBattlePhase == BattlePhaseType.Pursuit, withDead: true);
            currentAttackingUnitAtkDomains = unitValidTargetDomains(unit, targets) ?? [];
            if (currentAttackingUnitAtkDomains.Count == 0)
                continue;
            shiftCurrentAtkDomain();
            return;
        }
    }

    /// <summary>Chooses the domain at which the unit fires next. A unit fires once at each domain: first at space, then at the air, then at
    /// the other domains.</summary>
    public void shiftCurrentAtkDomain()
    {
        var left = currentAttackingUnitAtkDomains;
        left.Remove(currentCombatDomain);
        currentCombatDomain =
            left.Contains(DomainType.Space) ? DomainType.Space
            : left.Contains(DomainType.Air) ? DomainType.Air
            : left.Count > 0 ? left[0]
            : DomainType.None;
    }

    public List<DomainType>? unitValidTargetDomains(QV_Unit? unit, QV_UnitStack? targetStack)
    {
        if (unit == null || targetStack is not { isEmpty: false })
            return null;
        List<DomainType> domains = [];
        foreach (var entry in unit.currentCombatDomains ?? [])
            if (entry.canFight && hasMainDomain(targetStack, entry.domain))
                domains.Add(entry.domain);
        return domains;
    }

    static bool hasMainDomain(QV_UnitStack units, DomainType domain)
    {
        if (domain == DomainType.None)
            return false;
        foreach (var unit in units)
            if (unit.mainMoveDomain == domain)
                return true;
        return false;
    }

    public bool unitHasValidTargets(QV_Unit? unit, QV_UnitStack? targets) => unitValidTargetDomains(unit, targets) is { Count: > 0 };

    public bool unitsHaveValidTargets(QV_UnitStack? units, QV_UnitStack? targets)
    {
        if (units == null || targets is not { isEmpty: false })
            return false;
        foreach (var unit in units)
            if (unitHasValidTargets(unit, targets))
                return true;
        return false;
    }

    public bool battleHasValidTargets()
    {
        var (attackers, defenders) = (fit(BattleRole.Attacker), fit(BattleRole.Defender));
        return unitsHaveValidTargets(attackers, defenders) || unitsHaveValidTargets(defenders, attackers);
    }

    public int combatFactorCurrentUnit(BattleRole role) => factor(currentAttackingUnit(), role, 0);

    /// <summary>The strength of the current shot with the reasons for it.</summary>
    public ShotStrength strengthOfCurrentShot() => currentAttackingUnit()!.strengthAgainst(currentCombatDomain, currentAttackingPlayer);

    int factor(QV_Unit? unit, BattleRole role, int modificatorFC) =>
        Math.Clamp(modificatorFC + (unit?.combatFactor(currentCombatDomain, role, true) ?? 0), 0, SharedData.diceMaxValue);

    public AttackResultType attackResultForCurrentUnit(int diceValue, int modificatorFC) =>
        attackResult(diceValue, currentAttackingUnit(), modificatorFC);

    /// <summary>What each face of the die means for the current shot, starting with 0.</summary>
    public AttackResultType[] facesOfCurrentShot()
    {
        var unit = currentAttackingUnit();
        int factor = this.factor(unit, battleRole(unit), 0);
        return [.. Enumerable.Range(0, SharedData.diceMaxValue + 1).Select(die => attackResult(die, factor, unit))];
    }

    public AttackResultType attackResult(int diceValue, QV_Unit? unit, int modificatorFC) =>
        attackResult(diceValue, factor(unit, battleRole(unit), modificatorFC), unit);

    AttackResultType attackResult(int diceValue, int factor, QV_Unit? unit)
    {
        if (SharedData.debugMode && alwaysInflicts(currentAttackingPlayer) is not AttackResultType.None and var forced)
            return forced;
        if (unit == null)
            return AttackResultType.None;
        if (diceValue > factor)
            return AttackResultType.Fail;
        if (currentBattlePhase == BattlePhaseType.Pursuit)
            return AttackResultType.Hit;
        return this[battleRole(unit)].onlyPanics || !isHit(diceValue, factor, unit) ? AttackResultType.Panic : AttackResultType.Hit;
    }

    /// <summary>Whether the shot costs its target a strength point. Otherwise it misses or makes a unit panic.</summary>
    static bool isHit(int diceValue, int factor, QV_Unit unit) =>
        diceValue < factor ? !unit.successAttackIsPanic : diceValue == factor && unit.successAttackIsLoss;

    static AttackResultType alwaysInflicts(BattleRole role) =>
        role switch
        {
            BattleRole.Attacker => SharedData.attackerAlwaysInflicts,
            BattleRole.Defender => SharedData.defenderAlwaysInflicts,
            _ => AttackResultType.None,
        };
}
