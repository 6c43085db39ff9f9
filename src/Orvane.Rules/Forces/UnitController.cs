namespace Orvane.Rules;

/// <summary>All units of the war, in the order of the file. All other objects only refer to them.</summary>
public partial class UnitController() : ModelRegistry<QV_Unit>("units")
{
    public IReadOnlyList<QV_Unit> units => all;

    public void add(QV_Unit unit) => register(unit);

    // A save contains only the state of a unit, not its name. Leave out units that the scenario no longer has, because
    // they would be nameless counters on the map.
    protected override QV_Unit? create(Guid id, Dictionary<string, object?> entry) =>
        isLaidOver && !entry.ContainsKey("name") ? null : new(id);

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var unit in this)
            unit.updateIdModels(sc);
    }

    QV_UnitStack select<T>(T value, Func<QV_Unit, T, bool> test)
        where T : allows ref struct
    {
        var selection = new QV_UnitStack();
        foreach (var unit in this)
            if (test(unit, value))
                selection.addInOrder(unit);
        return selection;
    }

    public QV_UnitStack toStack() => select(true, static (_, _) => true);

    public QV_UnitStack withDomain(DomainType domain) => select(domain, static (unit, domain) => unit.hasMoveDomain(domain));

    public QV_UnitStack withStatus(UnitStatusType status) => select(status, static (unit, status) => unit.poolStatus == status);

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(side))]
    public QV_UnitStack? withSide(QV_NationSide? side) =>
        side == null ? null : select(side, static (unit, side) => side.contains(unit.nation));

    /// <summary>Returns the registered units with the same ids as those given, in a new stack. Unknown units are left out.</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(units))]
    public QV_UnitStack? newStack(IEnumerable<QV_Unit>? units)
    {
        if (units == null)
            return null;
        var stack = new QV_UnitStack();
        foreach (var unit in units)
            stack.addUnit(this[unit.id]);
        return stack;
    }

    /// <summary>The transporter that carries the unit now. Null if there is none.</summary>
    public QV_Unit? getTransporter(QV_Unit? unit)
    {
        if (unit is not { insideTransport: true })
            return null;
        if (unit.lastTransporter is { } last && last.transportedUnits?.contains(unit) == true)
            return last;
        foreach (var carrier in this)
            if (carrier.transportedUnits?.contains(unit) == true)
                return carrier;
        return null;
    }

    public void resetMove()
    {
        foreach (var unit in this)
            unit.resetMove();
    }

    public void resetPanics()
    {
        foreach (var unit in this)
            unit.setOnPanic(false);
    }

    public void resetBombing()
    {
        foreach (var unit in this)
            unit.setBombing(false);
    }

    public void resetVirtualLoads()
    {
        foreach (var unit in this)
            unit.clearVirtualLoad();
    }

    public void setSupplied(QV_UnitStackList? stackList, bool state, int turnNumber, int starvationDelay, QV_Region? region)
    {
        // Use a copy, because units that starve are removed from their structure, and so from the list itself.
        foreach (var unit in stackList?.toUnit() ?? [])
            setSupplied(unit, state, turnNumber, starvationDelay, region);
    }

    public void setSupplied(QV_UnitStack? stack, bool state, int turnNumber, int starvationDelay, QV_Region? region)
    {
        foreach (var unit in stack?.toUnit() ?? [])
            setSupplied(unit, state, turnNumber, starvationDelay, region);
    }

    public void setSupplied(QV_Unit? unit, bool state, int turnNumber, int starvationDelay, QV_Region? region)
    {
        if (unit == null)
            return;
        unit.setSupplied(state, turnNumber, starvationDelay, out bool unitDies);
        if (unitDies)
            killUnit(unit, UnitDamageCause.LackOfSupply, region?.id ?? Guid.Empty);
    }
}
