namespace Orvane.Rules;

/// <summary>How units of the stack carry other units, and which transporter takes which unit.</summary>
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

    /// <summary>The transporters that the units were aboard last, without duplicates.</summary>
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

    /// <summary>Whether there is a carrier for each single unit, and enough room for all of them in total. Some units may still not fit, if
    /// the free room is spread over several ships.</summary>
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

    /// <summary>Returns the units that would find room. Changes nothing.</summary>
    public QV_UnitStack transportableUnits(QV_UnitStack? unitsToLoad)
    {
        var placed = new QV_UnitStack();
        foreach (var berth in berths(unitsToLoad))
            placed.units.Add(berth.unit);
        return placed;
    }

    /// <summary>Takes aboard the units that find room, and returns them.</summary>
    public QV_UnitStack transportUnits(QV_UnitStack? unitsToLoad)
    {
        var loaded = new QV_UnitStack();
        foreach (var berth in berths(unitsToLoad))
            if (berth.carrier.addTransportedUnit(berth.unit))
                loaded.units.Add(berth.unit);
        return loaded;
    }

    sealed record Berth(QV_Unit unit, QV_Unit carrier);

    /// <summary>Decides which unit goes aboard which carrier. Units return to the ship that they came from, unless
    /// more units would fit otherwise.</summary>
    List<Berth> berths(QV_UnitStack? unitsToLoad)
    {
        if (unitsToLoad is null or { isEmpty: true })
            return [];
        var waiting = unitsToLoad.sortBy(static unit => -unit.transportCost);
        var asBefore = berths(waiting, backToTheirShip: true);
        if (asBefore.Count == waiting.count)
            return asBefore;
        var anew = berths(waiting, backToTheirShip: false);
        return anew.Count > asBefore.Count ? anew : asBefore;
    }

    /// <summary>Distributes the units over the carriers. The heaviest units come first, because small remaining gaps are only of use to
    /// lighter ones.</summary>
    List<Berth> berths(QV_UnitStack waiting, bool backToTheirShip)
    {
        List<Berth> taken = [];
        var room = units.ConvertAll(static unit => unit.freeTransportCapacity);
        if (backToTheirShip)
            foreach (var unit in waiting.all)
                if (indexOf(unit.lastTransporter) is >= 0 and var ship)
                    takes(ship, unit);
        foreach (var unit in waiting.all)
            for (int i = 0; i < count && !taken.Exists(berth => berth.unit == unit); i++)
                takes(i, unit);
        return taken;

        void takes(int carrier, QV_Unit unit)
        {
            if (room[carrier] < unit.transportCost || !units[carrier].canTransport(unit))
                return;
            room[carrier] -= unit.transportCost;
            taken.Add(new(unit, units[carrier]));
        }
    }

    /// <summary>Whether all units are aboard a transporter. False for an empty stack. Setting this property changes it for every
    /// unit.</summary>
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
