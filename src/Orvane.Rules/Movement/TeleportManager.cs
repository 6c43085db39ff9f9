namespace Orvane.Rules;

/// <summary>Moves units that are already on the map straight to a destination.</summary>
public class TeleportManager(ScenarioController sc)
{
    readonly ScenarioController sc = sc;

    // The regions that units have left or entered.
    readonly HashSet<QV_Region> touched = [];

    /// <summary>Carries out one order. If the order leaves a choice, answerRequests asks for the units and the destination. Call
    /// lookAgain after the last order.</summary>
    public async Task run(Reinforcement order)
    {
        if (!order.canBeApplied(sc, false, 0))
            return;
        if (order.getUnitRequest() is { } units)
            await new CardPlay(sc).answerRequests([units]);
        if (order.getDestinationRequest(sc.regions) is { } destination)
            await new CardPlay(sc).answerRequests([destination]);

        teleport(order);
        await sc.table.show();
    }

    /// <summary>Updates battles, owners and sieges in the regions that units have left or entered. Call this only after all units have
    /// left, because units that are still in their old region would take it back.</summary>
    public void lookAgain()
    {
        foreach (var region in touched)
        {
            sc.pay(sc.updateBattleStatus(region), region);
            region.removeModificators(ModificatorEffectType.ReconTestDone, force: false);
            ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, sc));
        }
        touched.Clear();
    }

    void teleport(Reinforcement order)
    {
        var going = groups(getTeleportedUnits(order), order).ToList();
        if (going.Count > 0 && goalOf(order) is { } goal)
            sc.table.tell(new UnitsCarriedAway(new(going.SelectMany(group => group)), goal));
        foreach (var group in going)
        {
            var here = sc.regions.regionWith(group[0], true, true)!;
            if (!send(group, here, order))
                continue;
            touched.Add(here);
            if (sc.regions.regionWith(group[0], true, true) is { } there)
                touched.Add(there);
        }
    }

    QV_Region? goalOf(Reinforcement order) =>
        order.destType switch
        {
            ReinforcementDestination.OnFriendlyStack => sc.regions.regionWith(order.getDestinationStack()?.firstUnit, true, true),
            ReinforcementDestination.IntoSpecifiedUnit => sc.regions.regionWith(order.targetUnit, true, true),
            ReinforcementDestination.OnSpecifiedStructure => sc.regions.withStructure(order.getDestinationStructure()),
            _ => order.getDestinationRegion(),
        };

    static QV_UnitStack getTeleportedUnits(Reinforcement order) =>
        order.unitRequest is { hasEnoughItems: true } chosen ? new(chosen.selection) : new(order.actualUnits);

    /// <summary>Groups the units by place and domain. Units already at the destination are left out, and so are units aboard a ship, unless
    /// the ship now belongs to an enemy.</summary>
    IEnumerable<QV_UnitStack> groups(QV_UnitStack units, Reinforcement order)
    {
        return units
            .Where(unit => !alreadyInDestination(unit, order) && sc.regions.regionWith(unit, true, isAboardEnemy(unit)) != null)
            .GroupBy(unit => (sc.regions.regionWith(unit, true, true), unit.insideStructure, unit.insideTransport, unit.mainMoveDomain))
            .Select(group => new QV_UnitStack(group))
            .ToList();
    }

    bool isAboardEnemy(QV_Unit unit) => unit.insideTransport && !sc.nationSides.sameSide(unit.nation, unit.lastTransporter?.nation);

    bool send(QV_UnitStack group, QV_Region here, Reinforcement order)
    {
        var mover = new MovementManager(sc) { forceMove = true };
        switch (order.destType)
        {
            case ReinforcementDestination.OnFriendlyStack:
                return joinHost(order.getDestinationStack()?.firstUnit);
            case ReinforcementDestination.IntoSpecifiedUnit:
                return joinHost(order.targetUnit);
            case ReinforcementDestination.OnSpecifiedStructure:
                return enter(order.getDestinationStructure());
            case ReinforcementDestination.OnSpecifiedRegion or ReinforcementDestination.OnUserChoosenRegion:
                return order.getDestinationRegion() is { } region && mover.move(group, way(region));
            default:
                return false;
        }

        QV_RegionList way(QV_Region there) => there == here ? [here] : [here, there];

        bool enter(QV_Structure? structure) =>
            sc.regions.withStructure(structure) is { } region && mover.move(group, way(region), structure);

        // If the unit that the group joins is inside a structure, the group enters that structure.
        bool joinHost(QV_Unit? friend) =>
            friend is { insideStructure: true, lastStructure: { } structure }
                ? enter(structure)
                : sc.regions.regionWith(friend, true, true) is { } region && mover.move(group, way(region), new QV_UnitStack(friend));
    }

    static bool alreadyInDestination(QV_Unit unit, Reinforcement order) =>
        order.destType switch
        {
            ReinforcementDestination.OnFriendlyStack => order.getDestinationStack()?.contains(unit, false) == true,
            ReinforcementDestination.OnSpecifiedRegion or ReinforcementDestination.OnUserChoosenRegion => order
                .getDestinationRegion()
                ?.contains(unit, true, false) == true,
            ReinforcementDestination.OnSpecifiedStructure => order.getDestinationStructure()?.contains(unit) == true,
            ReinforcementDestination.IntoSpecifiedUnit => order.targetUnit?.transportedUnits?.contains(unit) == true,
            _ => false,
        };
}
