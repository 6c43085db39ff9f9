namespace Orvane.Rules;

// Decides whether the reinforcement can arrive now, and where.
public partial class Reinforcement
{
    public QV_RegionList? suitableRegions { get; private set; }
    public QV_StructureList? suitableStructures { get; private set; }
    public RegionSelectionRequest? regionRequest { get; private set; }
    public StackSelectionRequest? stackRequest { get; private set; }
    public StructureSelectionRequest? structureRequest { get; private set; }

    /// <summary>The choice of the units that arrive. Null when there is nothing to choose.</summary>
    public UnitSelectionRequest? unitRequest { get; private set; }

    /// <summary>Returns whether the reinforcement can arrive now. Also finds the suitable destinations and stores them in this
    /// object.</summary>
    public bool canBeApplied(ScenarioController? sc, bool checkSide, int delay)
    {
        applyable = false;
        if (sc == null || units == null)
            return false;
        if (checkSide && side != sc.players.current?.nationSide)
            return false;
        if (!teleport && turnNumber + delay != sc.currentTurn)
            return false;
        if (actualUnits.isEmpty)
            return false;

        // If the units join a target unit that is on the map, they need no other destination. They can also join it aboard a ship.
        if ((targetUnit ?? targetLeader) is { } target)
        {
            if (sc.regions.regionWith(target, true, true) != null)
                return true;
            if (onlyWithTarget)
                return false;
        }
        return applyable = conditionsHold(sc) && findDestinations(sc);
    }

    bool conditionsHold(ScenarioController sc)
    {
        if (tensionIndexCondition && !isWithin(sc.current!.tensionIndex, minTensionIndex, maxTensionIndex))
            return false;
        if (victoryPointsCondition && !isWithin(sc.players.current?.victoryPoints ?? 0, minVictoryPoints, maxVictoryPoints))
            return false;
        return !controlCondition || controls();
    }

    bool controls()
    {
        if (controllingSide is not { } holder)
            return false;
        var zone = controlledZone?.regions(DomainType.All);
        if (
            zone is { count: > 0 }
            && !holdsShare(
                numRegionsToControl,
                zone.Count(region => holder.contains(region)),
                zone.count,
                minRegionsControlled,
                maxRegionsControlled
            )
        )
            return false;
        return controlledStructures is not { Count: > 0 } structures
            || holdsShare(
                numStructuresToControl,
                structures.Count(structure => holder.contains(structure.nation)),
                structures.Count,
                minStructuresControlled,
                maxStructuresControlled
            );
    }

    static bool holdsShare(ConditionOptionsOperator share, int held, int all, int min, int max) =>
        share switch
        {
            ConditionOptionsOperator.AllOptions => held == all,
            ConditionOptionsOperator.NoneOption => held == 0,
            ConditionOptionsOperator.AnyOption => held > 0,
            ConditionOptionsOperator.InRange => isWithin(held, min, max),
            _ => true,
        };

    static bool isWithin(int value, int min, int max) => value >= min && value <= max;

    bool findDestinations(ScenarioController sc)
    {
        var regions = sc.regions;
        switch (destType)
        {
            case ReinforcementDestination.OnBiggestStack or ReinforcementDestination.OnFriendlyStack:
                return getSuitableDestinationStacks(regions).Count > 0;
            case ReinforcementDestination.OnSpecifiedRegion:
                return isSuitableDestRegion(destRegion, regions, true);
            case ReinforcementDestination.OnSpecifiedStructure:
                suitableStructures = new QV_StructureList(destStructures?.toList.FindAll(one => isSuitableDestStructure(one, regions)));
                return suitableStructures.count > 0;
            case ReinforcementDestination.OnUserChoosenRegion:
                suitableRegions = new QV_RegionList(destRegions?.Where(one => isSuitableDestRegion(one, regions, true)));
                return suitableRegions.count > 0;
            case ReinforcementDestination.IntoSpecifiedUnit:
                return teleport && targetUnit?.transportableDomains() is { Count: > 0 };
            case ReinforcementDestination.InForcePool:
                return destNation != null && side?.contains(destNation) == true;
            default:
                return false;
        }
    }

    public bool isSuitableDestRegion(QV_Region? region, QV_RegionController? regions, bool tryInStructure)
    {
        if (region == null || regions == null || side == null)
            return false;
        var arriving = actualUnits;
        if (arriving.without(refusedBy(region, arriving)).isEmpty)
            return tryInStructure && isSuitableDestStructure(region.structure, regions);

        if (ifRegionControlled && !side.contains(region))
            return false;
        if (destMustBeEnnemyFree && region.stacks(true).Exists(stack => stack.nation is { } nation && !side.contains(nation)))
            return false;
        if (destMustBeSupplied && !region.isSupplied())
            return false;
        return !ifRegionHasStructure || hasWantedStructure(region, side);
    }

    bool hasWantedStructure(QV_Region region, QV_NationSide side) =>
        region.structure is not { } structure
            ? structureType == StructureTypeCondOption.NoStructure
            : structure.meetsTypeCondition(structureType) && (!arrivesInRegionStructure || side.contains(structure.nation));

    static QV_UnitStack refusedBy(QV_Region region, QV_UnitStack arriving)
    {
        var refused = region.forbiddenUnits(arriving);
        if (arriving.mainMoveDomain is DomainType.Land or DomainType.Sea && region.domain is DomainType.Land or DomainType.Sea)
            refused.addUnit(arriving.withoutMoveDomain(region.domain));
        return refused;
    }

