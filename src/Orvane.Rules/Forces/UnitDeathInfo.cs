namespace Orvane.Rules;

/// <summary>The death of a unit, for the statistics.</summary>
public record struct UnitDeathInfo(Guid unitId, GamePhaseType phaseType, UnitDamageCause cause, Guid contextEntityId)
{
    public UnitDeathInfo(QV_Unit? unit, GamePhaseType phaseType, UnitDamageCause cause, Guid contextEntityId)
        : this(unit?.id ?? Guid.Empty, phaseType, cause, contextEntityId) { }

    public readonly Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["phase"] = phaseType.ToString(),
            ["cause"] = cause.ToString(),
            ["id"] = unitId.ToString(),
            ["context"] = contextEntityId.ToString(),
        };

    public void fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary is not { Count: > 0 })
            return;
        phaseType = ParserUtil.getEnumFromDict(dictionary, "phase", GamePhaseType.None);
        cause = ParserUtil.getEnumFromDict(dictionary, "cause", UnitDamageCause.None);
        unitId = ParserUtil.getGuidFromDict(dictionary, "id", Guid.Empty);
        contextEntityId = ParserUtil.getGuidFromDict(dictionary, "context", Guid.Empty);
    }
}
