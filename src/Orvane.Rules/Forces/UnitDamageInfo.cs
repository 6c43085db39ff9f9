namespace Orvane.Rules;

/// <summary>One hit on a unit, as the statistics keep it.</summary>
/// <param name="hitValue">The steps that the hit was worth.</param>
/// <param name="death">The unit was dead right after it.</param>
/// <param name="contextEntityId">The object behind the damage: a card, a region, a structure.</param>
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
