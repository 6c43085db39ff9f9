namespace Orvane.Rules;

public class TerrainController() : ModelRegistry<QV_Terrain>("terraintypes")
{
    public QV_Terrain? terrainFor(Guid id) => this[id];

    public void addTerrain(QV_Terrain? terrain)
    {
        if (terrain != null)
            register(terrain);
    }

    protected override QV_Terrain create(Guid id, Dictionary<string, object?> entry) => new(id);
}
