namespace Orvane.Rules;

/// <summary>What one side gains when a unit is eliminated. A negative amount is a loss.</summary>
public partial class UnitEliminationGains
{
    public QV_NationSide? side { get; private set; }

    public UnitEliminationGains(QV_NationSide? side = null, BasicResources? resources = null) => throw new NotImplementedException();
    public BasicResources resources => throw new NotImplementedException();
    public UnitEliminationGains add(UnitEliminationGains? gains) => throw new NotImplementedException();
    public Dictionary<string, object?> toDictionary() => throw new NotImplementedException();
    public bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController? sc) => throw new NotImplementedException();
}
