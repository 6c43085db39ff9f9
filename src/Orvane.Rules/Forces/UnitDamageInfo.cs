namespace Orvane.Rules;

/// <summary>One hit on a unit, for the statistics.</summary>
/// <param name="hitValue">The number of strength points that the hit cost.</param>
/// <param name="death">Whether the unit was dead right after the hit.</param>
/// <param name="contextEntityId">The id of the card, region or structure behind the damage.</param>
public record struct UnitDamageInfo(
    Guid unitId,
    GamePhaseType phaseType,
    UnitDamageCause cause,
    Guid contextEntityId,
    int hitValue,
    bool death
)
{
    public UnitDamageInfo(QV_Unit? unit, GamePhaseType phaseType, UnitDamageCause cause, Guid contextEntityId, int hitValue, bool killed)
        : this(unit?.id ?? Guid.Empty, phaseType, cause, contextEntityId, hitValue, killed) { }

    public readonly Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["phase"] = phaseType.ToString(),
            ["cause"] = cause.ToString(),
            ["id"] = unitId.ToString(),
            ["death"] = death,
            ["val"] = hitValue,
            ["context"] = contextEntityId.ToString(),
        };

    public void fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary is not { Count: > 0 })
            return;
        phaseType = ParserUtil.getEnumFromDict(dictionary, "phase", GamePhaseType.None);
        cause = ParserUtil.getEnumFromDict(dictionary, "cause", UnitDamageCause.None);
        unitId = ParserUtil.getGuidFromDict(dictionary, "id", Guid.Empty);
        death = ParserUtil.getBooleanFromDict(dictionary, "death", false);
        hitValue = ParserUtil.getInt32FromDict(dictionary, "val", -1);
        contextEntityId = ParserUtil.getGuidFromDict(dictionary, "context", Guid.Empty);
    }
}
