namespace Orvane.Rules;

/// <summary>One hit on a unit, as the statistics keep it.</summary>
public partial record struct UnitDamageInfo(
    Guid unitId, GamePhaseType phaseType, UnitDamageCause cause, Guid contextEntityId, int hitValue, bool death)
{
    public UnitDamageInfo(QV_Unit? unit, GamePhaseType phaseType, UnitDamageCause cause, Guid contextEntityId, int hitValue, bool killed)
        : this(Guid.Empty, phaseType, cause, contextEntityId, hitValue, killed) => throw new NotImplementedException();

    public Dictionary<string, object?> toDictionary() => throw new NotImplementedException();
    public void fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
}
