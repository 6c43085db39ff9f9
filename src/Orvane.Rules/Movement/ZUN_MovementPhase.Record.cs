namespace Orvane.Rules;

// Who still waits for orders when a war is saved in the middle of the phase: a stack that was told to stay is not asked again.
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
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (ParserUtil.has(dictionary, "waitingUnits"))
            leftWaiting = ParserUtil.getGuidListFromDict(dictionary, "waitingUnits") ?? [];
        leftInitialCount = ParserUtil.getInt32FromDict(dictionary, "waitingAtFirst", 0);
        hasMoved = ParserUtil.getBooleanFromDict(dictionary, "hasMoved", leftWaiting?.Count < leftInitialCount);
        return base.fromDictionary(dictionary);
    }
}
