namespace Orvane.Rules;

/// <summary>Creates orders that teleport units on the map to other places. Units without a possible destination are collected in
/// `rejected`, and the caller decides what happens to them.</summary>
public sealed class TeleportOrders(ScenarioController sc, QV_Card? card, bool destroyRejectedUnits = true)
{
    static readonly DomainType[] domains = [DomainType.Air, DomainType.Land, DomainType.Sea, DomainType.Space];

    public List<Reinforcement> made { get; } = [];
    public QV_UnitStackList rejected { get; } = new();

    /// <summary>Sends aircraft back to the carrier or structure where they were last.</summary>
    public void toBase(QV_UnitStack units)
    {
        var bases = units.withMainMoveDomain(DomainType.Air).GroupBy(unit => unit.lastHost).ToList();
        foreach (var homeless in bases.Where(group => group.Key is not (QV_Unit or QV_Structure)))
            giveUp(new(homeless));
        foreach (var side in sc.nationSides)
        foreach (var group in bases)
            if (group.Key is QV_Unit carrier)
                sendTo(carrier, new QV_UnitStack(group).withSide(side), side);
        foreach (var side in sc.nationSides)
        foreach (var group in bases)
            if (group.Key is QV_Structure home)
                sendTo(new QV_StructureList(home), new QV_UnitStack(group).withSide(side), side);
    }

    /// <summary>Sends land units to the capital of their nation if their side holds it, ships to its main port,
    /// and aircraft to its main airport.</summary>
    public void toCapital(QV_UnitStack units)
    {
        foreach (var nation in units.nations)
            if (sc.nationSides.sideFor(nation) is { } side)
                foreach (var group in byDomain(units.withNation(nation)))
                    toCapital(group, nation, side);
    }

    void toCapital(QV_UnitStack group, QV_Nation nation, QV_NationSide side)
    {
        switch (group.mainMoveDomain)
        {
            case DomainType.None:
                giveUp(group);
                break;
            // Whether the capital accepts the units matters only for land units, because ships and aircraft go to a port or an airport.
            case DomainType.Land
                when nation.capital is { } capital
                    && capital.nationSide == side
                    && capital.accept(group, side, false) == RegionState.MoveSelectedPass:
                sendTo(new QV_RegionList(capital), group, side);
                break;
            case DomainType.Land:
                giveUp(group);
                break;
            case DomainType.Sea:
                sendTo(new QV_StructureList(nation.mainPort), group, side);
                break;
            case DomainType.Air or DomainType.Space:
                sendTo(new QV_StructureList(nation.mainAirport), group, side);
                break;
        }
    }

    public void toRegions(QV_UnitStack units, QV_RegionList destinations)
    {
        foreach (var side in sc.nationSides)
            sendTo(new QV_RegionList(destinations), units.withSide(side), side);
    }

    public void toStructures(QV_UnitStack units, QV_StructureList destinations)
    {
        foreach (var side in sc.nationSides)
            sendTo(destinations.clone(), units.withSide(side), side);
    }

    /// <summary>Sends the units of each side to the area that `destinations` names for the side, but only to regions that the side holds.
    /// If no area is named, the units go to the capital of the side's main nation.</summary>
    public void toAreas(QV_UnitStack unitsOfAll, List<SideDestinationArea>? destinations)
    {
        foreach (var side in sc.nationSides)
        {
            if (unitsOfAll.withSide(side) is not { isEmpty: false } units)
                continue;
            giveUp(units.bunkers());
            units.removeUnit(units.bunkers());
            if (units.isEmpty)
                continue;

            var regions = regionsNamedFor(side, destinations, units);
            regions.RemoveAll(region => region.nationSide != side);
            if (regions.Count > 0)
                sendTo(new QV_RegionList(regions), units, side);
            else
                giveUp(units);
        }
    }

    List<QV_Region> regionsNamedFor(QV_NationSide side, List<SideDestinationArea>? destinations, QV_UnitStack units)
    {
        string? area = destinations?.Find(one => one.side == side)?.area;
        if (!string.IsNullOrEmpty(area))
            return [.. sc.regions.regionsForArea(area) ?? new QV_RegionList()];
        return side.mainNation?.capital is { } capital && capital.accept(units, side, true) == RegionState.MoveSelectedPass
            ? [capital]
            : [];
    }

    int turn => sc.currentTurn;

    static IEnumerable<QV_UnitStack> byDomain(QV_UnitStack units) => units.splitByMoveDomain().Where(group => !group.isEmpty);

    public void giveUp(QV_UnitStack? units)
    {
        if (units is { isEmpty: false })
            rejected.addStack(units);
    }

    void sendTo(QV_Unit host, QV_UnitStack? units, QV_NationSide side)
    {
        if (units is not { isEmpty: false } || !side.contains(host.nation))
            return;
        var fitting = new QV_UnitStack(host).transportableUnits(units);
        if (!fitting.isEmpty)
            made.Add(new(side, fitting, host, turn, card, true, destroyRejectedUnits));
        giveUp(units.without(fitting));
    }

    void sendTo(QV_StructureList structures, QV_UnitStack? units, QV_NationSide side)
    {
        if (units is not { isEmpty: false } || structures.count == 0)
            return;
        foreach (var group in byDomain(units))
        {
            var willing = new QV_StructureList(structures.Where(structure => structure.acceptPhysical(group)));
            if (willing.count > 0 || group.mainMoveDomain == DomainType.Space)
                made.Add(new(side, group, willing, turn, card, true, destroyRejectedUnits));
            else
                sendHome(group, side);
        }
    }

    void sendTo(QV_RegionList regions, QV_UnitStack? units, QV_NationSide side)
    {
        if (units is not { isEmpty: false } || regions.count == 0)
            return;
        foreach (var group in byDomain(units))
        {
            var willing = new QV_RegionList(regions.Where(region => accepts(region, group, side)));
            if (willing.count > 0 || group.mainMoveDomain == DomainType.Space)
                made.Add(new(side, group, willing, turn, card, true, destroyRejectedUnits));
            else
                sendHome(group, side);
        }
    }

    static bool accepts(QV_Region region, QV_UnitStack group, QV_NationSide side) =>
        region.accept(group, side, true) == RegionState.MoveSelectedPass
        && (group.mainMoveDomain != DomainType.Air || (region.airport is { } airport && side.contains(airport.structure!.nation)));

    void sendHome(QV_UnitStack group, QV_NationSide side)
    {
        if (Array.IndexOf(domains, group.mainMoveDomain) < 0)
            return;
        foreach (var nation in group.nations)
        {
            var units = group.withNation(nation)!;
            if (
                group.mainMoveDomain == DomainType.Land
                && nation.capital is { } capital
                && capital.nationSide == side
                && capital.accept(units, side, true) == RegionState.MoveSelectedPass
            )
                made.Add(new(side, units, new QV_RegionList(capital), turn, card, true, destroyRejectedUnits));
            else if (
                homePort(nation, group.mainMoveDomain) is { } port
                && side.contains(port.nation)
                && sc.regions.withStructure(port)?.accept(units, side, true) == RegionState.MoveSelectedPass
            )
                made.Add(new(side, units, new QV_StructureList(port), turn, card, true, destroyRejectedUnits));
            else
                giveUp(units);
        }
    }

    static QV_Structure? homePort(QV_Nation nation, DomainType domain) =>
        domain switch
        {
            DomainType.Sea => nation.mainPort,
            DomainType.Air => nation.mainAirport,
            _ => null,
        };
}
