namespace Orvane.Rules;

/// <summary>
/// The cheapest way of a stack from where it stands to any region. One finder answers for many objectives: the map is
/// searched once.
/// </summary>
public partial class ZUN_PathFinding
{
    public QV_Region? start { get; }
    public QV_Region? objective { get; set; }
    public QV_UnitStack? stackMoving { get; }

    public int triesPerPath { get; set; } = 50;
    public int resultCountWanted { get; set; } = 5;

    public ZUN_PathFinding(QV_Region? start, QV_Region? objective, QV_UnitStack? stackMoving)
    {
        this.start = start;
        this.objective = objective;
        this.stackMoving = stackMoving;
    }

    public ZUN_PathFinding(QV_Region? start, QV_UnitStack? stackMoving) : this(start, null, stackMoving) { }

    /// <summary>The cheapest path. Whether it avoids the states, its <see cref="QV_StackPath.valid"/> tells.</summary>
    public static QV_StackPath? getOneValidPath(QV_Region? start, QV_Region? objective, QV_UnitStack? stackMoving,
        IReadOnlyCollection<RegionState>? statesToAvoid = null) => throw new NotImplementedException();

    public void addAvoidRegionState(IReadOnlyCollection<RegionState>? states) => throw new NotImplementedException();
    public void addIgnoredRegion(QV_Region? region) => throw new NotImplementedException();
    public void setIgnoredDomains(params IReadOnlyList<DomainType> domains) => throw new NotImplementedException();

    public void updateRegionCost() => throw new NotImplementedException();
    public void updateRegionCostForObjective() => throw new NotImplementedException();
    public float pathFindingCost(QV_Region? region) => throw new NotImplementedException();

    public QV_StackPath? getOnePath() => throw new NotImplementedException();
    public QV_StackPathList? getPaths() => throw new NotImplementedException();

    /// <summary>The regions within the stack's move points, as the map was last searched.</summary>
    public List<QV_Region>? reachableRegions() => throw new NotImplementedException();

    /// <summary>Where a stack could go now, each region with the state that it would show.</summary>
    public static Dictionary<QV_Region, RegionState> regionStatesForStackMovement(QV_UnitStack? units) => throw new NotImplementedException();
}
