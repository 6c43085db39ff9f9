namespace Orvane.Rules;

/// <summary>Collects the orders of one teleportation, and the units that nobody takes.</summary>
sealed class TeleportOrders(ScenarioController? sc, QV_Card? card, bool destroyRejectedUnits, QV_UnitStackList rejected)
{
    static readonly DomainType[] domains = [DomainType.Air, DomainType.Land, DomainType.Sea, DomainType.Space];

    public List<Reinforcement> made { get; } = [];

    int turn => sc!.currentTurn;

    public static IEnumerable<QV_UnitStack> byDomain(QV_UnitStack units) => units.splitByMoveDomain().Where(group => !group.isEmpty);

    public void giveUp(QV_UnitStack? units)
    {
        if (units is { isEmpty: false })
            rejected.addStack(units);
    }

    public void sendTo(QV_Unit host, QV_UnitStack? units, QV_NationSide side)
    {
        if (units is not { isEmpty: false } || !side.contains(host.nation))
            return;
        var fitting = new QV_UnitStack(host).transportableUnits(units);
        if (!fitting.isEmpty)
            made.Add(new(side, fitting, host, turn, card, true, destroyRejectedUnits));
        giveUp(units.without(fitting));
    }

    public void sendTo(QV_StructureList structures, QV_UnitStack? units, QV_NationSide side)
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

    public void sendTo(QV_RegionList regions, QV_UnitStack? units, QV_NationSide side)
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
                && capital.accept(units, side, true) == RegionState.MoveSelectedPass
            )
                made.Add(new(side, units, new QV_RegionList(capital), turn, card, true, destroyRejectedUnits));
            else if (
                homePort(nation, group.mainMoveDomain) is { } port
                && side.contains(port.nation)
                && sc!.regions.withStructure(port)?.accept(units, side, true) == RegionState.MoveSelectedPass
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
