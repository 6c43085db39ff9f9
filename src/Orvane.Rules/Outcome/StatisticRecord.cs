namespace Orvane.Rules;

/// <summary>The records of the statistics refer to other objects by their ids. This class writes and reads these references.</summary>
static class StatisticRecord
{
    public static void writeId(Dictionary<string, object?> record, string key, QV_CoreModel? model)
    {
        if (model != null)
            record[key] = model.id.ToString();
    }

    public static void writeIds(Dictionary<string, object?> record, string key, IReadOnlyCollection<QV_CoreModel>? models)
    {
        if (models is { Count: > 0 })
            record[key] = models.Select(model => (object?)model.id.ToString()).ToList();
    }

    public static void writeChange(Dictionary<string, object?> record, string key, SideResourcesTension change)
    {
        if (change.type != SideResourcesTensionType.None)
            record[key] = change.toDictionary();
    }

    public static void writeGains(Dictionary<string, object?> record, string key, UnitEliminationGains gains)
    {
        if (gains.side != null)
            record[key] = gains.toDictionary();
    }

    public static Guid readId(Dictionary<string, object?> record, string key) => ParserUtil.getGuidFromDict(record, key, Guid.Empty);

    public static QV_UnitStack? readStack(Dictionary<string, object?> record, string key)
    {
        if (!record.TryGetValue(key, out var value))
            return null;
        var stack = new QV_UnitStack();
        stack.fromList(value as List<object?>);
        return stack;
    }

    public static SideResourcesTension readChange(Dictionary<string, object?> record, string key, SideResourcesTension unwritten)
    {
        if (!record.TryGetValue(key, out var value))
            return unwritten;
        var change = new SideResourcesTension(SideResourcesTensionType.None);
        change.fromDictionary(value as Dictionary<string, object?>);
        return change;
    }

    public static UnitEliminationGains readGains(Dictionary<string, object?> record, string key, UnitEliminationGains unwritten)
    {
        if (!record.TryGetValue(key, out var value))
            return unwritten;
        var gains = new UnitEliminationGains(null, null);
        gains.fromDictionary(value as Dictionary<string, object?>);
        return gains;
    }

    public static SideResourcesTension bind(SideResourcesTension change, ScenarioController sc)
    {
        change.updateIdModels(sc);
        return change;
    }
}
