namespace Orvane.Rules;

/// <summary>The phase in which units from production arrive: land units in their region, ships in its
/// port, and aircraft at its airport.</summary>
public class ZUN_PhaseUnitDelivery : QV_Phase
{
    List<ReinforcementResult>? pDeliveryResults;

    // The results as read from a file. They are kept here until all units have been loaded.
    List<Dictionary<string, object?>>? leftResults;

    /// <summary>The results of the delivery: one for each region that had units in production. Null before the delivery.</summary>
    public List<ReinforcementResult>? deliveryResults => pDeliveryResults == null ? null : [.. pDeliveryResults];

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.UnitDelivery);
        showNextPhaseButton = false;
        isAIPlayable = false;
        pDeliveryResults = null;
    }

    public override bool canExecute(ScenarioController sc) =>
        sc.players.current?.nationSide is { } side
        && sc.regions.regions.Any(region =>
            region.anchorTypeFirstOccurence(RegionAnchorType.Production) is RegionAnchorProduction slot
            && slot.unitCount() > 0
            && !belongsToOthers(region, slot, side)
        );

    public override bool initialize(ScenarioController sc)
    {
        // The war was loaded in this phase. The units have been delivered, but the player can still read the results.
        if (pDeliveryResults != null)
            return true;
        if (!base.initialize(sc))
            return false;
        var side = sc.players.current!.nationSide!;
        foreach (var region in sc.regions.regions)
            if (region.anchorTypeFirstOccurence(RegionAnchorType.Production) is RegionAnchorProduction slot)
                deliver(sc, side, region, slot);
        return true;
    }

    void deliver(ScenarioController sc, QV_NationSide side, QV_Region region, RegionAnchorProduction slot)
    {
        if (slot.unitCount() == 0)
        {
            slot.reset();
            return;
        }
        if (belongsToOthers(region, slot, side))
            return;
        if (isHeldUp(region, side))
        {
            report(sc, region, new(slot.unitsInProduction), new(), "UnitDelivery_EnemyBefore");
            return;
        }

        var ordered = new QV_UnitStack(slot.unitsInProduction);
        ordered.setInProduction(false);
        slot.reset();

        var deliverable = new QV_UnitStack(ordered.Where(unit => region.canProduce(unit) && side.contains(unit.nation)));
        var arrived = new QV_UnitStack();
        if (!deliverable.isEmpty)
        {
            enter(region.airport, deliverable.withMainMoveDomain(DomainType.Air), arrived);
            enter(region.port, deliverable.withMainMoveDomain(DomainType.Sea), arrived);
            settle(region, side, deliverable.withoutMainMoveDomain(DomainType.Air, DomainType.Sea), arrived);
            arrived.setHidden(true);
        }
        report(sc, region, ordered, arrived, deliverable.isEmpty ? "UnitDelivery_CouldNotProduce" : "");
    }

    // Whether visible enemies in the region delay the delivery. The battles of this turn are over, so new units would
    // be next to these enemies without a battle.
    static bool isHeldUp(QV_Region region, QV_NationSide side) =>
        region.isAllied(side)
        && region.unitsEnemy(side, inStructureUnits: false).withMainMoveDomain(region.domain) is { isEmpty: false } enemy
        && !enemy.isHidden();

    // Whether these units belong to another side. That side has paid for them, but its delivery phase was skipped, so the units wait for
    // its next delivery phase.
    static bool belongsToOthers(QV_Region region, RegionAnchorProduction slot, QV_NationSide side) =>
        region.nationSide is { } owner && owner != side && slot.unitsInProduction!.All(unit => owner.contains(unit.nation));

    static void enter(RegionAnchorStructure? harbour, QV_UnitStack units, QV_UnitStack arrived)
    {
        if (harbour?.structure is not { } structure || units.isEmpty)
            return;
        arrived.addUnit(units.without(structure.addStack(units)));
    }

    static void settle(QV_Region region, QV_NationSide side, QV_UnitStack units, QV_UnitStack arrived)
    {
        if (units.isEmpty)
            return;
        region.placeStack(units);
        region.fusionAnchorUnitStacks(side, DomainType.Land);
        arrived.addUnit(units);
    }

    void report(ScenarioController sc, QV_Region region, QV_UnitStack ordered, QV_UnitStack arrived, string message)
    {
        var result = new ReinforcementResult(arrived, region.name, region, null, ordered.without(arrived), message);
        (pDeliveryResults ??= []).Add(result);
        sc.table.tell(new ReinforcementArrived(result, null));
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (pDeliveryResults != null)
            record["delivered"] = pDeliveryResults.ConvertAll(result => (object?)result.toDictionary());
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        leftResults = ParserUtil.getFromDict<List<object?>>(dictionary, "delivered")?.OfType<Dictionary<string, object?>>().ToList();
        return base.fromDictionary(dictionary);
    }

    public override void updateIdModels(ScenarioController sc)
    {
        if (leftResults != null)
            pDeliveryResults = leftResults.ConvertAll(result => ReinforcementResult.from(result, sc));
        leftResults = null;
    }
}
