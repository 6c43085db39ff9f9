namespace Orvane.Rules;

// A host is the structure or transporter that units are inside. The methods below find a new host for units that their last host no longer
// accepts.
public partial class MovementManager
{
    /// <summary>Whether the host that all these units left last still accepts them.</summary>
    public bool hostAcceptsStack(QV_UnitStack? stack) =>
        stack?.lastHost switch
        {
            QV_Structure structure => sc.nationSides.sideFor(stack) is { } side && structure.accepts(stack, side),
            QV_Unit carrier => isReady(carrier) && sc.nationSides.sameSide(carrier.nation, stack) && carrier.canTransport(stack),
            _ => false,
        };

    static bool isReady(QV_Unit carrier) => !carrier.isDead && !carrier.insideHost && carrier.hasStatus(UnitStatusType.On_Map);

    /// <summary>Finds a new host for each unit. Units without one are missing from the result.</summary>
    Dictionary<QV_CoreModel, QV_UnitStack> findNewHosts(QV_UnitStack stack, QV_Region from)
    {
        Dictionary<QV_CoreModel, QV_UnitStack> hosts = [];
        foreach (var unit in stack)
        {
            if (findNewHost(unit, from) is not { } host)
                continue;
            if (!hosts.TryAdd(host, new(unit)))
                hosts[host].addUnit(unit);
            (host as QV_Unit)?.addVirtualLoad(unit.transportCost);
        }
        // The room was reserved so that no two of these units plan to use the same space. It is released now, because the units move in
        // next.
        foreach (var (host, guests) in hosts)
            (host as QV_Unit)?.addVirtualLoad(-guests.transportCost);
        return hosts;
    }

    QV_CoreModel? findNewHost(QV_Unit unit, QV_Region from)
    {
        bool isCarried = unit is { mainMoveDomain: DomainType.Air, lastTransporter: not null };
        if (isCarried && unit.lastTransporter is { } last && isReady(last) && last.canTransport(unit))
            return last;
        return (isCarried ? findNewUnitHost(unit, from) : null)
            ?? findNewStructureHost(unit, from)
            ?? (!isCarried && unit.mainMoveDomain == DomainType.Air ? findNewUnitHost(unit, from) : null)
            ?? baseBelow(unit, from);
    }

    // The path finder returns no path to the region where the unit already is, so the structure there is checked separately.
    QV_Structure? baseBelow(QV_Unit unit, QV_Region from) =>
        from.structure is { } structure && structure.acceptPhysical(unit) && sc.nationSides.sameSide(structure.nation, unit.nation)
            ? structure
            : null;

    QV_CoreModel? findNewUnitHost(QV_Unit unit, QV_Region from)
    {
        var side = sc.nationSides.sideFor(unit.nation);
        var paths = reachableTarget(new(unit), from, RegionAnchorType.UnitsStack).withTransportOnObjective(unit, side, false);
        return oneOfNearest(paths)?.unitsAllied(side, false).getTransporter(unit);
    }

    QV_CoreModel? findNewStructureHost(QV_Unit unit, QV_Region from)
    {
        var paths = reachableTarget(new(unit), from, RegionAnchorType.Structure);
        var suitable = unit.mainMoveDomain switch
        {
            DomainType.Air => paths.withAirportOnObjective(false),
            DomainType.Sea => paths.withPortOnObjective(false),
            _ => paths.withStructureOnObjective(false),
        };
        var open = suitable.withOpenStructureOnObjective(sc.nationSides.sideFor(unit.nation));
        return oneOfNearest(open.count > 0 ? open : suitable)?.structure;
    }

    static QV_Region? oneOfNearest(QV_StackPathList? paths) =>
        paths?.withLowestMoveCost() is { count: > 0 } nearest ? nearest[SystemUtil.randomRange(0, nearest.count - 1)]!.objective : null;

    /// <summary>The paths to all regions where the side has structures or transporters of this kind.</summary>
    public QV_StackPathList reachableTarget(QV_UnitStack? stackMoving, RegionAnchorType anchorType) =>
        reachableTarget(stackMoving, sc.regions.regionWith(stackMoving?[0], true, true), anchorType);

    QV_StackPathList reachableTarget(QV_UnitStack? stackMoving, QV_Region? from, RegionAnchorType anchorType)
    {
        var paths = new QV_StackPathList();
        if (from == null || sc.nationSides.sideFor(stackMoving) is not { } side)
            return paths;
        var finder = new ZUN_PathFinding(from, stackMoving);
        bool flies = stackMoving!.mainMoveDomain == DomainType.Air;
        foreach (var region in sc.regions.regions.Reverse())
        {
            if (!flies && region.domain == DomainType.Land && !side.contains(region.nation))
                continue;
            bool hasHosts = anchorType switch
            {
                RegionAnchorType.Structure => side.contains(region.structure?.nation),
                RegionAnchorType.UnitsStack => region.hasAlliedUnit(side, false, false),
                _ => false,
            };
            if (!hasHosts)
                continue;
            finder.objective = region;
            paths.add(finder.getOnePath());
        }
        return paths;
    }
}
