namespace Orvane.Rules;

public partial class QV_Region
{
    public RegionAnchorController anchors { get; set; } = null!;

    public int anchorCount() => throw new NotImplementedException();
    public List<RegionAnchor> anchorType(RegionAnchorType type) => throw new NotImplementedException();
    public RegionAnchor? anchorTypeFirstOccurence(RegionAnchorType type) => throw new NotImplementedException();
    public bool hasAnchorType(RegionAnchorType type) => throw new NotImplementedException();
    public RegionAnchor addAnchor(RegionAnchorType type) => throw new NotImplementedException();
    /// <summary>The region keeps a copy: go on with the slot that is answered.</summary>
    public RegionAnchor? addAnchor(RegionAnchor? anchor) => throw new NotImplementedException();
    public bool removeAnchor(RegionAnchorType type) => throw new NotImplementedException();
    public bool removeAnchor(RegionAnchor? anchor) => throw new NotImplementedException();
    public void clearAnchors() => throw new NotImplementedException();

    public RegionAnchorStructure? structuresAnchor => throw new NotImplementedException();
    public QV_Structure? structure => throw new NotImplementedException();
    public bool hasStructure => throw new NotImplementedException();
    public RegionAnchorStructure? port => throw new NotImplementedException();
    public bool hasPort => throw new NotImplementedException();
    public RegionAnchorStructure? airport => throw new NotImplementedException();
    public bool hasAirport => throw new NotImplementedException();
    public QV_Structure? fortresse => throw new NotImplementedException();
    public bool hasFortress => throw new NotImplementedException();

    public List<RegionAnchorUnit> unitsAnchors() => throw new NotImplementedException();
    public RegionAnchorUnit? unitAnchor(QV_UnitStack? stack) => throw new NotImplementedException();
    public RegionAnchorUnit? firstFreeAnchorUnit() => throw new NotImplementedException();
    public RegionAnchorUnit? firstOccupiedAnchorUnit(QV_NationSide? side) => throw new NotImplementedException();
    public RegionAnchorUnit? firstAlliedAnchorUnit(QV_NationSide? side, DomainType domain) => throw new NotImplementedException();
    public RegionAnchorUnit? firstAlliedAnchorUnit(QV_NationSide? side, DomainType mainDomain, List<DomainType>? altDomains) => throw new NotImplementedException();
    public RegionAnchorUnit? firstEnemyAnchorUnit(QV_NationSide? side) => throw new NotImplementedException();
    public List<RegionAnchorUnit> anchorUnitsAllied(QV_NationSide? side) => throw new NotImplementedException();
    public List<RegionAnchorUnit> anchorUnitsEnemy(QV_NationSide? side) => throw new NotImplementedException();
    public List<RegionAnchorUnit>? anchorUnitsAllied(QV_Player? player) => throw new NotImplementedException();
    public List<RegionAnchorUnit>? anchorUnitsEnemy(QV_Player? player) => throw new NotImplementedException();

    /// <summary>Joins the side's slot, else takes a free one; null when the region has neither and nothing was placed.</summary>
    public RegionAnchorUnit? addStack(QV_UnitStack stack, QV_NationSide? side) => throw new NotImplementedException();
    /// <summary>Places the stack in a slot of its own: a free one, else a new one. Always finds room.</summary>
    public RegionAnchorUnit placeStack(QV_UnitStack stack) => throw new NotImplementedException();
    /// <summary>Takes the units out of every slot and of the structure; slots made in play go when they are empty.</summary>
    public void removeStack(QV_UnitStack? stack) => throw new NotImplementedException();
    public void removeDeadUnits() => throw new NotImplementedException();
    public void clearUnits(RegionAnchorType unitType) => throw new NotImplementedException();
    /// <summary>Merges a side's slots of one domain into the first of them; units inside hosts stay where they are.</summary>
    public void fusionAnchorUnitStacks(QV_NationSide? side, DomainType moveDomain) => throw new NotImplementedException();
    /// <summary>The same for every side that stands here.</summary>
    public void fusionAnchorUnitStacks(DomainType moveDomain) => throw new NotImplementedException();
    public List<QV_NationSide> anchorsSide() => throw new NotImplementedException();
}
