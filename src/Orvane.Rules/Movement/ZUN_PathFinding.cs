namespace Orvane.Rules;

/// <summary>Finds the cheapest path of a stack to any region. Use one finder for many objectives: it searches the map only once.</summary>
public partial class ZUN_PathFinding
{
    readonly QV_RegionController map = GM.regions;
    readonly QV_NationSide? side;
    readonly DomainType domain;
    readonly List<RegionState> pAvoidState = [];

    public QV_Region? start { get; }
    public QV_Region? objective { get; set; }
    public QV_UnitStack? stackMoving { get; }

    /// <summary>Whether there is no stack, so that only the terrain counts.</summary>
    public bool ignoreStack => stackMoving is null or { isEmpty: true };

    public int triesPerPath { get; set; } = 50;
    public int resultCountWanted { get; set; } = 5;

    public ZUN_PathFinding(QV_Region? start, QV_Region? objective, QV_UnitStack? stackMoving)
    {
        (this.start, this.objective, this.stackMoving) = (start, objective, stackMoving);
        side = ignoreStack ? GM.nationSides.sideFor(start) : GM.nationSides.sideFor(stackMoving);
        domain = stackMoving?.mainMoveDomain ?? DomainType.None;
    }

    public ZUN_PathFinding(QV_Region? start, QV_UnitStack? stackMoving)
        : this(start, null, stackMoving) { }

    /// <summary>The cheapest path. It may still contain states to avoid: check its `valid`.</summary>
    public static QV_StackPath? getOneValidPath(
        QV_Region? start,
        QV_Region? objective,
        QV_UnitStack? stackMoving,
        IReadOnlyCollection<RegionState>? statesToAvoid = null,
        IEnumerable<QV_Region>? regionsToAvoid = null
    )
    {
        if (start == null || objective == null || start == objective)
            return null;
        var finder = new ZUN_PathFinding(start, objective, stackMoving);
        finder.addAvoidRegionState(statesToAvoid);
        finder.ignoredRegions.AddRange(regionsToAvoid ?? []);
        finder.updateRegionCostForObjective();
        return finder.getCheapestPath();
    }

    public void addAvoidRegionState(IReadOnlyCollection<RegionState>? states)
    {
        foreach (var state in states ?? [])
            if (!pAvoidState.Contains(state))
                pAvoidState.Add(state);
    }
}
