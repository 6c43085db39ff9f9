namespace Orvane.Rules;

/// <summary>Puts the arriving units of one reinforcement on the map. All choices must have been made before.</summary>
public sealed partial class ReinforcementPlacement(ScenarioController sc, Reinforcement reinforcement)
{
    readonly QV_NationSide side = sc.players.current!.nationSide!;

    sealed record Former(QV_Unit unit, int steps, bool hidden);

    public List<ReinforcementResult> place()
    {
        var arriving = reinforcement.actualUnits.withSide(side);
        if (reinforcement.destType != ReinforcementDestination.InForcePool)
            arriving = arriving.withoutStatus(UnitStatusType.On_Map);
        if (arriving.isEmpty)
            return [];

        var before = arriving.Select(unit => new Former(unit, unit.stepsCurrent, new QV_UnitStack(unit).isHidden())).ToList();
        arriving.setHidden(true);
        if (reinforcement.initiallyAltered)
            arriving.setAltered();

        var results = placeWithTarget(arriving);
        if (results.Count == 0 && !reinforcement.onlyWithTarget)
            results = placeAtDestination(arriving);

        // Units that were refused still wait for their arrival. So they get back their old strength points, and are hidden again if they
        // were before.
        var accepted = results.Where(result => result.acceptedUnits != null).SelectMany(result => result.acceptedUnits!).ToHashSet();
        sc.phases.the<ZUN_PhasePurchase>().withdraw(sc, new(accepted));
        // Units aboard a ship arrive with it.
        foreach (var unit in accepted)
            unit.transportedUnits?.setPoolStatus(unit.poolStatus);
        foreach (var (unit, steps, hidden) in before.Where(one => !accepted.Contains(one.unit)))
        {
            unit.setSteps(steps);
            new QV_UnitStack(unit).setHidden(hidden);
        }
        return results;
    }

    List<ReinforcementResult> placeWithTarget(QV_UnitStack arriving)
    {
        if (
            (reinforcement.targetLeader ?? reinforcement.targetUnit) is not { } target
            || !target.hasStatus(UnitStatusType.On_Map)
            || sc.regions.regionWith(target, true, true) is not { } region
        )
            return [];

        var structure = sc.structures.withUnit(target);
        var transporter = structure == null ? sc.units.getTransporter(target) : null;
        var results =
            structure != null ? addStackToStructure(arriving, structure)
            : transporter != null ? addStackToTransporter(arriving, transporter)
            : addStackToRegion(arriving, region, false);

        if (reinforcement.replaceTarget && results.Find(result => result.isSuccess).acceptedUnits is { } successors)
            replace(target, successors);
        return results;
    }

    void replace(QV_Unit old, QV_UnitStack successors)
    {
        // Units aboard the old ship go aboard the new one, because at sea they would die with the old ship.
        var load = new QV_UnitStack(old.transportedUnits);
        foreach (var successor in successors)
            load = sc.place(load, successor);
        sc.units.killUnit(old, UnitDamageCause.ReplacedByOther, successors[0]!.id);
        sc.removeDeadUnits();
    }

    List<ReinforcementResult> placeAtDestination(QV_UnitStack arriving)
    {
        switch (reinforcement.destType)
        {
            case ReinforcementDestination.OnBiggestStack:
                return biggestStack(arriving) is { } biggest ? addStackToExistingStack(arriving, biggest) : [];
            case ReinforcementDestination.OnFriendlyStack:
                return reinforcement.getDestinationStack() is { } friends ? addStackToExistingStack(arriving, friends) : [];
            case ReinforcementDestination.OnSpecifiedRegion or ReinforcementDestination.OnUserChoosenRegion:
                return reinforcement.getDestinationRegion() is { } region
                    ? addStackToRegion(arriving, region, reinforcement.arrivesInRegionStructure)
                    : [];
            case ReinforcementDestination.OnSpecifiedStructure:
                return reinforcement.getDestinationStructure() is { } structure ? addStackToStructure(arriving, structure) : [];
            case ReinforcementDestination.InForcePool:
                return reinforcement.destNation is { } nation ? [addToForcePool(arriving, nation)] : [];
            default:
                return [];
        }
    }

    // Finds the side's biggest stack. Of several with the same size, this is the first in the order of regions and slots.
    QV_UnitStackList? biggestStack(QV_UnitStack arriving) =>
        reinforcement
            .getSuitableDestinationStacks(sc.regions)
            .Where(stack => stack.mainMoveDomain == arriving.mainMoveDomain)
            .MaxBy(stack => stack.unitCount());

    static ReinforcementResult addToForcePool(QV_UnitStack arriving, QV_Nation nation)
    {
        arriving.setPoolStatus(UnitStatusType.In_Force_Pool);
        foreach (var unit in arriving)
        {
            unit.canBeBought = true;
            unit.nation = nation;
        }
        return new(arriving, $"Reinforcements_InForcePool\n{nation.name}");
    }
}
