namespace Orvane.Rules;

public class RegionConnectionController() : ModelRegistry<RegionConnection>("connections")
{
    /// <summary>Null when none touches the region. In play a region knows its own connections.</summary>
    public List<RegionConnection>? connectionsFor(QV_Region? region) =>
        this.Where(connection => connection.contains(region)).ToList() is { Count: > 0 } found ? found : null;

    /// <summary>The connections of every region at once: asking for each region would grow with their square.</summary>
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

    /// <summary>Takes a connection made elsewhere than in a file.</summary>
    public void add(RegionConnection connection) => register(connection);

    protected override RegionConnection create(Guid id, Dictionary<string, object?> entry) => new(id);

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var connection in this)
            connection.updateIdModels(sc);
    }
}
