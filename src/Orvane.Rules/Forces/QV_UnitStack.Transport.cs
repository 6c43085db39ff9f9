namespace Orvane.Rules;

/// <summary>Every unit that can carry others offers its room; the stack chooses who carries whom.</summary>
public partial class QV_UnitStack
{
    public int transportCost => sum(static unit => unit.transportCost);

    public int freeTransportCapacity() => sum(static unit => unit.freeTransportCapacity);

    public QV_UnitStack withTransportCapacity() => select(static unit => unit.isTransport);

    public QV_UnitStack withTransportedUnits() => select(static unit => unit.transportedCount > 0);

    public QV_UnitStack transportedUnits()
    {
        var carried = new QV_UnitStack();
        foreach (var carrier in all)
            carried.addUnit(carrier.transportedUnits);
        return carried;
    }

    public int transportedUnitsCount => transportedUnits().count;

    /// <summary>Who last carried the units, each transporter once.</summary>
    public QV_UnitStack transporters()
    {
        var carriers = new QV_UnitStack();
        foreach (var unit in all)
            carriers.addUnit(unit.lastTransporter);
        return carriers;
    }

    public QV_Unit? getTransporter(QV_Unit? unit)
    {
        if (unit != null)
            foreach (var carrier in all)
                if (carrier.canTransport(unit))
                    return carrier;
        return null;
    }

    public TransportCasesType canTransport(QV_Unit? unit)
    {
        if (unit == null)
            return TransportCasesType.NotAuthorized;
        if (!any(static carrier => carrier.isTransport))
            return TransportCasesType.NoTransportCapacity;
        return getTransporter(unit) == null ? TransportCasesType.NotAuthorized : TransportCasesType.Ok;
    }

    /// <summary>Whether each of them finds a place, and their load fits as a whole.</summary>
    public TransportCasesType canTransport(QV_UnitStack? units)
    {
        if (units == null || units.isEmpty)
            return TransportCasesType.NotAuthorized;
        foreach (var unit in units.all)
            if (canTransport(unit) is var answer and not TransportCasesType.Ok)
                return answer;
        return units.transportCost > freeTransportCapacity() ? TransportCasesType.NoTransportCapacity : TransportCasesType.Ok;
    }

    public TransportCasesType canTransportSome(QV_UnitStack? units)
    {
        if (units == null || units.isEmpty)
            return TransportCasesType.NotAuthorized;
        if (!any(static carrier => carrier.isTransport))
            return TransportCasesType.NoTransportCapacity;
        return units.any(this, static (unit, carriers) => carriers.getTransporter(unit) != null)
            ? TransportCasesType.Ok
            : TransportCasesType.NotAuthorized;
    }

    /// <summary>Tries a load, the heaviest units first, and changes nothing.</summary>
    public QV_UnitStack transportableUnits(QV_UnitStack? unitsToLoad)
    {
        var placed = new QV_UnitStack();
        if (unitsToLoad == null || unitsToLoad.isEmpty)
            return placed;

        Span<int> room = count <= 64 ? stackalloc int[count] : new int[count];
        for (int i = 0; i < count; i++)
            room[i] = units[i].freeTransportCapacity;

        foreach (var unit in unitsToLoad.sortBy(static unit => -unit.transportCost).all)
            for (int i = 0; i < count; i++)
            {
                if (room[i] < unit.transportCost || !units[i].canTransport(unit))
                    continue;
                room[i] -= unit.transportCost;
                placed.units.Add(unit);
                break;
            }
        return placed;
    }

    /// <summary>Loads what fits and returns it. Units go back to the ship they came from before the others look for one.</summary>
    public QV_UnitStack transportUnits(QV_UnitStack? unitsToLoad)
    {
        var loaded = new QV_UnitStack();
        if (canTransportSome(unitsToLoad) != TransportCasesType.Ok)
            return loaded;

        foreach (var unit in unitsToLoad!.sortBy(static unit => -unit.transportCost).all)
            if (unit.lastTransporter is { } last && contains(last) && last.addTransportedUnit(unit))
                loaded.units.Add(unit);

        foreach (var unit in unitsToLoad.sortBy(static unit => -unit.transportCost).all)
            if (!loaded.contains(unit) && getTransporter(unit)?.addTransportedUnit(unit) == true)
                loaded.units.Add(unit);
        return loaded;
    }

    /// <summary>True when there are units and all of them are aboard. Writing marks every unit.</summary>
    public bool insideTransport
    {
        get => !isEmpty && every(static unit => unit.insideTransport);
        set
        {
            foreach (var unit in all)
                unit.insideTransport = value;
        }
    }
}
