namespace Orvane.Rules;

// The points for the end of the war are saved too, because the player may not have read them yet.
public partial class ZUN_PhaseEndTurn
{
    // The ids of the units that brought points, as read from a file. They are kept here until all units have been loaded.
    List<Guid>? leftUnits;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (counted)
            record["turnCounted"] = true;
        if (endsWar)
            record["endsWar"] = true;
        if (hasEndGameGains)
        {
            record["regionGains"] = written(endGameRegionGains);
            record["structureGains"] = written(endGameStructureGains);
            record["valuableUnits"] = endGameValuableUnits?.ConvertAll(unit => (object?)unit.id.ToString());
        }
        return record;
    }

    static Dictionary<string, object?>? written(Dictionary<Guid, int>? gains) =>
        gains?.ToDictionary(gain => gain.Key.ToString(), gain => (object?)gain.Value);

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        counted = ParserUtil.getBooleanFromDict(dictionary, "turnCounted", false);
        endsWar = ParserUtil.getBooleanFromDict(dictionary, "endsWar", false);
        endGameRegionGains = read(dictionary, "regionGains");
        endGameStructureGains = read(dictionary, "structureGains");
        leftUnits = ParserUtil.getGuidListFromDict(dictionary, "valuableUnits");
        return base.fromDictionary(dictionary);
    }

    static Dictionary<Guid, int>? read(Dictionary<string, object?>? dictionary, string key)
    {
        if (ParserUtil.getFromDict<Dictionary<string, object?>>(dictionary, key) is not { } record)
            return null;
        Dictionary<Guid, int> gains = [];
        foreach (string id in record.Keys)
            gains[ParserUtil.toGuid(id, Guid.Empty)] = ParserUtil.getInt32FromDict(record, id, 0);
        return gains;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        if (leftUnits == null)
            return;
        endGameValuableUnits = [.. leftUnits.Select(id => sc.units[id]).OfType<QV_Unit>()];
        leftUnits = null;
    }
}
