namespace Orvane.Rules;

public partial class TerrainController() : ModelRegistry<QV_Terrain>("terraintypes")
{
    public List<QV_Terrain> list => [.. this];
    public QV_Terrain? terrainFor(Guid id) => this[id];
    public List<string> listNames() => [.. this.Select(terrain => terrain.name).Where(name => name != "")];

    public void addTerrain(QV_Terrain? terrain)
    {
        if (terrain is not null) register(terrain);
    }

    public bool removeTerrain(QV_Terrain? terrain) => terrain is not null && unregister(terrain);

    protected override QV_Terrain create(Guid id, Dictionary<string, object?> entry) => new(id);
}
