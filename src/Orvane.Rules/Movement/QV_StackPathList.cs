namespace Orvane.Rules;

/// <summary>Several paths of one stack.</summary>
public class QV_StackPathList : IEnumerable<QV_StackPath>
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

    /// <summary>Adds a path, unless it is that of another stack.</summary>
    public void add(QV_StackPath? stackPath)
    {
        if (stackPath != null && (count == 0 || stackPath.stack == stack))
            list.Add(stackPath);
    }

    public QV_StackPath? firstValid() => list.Find(static path => path.valid());

    /// <param name="reachedOnly">Leaves out paths that are not valid.</param>
    public QV_StackPathList withStructureOnObjective(bool reachedOnly) => where(reachedOnly, static region => region.hasStructure);

    public QV_StackPathList withAirportOnObjective(bool reachedOnly) => where(reachedOnly, static region => region.hasAirport);

    public QV_StackPathList withPortOnObjective(bool reachedOnly) => where(reachedOnly, static region => region.hasPort);

    /// <summary>The paths to regions with a structure, except structures that a card closes to the side.</summary>
    public QV_StackPathList withOpenStructureOnObjective(QV_NationSide? side) =>
        where(false, region => region.structure is { } structure && (side == null || structure.closedBy(side) == null));

    /// <summary>The paths to regions where units of the side have room for the unit. Null without a unit or a side.</summary>
    public QV_StackPathList? withTransportOnObjective(QV_Unit? unit, QV_NationSide? unitSide, bool reachedOnly) =>
        unit == null || unitSide == null
            ? null
            : where(reachedOnly, region => region.unitsAllied(unitSide, false).canTransport(unit) == TransportCasesType.Ok);

    QV_StackPathList where(Func<QV_StackPath, bool> fits) => new(list.Where(fits));

    QV_StackPathList where(bool reachedOnly, Predicate<QV_Region> fits) =>
        where(path => path.objective is { } objective && (!reachedOnly || path.valid()) && fits(objective));

    /// <summary>All paths that cost as little as the cheapest one.</summary>
    public QV_StackPathList? withLowestMoveCost()
    {
        if (count == 0)
            return null;
        double lowest = list.Min(static path => path.cost);
        return where(path => path.cost == lowest);
    }
}
