namespace Orvane.Rules;

// Saves which units still wait for orders when a war is saved during the phase, so that the player is not asked again about stacks that
// were told to stay.
public abstract partial class ZUN_MovementPhase
{
    List<Guid>? leftWaiting;
    int leftInitialCount;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if ((notMovedUnits?.Select(unit => unit.id) ?? leftWaiting) is not { } waiting)
            return record;
        record["waitingUnits"] = waiting.Select(id => (object?)id.ToString()).ToList();
        record["waitingAtFirst"] = Math.Max(initialNotMovedUnitsCount, leftInitialCount);
        record["hasMoved"] = hasMoved;
        record["isLed"] = isLed;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (ParserUtil.has(dictionary, "waitingUnits"))
            leftWaiting = ParserUtil.getGuidListFromDict(dictionary, "waitingUnits") ?? [];
        leftInitialCount = ParserUtil.getInt32FromDict(dictionary, "waitingAtFirst", 0);
        hasMoved = ParserUtil.getBooleanFromDict(dictionary, "hasMoved", leftWaiting?.Count < leftInitialCount);
        isLed = ParserUtil.getBooleanFromDict(dictionary, "isLed", leftWaiting != null);
        return base.fromDictionary(dictionary);
    }
}
