namespace Orvane.Rules;

public sealed partial class StackSelection
{
    /// <summary>Returns the selected stack lists. They are the map's own lists, not copies, with one exception: if the selection is
    /// restricted to certain domains, and a list contains units of several domains, a new list with the wanted units is returned. This
    /// method must not change the map, because the computer's planner calls it on another thread.</summary>
    /// <param name="side">If set, only stacks of this side are returned.</param>
    /// <param name="zone">If set, only stacks in this zone are returned.</param>
    public List<QV_UnitStackList>? stacks(QV_RegionController? rc, QV_NationSide? side, MapZone? zone)
    {
        if (rc == null)
            return null;
        var inZone = zone?.regions(DomainType.All);
        List<QV_UnitStackList> selected = [];
        foreach (var region in rc.toList)
        {
            if (!region.enabled || inZone?.contains(region) == false)
                continue;
            foreach (var stack in region.stacks(true))
                if (inDomains(stack) is { } candidate && passes(candidate, side))
                    selected.Add(candidate);
        }
        return selected;
    }

    QV_UnitStackList? inDomains(QV_UnitStackList stack)
    {
        if (restrictedToDomains is not { Count: > 0 })
            return stack;
        var domain = stack.mainMoveDomain;
        if (domain != DomainType.None)
            return restrictedToDomains.Contains(domain) ? stack : null;

        var wanted = new QV_UnitStackList();
        foreach (var one in restrictedToDomains)
            wanted.addStack(stack.withMainMoveDomain(one));
        return wanted.unitCount() > 0 ? wanted : null;
    }

    bool passes(QV_UnitStackList stack, QV_NationSide? side) =>
        (side == null || side.contains(stack.nation))
        && stack.unitCount() is var size
        && minSize <= size
        && size <= maxSize
        && (!suppliedStacks || stack.isSupplied())
        && (!hiddenStacks || stack.isHidden())
        && (stacksSide == null || stacksSide.contains(stack.nation))
        && hasWantedNations(stack)
        && hasWantedLeader(stack)
        && containsWantedUnits(stack); // the list of units can be long, so the stack is compared with it last

    bool containsWantedUnits(QV_UnitStackList stack)
    {
        if (unitsToContain is not { Count: > 0 })
            return true;
        int contained = unitsToContain.Count(unit => stack.contains(unit, false));
        return new OptionsCount(unitsToContainOption, minUnitsContained, maxUnitsContained).accepts(contained, unitsToContain.Count);
    }

    bool hasWantedNations(QV_UnitStackList stack)
    {
        if (stacksNations is not { Count: > 0 })
            return true;
        var present = stack.nations;
        return nationsOperator switch
        {
            BinaryOperator.OR => present.Exists(stacksNations.Contains),
            BinaryOperator.AND => sameNations(stacksNations, present),
            _ => present.Count == 1 && stacksNations.Contains(present[0]),
        };
    }

    public bool sameNations(List<QV_Nation>? l1, List<QV_Nation>? l2) =>
        l1 != null && l2 != null && l1.Count == l2.Count && l1.TrueForAll(l2.Contains);

    bool hasWantedLeader(QV_UnitStackList stack) =>
        !leaderNationCondition
        || stacksLeaderNations == null
        || (
            stack.toStack().leader(false, false, true, DomainType.All, false)?.nation is { } nation && stacksLeaderNations.Contains(nation)
        );

    public int count(QV_RegionController? rc, QV_NationSide? side) => stacks(rc, side, null)?.Count ?? 0;

    /// <summary>Returns the units that are in one of the selected stack lists.</summary>
    public List<QV_Unit>? removeUnitsOutside(List<QV_Unit>? units, QV_RegionController? rc, QV_NationSide? side) =>
        units == null || stacks(rc, side, null) is not { } selected
            ? null
            : Places.inside(units, selected, (stack, unit) => stack.contains(unit, false));

    /// <summary>Returns those of the given stack lists whose first unit is in one of the stack lists that this selection allows.</summary>
    public List<QV_UnitStackList>? removeStacksOutside(List<QV_UnitStackList>? stacks, QV_RegionController? rc, QV_NationSide? side) =>
        stacks == null || this.stacks(rc, side, null) is not { } selected
            ? null
            : Places.inside(stacks, selected, (stack, one) => stack.contains(one.firstUnit, false));
}
