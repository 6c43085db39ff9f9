namespace Orvane.Rules;

public partial class TerrainController : CoreController
{
    public List<QV_Terrain> list => throw new NotImplementedException();
    public int count => throw new NotImplementedException();
    public QV_Terrain? this[int index] => throw new NotImplementedException();
    public QV_Terrain? this[Guid id] => throw new NotImplementedException();
    public QV_Terrain? terrainFor(Guid id) => throw new NotImplementedException();
    public bool contains(QV_Terrain? terrain) => throw new NotImplementedException();
    public List<string> listNames() => throw new NotImplementedException();
    public void addTerrain(QV_Terrain? terrain) => throw new NotImplementedException();
    public bool removeTerrain(QV_Terrain? terrain) => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
}
