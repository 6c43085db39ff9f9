namespace Orvane.Rules;

/// <summary>One death of a unit, as the statistics keep it.</summary>
public partial record struct UnitDeathInfo(Guid unitId, GamePhaseType phaseType, UnitDamageCause cause, Guid contextEntityId)
{
    public UnitDeathInfo(QV_Unit? unit, GamePhaseType phaseType, UnitDamageCause cause, Guid contextEntityId)
        : this(Guid.Empty, phaseType, cause, contextEntityId) => throw new NotImplementedException();

    public Dictionary<string, object?> toDictionary() => throw new NotImplementedException();
    public void fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
}
