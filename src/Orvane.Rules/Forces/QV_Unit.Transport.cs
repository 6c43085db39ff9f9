namespace Orvane.Rules;

public partial class QV_Unit
{
    public int transportedCount => transportedUnits?.count ?? 0;
    public int transportedCost => (transportedUnits?.transportCost ?? 0) + virtualLoad;
    public int freeTransportCapacity => transportCapacity - transportedCost;
    public bool isTransport => pTransportableDomains is { Count: > 0 };

    public void addVirtualLoad(int load) => virtualLoad += load;

    public void clearVirtualLoad() => virtualLoad = 0;

    public bool willBeTransportExcessLoad(QV_Unit unit) => transportCapacity < transportedCost + unit.transportCost;

    public bool willBeTransportExcessLoad(QV_UnitStack stack) => transportCapacity < transportedCost + stack.transportCost;

    public List<DomainType>? transportableDomains() => pTransportableDomains;

    public void addTransportableDomain(DomainType type) => pTransportableDomains = with(pTransportableDomains, type);

    public void addTransportableInDomain(DomainType type) => pTransportableInDomains = with(pTransportableInDomains, type);

    static List<DomainType>? with(List<DomainType>? domains, DomainType type)
    {
        if (type != DomainType.None && !holds(domains, type))
            (domains ??= []).Add(type);
        return domains;
    }

    public bool canTransport(IReadOnlyList<DomainType>? domains) => holdsOne(pTransportableDomains, domains);

    public bool canBeTransportedBy(IReadOnlyList<DomainType>? domains) => holdsOne(pTransportableInDomains, domains);

    public bool canBeTransportedBy(QV_Unit transporter) => transportedCount == 0 && canBeTransportedBy(transporter.pMoveDomains);

    public bool isUntransportable(QV_Unit unit) => pUntransportableUnits?.contains(unit) == true;

    /// <summary>Whether this transporter would have room for the unit if nobody else were aboard.</summary>
    public bool canTransportAlone(QV_Unit unit) =>
        isTransport
        && canTransport(unit.pMoveDomains)
        && unit.id != id
        && !isUntransportable(unit)
        && unit.canBeTransportedBy(this)
        && unit.transportCost <= transportCapacity;

    public bool canTransport(QV_Unit? unit) =>
        unit != null && canTransportAlone(unit) && !willBeTransportExcessLoad(unit) && transportedUnits?.contains(unit) != true;

    /// <summary>Whether the unit can carry the whole stack at once.</summary>
    public bool canTransport(QV_UnitStack? stack)
    {
        if (stack == null || willBeTransportExcessLoad(stack))
            return false;
        foreach (var unit in stack)
            if (!canTransport(unit))
                return false;
        return true;
    }

    public bool addTransportedUnit(QV_Unit? unit)
    {
        if (!canTransport(unit))
            return false;
        unit!.removeFromHost();
        takeAboard(unit);
        return true;
    }

    /// <summary>Takes aboard as many units as possible, and returns those that could not come aboard.</summary>
    public QV_UnitStack addTransportedUnit(QV_UnitStack? stack)
    {
        var refused = new QV_UnitStack();
        if (stack != null)
            foreach (var unit in stack)
                if (!addTransportedUnit(unit))
                    refused.addUnit(unit);
        return refused;
    }

    bool carries(QV_Unit unit) => transportedUnits?.Any(load => load == unit || load.carries(unit)) == true;

    void takeAboard(QV_Unit unit)
    {
        board(unit);
        unit.setEntrenched(false); // otherwise the unit would still be entrenched when it lands elsewhere
        (transportedUnits ??= new()).addUnit(unit);
    }

    void board(QV_Unit unit)
    {
        unit.lastHost = this;
        unit.insideTransport = true;
        // If the ship has not arrived yet, the unit must not be in the force pool, where it could be bought.
        unit.poolStatus = hasStatus(UnitStatusType.On_Map) ? UnitStatusType.On_Map : UnitStatusType.Not_Available;
    }

    public void removeTransportedUnit(QV_Unit? unit)
    {
        // Do nothing unless the unit is aboard this ship. It may be aboard another one, and must keep its place there.
        if (unit == null || transportedUnits?.removeUnit(unit) != true)
            return;
        unit.insideTransport = false;
        if (transportedUnits.isEmpty)
            transportedUnits = null;
    }

    public void unloadTransportedUnits()
    {
        while (transportedUnits?.last is { } unit)
            removeTransportedUnit(unit);
    }

    public QV_Unit? lastTransporter
    {
        get => lastHost as QV_Unit;
        set => lastHost = value;
    }
    public QV_Structure? lastStructure
    {
        get => lastHost as QV_Structure;
        set => lastHost = value;
    }

    public bool insideHost => insideStructure || insideTransport;

    public void removeFromHost()
    {
        if (insideStructure)
        {
            insideStructure = false;
            lastStructure?.removeUnit(this);
        }
        if (insideTransport)
        {
            insideTransport = false;
            lastTransporter?.removeTransportedUnit(this);
        }
    }
}
