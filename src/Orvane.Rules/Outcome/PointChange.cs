namespace Orvane.Rules;

/// <summary>Victory points that a side won or lost when a region or town changed hands without a battle or siege.</summary>
public sealed record PointChange(Guid place, Guid side, int points)
{
    public Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["placeId"] = place.ToString(),
            ["sideId"] = side.ToString(),
            ["points"] = points,
        };

    public static PointChange fromDictionary(Dictionary<string, object?> record) =>
        new(
            ParserUtil.getGuidFromDict(record, "placeId", Guid.Empty),
            ParserUtil.getGuidFromDict(record, "sideId", Guid.Empty),
            ParserUtil.getInt32FromDict(record, "points", 0)
        );
}
