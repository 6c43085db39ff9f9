using System.Collections;

namespace Orvane.Rules;

/// <summary>Several paths of one stack.</summary>
public partial class QV_StackPathList : IEnumerable<QV_StackPath>
{
    public List<QV_StackPath> list { get; set; } = [];

    public QV_StackPathList() { }
    public QV_StackPathList(QV_StackPath? path) => add(path);
    QV_StackPathList(IEnumerable<QV_StackPath> paths) => list = [.. paths];

    public List<QV_StackPath>.Enumerator GetEnumerator() => list.GetEnumerator();
    IEnumerator<QV_StackPath> IEnumerable<QV_StackPath>.GetEnumerator() => list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => list.GetEnumerator();

    public int count => list.Count;
    public QV_StackPath? this[int index] => (uint)index < (uint)count ? list[index] : null;
    public QV_UnitStack? stack => this[0]?.stack;
    public bool stackHasLeader => stack is { } moving && !moving.withCategory(UnitCategoryType.Leader).isEmpty;
    public bool contains(QV_UnitStack? stack) => stack is not null && this.stack?.contains(stack) == true;

    /// <summary>A path of another stack is refused.</summary>
    public void add(QV_StackPath? stackPath)
    {
        if (stackPath is not null && (count == 0 || stackPath.stack == stack)) list.Add(stackPath);
    }

    public void add(IEnumerable<QV_StackPath>? stackPaths)
    {
        foreach (var path in stackPaths?.ToArray() ?? []) add(path);
    }

    public void remove(QV_StackPath? stackPath) => list.RemoveAll(path => ReferenceEquals(path, stackPath));
    public void removeObjective(QV_Region? objective) => list.RemoveAll(path => path.objective == objective);
    public void removeReachableObjective(QV_Region? objective) => list.RemoveAll(path => path.objectiveReachable() == objective);

    public void clear()
    {
        foreach (var path in list) path.clear();
        list.Clear();
    }

    public int indexForObjective(QV_Region? objective) => list.FindIndex(path => path.objective == objective);
    public QV_StackPath? stackForObjective(QV_Region? objective) => this[indexForObjective(objective)];
    public bool hasObjective(QV_Region? region) => indexForObjective(region) >= 0;
    public float powerRatio(QV_Region? objective, BattleRole battleRole, QV_UnitStack? auxStack) =>
        stackForObjective(objective)?.powerRatio(battleRole, auxStack) ?? 0;

    public bool homogenousStart => count > 0 && list.TrueForAll(path => path.start == list[0].start);
    public QV_Region? start => homogenousStart ? list[0].start : null;
    public bool needEmbark => list.TrueForAll(static path => path.needEmbark);
    public bool needDisembark => list.TrueForAll(static path => path.needDisembark);

    public QV_StackPath? firstValid() => list.Find(static path => path.valid());
    public QV_StackPathList validPaths() => where(static path => path.valid());
    public QV_StackPathList withRegion(QV_Region? region) => where(path => path.contains(region));

    /// <param name="reachedOnly">Only paths that are valid.</param>
    public QV_StackPathList withStructureOnObjective(bool reachedOnly) => where(reachedOnly, static region => region.hasStructure);
    public QV_StackPathList withAirportOnObjective(bool reachedOnly) => where(reachedOnly, static region => region.hasAirport);
    public QV_StackPathList withPortOnObjective(bool reachedOnly) => where(reachedOnly, static region => region.hasPort);

    /// <summary>Where the side's units can take the unit aboard. Null without a unit or a side.</summary>
    public QV_StackPathList? withTransportOnObjective(QV_Unit? unit, QV_NationSide? unitSide, bool reachedOnly) => unit is null || unitSide is null ? null
        : where(reachedOnly, region => region.unitsAllied(unitSide, false).canTransport(unit) == TransportCasesType.Ok);

    QV_StackPathList where(Func<QV_StackPath, bool> fits) => new(list.Where(fits));
    QV_StackPathList where(bool reachedOnly, Predicate<QV_Region> fits) =>
        where(path => path.objective is { } objective && (!reachedOnly || path.valid()) && fits(objective));

    public QV_RegionList? objectiveList(bool reachedOnly) => count == 0 ? null
        : new(list.Where(path => !reachedOnly || path.valid()).Select(path => path.objective).OfType<QV_Region>().Distinct());

    public QV_RegionList objectiveReachables() => new(list.Select(path => path.objectiveReachable()).OfType<QV_Region>().Distinct());

    /// <summary>The last region of each path that has one of the states.</summary>
    public QV_RegionList? lastRegionsWithState(params RegionState[] states)
    {
        var found = new QV_RegionList(list.Select(path => path.lastRegionWithState(states)).OfType<QV_Region>().Distinct());
        return found.count == 0 ? null : found;
    }

    /// <summary>The first of the best. Null when none is worth anything.</summary>
    public QV_StackPath? withHighestRangeRatio() => best(list);

    public QV_StackPath? highestRangeRatioForObjectiveReachable(QV_Region? region) => best(list.Where(path => path.objectiveReachable() == region));

    static QV_StackPath? best(IEnumerable<QV_StackPath> paths)
    {
        QV_StackPath? best = null;
        foreach (var path in paths)
            if (path.rangeRatio > (best?.rangeRatio ?? 0)) best = path;
        return best;
    }

    /// <summary>Every path as cheap as the cheapest.</summary>
    public QV_StackPathList? withLowestMoveCost()
    {
        if (count == 0) return null;
        double lowest = list.Min(static path => path.cost);
        return where(path => path.cost == lowest);
    }

    public static implicit operator bool(QV_StackPathList? paths) => paths is { count: > 0 };
}
