namespace Orvane.Rules;

// Orders for units already on the map. Who can be sent nowhere is collected; the caller decides what becomes of them.
public partial class Reinforcement
{
    /// <summary>Aircraft go back to the carrier or structure that held them last.</summary>
    public static List<Reinforcement>? createTeleportationsToBase(
        QV_UnitStack? units,
        bool destroyRejectedUnits,
        QV_Card? card,
        ScenarioController? sc,
        ref QV_UnitStackList? unitsToDestroy
    )
    {
        var orders = new TeleportOrders(sc, card, destroyRejectedUnits, unitsToDestroy ??= new());
        var aircraft = units?.withMainMoveDomain(DomainType.Air);
        if (sc == null || aircraft == null || aircraft.isEmpty)
            return null;

        var bases = aircraft.GroupBy(unit => unit.lastHost).ToList();
        foreach (var homeless in bases.Where(group => group.Key is not (QV_Unit or QV_Structure)))
            orders.giveUp(new(homeless));
        foreach (var side in sc.nationSides)
        foreach (var group in bases)
            if (group.Key is QV_Unit carrier)
                orders.sendTo(carrier, new QV_UnitStack(group).withSide(side), side);
        foreach (var side in sc.nationSides)
        foreach (var group in bases)
            if (group.Key is QV_Structure home)
                orders.sendTo(new QV_StructureList(home), new QV_UnitStack(group).withSide(side), side);
        return orders.made;
    }

    /// <summary>Each nation's units go to its capital, main port or main airport.</summary>
    public static List<Reinforcement> createTeleportationsToCapital(
        QV_UnitStack? unitsToTP,
        bool destMustBeControlled,
        bool destroyRejectedUnits,
        QV_Card? card,
        ScenarioController? sc,
        ref QV_UnitStackList? unitsToDestroy
    )
    {
        var orders = new TeleportOrders(sc, card, destroyRejectedUnits, unitsToDestroy ??= new());
        foreach (var nation in unitsToTP?.nations ?? [])
        {
            if (sc?.nationSides.sideFor(nation) is not { } side)
                continue;
            foreach (var group in TeleportOrders.byDomain(unitsToTP!.withNation(nation)))
                switch (group.mainMoveDomain)
                {
                    case DomainType.None:
                        orders.giveUp(group);
                        break;
                    // The land group alone: ships and aircraft have their own way home.
                    case DomainType.Land
                        when nation.capital is { } capital
                            && (!destMustBeControlled || capital.nationSide == side)
                            && capital.accept(group, side, false) == RegionState.MoveSelectedPass:
                        orders.sendTo(new QV_RegionList(capital), group, side);
                        break;
                    case DomainType.Land:
                        orders.giveUp(group);
                        break;
                    case DomainType.Sea:
                        orders.sendTo(new QV_StructureList(nation.mainPort), group, side);
                        break;
                    case DomainType.Air or DomainType.Space:
                        orders.sendTo(new QV_StructureList(nation.mainAirport), group, side);
                        break;
                }
        }
        return orders.made;
    }

    public static List<Reinforcement>? createTeleportations(
        QV_UnitStack? unitsToTP,
        QV_RegionList? destinations,
        bool destMustBeControlled,
        bool destroyRejectedUnits,
        QV_Card? card,
        ScenarioController? sc,
        ref QV_UnitStackList? unitsToDestroy
    )
    {
        var orders = new TeleportOrders(sc, card, destroyRejectedUnits, unitsToDestroy ??= new());
        if (sc == null || destinations == null)
            return null;
        foreach (var side in sc.nationSides)
            orders.sendTo(
                new QV_RegionList(destinations.Where(region => !destMustBeControlled || region.nationSide == side)),
                unitsToTP?.withSide(side),
                side
            );
        return orders.made;
    }

    public static List<Reinforcement>? createTeleportations(
        QV_UnitStack? unitsToTP,
        QV_StructureList? destinations,
        bool destroyRejectedUnits,
        QV_Card? card,
        ScenarioController? sc,
        ref QV_UnitStackList? unitsToDestroy
    )
    {
        var orders = new TeleportOrders(sc, card, destroyRejectedUnits, unitsToDestroy ??= new());
        if (sc == null || destinations == null)
            return null;
        foreach (var side in sc.nationSides)
            orders.sendTo(destinations.clone(), unitsToTP?.withSide(side), side);
        return orders.made;
    }

    /// <summary>Each side's units go to the area named for it, else to the capital of its main nation.</summary>
    public static List<Reinforcement> createTeleportations(
        QV_UnitStack? unitsToTP,
        List<SideDestinationArea>? destinations,
        bool destMustBeControlled,
        bool destroyRejectedUnits,
        QV_Card? card,
        ScenarioController? sc,
        ref QV_UnitStackList? unitsToDestroy
    )
    {
        var orders = new TeleportOrders(sc, card, destroyRejectedUnits, unitsToDestroy ??= new());
        foreach (var side in sc?.nationSides.ToList() ?? [])
        {
            if (unitsToTP?.withSide(side) is not { isEmpty: false } units)
                continue;
            orders.giveUp(units.bunkers());
            units.removeUnit(units.bunkers());
            if (units.isEmpty)
                continue;

            var regions = regionsNamedFor(side, destinations, sc!, units);
            if (destMustBeControlled)
                regions.RemoveAll(region => region.nationSide != side);
            if (regions.Count > 0)
                orders.sendTo(new QV_RegionList(regions), units, side);
            else
                orders.giveUp(units);
        }
        return orders.made;
    }

    static List<QV_Region> regionsNamedFor(
        QV_NationSide side,
        List<SideDestinationArea>? destinations,
        ScenarioController sc,
        QV_UnitStack units
    )
    {
        string? area = destinations?.Find(one => one.side == side)?.area;
        if (!string.IsNullOrEmpty(area))
            return [.. sc.regions.regionsForArea(area) ?? new QV_RegionList()];
        return side.mainNation?.capital is { } capital && capital.accept(units, side, true) == RegionState.MoveSelectedPass
            ? [capital]
            : [];
    }
}
