namespace Orvane.Rules;

public partial class QV_Structure
{
    public bool contains(QV_Unit? unit) => throw new NotImplementedException();
    public int unitCount => throw new NotImplementedException();
    public int stackCount => throw new NotImplementedException();
    public QV_UnitStack toStack => throw new NotImplementedException();

    public bool acceptPhysical(QV_Unit unit) => throw new NotImplementedException();
    public bool acceptPhysical(QV_UnitStack? stack) => throw new NotImplementedException();
    public bool accepts(QV_UnitStack? stack, QV_NationSide side) => throw new NotImplementedException();
    /// <summary>Whether a stack may be put in here from a region: own side, no siege in the way, access not closed.</summary>
    public bool acceptDrop(ScenarioController sc, QV_UnitStack? stack, QV_Region? regionFrom) => throw new NotImplementedException();

    /// <summary>Answers the refused units, or null when all went in. Taking them out of their old place is the caller's business.</summary>
    public QV_UnitStack? addStack(QV_UnitStack? stack) => throw new NotImplementedException();
    public void setStack(QV_UnitStack? stack) => throw new NotImplementedException();
    public bool addUnit(QV_Unit unit) => throw new NotImplementedException();
    public void removeUnit(QV_Unit? unit) => throw new NotImplementedException();
    public void removeStack(QV_UnitStack? stack) => throw new NotImplementedException();
    public void removeUnits() => throw new NotImplementedException();
    public void removeDeadUnits() => throw new NotImplementedException();
    public void fusionAnchorUnitStacks() => throw new NotImplementedException();
    public void killUnits(ScenarioController sc) => throw new NotImplementedException();

    public static List<QV_Unit>? removeUnitsOutside(QV_StructureList? structures, List<QV_Unit>? units) => throw new NotImplementedException();
    public static List<QV_UnitStackList>? removeStacksOutside(QV_StructureList? structures, List<QV_UnitStackList>? stacks) => throw new NotImplementedException();
    public static QV_StructureList? filterStructures(QV_StructureList? structures, QV_UnitStack? units) => throw new NotImplementedException();
    public static QV_StructureList? filterStructures(QV_StructureList? structures, List<QV_UnitStackList>? stacks) => throw new NotImplementedException();
}
