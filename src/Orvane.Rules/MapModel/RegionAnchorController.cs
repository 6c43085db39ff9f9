namespace Orvane.Rules;

/// <summary>The slots of one region, in order.</summary>
public partial class RegionAnchorController
{
    public List<RegionAnchor> anchors { get; } = [];

    public int count => anchors.Count;
    public RegionAnchor? this[int index] => throw new NotImplementedException();
    public RegionAnchor? this[Guid id] => throw new NotImplementedException();
    public List<RegionAnchor> this[RegionAnchorType type] => throw new NotImplementedException();
    public List<RegionAnchor> anchorType(RegionAnchorType type) => throw new NotImplementedException();
    public RegionAnchor? firstAnchorType(RegionAnchorType type) => throw new NotImplementedException();
    public List<RegionAnchorUnit> anchorUnits() => throw new NotImplementedException();
    public List<RegionAnchorUnit> anchorUnits(DomainType mainMoveDomain) => throw new NotImplementedException();
    public List<RegionAnchorUnit> anchorUnitsAllied(QV_NationSide? side) => throw new NotImplementedException();
    public List<RegionAnchorUnit> anchorUnitsEnemy(QV_NationSide? side) => throw new NotImplementedException();
    public List<RegionAnchorUnit> anchorUnitsOccupied() => throw new NotImplementedException();
    public RegionAnchorUnit? anchorUnit(QV_Unit? unit, bool includeTransported) => throw new NotImplementedException();
    public RegionAnchorUnit? firstAllied(QV_NationSide? side, DomainType domain) => throw new NotImplementedException();
    public RegionAnchorUnit? firstAllied(QV_NationSide? side, DomainType mainDomain, List<DomainType>? altDomains) => throw new NotImplementedException();
    public RegionAnchorUnit? firstEnemy(QV_NationSide? side) => throw new NotImplementedException();
    public RegionAnchorUnit? firstFree() => throw new NotImplementedException();
    public RegionAnchorUnit? firstOccupied(QV_NationSide? side) => throw new NotImplementedException();
    public bool hasAlliedAnchorUnit(QV_NationSide? side) => throw new NotImplementedException();
    public bool hasEnemyAnchorUnit(QV_NationSide? side) => throw new NotImplementedException();
    public List<RegionAnchorUnit> anchorsForMainMoveDomain(DomainType domain, QV_NationSide? side) => throw new NotImplementedException();
    public RegionAnchorStructure? anchorStructure() => throw new NotImplementedException();
    public static bool isDefaultAnchor(RegionAnchorType type) => type is not (RegionAnchorType.Undefined or RegionAnchorType.UnitsStack);
    public RegionAnchor? addAnchor(RegionAnchor? anchor) => throw new NotImplementedException();
    public RegionAnchor addAnchor(RegionAnchorType type) => throw new NotImplementedException();
    public bool removeAnchor(RegionAnchor? anchor) => throw new NotImplementedException();
    public bool removeAnchor(RegionAnchorType type) => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
}
