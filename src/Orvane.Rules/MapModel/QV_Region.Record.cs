using System.Numerics;

namespace Orvane.Rules;

public partial class QV_Region
{
    // The ids of the units in front of the structure, as read from a file. They are kept here until all units have been loaded.
    List<Guid>? unitsBeforeStructure;

    /// <summary>Contains only what can change during the game. All the rest is in the scenario's
    /// file, which is read before the save.</summary>
    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        writeModificators(record);
        if (nationSide != null)
            record["sideId"] = nationSide.id.ToString();
        if (nation != null)
            record["nationId"] = nation.id.ToString();
        if (yearConquest != 0)
            record["yearConquest"] = yearConquest;
        if (originNation != null && nationSide != null && !ReferenceEquals(originNation, nation))
            record["originNationId"] = originNation.id.ToString();
        if (pForbiddenUnits != null)
            record["forbiddenUnits"] = pForbiddenUnits.toList().ConvertAll(id => (object?)id);
        conquestResourcesTension.write(record, "sideGains");
        lossResourcesTension.write(record, "sideLosses");
        if (anchors.count > 0)
            record["anchors"] = anchors.toDictionary()["anchors"];
        // The slot in front of the structure is not saved, because the structure contains its units. But a battle needs
        // them outside, so their ids are saved here.
        if (slotBeforeStructure is { } before)
            record["unitsBeforeStructure"] = before.toStack.toList().ConvertAll(id => (object?)id);
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        bool isOverlay = alreadyLoaded;
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;

        yearConquest = ParserUtil.getInt32FromDict(dictionary, "yearConquest", yearConquest);
        strategicImportance = ParserUtil.getInt32FromDict(dictionary, "strategicImportance", strategicImportance);
        readOwners(dictionary, isOverlay);
        if (ParserUtil.has(dictionary, "terrainId"))
            terrain = new QV_Terrain(ParserUtil.getGuidFromDict(dictionary, "terrainId", Guid.Empty));
        areas = ParserUtil.getStringListFromDict(dictionary, "areas", areas);
        readModificators(dictionary, isOverlay);
        selection = ParserUtil.getEnumFromDict(dictionary, "selection", selection);
        description = ParserUtil.getStringFromDict(dictionary, "description", description);
        if (ParserUtil.has(dictionary, "position"))
            position = ParserUtil.getVector2FromDict(dictionary["position"] as Dictionary<string, object?>, Vector2.Zero);
        enabled = ParserUtil.getBooleanFromDict(dictionary, "enabled", enabled);
        isTrench = ParserUtil.getBooleanFromDict(dictionary, "isTrench", isTrench);
        dangerous = ParserUtil.getBooleanFromDict(dictionary, "dangerous", dangerous);
        infiniteFOWDistance = ParserUtil.getBooleanFromDict(dictionary, "infiniteFOWDistance", infiniteFOWDistance);
        resources = new BasicResources(
            ParserUtil.getInt32FromDict(dictionary, "commonResourcesProductionIncome", baseIncome),
            ParserUtil.getInt32FromDict(dictionary, "commonResourcesProductionVP", victoryPoints)
        );
        anchors.reset();
        anchors.fromDictionary(dictionary);
        unitsBeforeStructure = ParserUtil.getGuidListFromDict(dictionary, "unitsBeforeStructure");
        if (ParserUtil.getFromDict<List<object?>>(dictionary, "zone") is { } points)
            zone = [.. points.Select(point => ParserUtil.getVector2FromDict(point as Dictionary<string, object?>, Vector2.Zero))];
        if (ParserUtil.getFromDict<List<object?>>(dictionary, "forbiddenUnits") is { } units)
            (pForbiddenUnits ??= new QV_UnitStack()).fromList(units);
        conquestResourcesTension = conquestResourcesTension.read(dictionary, "sideGains", SideResourcesTensionType.Region);
        lossResourcesTension = lossResourcesTension.read(dictionary, "sideLosses", SideResourcesTensionType.Region);
        endGameResourcesTension = endGameResourcesTension.readEndGame(dictionary, SideResourcesTensionType.Region);
        return true;
    }

    void sendOutAgain(ScenarioController sc)
    {
        var garrison = new QV_UnitStack(unitsBeforeStructure?.Select(id => sc.units[id]).OfType<QV_Unit>());
        unitsBeforeStructure = null;
        if (structuresAnchor?.contains(garrison) == true)
            standBeforeStructure(garrison);
    }

    void readOwners(Dictionary<string, object?> dictionary, bool isOverlay)
    {
        if (id("sideId") is { } side)
            nationSide = new QV_NationSide(side);
        if (id("originNationId") is { } origin)
            originNation = new QV_Nation(origin);
        if (id("nationId") is { } owning)
            pNation = new QV_Nation(owning);
        // A scenario may name only the present owner, who is then also the original one. If a save names no original owner, the region has
        // none.
        if (!isOverlay && originNation?.hasValidID() != true)
            originNation = nation is { } owner ? new QV_Nation(owner.id) : null;

        Guid? id(string key) => ParserUtil.has(dictionary, key) ? ParserUtil.getGuidFromDict(dictionary, key, Guid.Empty) : null;
    }

    internal void updateIdModels(ScenarioController sc, List<RegionConnection>? touching)
    {
        nationSide = sc.nationSides.registered(nationSide);
        if (nation is { } owner)
            pNation = sc.nationSides.nationFor(owner.id);
        if (originNation != null)
            originNation = sc.nationSides.nationFor(originNation.id);
        if (terrain != null)
            terrain = sc.terrains.terrainFor(terrain.id);
        // Only the connections store which regions they join, so each region gets its list here. A region without connections takes no part
        // in the game.
        connections = touching?.ToArray();
        anchors.updateIdModels(sc);
        sendOutAgain(sc);
        updateNationFlag();
        conquestResourcesTension.updateIdModels(sc);
        lossResourcesTension.updateIdModels(sc);
        endGameResourcesTension.updateIdModels(sc);
    }
}
