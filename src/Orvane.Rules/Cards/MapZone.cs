namespace Orvane.Rules;

/// <summary>A part of the map named by a data record: regions, areas, theatres, or nothing.</summary>
public sealed partial class MapZone
{
    public MapZoneType zoneType { get; private set; } = MapZoneType.Empty;

    public MapZone() { }
    public MapZone(MapZoneType type) => throw new NotImplementedException();
    public MapZone(MapZone? zone) => throw new NotImplementedException();

    public bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public Dictionary<string, object?> toDictionary() => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();

    /// <summary>Always a new list.</summary>
    public QV_RegionList regions(DomainType domain) => throw new NotImplementedException();
    public int count => throw new NotImplementedException();
    public bool contains(QV_Region? r) => throw new NotImplementedException();
    public bool contains(QV_Structure? s) => throw new NotImplementedException();
    public bool contains(QV_Unit? u, bool inclStructure) => throw new NotImplementedException();
    public bool contains(List<QV_Unit>? units, bool inclStructure) => throw new NotImplementedException();
    public int numUnitsContained(List<QV_Unit>? units, bool inclStructure) => throw new NotImplementedException();
    public List<QV_Unit>? filterUnits(List<QV_Unit>? units, bool inclStructure) => throw new NotImplementedException();
    public QV_UnitStack? filterUnits(QV_UnitStack? units, bool inclStructure) => throw new NotImplementedException();
    public QV_UnitStack units(bool inclStructure) => throw new NotImplementedException();
    public void addRegions(QV_RegionList? list) => throw new NotImplementedException();
}
