using System.Numerics;

namespace Orvane.Rules;

/// <summary>The slot where stacks stand.</summary>
public partial class RegionAnchorUnit : RegionAnchor
{
    public QV_UnitStackList stacks { get; set; } = null!;
    public Vector3 finalRegionPosition { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public Vector3 finalMapPosition { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public RegionAnchorUnit() => throw new NotImplementedException();
    public RegionAnchorUnit(QV_UnitStack stack) => throw new NotImplementedException();
    public RegionAnchorUnit(RegionAnchor other) => throw new NotImplementedException();

    public int unitCount => throw new NotImplementedException();
    public int stackCount => throw new NotImplementedException();
    public QV_UnitStack? stackAtIndex(int index) => throw new NotImplementedException();
    public QV_UnitStack toStack => throw new NotImplementedException();
    public QV_Nation? nation => throw new NotImplementedException();
    public DomainType mainMoveDomain => throw new NotImplementedException();
    public bool isHosted => throw new NotImplementedException();
    public bool insideStructure { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public bool insideTransport => throw new NotImplementedException();
    public RegionAnchorType hostType => throw new NotImplementedException();
    public QV_UnitStack hostAsStack => throw new NotImplementedException();
    public QV_Structure? hostAsStructure => throw new NotImplementedException();
    public QV_Structure? structureStackIsIn => throw new NotImplementedException();
    public QV_StructureList lastStructures => throw new NotImplementedException();
    public QV_UnitStack lastTransporters => throw new NotImplementedException();

    public void setStack(QV_UnitStack stack) => throw new NotImplementedException();
    public void addStack(QV_UnitStack stack) => throw new NotImplementedException();
    public void addUnit(QV_Unit unit) => throw new NotImplementedException();
    public QV_UnitStack? addTransportedUnit(QV_UnitStack stack) => throw new NotImplementedException();
    public bool removeUnit(QV_Unit unit) => throw new NotImplementedException();
    public void removeStack(QV_UnitStack? stack) => throw new NotImplementedException();
    public void removeDeadUnits() => throw new NotImplementedException();
    public void resetUnits() => throw new NotImplementedException();
    public void resetPanics() => throw new NotImplementedException();
    public void fusion(RegionAnchorUnit? anchor) => throw new NotImplementedException();
    public void fusion(List<RegionAnchorUnit> anchors) => throw new NotImplementedException();
    public void fusionUnitStacks() => throw new NotImplementedException();
    public void setLastMovementPath(QV_RegionList regions) => throw new NotImplementedException();
    public void kill(UnitDamageCause cause, Guid contextEntityId) => throw new NotImplementedException();

    public bool contains(QV_Unit? unit, bool includeTransported) => throw new NotImplementedException();
    public bool contains(QV_UnitStack? stack, bool includeTransported) => throw new NotImplementedException();
    public bool hasDead() => throw new NotImplementedException();
    public bool hasMoveDomain(DomainType domain) => throw new NotImplementedException();
    public bool hasOneMoveDomain(List<DomainType> domains) => throw new NotImplementedException();
    public bool canMoveOn(DomainType domain) => throw new NotImplementedException();
    public QV_UnitStack withMainMoveDomain(DomainType domain) => throw new NotImplementedException();
    public List<DomainType> commonMoveDomains() => throw new NotImplementedException();
    public QV_UnitStack unitsAllowedToMove() => throw new NotImplementedException();
    public QV_UnitStack unitsWithCombatDomain(DomainType domain) => throw new NotImplementedException();
    public QV_UnitStack unitsWithCombatDomain(DomainType domain, bool canFight) => throw new NotImplementedException();
    public QV_UnitStack leaderInCombatDomain(DomainType domain) => throw new NotImplementedException();
    public QV_RegionList? lastMovementPath(int stackIndex) => throw new NotImplementedException();
}
