namespace Orvane.Rules;

/// <summary>A named part of the map: its additional regions, then those of its areas.</summary>
public partial class QV_Theater : QV_CoreModel
{
    public List<string>? areas { get; set; }
    public QV_RegionList? regions { get; set; }
    public bool custom { get; set; }

    public QV_Theater() => throw new NotImplementedException();
    public QV_Theater(Guid id) => throw new NotImplementedException();

    public int areaCount => throw new NotImplementedException();
    public int regionCount => throw new NotImplementedException();
    public QV_Region? this[int index] => throw new NotImplementedException();
    public bool contains(QV_Region? region) => throw new NotImplementedException();
    public bool contains(string area) => throw new NotImplementedException();
    public void addArea(string area) => throw new NotImplementedException();
    public List<string> areasWith(QV_Region? region) => throw new NotImplementedException();
    public QV_RegionList? regionsForArea(string? area) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();
}
