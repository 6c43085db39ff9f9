namespace Orvane.Rules;

/// <summary>Where an effect acts or where units must stand: regions, structures or stacks.</summary>
public sealed partial class LocationSelection
{
    public LocationType type { get; private set; }
    public MapZone? zone { get; private set; }
    public StructureSelection? structureSelection { get; private set; }
    public StackSelection? stackSelection { get; private set; }
    public bool mustBeSupplied { get; private set; }
    public bool mustBeControlled { get; private set; }
    public bool mustBeEnnemyFree { get; private set; }

    public bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController? sc) => throw new NotImplementedException();
    public QV_RegionList? regions(QV_NationSide? side) => throw new NotImplementedException();
    public QV_StructureList? structures(QV_NationSide? side, QV_RegionController? rc) => throw new NotImplementedException();
    public int count(QV_RegionController? rc, QV_NationSide? side) => throw new NotImplementedException();
    public QV_RegionList? filterRegions(QV_RegionList? inList, QV_NationSide? side) => throw new NotImplementedException();
    public QV_StructureList? filterStructures(QV_StructureList? inList, QV_NationSide? side, QV_RegionController? rc) => throw new NotImplementedException();

    public bool contains(QV_Unit? u, QV_RegionController rc, QV_NationSide? side, bool inclStructure) => throw new NotImplementedException();
    public bool contains(List<QV_Unit>? units, QV_RegionController rc, QV_NationSide? side, bool inclStructure) => throw new NotImplementedException();
    public int numUnitsContained(List<QV_Unit>? units, QV_RegionController rc, QV_NationSide? side, bool inclStructure) => throw new NotImplementedException();
    public List<QV_Unit>? removeUnitsOutside(List<QV_Unit>? units, QV_RegionController rc, QV_NationSide? side, bool inclStructure) => throw new NotImplementedException();
    public QV_UnitStack? removeUnitsOutside(QV_UnitStack? units, QV_RegionController rc, QV_NationSide? side, bool inclStructure) => throw new NotImplementedException();
    public List<QV_UnitStackList>? removeStacksOutside(List<QV_UnitStackList>? stacks, QV_RegionController rc, QV_NationSide? side, bool inclStructure) => throw new NotImplementedException();
    public List<QV_Unit>? removeUnitsInside(List<QV_Unit>? units, QV_RegionController rc, QV_NationSide? side, bool inclStructure) => throw new NotImplementedException();
    public QV_UnitStack? removeUnitsInside(QV_UnitStack? units, QV_RegionController rc, QV_NationSide? side, bool inclStructure) => throw new NotImplementedException();
    public List<QV_UnitStackList>? removeStacksInside(List<QV_UnitStackList>? stacks, QV_RegionController rc, QV_NationSide? side, bool inclStructure) => throw new NotImplementedException();
}
