namespace Orvane.Rules;

/// <summary>Methods that select units. A selection keeps the order of the stack, except that its leader comes first.</summary>
public partial class QV_UnitStack
{
    QV_UnitStack select(Func<QV_Unit, bool> test)
    {
        var selection = new QV_UnitStack();
        foreach (var unit in all)
            if (test(unit))
                selection.take(unit, mayRepeat);
        return selection;
    }

    // The value that the test needs is a parameter, because a lambda that captured the value would allocate memory on every call.
    QV_UnitStack select<T>(T value, Func<QV_Unit, T, bool> test)
        where T : allows ref struct
    {
        var selection = new QV_UnitStack();
        foreach (var unit in all)
            if (test(unit, value))
                selection.take(unit, mayRepeat);
        return selection;
    }

    void take(QV_Unit unit, bool mayBeHere)
    {
        if (mayBeHere)
            addUnit(unit);
        else
            append(unit);
    }

    bool any(Func<QV_Unit, bool> test)
    {
        foreach (var unit in all)
            if (test(unit))
                return true;
        return false;
    }

    bool any<T>(T value, Func<QV_Unit, T, bool> test)
    {
        foreach (var unit in all)
            if (test(unit, value))
                return true;
        return false;
    }

    bool every(Func<QV_Unit, bool> test)
    {
        foreach (var unit in all)
            if (!test(unit))
                return false;
        return true;
    }

    bool every<T>(T value, Func<QV_Unit, T, bool> test)
    {
        foreach (var unit in all)
            if (!test(unit, value))
                return false;
        return true;
    }

    /// <summary>Returns a copy of the stack with its modifiers, but without the units that pass the test.</summary>
    QV_UnitStack copyWithout(Predicate<QV_Unit> test)
    {
        var copy = new QV_UnitStack(this);
        copy.units.RemoveAll(test);
        return copy;
    }

    public QV_UnitStack withCategory(UnitCategoryType category) => select(category, static (unit, category) => unit.category == category);

    public QV_UnitStack withoutCategory(UnitCategoryType category) =>
        select(category, static (unit, category) => unit.category != category);

