namespace Orvane.Rules;

public partial class QV_Region
{
    QV_Region[]? pNeighbours;

    public RegionConnection[]? connections { get; set { field = value; forgetNeighbours(); } }

    /// <summary>The neighbours in the order of the connections, kept ready: for inner loops, never to be written to.</summary>
    public QV_Region[] neighbours => pNeighbours ??=
        [.. (connections ?? []).Select(connection => connection.connectedRegion(this)).OfType<QV_Region>()];

    internal void forgetNeighbours() => pNeighbours = null;

    public int connectionsCount => connections?.Length ?? 0;

    public void setConnections(List<RegionConnection>? list)
    {
        if (list is not null) connections = [.. list];
    }

    public void clearConnections() => connections = null;

    public RegionConnection? connectionWith(QV_Region? region)
    {
        if (connections is null || region is null || region == this) return null;
        foreach (var connection in connections)
            if (connection.contains(region)) return connection;
        return null;
    }

    public List<RegionConnection> connectionsWith(LocomotionType type) =>
        [.. (connections ?? []).Where(connection => connection.locomotionType == type)];
    public List<RegionConnection> connectionsWith(NaturalType type) =>
        [.. (connections ?? []).Where(connection => connection.naturalType == type)];
    public RegionConnection? firstConnectionWith(LocomotionType type) =>
        connections?.FirstOrDefault(connection => connection.locomotionType == type);
    public bool hasConnection(LocomotionType type) => connections?.Any(connection => connection.locomotionType == type) ?? false;
    public bool hasConnection(NaturalType type) => connections?.Any(connection => connection.naturalType == type) ?? false;
    public bool containsConnection(Guid id) => id != Guid.Empty && (connections?.Any(connection => connection.id == id) ?? false);
    public bool hasRailRoad(QV_UnitStack? stack) => connections?.Any(connection => connection.hasRailRoad(stack)) ?? false;

    /// <summary>A new list, free to change; inner loops read <see cref="neighbours"/>.</summary>
    public QV_RegionList connectedRegions => new(neighbours);

    public string getConnectedRegionsString() => $"[{string.Concat(neighbours.Select(region => region + ", "))}]";

    public bool isAdjacent(QV_Region? toRegion) => toRegion is not null && Array.Exists(neighbours, region => region == toRegion);

    /// <summary>Null when none fits, as wherever a search over the map comes back without a find.</summary>
    QV_RegionList? neighboursWhere(Predicate<QV_Region> fits)
    {
        var found = Array.FindAll(neighbours, fits);
        return found.Length == 0 ? null : new QV_RegionList(found);
    }

    IEnumerable<QV_Region> across(Func<RegionConnection, bool> fits) =>
        (connections ?? []).Where(fits).Select(connection => connection.connectedRegion(this)).OfType<QV_Region>();

    public QV_RegionList? portConnectedRegions()
    {
        var found = new QV_RegionList(across(connection => connection.hasPort()).Where(region => region.domain == DomainType.Sea));
        return found.count == 0 ? null : found;
    }

    public QV_RegionList? structureConnectedRegions() => neighboursWhere(region => region.hasStructure);

    /// <summary>Where transported units may go ashore.</summary>
    public QV_RegionList disembarkRegions() =>
        new(across(connection => connection.naturalType == NaturalType.Beach || connection.hasPort()));

    public QV_RegionList? connectedCommonRegions(QV_Region region) => neighboursWhere(region.isAdjacent);
    public QV_RegionList? connectedNotCommonRegions(QV_Region region) =>
        neighboursWhere(other => other != region && !region.isAdjacent(other));

    public bool isAdjacentToEnemy() => nationSide is null || Array.Exists(neighbours, region => !nationSide.contains(region));
    public bool isAdjacentToAllied() => nationSide is null || Array.Exists(neighbours, region => nationSide.contains(region));
}
