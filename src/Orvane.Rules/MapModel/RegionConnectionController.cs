namespace Orvane.Rules;

public class RegionConnectionController() : ModelRegistry<RegionConnection>("connections")
{
    /// <summary>The connections of the region. Null when there are none. During the game use
    /// `QV_Region.connections`, which needs no search.</summary>
    public List<RegionConnection>? connectionsFor(QV_Region? region) =>
        this.Where(connection => connection.contains(region)).ToList() is { Count: > 0 } found ? found : null;

    /// <summary>The connections of all regions, by the region's id. A search for each region alone would
    /// take much longer on large maps.</summary>
    internal Dictionary<Guid, List<RegionConnection>> byRegion()
    {
        Dictionary<Guid, List<RegionConnection>> touching = [];
        foreach (var connection in this)
        {
            note(connection.regionA, connection);
            if (connection.regionB != connection.regionA)
                note(connection.regionB, connection);
        }
        return touching;

        void note(QV_Region? end, RegionConnection connection)
        {
            if (end == null)
                return;
            if (!touching.TryGetValue(end.id, out var list))
                touching[end.id] = list = [];
            list.Add(connection);
        }
    }

    /// <summary>Adds a connection that was not read from a file.</summary>
    public void add(RegionConnection connection) => register(connection);

    protected override RegionConnection create(Guid id, Dictionary<string, object?> entry) => new(id);

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var connection in this)
            connection.updateIdModels(sc);
    }
}
