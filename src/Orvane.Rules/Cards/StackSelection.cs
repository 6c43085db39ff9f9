namespace Orvane.Rules;

/// <summary>Every stack list on the map that passes a chain of tests.</summary>
public sealed partial class StackSelection
{
    public QV_NationSide? stacksSide { get; private set; }
    public List<QV_Nation>? stacksNations { get; private set; }
    public BinaryOperator nationsOperator { get; private set; } = BinaryOperator.AND;
    public List<DomainType>? restrictedToDomains { get; private set; }
    public int minSize { get; private set; }
    public int maxSize { get; private set; }
    public bool suppliedStacks { get; private set; }
    public bool hiddenStacks { get; private set; }
    public bool leaderNationCondition { get; private set; }
    public List<QV_Nation>? stacksLeaderNations { get; private set; }
    public List<QV_Unit>? unitsToContain { get; private set; }
    public ConditionOptionsOperator unitsToContainOption { get; private set; }
    public int minUnitsContained { get; private set; }
    public int maxUnitsContained { get; private set; }

    public bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();
    public void setSuppliedStacks(bool mustBeSupplied) => suppliedStacks = mustBeSupplied;

    /// <summary>A list of mixed domains may come back as a new one with the wanted units only.</summary>
    public List<QV_UnitStackList>? stacks(QV_RegionController? rc, QV_NationSide? side, MapZone? zone) => throw new NotImplementedException();
    public int count(QV_RegionController? rc, QV_NationSide? side) => throw new NotImplementedException();
    public List<QV_Unit>? removeUnitsOutside(List<QV_Unit>? units, QV_RegionController? rc, QV_NationSide? side) => throw new NotImplementedException();
    public List<QV_UnitStackList>? removeStacksOutside(List<QV_UnitStackList>? stacks, QV_RegionController? rc, QV_NationSide? side) => throw new NotImplementedException();
    public bool sameNations(List<QV_Nation>? l1, List<QV_Nation>? l2) => throw new NotImplementedException();
}
