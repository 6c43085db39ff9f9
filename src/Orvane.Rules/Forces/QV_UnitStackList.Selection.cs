namespace Orvane.Rules;

/// <summary>Asks every stack for its part of a selection.</summary>
public partial class QV_UnitStackList
{
    QV_UnitStack gather(Func<QV_UnitStack, QV_UnitStack?> selection)
    {
        var gathered = new QV_UnitStack();
        foreach (var stack in stacks) gathered.addUnit(selection(stack));
        return gathered;
    }

    /// <summary>One unit that fits brings its whole stack along.</summary>
    QV_UnitStack gatherWhole(Func<QV_UnitStack, QV_UnitStack> selection)
    {
        var gathered = new QV_UnitStack();
        foreach (var stack in stacks)
            if (!selection(stack).isEmpty) gathered.addUnit(stack);
        return gathered;
    }

    QV_UnitStackList keep(Predicate<QV_UnitStack> test)
    {
        var kept = new QV_UnitStackList();
        foreach (var stack in stacks)
            if (test(stack)) kept.addStack(stack);
        return kept;
    }

    public QV_UnitStack withMoveDomain(DomainType domain) => gather(stack => stack.withMoveDomain(domain));
    public QV_UnitStack withOnlyMoveDomain(DomainType domain) => gather(stack => stack.withOnlyMoveDomain(domain));

    public QV_UnitStack withMoveRangeGreaterThan(double moveRange, bool withBonus) =>
        gather(stack => stack.withMoveRangeGreaterThan(moveRange, withBonus));

    public QV_UnitStack withMainMoveDomain(params ReadOnlySpan<DomainType> domain)
    {
        var gathered = new QV_UnitStack();
        foreach (var stack in stacks) gathered.addUnit(stack.withMainMoveDomain(domain));
        return gathered;
    }

    public QV_UnitStack withSide(QV_NationSide? side) => gather(stack => stack.withSide(side));
    public QV_UnitStack withoutSide(QV_NationSide? side) => gather(stack => stack.withoutSide(side));
    public QV_UnitStack supply() => gather(static stack => stack.supply());
    public QV_UnitStack withUnitsAllowedToMove() => gather(static stack => stack.withUnitsAllowedToMove());

    public QV_UnitStack withCombatDomain(DomainType domain) => gatherWhole(stack => stack.withCombatDomain(domain));
    public QV_UnitStack withCombatDomain(DomainType domain, bool canFight) =>
        gatherWhole(stack => stack.withCombatDomain(domain, canFight));
    public QV_UnitStack leadersInCombatDomain(DomainType domain) => gatherWhole(stack => stack.leadersInCombatDomain(domain));

    public QV_UnitStackList withoutMainMoveDomain(params ReadOnlySpan<DomainType> domain)
    {
        var parts = new QV_UnitStackList();
        foreach (var stack in stacks)
            if (stack.withoutMainMoveDomain(domain) is { isEmpty: false } part) parts.stacks.Add(part);
        return parts;
    }

    public QV_UnitStackList withoutBunker()
    {
        var parts = new QV_UnitStackList();
        foreach (var stack in stacks)
            if (stack.withoutBunker() is { isEmpty: false } part) parts.stacks.Add(part);
        return parts;
    }

    public QV_UnitStackList withStacksAllowedToMove()
    {
        var parts = new QV_UnitStackList();
        foreach (var stack in stacks)
            if (!stack.isEmpty) parts.stacks.Add(stack.withUnitsAllowedToMove());
        return parts;
    }

    public QV_UnitStackList stacksWithMoveDomain(DomainType domain) => keep(stack => stack.hasMoveDomain(domain));
    public QV_UnitStackList stacksWithSide(QV_NationSide? side) => keep(stack => side?.contains(stack.nation) == true);
    public QV_UnitStackList listWithSide(QV_NationSide? side) => stacksWithSide(side);

    /// <summary>The first of the largest stacks, itself and no copy.</summary>
    public QV_UnitStack? biggestStack()
    {
        QV_UnitStack? biggest = null;
        foreach (var stack in stacks)
            if (biggest is null || stack.count > biggest.count) biggest = stack;
        return biggest;
    }

    public QV_UnitStack? biggestStack(DomainType moveDomain) => stacksWithMoveDomain(moveDomain).biggestStack();

    public Dictionary<DomainType, QV_UnitStackList>? groupByMainMoveDomain()
    {
        if (stackCount == 0) return null;
        Dictionary<DomainType, QV_UnitStackList> groups = [];
        foreach (var stack in stacks)
        {
            var domain = stack.mainMoveDomain;
            if (!groups.TryGetValue(domain, out var group)) groups.Add(domain, group = new());
            group.addStack(stack);
        }
        return groups;
    }

    public QV_UnitStackList sortByPowerIndex(BattleRole battleRole, bool ascending) => new(stacks
        .OrderBy(stack => ascending ? stack.powerIndex(battleRole) : -stack.powerIndex(battleRole))
        .Select(stack => new QV_UnitStack(stack)));
}
