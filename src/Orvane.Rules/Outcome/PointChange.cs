namespace Orvane.Rules;

/// <summary>Victory points that a side won or lost without a battle or siege: by a card, or because a region or town changed
/// hands.</summary>
/// <param name="place">The id of the region, the town or the card.</param>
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
