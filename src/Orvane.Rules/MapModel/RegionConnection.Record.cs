namespace Orvane.Rules;

public partial class RegionConnection
{
    // The regions according to the scenario. They are used when a save names regions that the scenario no longer has.
    QV_Region? ownA,
        ownB;

    /// <summary>The record for a save. It does not say whether the connection is one-way, because only the scenario decides that.</summary>
    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["naturalType"] = naturalType.ToString();
        record["locomotionType"] = pLocomotionType.ToString();
        if (regionA != null)
            record["regionA"] = regionA.id.ToString();
        if (regionB != null)
            record["regionB"] = regionB.id.ToString();
        record["direction"] = connectionDirection.ToString();
        writeModificators(record);
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        bool isOverlay = alreadyLoaded;
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;

        naturalType = ParserUtil.getEnumFromDict(dictionary, "naturalType", naturalType);
        pLocomotionType = ParserUtil.getEnumFromDict(dictionary, "locomotionType", pLocomotionType);
        connectionDirection = ParserUtil.getEnumFromDict(dictionary, "direction", connectionDirection);
        pIsOneWay = ParserUtil.getBooleanFromDict(dictionary, "isOneWay", pIsOneWay);
        (ownA, ownB) = (regionA, regionB);
        if (ParserUtil.has(dictionary, "regionA"))
            regionA = new QV_Region(ParserUtil.getGuidFromDict(dictionary, "regionA", Guid.Empty));
        if (ParserUtil.has(dictionary, "regionB"))
            regionB = new QV_Region(ParserUtil.getGuidFromDict(dictionary, "regionB", Guid.Empty));
        readModificators(dictionary, isOverlay);
        return true;
    }

    public void updateIdModels(ScenarioController sc)
    {
        regionA = sc.regions.registered(regionA) ?? sc.regions.registered(ownA);
        regionB = sc.regions.registered(regionB) ?? sc.regions.registered(ownB);
    }
}
