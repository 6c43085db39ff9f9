using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Moves units directly to another place, or aircraft back to their base.</summary>
public sealed class TeleportUnitsEffect : CardEffect
{
    public TeleportUnitsEffect() =>
        possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks, CardEffectTargetType.PreviousTarget];

    public bool restrictSourceLocation { get; set; }
    public LocationSelection? sourceLocation { get; set; }
    public LocationSelection? destination { get; set; }
    public bool destroyRejectedUnits { get; set; }
    public bool sendAirUnitsToBase { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        destroyRejectedUnits = getBooleanFromDict(record, "destroyRejected", false);
        sendAirUnitsToBase = getBooleanFromDict(record, "sendAirUnitsToBase", false);
        restrictSourceLocation = getBooleanFromDict(record, "restrSourceLoc", false);
        if (restrictSourceLocation)
            sourceLocation = LocationSelection.from(record, "sourceLocation");
        destination = LocationSelection.from(record, "destination");
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        sourceLocation?.updateIdModels(sc);
        destination?.updateIdModels(sc);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        bool takesOver = targetType == CardEffectTargetType.PreviousTarget;
        if (!takesOver && (!hasChoice || (restrictSourceLocation && !(sourceLocation?.count(sc.regions, card?.side) > 0))))
            return false;
        if (sc.players.current is { isComputer: true } && sc.phases.currentIsMovePhase)
            return false;

        int places = destination?.count(sc.regions, card?.side) ?? 0;
        possibleTargets = targetType switch
        {
            CardEffectTargetType.Units => candidates(unitSelection?.units().withStatus(UnitStatusType.On_Map).toUnit(), places == 1, sc),
            CardEffectTargetType.Stacks => candidates(stackSelection?.stacks(sc.regions, null, null), places == 1, sc),
            _ => null,
        };
        if (places == 0 && !(sendAirUnitsToBase && allFly()))
            return false;
        return takesOver || possibleTargets is { Count: > 0 };
    }

    // If there is only one destination, leave out the units that are already there.
    List<QV_Unit>? candidates(List<QV_Unit>? units, bool isOnlyPlace, ScenarioController sc)
    {
        if (restrictSourceLocation)
            units = sourceLocation!.removeUnitsOutside(units, sc.regions, card?.side, true);
        return isOnlyPlace ? destination!.removeUnitsInside(units, sc.regions, card?.side, true) : units;
    }

    List<QV_UnitStackList>? candidates(List<QV_UnitStackList>? stacks, bool isOnlyPlace, ScenarioController sc)
    {
        if (restrictSourceLocation)
            stacks = sourceLocation!.removeStacksOutside(stacks, sc.regions, card?.side, true);
        return isOnlyPlace ? destination!.removeStacksInside(stacks, sc.regions, card?.side, true) : stacks;
    }

    bool allFly() =>
        possibleTargets switch
        {
            List<QV_Unit> { Count: > 0 } units => units.TrueForAll(flies),
            List<QV_UnitStackList> { Count: > 0 } stacks => stacks.TrueForAll(stack => stack.toUnit().TrueForAll(flies)),
            _ => false,
        };

    static bool flies(QV_Unit unit) => unit.hasMoveDomain(DomainType.Air);

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) =>
        targetType switch
        {
            CardEffectTargetType.PreviousTarget => takeOver(previousTargets, isOwnOnMap),
            CardEffectTargetType.Units or CardEffectTargetType.Stacks => chooseTargets("CardsGUI_TP"),
            _ => null,
        };

    bool isOwnOnMap(QV_Unit unit) => unit.hasStatus(UnitStatusType.On_Map) && card?.side?.contains(unit.nation) == true;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var units = new QV_UnitStack(getModelsToModify(targetType == CardEffectTargetType.PreviousTarget ? isOwnOnMap : null));
        if (units.isEmpty)
            return null;

        List<Reinforcement> made = [];
        List<CardEffectGUIFeedback> shown = [];
        foreach (var side in sc.nationSides)
        {
            if (units.withSide(side) is not { isEmpty: false } own)
                continue;
            var orders = new TeleportOrders(sc, card, destroyRejectedUnits);
            send(own, side, orders, sc);
            made.AddRange(orders.made);
            // Units without a destination are killed only if other units of their side have a destination.
            if (orders.made.Count > 0 && destroyRejectedUnits)
                shown.AddRange(killUnits(sc, orders.rejected));
        }
        return [.. shown, .. teleports(made)];
    }

    void send(QV_UnitStack units, QV_NationSide side, TeleportOrders orders, ScenarioController sc)
    {
        if (sendAirUnitsToBase)
        {
            var aircraft = units.withMainMoveDomain(DomainType.Air);
            units.removeUnit(aircraft);
            orders.toBase(aircraft);
        }
        if (destination?.type == LocationType.Regions && destination.regions(side) is { } regions)
            orders.toRegions(units, regions);
        else if (destination?.type == LocationType.Structures && destination.structures(side, sc.regions) is { } structures)
            orders.toStructures(units, structures);
    }
}
