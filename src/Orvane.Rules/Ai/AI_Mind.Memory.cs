namespace Orvane.Rules;

// Saves what a computer side remembers from turn to turn. Otherwise, for example, garrisons would leave their places after loading.
public partial class AI_Mind
{
    public Dictionary<string, object?> memory() => operation.memory().Concat(strategy.memory()).Concat(tactic.memory()).ToDictionary();

    public void recall(Dictionary<string, object?> memory)
    {
        operation.recall(memory);
        strategy.recall(memory);
        tactic.recall(memory);
    }
}

public partial class AI_Operation
{
    internal IEnumerable<KeyValuePair<string, object?>> memory()
    {
        // Lists the units in the order of the scenario. If they were in the order in which the planner met them, two identical wars could
        // give different saves.
        var known = GM.units.Where(units.ContainsKey).Select(unit => (unit, record: units[unit])).ToList();
        var guards = known.Where(one => one.record.isLeftBehindDefenseStack).Select(one => (object?)one.unit.id.ToString()).ToList();
        var groups = known
            .Where(one => !one.record.followers.isEmpty)
            .Select(one => (object?)one.record.followers.toGuid().Prepend(one.unit.id).Select(id => (object?)id.ToString()).ToList())
            .ToList();
        var partings = known
            .Where(one => one.record.leaderTargetForMerging != null)
            .ToDictionary(one => one.unit.id.ToString(), one => (object?)one.record.leaderTargetForMerging!.id.ToString());
        if (guards.Count > 0)
            yield return new("guards", guards);
        if (groups.Count > 0)
            yield return new("groups", groups);
        if (partings.Count > 0)
            yield return new("partings", partings);
    }

    internal void recall(Dictionary<string, object?> memory)
    {
        foreach (var guard in unitsOf(memory.GetValueOrDefault("guards")))
            getAIUnit(guard).isLeftBehindDefenseStack = true;
        foreach (object? group in memory.GetValueOrDefault("groups") as List<object?> ?? [])
            if (unitsOf(group) is [var leader, .. var followers])
                getAIUnit(leader).followers.addUnit(new QV_UnitStack(followers));
        foreach (var (unit, leader) in memory.GetValueOrDefault("partings") as Dictionary<string, object?> ?? [])
            if (unitsOf(new List<object?> { unit, leader }) is [var one, var other])
                getAIUnit(one).leaderTargetForMerging = other;
    }

    internal static List<QV_Unit> unitsOf(object? ids) =>
        [.. (ids as List<object?> ?? []).Select(id => GM.units[ParserUtil.toGuid(id as string, Guid.Empty)]).OfType<QV_Unit>()];
}

public partial class AI_Strategy
{
    /// <summary>Saves the regions without an owner, for example sea regions, that count as the side's own because its units have been there
    /// and no enemy has come since.</summary>
    internal IEnumerable<KeyValuePair<string, object?>> memory()
    {
        if (aiRegions.Count > 0)
            yield return new("waters", aiRegions.FindAll(isOwnWater).ConvertAll(record => (object?)record.region.id.ToString()));
    }

    static bool isOwnWater(AI_Region record) => record is { isAllied: true, region.nationSide: null };

    internal void recall(Dictionary<string, object?> memory)
    {
        var waters = ParserUtil.getGuidListFromDict(memory, "waters") ?? [];
        foreach (var record in aiRegions)
            if (record.region.nationSide == null)
                record.isAllied = waters.Contains(record.region.id);
    }
}

public partial class AI_Tactic
{
    internal IEnumerable<KeyValuePair<string, object?>> memory()
    {
        if (turnPlanned > 0)
            yield return new("planned", turnPlanned);
        if (heldBack.Count > 0)
            yield return new("waiting", idsOf(heldBack));
        if (heldYesterday.Count > 0)
            yield return new("waited", idsOf(heldYesterday));
    }

    static List<object?> idsOf(HashSet<QV_Unit> units) => [.. GM.units.Where(units.Contains).Select(unit => (object?)unit.id.ToString())];

    internal void recall(Dictionary<string, object?> memory)
    {
        turnPlanned = ParserUtil.getInt32FromDict(memory, "planned", 0);
        heldBack.Clear();
        heldBack.UnionWith(AI_Operation.unitsOf(memory.GetValueOrDefault("waiting")));
        heldYesterday.Clear();
        heldYesterday.UnionWith(AI_Operation.unitsOf(memory.GetValueOrDefault("waited")));
    }
}
