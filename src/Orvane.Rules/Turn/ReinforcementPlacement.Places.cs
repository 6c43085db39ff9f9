namespace Orvane.Rules;

public sealed partial class ReinforcementPlacement
{
    List<ReinforcementResult> addStackToExistingStack(QV_UnitStack arriving, QV_UnitStackList destination)
    {
        if (
            destination.firstUnit is not { } first
            || sc.regions.regionWith(first, true, false) is not { domain: not DomainType.None } region
        )
            return [];
        return sc.structures.withUnit(first) is { } structure && side.contains(structure.nation)
            ? addStackToStructure(arriving, structure)
            : addStackToRegion(arriving, region, false);
    }

    List<ReinforcementResult> addStackToStructure(QV_UnitStack arriving, QV_Structure structure)
    {
        var region = sc.regions.withStructure(structure);
        var refusals = new Refusals(arriving);
        if (!structure.isPort)
            refusals.refuse(arriving.withOnlyMoveDomain(DomainType.Sea), "Reinforcements_CannotAddSeaUnitsToNotPort");
        if (!structure.isAirport)
            refusals.refuse(arriving.withOnlyMoveDomain(DomainType.Air), "Reinforcements_CannotAddAirUnitsToNotAirport");
        if (!structure.isPort && !structure.isAirport)
            refusals.refuse(arriving.withoutMoveDomain(DomainType.Land), "Reinforcements_CannotAddNotLandUnitsToStandardStructure");
        refusals.refuse(region?.forbiddenUnits(arriving), "Reinforcements_CannotAddForbiddenUnitsToRegion");

        var previous = structure.toStack;
        if (!refusals.accepted.isEmpty)
            refusals.refuse(structure.addStack(refusals.accepted), null);
        region?.callOutNewcomers();
        return [new(refusals.accepted, structure.name, region, previous, refusals.refused, refusals.reasons)];
    }

    List<ReinforcementResult> addStackToTransporter(QV_UnitStack arriving, QV_Unit transporter)
    {
        if (!side.contains(transporter.nation))
            return [new(false)];
        var previous = new QV_UnitStack(transporter.transportedUnits);
        var refusals = new Refusals(arriving);
        refusals.refuse(transporter.addTransportedUnit(arriving), "Reinforcements_CannotLoadUnitsIntoTransporter");
        refusals.accepted.setPoolStatus(UnitStatusType.On_Map);
        return
        [
            new(
                refusals.accepted,
                transporter.name,
                sc.regions.regionWith(transporter, false, false),
                previous,
                refusals.refused,
                refusals.reasons
            ),
        ];
    }

    List<ReinforcementResult> addStackToRegion(QV_UnitStack arriving, QV_Region region, bool inStructure)
    {
        bool ownStructure = region.structure is { } there && side.contains(there.nation);
        if (inStructure)
            return ownStructure && region.structure!.meetsTypeCondition(reinforcement.structureType)
                ? addStackToStructure(arriving, region.structure)
                : [];

        var refusals = new Refusals(arriving);
        if (arriving.mainMoveDomain is DomainType.Land or DomainType.Sea && region.domain is DomainType.Land or DomainType.Sea)
            refusals.refuse(
                arriving.withoutMoveDomain(region.domain),
                region.domain == DomainType.Sea
                    ? "Reinforcements_CannotAddNotSeaUnitsToSeaRegion"
                    : "Reinforcements_CannotAddNotLandUnitsToLandRegion"
            );
        refusals.refuse(region.forbiddenUnits(arriving), "Reinforcements_CannotAddForbiddenUnitsToRegion");

        // Units that cannot be in the open in this region, such as ships on land, go into its structure if that belongs to the side.
        List<ReinforcementResult> results = [];
        if (ownStructure && !refusals.refused.isEmpty)
        {
            results = addStackToStructure(refusals.refused, region.structure!);
            refusals = new Refusals(refusals.accepted);
        }
        results.Insert(0, settle(refusals, region));
        return results;
    }

    ReinforcementResult settle(Refusals refusals, QV_Region region)
    {
        var previous = new QV_UnitStack();
        if (!refusals.accepted.isEmpty)
        {
            if (slotOf(region, refusals.accepted) is { } slot)
            {
                previous = slot.toStack;
                slot.addStack(refusals.accepted);
                slot.fusionUnitStacks();
            }
            else
                region.placeStack(refusals.accepted);
            reviewRegion(region);
        }
        return new(refusals.accepted, region.name, region, previous, refusals.refused, refusals.reasons);
    }

    RegionAnchorUnit? slotOf(QV_Region region, QV_UnitStack units) =>
        region.firstAlliedAnchorUnit(side, units.mainMoveDomain, units.commonMoveDomains());

    // New units can start or end a battle or a siege, or take an empty region, so this is checked.
    void reviewRegion(QV_Region region)
    {
        var changes = sc.updateBattleStatus(region);
        ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, sc));
        if (sc.pay(changes, region))
            sc.table.tell(new ResourcesChanged(sc.players.current!));
    }

    /// <summary>Divides the arriving units into accepted and refused ones, and collects the reasons.</summary>
    sealed class Refusals(QV_UnitStack arriving)
    {
        public QV_UnitStack accepted { get; } = new(arriving);
        public QV_UnitStack refused { get; } = new();
        public string reasons { get; private set; } = "";

        public void refuse(QV_UnitStack? units, string? reason)
        {
            if (units == null || units.isEmpty)
                return;
            refused.addUnit(units);
            accepted.removeUnit(units);
            if (reason != null)
                reasons += (reasons == "" ? "" : "\n") + reason;
        }
    }
}
