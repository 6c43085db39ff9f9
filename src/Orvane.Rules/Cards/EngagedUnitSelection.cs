namespace Orvane.Rules;

/// <summary>A filter over the units engaged in the battle being fought.</summary>
public sealed partial class EngagedUnitSelection
{
    /// <summary>Whose engaged units to filter.</summary>
    public CardPlaySide targetStack { get; private set; }
    public List<UnitRoleType>? roles { get; private set; }
    public List<UnitCategoryType>? categories { get; private set; }
    public List<DomainType>? domains { get; private set; }
    public List<QV_Nation>? nations { get; private set; }

    public bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();
    public List<QV_Unit>? filterUnits(List<QV_Unit>? inList) => throw new NotImplementedException();
}
