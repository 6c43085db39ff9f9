namespace Orvane.Rules;

public partial class QV_UnitStack
{
    int sum(Func<QV_Unit, int> value)
    {
        int sum = 0;
        foreach (var unit in all)
            sum += value(unit);
        return sum;
    }

    int number(Func<QV_Unit, bool> test)
    {
        int number = 0;
        foreach (var unit in all)
            if (test(unit))
                number++;
        return number;
    }

    public int countFor(UnitRoleType role)
    {
        int number = 0;
        foreach (var unit in all)
            if (unit.role == role)
                number++;
        return number;
    }

    public int countFor(UnitCategoryType category)
    {
        int number = 0;
        foreach (var unit in all)
            if (unit.category == category)
                number++;
        return number;
    }

    public static int countFor(UnitCategoryType category, QV_UnitStack? units) => units?.countFor(category) ?? 0;

    public int stepCount => sum(static unit => unit.stepsCurrent);

    public int deadCount() => number(static unit => unit.isDead);

    public int panicCount() => number(static unit => unit.isInPanic);

    /// <summary>The lowest morale in the stack. int.MaxValue for an empty stack.</summary>
    public int moralMin(bool withBonus)
    {
        int lowest = int.MaxValue;
        foreach (var unit in all)
            lowest = Math.Min(lowest, unit.moral(withBonus));
        return lowest;
    }

    /// <summary>The lowest combat factor in the stack. int.MaxValue for an empty stack.</summary>
    public int combatFactorMin(DomainType domain, BattleRole battleRole, bool withBonus)
    {
        int lowest = int.MaxValue;
        foreach (var unit in all)
            lowest = Math.Min(lowest, unit.combatFactor(domain, battleRole, withBonus));
        return lowest;
    }

    // The methods below return whether all units of the stack have a property. For an empty stack, those that check `isEmpty` return false,
    // and all others return true.
    public bool hasCamouflage() => every(static unit => unit.hasCamouflage);

    public bool isHelicopterStack() => !isEmpty && every(static unit => unit.isHelicopter);

    public bool isSubmarine() => !isEmpty && every(static unit => unit.isSubmarine);

    public bool isStealth() => !isEmpty && every(static unit => unit.isStealth);

    public bool isHidden() => every(static unit => unit.hidden);

    public bool canAttackHidden() => every(static unit => unit.keepCamouflageOnAttack);

    public bool isDead() => every(static unit => unit.isDead);

    public bool isInPanic() => every(static unit => unit.isInPanic);

    public bool isSupplied() => every(static unit => unit.isSupplied());

    // The methods below return whether at least one unit of the stack has a property.
    public bool hasHelicopter() => any(static unit => unit.isHelicopter);

    public bool hasSubmarine() => any(static unit => unit.isSubmarine);

    public bool hasAntiSubmarine() => any(static unit => unit.isAntiSubmarine);

    public bool hasBunker() => any(static unit => unit.isBunker);

    public bool hasElectronicWarfare() => any(static unit => unit.isElectronicWarfare);

    public bool hasAntiAircraft() => any(static unit => unit.isAntiAircraft);

    public bool hasBreakthroughUnits() => any(static unit => unit.canBreakthrough);

    public bool hasInBreakthrough => any(static unit => unit.hasModificatorEffect(ModificatorEffectType.NoBreakthrough));

    public bool hasHiddenUnit() => any(static unit => unit.hidden);

    public bool hasSearchBonus() => any(static unit => unit.searchBonus);

    public bool needsSupply() => any(static unit => unit.isSupplyDependant && !unit.isSupply);

    public bool hasVPValue => any(static unit => unit.hasVPValue);
    public bool hasTreasuryValue => any(static unit => unit.hasTreasuryValue);

    public bool hasAirInterceptor(bool includeTransported, bool includePanicked) =>
        any((includeTransported, includePanicked), static (unit, asked) =>
            (asked.includePanicked || !unit.isInPanic)
            && (
                unit.isAirInterceptor
                || asked.includeTransported
                    && unit.transportedUnits?.any(static carried => carried.isAirInterceptor && !carried.isInPanic) == true
            )
        );

    public TriStateBool isInProduction()
    {
        int producing = number(static unit => unit.isInProduction);
        return producing == count ? TriStateBool.True
            : producing > 0 ? TriStateBool.Maybe
            : TriStateBool.False;
    }
}
