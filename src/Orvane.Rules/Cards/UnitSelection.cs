namespace Orvane.Rules;

/// <summary>Listed units, narrowed by morale, nation and side.</summary>
public sealed partial class UnitSelection
{
    public List<QV_Unit>? combatUnits { get; private set; }
    public List<QV_Unit>? supportUnits { get; private set; }
    public List<QV_Unit>? leaders { get; private set; }
    public QV_NationSide? side { get; private set; }
    public List<QV_Nation>? nations { get; private set; }
    public List<DomainType>? domains { get; private set; }
    public List<UnitRoleType>? roles { get; private set; }
    public bool moraleCondition { get; private set; }
    public int minMorale { get; private set; }
    public int maxMorale { get; private set; }

    public bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();
    public QV_UnitStack units() => throw new NotImplementedException();
}