    public QV_UnitStack withoutRole(params ReadOnlySpan<UnitRoleType> role) =>
        select(role, static (unit, role) => !role.Contains(unit.role));

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(nation))]
    public QV_UnitStack? withNation(QV_Nation? nation) =>
        nation == null ? null : select(nation, static (unit, nation) => ReferenceEquals(unit.nation, nation));

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(side))]
    public QV_UnitStack? withSide(QV_NationSide? side) =>
        side == null ? null : select(side, static (unit, side) => side.contains(unit.nation));

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(side))]
    public QV_UnitStack? withoutSide(QV_NationSide? side) =>
        side == null ? null : select(side, static (unit, side) => !side.contains(unit.nation));

    public QV_UnitStack withStatus(UnitStatusType status) => select(status, static (unit, status) => unit.poolStatus == status);

    public QV_UnitStack withoutStatus(UnitStatusType status) => select(status, static (unit, status) => unit.poolStatus != status);

    public QV_UnitStack deadUnits() => select(static unit => unit.isDead);

    public QV_UnitStack withoutDead() => select(static unit => !unit.isDead);

    public QV_UnitStack withSteps(int steps) => select(steps, static (unit, steps) => unit.stepsCurrent == steps);

    public QV_UnitStack weakened() => select(static unit => unit.isWeakened);

    public QV_UnitStack reconstructibleUnits() =>
        select(static unit =>
            unit.poolStatus == UnitStatusType.In_Force_Pool && unit.hasModificatorEffect(ModificatorEffectType.UnitDestroyedOnce)
        );

    public QV_UnitStack convertibleUnits() =>
        select(static unit =>
            unit.convertInto is { nation: not null } other
            && other.id != unit.id
            && unit.nation != null
            && other.poolStatus != UnitStatusType.On_Map
        );

    public QV_UnitStack withSupplyStatus(bool isSupplied) => select(isSupplied, static (unit, supplied) => unit.isSupplied() == supplied);

    /// <summary>Returns the units with this morale. Null when there are none.</summary>
    public QV_UnitStack? withMoral(int value, bool withBonus) =>
        select((value, withBonus), static (unit, asked) => unit.moral(asked.withBonus) == asked.value) is { isEmpty: false } found
            ? found
            : null;

    public QV_UnitStack withCombatFactor(DomainType domain, BattleRole battleRole, int value, bool withBonus) =>
        select((domain, battleRole, value, withBonus), static (unit, asked) =>
            unit.combatFactor(asked.domain, asked.battleRole, asked.withBonus) == asked.value
        );

    public QV_UnitStack panicked() => select(static unit => unit.isInPanic);

    public QV_UnitStack withoutPanic() => select(static unit => !unit.isInPanic);

    public QV_UnitStack canPanicUnits() => select(static unit => unit.canPanic());

    public QV_UnitStack canBeHitUnits() => select(static unit => unit.canBeHit);

    public QV_UnitStack supply() => select(static unit => unit.isSupply);

    public QV_UnitStack aaUnits() => select(static unit => unit.isAntiAircraft);

    public QV_UnitStack airInterceptor() => select(static unit => unit.isAirInterceptor);

    public QV_UnitStack helicopters() => select(static unit => unit.isHelicopter);

    public QV_UnitStack withoutHelicopters() => select(static unit => !unit.isHelicopter);

    public QV_UnitStack canBeDropped() => select(static unit => unit.canBeDropped);

    public QV_UnitStack aircraftCarrierUnits() => select(static unit => unit.isAircraftCarrier);

    public QV_UnitStack decoyUnits() => select(static unit => unit.isDecoy);

    public QV_UnitStack bunkers() => select(static unit => unit.isBunker);

    public QV_UnitStack withoutBunker() => select(static unit => !unit.isBunker);

    public QV_UnitStack suicideUnits() => select(static unit => unit.destroyAfterAttack);

    public QV_UnitStack withoutElite() => select(static unit => !unit.isElite);

    public QV_UnitStack breakthroughUnits(bool withAccompany) =>
        select(withAccompany, static (unit, withAccompany) => unit.canBreakthrough || withAccompany && unit.canAccompanyBreakthrough);

    public QV_UnitStack siegeUnits() => unitsWithModificator(ModificatorEffectType.SiegeBonus);

    public QV_UnitStack unitsWithModificator(ModificatorEffectType type) =>
        select(type, static (unit, type) => unit.hasModificatorEffect(type));

    public QV_UnitStack withoutIgnoredForBattle() =>
        select(static unit => !unit.hasModificatorEffect(ModificatorEffectType.UnitIgnoredForBattle));

    public QV_UnitStack withHidden() => select(static unit => unit.hidden);

    public QV_UnitStack withoutHidden() => select(static unit => !unit.hidden);

    public QV_UnitStack bombing() => select(static unit => unit.isBombing);

    public QV_UnitStack withoutBombing() => select(static unit => !unit.isBombing);

    public QV_UnitStack withoutMoveLocked() => copyWithout(static unit => unit.isMoveLocked);

    public QV_UnitStack withoutImmobile(bool withModificators) =>
        withModificators ? copyWithout(static unit => unit.moveRange(true) <= 0) : copyWithout(static unit => unit.moveRange(false) <= 0);

    public QV_UnitStack unitsReturningToBase => select(static unit => unit.mustReturnToBase);

    public QV_UnitStack withMoveDomain(DomainType domain) => select(domain, static (unit, domain) => unit.hasMoveDomain(domain));

    public QV_UnitStack withoutMoveDomain(DomainType domain) => select(domain, static (unit, domain) => !unit.hasMoveDomain(domain));

    /// <summary>Returns the units that can move in at least one of the domains. Units for the first domain come first.</summary>
    public QV_UnitStack withMoveDomain(IReadOnlyList<DomainType>? domains) =>
        byDomain(domains, true, static (unit, domain, _) => unit.hasMoveDomain(domain));

    QV_UnitStack byDomain(IReadOnlyList<DomainType>? domains, bool value, Func<QV_Unit, DomainType, bool, bool> test)
    {
        var selection = new QV_UnitStack();
        for (int i = 0; i < domains?.Count; i++)
            foreach (var unit in all)
                if (test(unit, domains[i], value))
                    selection.addUnit(unit);
        return selection;
    }

    public QV_UnitStack withSingleMoveDomain(DomainType domain) =>
        select(domain, static (unit, domain) => unit.hasSingleMoveDomain(domain));

    public QV_UnitStack withOnlyMoveDomain(DomainType domain) => withSingleMoveDomain(domain);

    public QV_UnitStack withMainMoveDomain(params ReadOnlySpan<DomainType> domains) =>
        select(domains, static (unit, domains) => domains.Contains(unit.mainMoveDomain));

    public QV_UnitStack withoutMainMoveDomain(params ReadOnlySpan<DomainType> domains) =>
        select(domains, static (unit, domains) => !domains.Contains(unit.mainMoveDomain));

    public QV_UnitStack withCombatDomain(DomainType domain) => select(domain, static (unit, domain) => unit.hasCombatDomain(domain));

    public QV_UnitStack withCombatDomain(DomainType domain, bool canFight) =>
        select((domain, canFight), static (unit, asked) => unit.canFightInDomain(asked.domain) == asked.canFight);

    public QV_UnitStack withCombatDomain(IReadOnlyList<DomainType>? domains, bool canFight) =>
        byDomain(domains, canFight, static (unit, domain, canFight) => unit.canFightInDomain(domain) == canFight);

    /// <summary>The units that count towards the limit of a difficult region.</summary>
    public QV_UnitStack countedForDifficultRegions() =>
        select(static unit => !unit.isDead && unit.isCombat && unit.mainMoveDomain != DomainType.Air && !unit.canBeDropped);

    public QV_UnitStack without(QV_UnitStack? stack) =>
        stack == null || stack.isEmpty ? new(this) : copyWithout(unit => stack.contains(unit));
}
