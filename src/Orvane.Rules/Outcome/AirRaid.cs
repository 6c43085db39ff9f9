namespace Orvane.Rules;

/// <summary>Bombs that were dropped on a region. `damage` is the gold that the region loses from its next income.</summary>
/// <param name="witnesses">The ids of the sides that saw it. Null in records of older versions.</param>
public sealed record AirRaid(Guid region, Guid by, int damage, List<Guid>? witnesses)
{
    public Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = new()
        {
            ["regionId"] = region.ToString(),
            ["sideId"] = by.ToString(),
            ["damage"] = damage,
        };
        if (witnesses != null)
            record["witnesses"] = StatisticRecord.listed(witnesses);
        return record;
    }

    public static AirRaid fromDictionary(Dictionary<string, object?> record) =>
        new(
            ParserUtil.getGuidFromDict(record, "regionId", Guid.Empty),
            ParserUtil.getGuidFromDict(record, "sideId", Guid.Empty),
            ParserUtil.getInt32FromDict(record, "damage", 0),
            ParserUtil.getGuidListFromDict(record, "witnesses")
        );
}
