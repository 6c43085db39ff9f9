namespace Orvane.Rules;

public partial class StructureController : CoreController
{
    public QV_StructureList structures => throw new NotImplementedException();
    public QV_Structure? currentSelected { get; set; }

    public List<QV_Structure> toList => throw new NotImplementedException();
    public int count => throw new NotImplementedException();
    public QV_Structure? this[int index] => throw new NotImplementedException();
    public QV_Structure? this[Guid id] => throw new NotImplementedException();
    public QV_Structure? this[string name] => throw new NotImplementedException();
    public QV_Structure? structureAtIndex(int index) => throw new NotImplementedException();
    public bool contains(QV_Structure? structure) => throw new NotImplementedException();
    public QV_Structure? withUnit(QV_Unit? unit) => throw new NotImplementedException();
    public QV_StructureList withNation(QV_Nation? nation) => throw new NotImplementedException();
    public QV_StructureList withoutNation(QV_Nation? nation) => throw new NotImplementedException();
    public QV_StructureList withNationSide(QV_NationSide? side) => throw new NotImplementedException();
    public QV_StructureList withoutNationSide(QV_NationSide? side) => throw new NotImplementedException();
    public QV_StructureList withNoSide() => throw new NotImplementedException();
    public QV_StructureList withSiege(bool withModificators) => throw new NotImplementedException();
    public QV_StructureList withPort() => throw new NotImplementedException();
    public QV_StructureList withAirport() => throw new NotImplementedException();

    public void addStructure(QV_Structure? structure) => throw new NotImplementedException();
    public bool removeStructure(QV_Structure? structure) => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
    public void fusionAnchorUnitStacks() => throw new NotImplementedException();
}
