namespace Orvane.Rules;

/// <summary>Chooses which units of a computer side panic or are hit in battle: the least useful ones, and among equally useful ones a
/// random one.</summary>
public static class PhaseBattleAI
{
    /// <summary>Chooses the units that panic, and removes them from `fromStack`. If all units panic, `fromStack` itself is returned,
    /// unchanged.</summary>
    public static QV_UnitStack panicUnits(QV_UnitStack? fromStack, int panicCount, DomainType domain, BattleRole battleRole) =>
        pick(fromStack, panicCount, stack => mostAfraid(stack, domain, battleRole));

    /// <summary>Chooses the units that lose a strength point, and removes them from `fromStack`. If all units lose one, `fromStack` itself
    /// is returned, unchanged.</summary>
    public static QV_UnitStack deadUnits(QV_UnitStack? fromStack, int deadCount, DomainType domain, BattleRole battleRole) =>
        pick(fromStack, deadCount, stack => mostDispensable(stack, domain, battleRole));

    static QV_UnitStack pick(QV_UnitStack? fromStack, int number, Func<QV_UnitStack, QV_Unit> choose)
    {
        if (fromStack == null || number >= fromStack.count)
            return fromStack ?? new();
        var chosen = new QV_UnitStack();
        while (chosen.count < number)
        {
            var unit = choose(fromStack);
            chosen.addInOrder(unit);
            fromStack.removeUnit(unit);
        }
        return chosen;
    }

    static QV_Unit mostAfraid(QV_UnitStack stack, DomainType domain, BattleRole role) =>
        lastOf(
            stack,
            units => units.withMoral(units.moralMin(true), true),
            units => units.withSteps(1),
            units => units.withCombatFactor(domain, role, units.combatFactorMin(domain, role, true), true)
        );

    static QV_Unit mostDispensable(QV_UnitStack stack, DomainType domain, BattleRole role) =>
        lastOf(
            stack,
            units => units.suicideUnits(),
            units => units.withSteps(2),
            units => units.withMoral(units.moralMin(true), true),
            units => units.withoutRole(UnitRoleType.Cavalry),
            units => units.withCombatFactor(domain, role, units.combatFactorMin(domain, role, true), true)
        );

    // Applies one filter after the other. A filter that no unit passes is ignored.
    static QV_Unit lastOf(QV_UnitStack units, params ReadOnlySpan<Func<QV_UnitStack, QV_UnitStack?>> questions)
    {
        foreach (var narrowed in questions)
        {
            if (narrowed(units) is { isEmpty: false } fitting)
                units = fitting;
            if (units.count == 1)
                break;
        }
        return units.count == 1 ? units.unitInFront! : units.randomUnit()!;
    }
}
