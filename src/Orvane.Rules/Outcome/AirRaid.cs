namespace Orvane.Rules;

/// <summary>Bombs that were dropped on a region. `damage` is how much less gold it earns next time.</summary>
public sealed record AirRaid(Guid region, Guid by, int damage)
{
    public Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["regionId"] = region.ToString(),
            ["sideId"] = by.ToString(),
            ["damage"] = damage,
        };

    public static AirRaid fromDictionary(Dictionary<string, object?> record) =>
        new(
            ParserUtil.getGuidFromDict(record, "regionId", Guid.Empty),
            ParserUtil.getGuidFromDict(record, "sideId", Guid.Empty),
            ParserUtil.getInt32FromDict(record, "damage", 0)
        );
}