    public bool isSuitableDestStructure(QV_Structure? structure, QV_RegionController? regions)
    {
        if (structure == null || side?.contains(structure.nation) != true || regions?.withStructure(structure) is not { } region)
            return false;
        var arriving = actualUnits;
        var refused = region.forbiddenUnits(arriving);
        refused.addUnit(refusedBy(structure, arriving));
        if (arriving.without(refused).isEmpty)
            return false;
        if (!destMustBeSupplied)
            return true;
        return structure.hasSiege(false) ? structure is { isPort: true, hasBlockade: false } : region.isSupplied();
    }

    static QV_UnitStack refusedBy(QV_Structure structure, QV_UnitStack arriving)
    {
        var refused = new QV_UnitStack();
        if (!structure.isPort)
            refused.addUnit(arriving.withOnlyMoveDomain(DomainType.Sea));
        if (!structure.isAirport)
            refused.addUnit(arriving.withOnlyMoveDomain(DomainType.Air));
        if (!structure.isPort && !structure.isAirport)
            refused.addUnit(arriving.withoutMoveDomain(DomainType.Land));
        return refused;
    }

    /// <summary>Returns the side's stacks that can receive the units, in the order of regions and slots.</summary>
    public List<QV_UnitStackList> getSuitableDestinationStacks(QV_RegionController? regions)
    {
        List<QV_UnitStackList> suitable = [];
        var domain = actualUnits.mainMoveDomain;
        foreach (var region in regions?.regions ?? [])
        {
            if (!region.enabled)
                continue;
            if (region.structure is { unitCount: > 0 } structure && isSuitableDestStructure(structure, regions))
                suitable.Add(structure.stacks);
            if (!isSuitableDestRegion(region, regions, false))
                continue;
            suitable.AddRange(region.stacks(false).Where(stack => stack.mainMoveDomain == domain && side!.contains(stack.nation)));
        }
        return suitable;
    }

    /// <summary>Returns the choice of units that the player still has to make. Null when there is nothing to choose.</summary>
    public UnitSelectionRequest? getUnitRequest()
    {
        if (unitRequest == null || unitRequest.hasEnoughItems)
            return null;
        foreach (var unit in unitRequest.selectableItems?.ToList() ?? [])
            if (unit.hasStatus(UnitStatusType.On_Map) != teleport)
                unitRequest.removeSelectableItem(unit);
        unitRequest.fixMinAndMax();
        if (unitRequest.numSelectable == 1)
            unitRequest.selectFirstItem();
        return unitRequest.numSelectable > 1 ? unitRequest : null;
    }

    /// <summary>Returns the choice of a destination that the player still has to make. Null when there is nothing to choose.</summary>
    public UserSelectionRequest? getDestinationRequest(QV_RegionController? regions)
    {
        if (regions == null || !applyable)
            return null;
        return destType switch
        {
            ReinforcementDestination.OnUserChoosenRegion when suitableRegions is { count: > 0 } => settle(
                regionRequest = new(suitableRegions, side, 1, 1, titled("Reinforcements_SelectDestinationRegion"))
            ),
            ReinforcementDestination.OnFriendlyStack when getSuitableDestinationStacks(regions) is { Count: > 0 } stacks => settle(
                stackRequest = new(stacks, side, 1, 1, titled("Reinforcements_SelectDestinationStack"))
            ),
            ReinforcementDestination.OnSpecifiedStructure when suitableStructures is { count: > 0 } => settle(
                structureRequest = new(suitableStructures, side, 1, 1, titled("Reinforcements_SelectDestinationStructure"))
            ),
            _ => null,
        };
    }

    /// <summary>Builds the text of a request. For a teleport it warns the player that the units can move less afterwards.</summary>
    string titled(string message) =>
        UserSelectionRequest.getRequestMessage(card?.name ?? "Phase_Reinforcement", message, teleport ? "CardsGUI_AsAfterMarch" : null);

    UserSelectionRequest? settle(UserSelectionRequest request)
    {
        if (request.numSelectable == 1)
            request.selectFirstItem();
        else if (destChoice == ChoiceType.PlayerChoice)
            return request;
        else
            request.selectRandomItems(1);
        return null;
    }

    public QV_Structure? getDestinationStructure() =>
        destType != ReinforcementDestination.OnSpecifiedStructure
            ? null
            : chosen(structureRequest) ?? (destStructures is { count: 1 } ? destStructures[0] : null);

    public QV_Region? getDestinationRegion() =>
        destType switch
        {
            ReinforcementDestination.OnUserChoosenRegion => chosen(regionRequest),
            ReinforcementDestination.OnSpecifiedRegion => destRegion,
            _ => null,
        };

    public QV_UnitStackList? getDestinationStack() => destType == ReinforcementDestination.OnFriendlyStack ? chosen(stackRequest) : null;

    static T? chosen<T>(UserSelectionRequest<T>? request)
        where T : class => request is { hasEnoughItems: true } ? request.selection.FirstOrDefault() : null;

    /// <summary>Removes the requests for a destination, and with them the destination that was chosen.</summary>
    public void clearRequests()
    {
        regionRequest = null;
        stackRequest = null;
        structureRequest = null;
    }
}
