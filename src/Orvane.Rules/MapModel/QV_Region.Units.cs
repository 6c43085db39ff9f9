namespace Orvane.Rules;

public partial class QV_Region
{
    public List<QV_UnitStackList> stacks(bool inStructure) => throw new NotImplementedException();
    public QV_UnitStack units(bool inStructure) => throw new NotImplementedException();
    public QV_UnitStack unitsAllied(QV_NationSide? side, bool inStructureUnits) => throw new NotImplementedException();
    public QV_UnitStack unitsEnemy(QV_NationSide? side, bool inStructureUnits) => throw new NotImplementedException();
    public QV_UnitStack unitsFromNation(QV_Nation? nation, QV_NationSide? side, bool inStructure) => throw new NotImplementedException();
    public QV_UnitStackList unitsAlliedStackList(QV_NationSide? side, bool inStructureUnits) => throw new NotImplementedException();
    public QV_UnitStackList unitsEnemyStackList(QV_NationSide? side, bool inStructureUnits) => throw new NotImplementedException();

    public QV_UnitStack unitsAlliedForCombatDomain(QV_NationSide? side, DomainType combatDomain, bool inStructure) => throw new NotImplementedException();
    public QV_UnitStack unitsAlliedForCombatDomain(QV_NationSide? side, DomainType combatDomain, bool canFight, bool inStructure) => throw new NotImplementedException();
    public QV_UnitStack alliedLeadersInCombatDomain(QV_NationSide? side, DomainType combatDomain, bool inStructure) => throw new NotImplementedException();
    public QV_UnitStack unitsEnemyForCombatDomain(QV_NationSide? side, DomainType combatDomain, bool inStructure) => throw new NotImplementedException();
    public QV_UnitStack unitsEnemyForCombatDomain(QV_NationSide? side, DomainType combatDomain, bool canFight, bool inStructure) => throw new NotImplementedException();
    public QV_UnitStack unitsEnemyForMoveDomain(QV_NationSide? side, DomainType moveDomain, bool inStructure) => throw new NotImplementedException();
    public QV_UnitStack enemyLeadersInCombatDomain(QV_NationSide? side, DomainType combatDomain, bool inStructure) => throw new NotImplementedException();

    public QV_UnitStackList? stackFor(QV_Unit? unit, bool inStructure) => throw new NotImplementedException();
    public bool contains(QV_Unit? unit, bool inStructure, bool includeTransported) => throw new NotImplementedException();
    public bool contains(QV_UnitStack? stack, bool inStructure, bool includeTransported) => throw new NotImplementedException();
    public bool contains(QV_Structure? structure) => throw new NotImplementedException();
    public bool containsHost(QV_CoreModel? host, bool inStructure, bool includeTransported) => throw new NotImplementedException();
    public bool hasEnemyUnit(QV_NationSide? side, bool inStructure) => throw new NotImplementedException();
    public bool hasAlliedUnit(QV_NationSide? side, bool inStructure, bool withTransportCapacity) => throw new NotImplementedException();
    public bool hasHiddenEnemyUnit(QV_NationSide? side) => throw new NotImplementedException();
    public bool hasUnhiddenEnemyUnits(QV_NationSide? side) => throw new NotImplementedException();
    public bool hasVisibleInsideUnits() => throw new NotImplementedException();
    public QV_UnitStack aircraftCarrier(QV_NationSide? side) => throw new NotImplementedException();

    public static List<QV_Unit>? filterUnits(QV_RegionList? regions, List<QV_Unit>? units, bool inclStructure) => throw new NotImplementedException();
    public static List<QV_UnitStackList>? filterStacks(QV_RegionList? regions, List<QV_UnitStackList>? stacks, bool inclStructure) => throw new NotImplementedException();
    public static QV_RegionList? filterRegions(QV_RegionList? regions, QV_UnitStack? units, bool inclStructure) => throw new NotImplementedException();
    public static QV_RegionList? filterRegions(QV_RegionList? regions, List<QV_UnitStackList>? stacks, bool inclStructure) => throw new NotImplementedException();
}
