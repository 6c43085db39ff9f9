namespace Orvane.Rules;

public partial class QV_Region
{
    QV_Region[]? pNeighbours;

    public RegionConnection[]? connections
    {
        get;
        set
        {
            field = value;
            forgetNeighbours();
        }
    }

    /// <summary>The neighbouring regions, in the order of the connections. The array is kept for fast loops, so never change it.</summary>
    public QV_Region[] neighbours =>
        pNeighbours ??= [.. (connections ?? []).Select(connection => connection.connectedRegion(this)).OfType<QV_Region>()];

    internal void forgetNeighbours() => pNeighbours = null;

    public int connectionsCount => connections?.Length ?? 0;

    public void setConnections(List<RegionConnection>? list)
    {
        if (list != null)
            connections = [.. list];
    }

    public RegionConnection? connectionWith(QV_Region? region)
    {
        if (connections == null || region == null || region == this)
            return null;
        foreach (var connection in connections)
            if (connection.contains(region))
                return connection;
        return null;
    }

    /// <summary>The neighbouring regions in a new list, which may be changed. Use `neighbours` in fast loops.</summary>
    public QV_RegionList connectedRegions => new(neighbours);

    public bool isAdjacent(QV_Region? toRegion) => toRegion != null && Array.Exists(neighbours, region => region == toRegion);

    /// <summary>Returns the neighbouring regions that fit. Null when there are none. Most searches for regions return null in this
    /// case.</summary>
    QV_RegionList? neighboursWhere(Predicate<QV_Region> fits)
    {
        var found = Array.FindAll(neighbours, fits);
        return found.Length == 0 ? null : new QV_RegionList(found);
    }

    public QV_RegionList? connectedCommonRegions(QV_Region region) => neighboursWhere(region.isAdjacent);

    public QV_RegionList? connectedNotCommonRegions(QV_Region region) =>
        neighboursWhere(other => other != region && !region.isAdjacent(other));
}
