namespace Orvane.Rules;

public partial class Reinforcement
{
    // The id read from a file. The effect itself is looked up when all files have been read.
    Guid cardEffectId;

    public Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = new()
        {
            ["sideId"] = (side?.id ?? Guid.Empty).ToString(),
            ["turnNumber"] = turnNumber,
            ["units"] = ids(units),
            ["additional"] = additional,
            ["initiallyReduced"] = initiallyAltered,
        };
        writeId(record, "targetUnitId", targetUnit);
        writeId(record, "targetLeaderId", targetLeader);
        record["replaceTarget"] = replaceTarget;
        record["onlyWithTarget"] = onlyWithTarget;
        writeDestination(record);
        writeConditions(record);
        record["teleport"] = teleport;
        writeId(record, "card", card);
        writeId(record, "cardEffect", cardEffect);
        if (unitRequest != null)
            record["unitRequest"] = unitRequest.toDictionary();
        return record;
    }

    void writeDestination(Dictionary<string, object?> record)
    {
        record["destinationType"] = destType.ToString();
        record["regionChoiceType"] = destChoice.ToString();
        writeId(record, "destinationRegion", destRegion);
        if (destRegions is { count: > 0 })
            record["destinationRegions"] = ids(destRegions);
        if (destStructures is { count: > 0 })
            record["destinationStructure"] = ids(destStructures);
        record["destinationArea"] = destArea;
        writeId(record, "destinationNation", destNation);
        record["ifRegionControlled"] = ifRegionControlled;
        if (ifRegionHasStructure)
        {
            record["ifRegionHasStructure"] = true;
            record["structureType"] = structureType.ToString();
            record["arrivesInRegionStructure"] = arrivesInRegionStructure;
        }
        record["destSupplied"] = destMustBeSupplied;
        record["destFree"] = destMustBeEnnemyFree;
    }

    void writeConditions(Dictionary<string, object?> record)
    {
        if (tensionIndexCondition)
        {
            record["tensionIndexCondition"] = true;
            record["minTensionIndex"] = minTensionIndex;
            record["maxTensionIndex"] = maxTensionIndex;
        }
        if (victoryPointsCondition)
        {
            record["victoryPointsCondition"] = true;
            record["minVictoryPoints"] = minVictoryPoints;
            record["maxVictoryPoints"] = maxVictoryPoints;
        }
        if (!controlCondition)
            return;

        record["controlCondition"] = true;
        writeId(record, "controllingSide", controllingSide);
        writeId(record, "controllingNation", controllingNation);
        if (controlledZone != null)
        {
            record["controlledZone"] = controlledZone.toDictionary();
            record["numRegionsToControl"] = numRegionsToControl.ToString();
            record["minRegionsControlled"] = minRegionsControlled;
            record["maxRegionsControlled"] = maxRegionsControlled;
        }
        if (controlledStructures != null)
        {
            record["controlledStructures"] = ids(controlledStructures);
            record["numStructuresToControl"] = numStructuresToControl.ToString();
            record["maxStructuresControlled"] = maxStructuresControlled;
            record["minStructuresControlled"] = minStructuresControlled;
        }
    }

    static List<object?> ids(IEnumerable<QV_CoreModel>? models) => [.. (models ?? []).Select(model => (object?)model.id.ToString())];

    static void writeId(Dictionary<string, object?> record, string key, QV_CoreModel? model)
    {
        if (model != null)
            record[key] = model.id.ToString();
    }

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        side = new QV_NationSide(idOf(dictionary, "sideId"));
        turnNumber = ParserUtil.getInt32FromDict(dictionary, "turnNumber", 0);
        if (ParserUtil.has(dictionary, "units"))
            units = idsOf(dictionary, "units").ConvertAll(id => new QV_Unit(id));
        additional = flag(dictionary, "additional", additional);
        initiallyAltered = flag(dictionary, "initiallyReduced", initiallyAltered);
        destMustBeSupplied = flag(dictionary, "destSupplied", destMustBeSupplied);
        destMustBeEnnemyFree = flag(dictionary, "destFree", destMustBeEnnemyFree);
        teleport = flag(dictionary, "teleport", teleport);
        if (ParserUtil.has(dictionary, "card"))
            card = new QV_Card(idOf(dictionary, "card"));
        cardEffectId = idOf(dictionary, "cardEffect");
        readTarget(dictionary);
        if (!onlyWithTarget && !readDestination(dictionary))
            return false;
        readConditions(dictionary);
        if (ParserUtil.find(dictionary, "unitRequest", out var request))
        {
            unitRequest = new UnitSelectionRequest();
            unitRequest.fromDictionary(request as Dictionary<string, object?>);
        }
        return true;
    }

    void readTarget(Dictionary<string, object?> dictionary)
    {
        var (unit, leader) = (idOf(dictionary, "targetUnitId"), idOf(dictionary, "targetLeaderId"));
        if (unit != Guid.Empty)
            targetUnit = new QV_Unit(unit);
        else if (leader != Guid.Empty)
            targetLeader = new QV_Unit(leader);
        else
            return;
        onlyWithTarget = flag(dictionary, "onlyWithTarget", false);
        replaceTarget = flag(dictionary, "replaceTarget", replaceTarget);
    }

    bool readDestination(Dictionary<string, object?> dictionary)
    {
        destType = ParserUtil.getEnumFromDict(dictionary, "destinationType", ReinforcementDestination.None);
        destChoice = ParserUtil.getEnumFromDict(dictionary, "regionChoiceType", ChoiceType.NoChoice);
        switch (destType)
        {
            case ReinforcementDestination.None:
                // Only a reinforcement that was created during the game may lack a destination. It then needs a unit that it joins.
                return additional && (targetUnit ?? targetLeader) != null;
            case ReinforcementDestination.OnSpecifiedRegion:
                destRegion = new QV_Region(idOf(dictionary, "destinationRegion"));
                break;
            case ReinforcementDestination.OnSpecifiedStructure:
                destStructures = new QV_StructureList(idsOf(dictionary, "destinationStructure").Select(id => new QV_Structure(id)));
                break;
            case ReinforcementDestination.OnUserChoosenRegion:
                destArea = ParserUtil.getStringFromDict(dictionary, "destinationArea", "");
                destRegions = new QV_RegionList(idsOf(dictionary, "destinationRegions").Select(id => new QV_Region(id)));
                break;
            case ReinforcementDestination.InForcePool:
                destNation = new QV_Nation(idOf(dictionary, "destinationNation"));
                break;
        }
        if (destType is ReinforcementDestination.OnSpecifiedRegion or ReinforcementDestination.OnUserChoosenRegion)
            readRegionConditions(dictionary);
        return true;
    }

    void readRegionConditions(Dictionary<string, object?> dictionary)
    {
        ifRegionHasStructure = flag(dictionary, "ifRegionHasStructure", false);
        if (ifRegionHasStructure)
        {
            structureType = ParserUtil.getEnumFromDict(dictionary, "structureType", StructureTypeCondOption.None);
            if (structureType is not (StructureTypeCondOption.None or StructureTypeCondOption.NoStructure))
                arrivesInRegionStructure = flag(dictionary, "arrivesInRegionStructure", false);
        }
        ifRegionControlled = flag(dictionary, "ifRegionControlled", false);
    }

    void readConditions(Dictionary<string, object?> dictionary)
    {
        tensionIndexCondition = flag(dictionary, "tensionIndexCondition", false);
        minTensionIndex = ParserUtil.getInt32FromDict(dictionary, "minTensionIndex", 0);
        maxTensionIndex = ParserUtil.getInt32FromDict(dictionary, "maxTensionIndex", 0);
        victoryPointsCondition = flag(dictionary, "victoryPointsCondition", false);
        minVictoryPoints = ParserUtil.getInt32FromDict(dictionary, "minVictoryPoints", 0);
        maxVictoryPoints = ParserUtil.getInt32FromDict(dictionary, "maxVictoryPoints", 0);
        controlCondition = flag(dictionary, "controlCondition", false);
        if (!controlCondition)
            return;

        controllingSide = new QV_NationSide(idOf(dictionary, "controllingSide"));
        controllingNation = new QV_Nation(idOf(dictionary, "controllingNation"));
        if (ParserUtil.has(dictionary, "controlledStructures"))
            controlledStructures = idsOf(dictionary, "controlledStructures").ConvertAll(id => new QV_Structure(id));
        controlledZone = new MapZone();
        controlledZone.fromDictionary(ParserUtil.getFromDict<Dictionary<string, object?>>(dictionary, "controlledZone"));
        (numRegionsToControl, minRegionsControlled, maxRegionsControlled) = readShare(dictionary, "Regions");
        (numStructuresToControl, minStructuresControlled, maxStructuresControlled) = readShare(dictionary, "Structures");
    }

    static (ConditionOptionsOperator, int, int) readShare(Dictionary<string, object?> dictionary, string what) =>
        (
            ParserUtil.getEnumFromDict(dictionary, $"num{what}ToControl", ConditionOptionsOperator.AllOptions),
            ParserUtil.getInt32FromDict(dictionary, $"min{what}Controlled", 0),
            ParserUtil.getInt32FromDict(dictionary, $"max{what}Controlled", 0)
        );

    static bool flag(Dictionary<string, object?> dictionary, string key, bool otherwise) =>
        ParserUtil.getBooleanFromDict(dictionary, key, otherwise);

    static Guid idOf(Dictionary<string, object?> dictionary, string key) => ParserUtil.getGuidFromDict(dictionary, key, Guid.Empty);

    // Scenario files may contain a single id as a string, instead of a list.
    static List<Guid> idsOf(Dictionary<string, object?> dictionary, string key) =>
        ParserUtil.find(dictionary, key, out var named) && named is string one
            ? [ParserUtil.toGuid(one, Guid.Empty)]
            : ParserUtil.getGuidListFromDict(dictionary, key, null) ?? [];

    public void updateIdModels(ScenarioController sc)
    {
        side = sc.nationSides[side?.id ?? Guid.Empty];
        targetLeader = sc.units[targetLeader?.id ?? Guid.Empty];
        targetUnit = sc.units[targetUnit?.id ?? Guid.Empty];
        controlledStructures = known(controlledStructures, id => sc.structures[id]);
        controlledZone?.updateIdModels(sc);
        controllingSide = sc.nationSides[controllingSide?.id ?? Guid.Empty];
        controllingNation = sc.nationSides.nationFor(controllingNation?.id ?? Guid.Empty);
        destNation = sc.nationSides.nationFor(destNation?.id ?? Guid.Empty);
        destRegion = sc.regions[destRegion?.id ?? Guid.Empty];
        if (destStructures != null)
            destStructures = new QV_StructureList(known(destStructures.toList, id => sc.structures[id]));
        units = known(units, id => sc.units[id]);
        if (destArea != "")
            destRegions = sc.regions.regionsForArea(destArea);
        else if (destRegions != null)
            destRegions = new QV_RegionList(known([.. destRegions], id => sc.regions[id]));
        card = sc.cards[card?.id ?? Guid.Empty];
        if (cardEffectId != Guid.Empty)
            cardEffect = sc.cards.cardEffectWithId(cardEffectId);
        unitRequest?.updateIdModels(sc);
    }

    static List<T>? known<T>(List<T>? placeholders, Func<Guid, T?> find)
        where T : QV_CoreModel => placeholders == null ? null : [.. placeholders.Select(one => find(one.id)).OfType<T>()];
}
