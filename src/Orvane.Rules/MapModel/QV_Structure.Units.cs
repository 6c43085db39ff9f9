namespace Orvane.Rules;

public partial class QV_Structure
{
    public QV_UnitStackList stacks { get; set; } = new();

    /// <summary>Whether the unit itself is inside. Units aboard other units do not count.</summary>
    public bool contains(QV_Unit? unit) => stacks.contains(unit, false);

    public int unitCount => stacks.unitCount();
    public QV_UnitStack toStack => stacks.toStack();

    public bool acceptPhysical(QV_Unit unit) => !contains(unit) && suits(unit);

    bool suits(QV_Unit unit) =>
        unit.mainMoveDomain switch
        {
            DomainType.Air => isAirport,
            DomainType.Sea => isPort,
            _ => true,
        };

    public bool acceptPhysical(QV_UnitStack? stack) => stack != null && stack.All(acceptPhysical);

    public bool accepts(QV_UnitStack? stack, QV_NationSide side) => acceptPhysical(stack) && side.contains(nation) && !isClosedTo(side);

    /// <summary>The modifier of the card that keeps the side out. Null when there is none.</summary>
    public Modificator? closedBy(QV_NationSide side)
    {
        foreach (var rule in modificators)
            if (rule.effect == ModificatorEffectType.StructureCloseAccess && rule.refIds?.Contains(side.id) == true)
                return rule;
        return null;
    }

    bool isClosedTo(QV_NationSide side) => closedBy(side) != null;

    /// <summary>Whether besiegers keep the stack out. They stop units that come from another region by land or air, but not ships, and
    /// not troops that land from the sea.</summary>
    public bool isShutOffFor(QV_UnitStack? stack, QV_Region? regionFrom) =>
        hasSiege(true)
        && regionFrom?.structure != this
        && stack is { isEmpty: false }
        && stack.mainMoveDomain != DomainType.Sea
        && !(stack.mainMoveDomain == DomainType.Land && regionFrom?.domain == DomainType.Sea);

    /// <summary>Adds the units, and returns those that the structure refuses, or null when it accepts all. The caller must
    /// remove them from their old place.</summary>
    public QV_UnitStack? addStack(QV_UnitStack? stack)
    {
        if (stack is null or { isEmpty: true })
            return stack;

        var accepted = new QV_UnitStack();
        var refused = new QV_UnitStack();
        for (int i = stack.count - 1; i >= 0; i--)
            (acceptPhysical(stack[i]!) ? accepted : refused).addUnit(stack[i]);
        takeIn(accepted);
        return refused.isEmpty ? null : refused;
    }

    void takeIn(QV_UnitStack accepted)
    {
        if (accepted.isEmpty)
            return;
        stacks.addStack(accepted);
        foreach (var unit in accepted)
            enter(unit);
    }

    void enter(QV_Unit unit)
    {
        unit.poolStatus = UnitStatusType.On_Map;
        unit.insideStructure = true;
        unit.lastHost = this;
    }

    public void setStack(QV_UnitStack? stack)
    {
        removeUnits();
        addStack(stack);
    }

    public bool addUnit(QV_Unit unit)
    {
        if (!acceptPhysical(unit))
            return false;
        stacks.addUnit(unit);
        enter(unit);
        return true;
    }

    public void removeUnit(QV_Unit? unit)
    {
        if (unit == null)
            return;
        stacks.removeUnit(unit);
        unit.insideStructure = false;
    }

    public void removeStack(QV_UnitStack? stack)
    {
        if (stack == null)
            return;
        stacks.removeStack(stack);
        foreach (var unit in stack)
            unit.insideStructure = false;
    }

    public void removeUnits() => stacks.resetUnits();

    public void removeDeadUnits() => stacks.removeDeadUnits();

    public void fusionAnchorUnitStacks() => stacks.fusion();

    public void killUnits(ScenarioController sc)
    {
        var inside = toStack;
        if (inside.isEmpty)
            return;
        sc.units.loseWithPlace(sc, inside, UnitDamageCause.StructureOwnerChange, null, this);
        removeUnits();
    }
}
