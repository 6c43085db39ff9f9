namespace Orvane.Rules;

public partial class QV_Region
{
    public RegionAnchorController anchors { get; } = new();

    public int anchorCount() => anchors.count;

    public RegionAnchor? anchorTypeFirstOccurence(RegionAnchorType type) => anchors.firstAnchorType(type);

    public bool hasAnchorType(RegionAnchorType type) => anchors.anchors.Exists(anchor => anchor.type == type && anchor.enabled);

    public RegionAnchor addAnchor(RegionAnchorType type) => anchors.addAnchor(type);

    public RegionAnchorStructure? structuresAnchor => anchors.anchorStructure();
    public QV_Structure? structure => structuresAnchor?.structure;
    public bool hasStructure => structure != null;
    public RegionAnchorStructure? port => structuresAnchor is { enabled: true, structure.isPort: true } slot ? slot : null;
    public bool hasPort => port != null;
    public RegionAnchorStructure? airport => structuresAnchor is { enabled: true, structure.isAirport: true } slot ? slot : null;
    public bool hasAirport => airport != null;
    public QV_Structure? fortresse => structure is { isFortification: true } fort ? fort : null;

    public List<RegionAnchorUnit> unitsAnchors() => anchors.anchorUnits();

    public RegionAnchorUnit? unitAnchor(QV_UnitStack? stack) => unitsAnchors().Find(slot => slot.contains(stack, false));

    public RegionAnchorUnit? firstFreeAnchorUnit() => anchors.firstFree();

    public RegionAnchorUnit? firstAlliedAnchorUnit(QV_NationSide? side, DomainType domain) => anchors.firstAllied(side, domain);

    public RegionAnchorUnit? firstAlliedAnchorUnit(QV_NationSide? side, DomainType mainDomain, List<DomainType>? altDomains) =>
        anchors.firstAllied(side, mainDomain, altDomains);

    public RegionAnchorUnit? firstEnemyAnchorUnit(QV_NationSide? side) => anchors.firstEnemy(side);

    public List<RegionAnchorUnit> anchorUnitsAllied(QV_NationSide? side) => anchors.anchorUnitsAllied(side);

    public List<RegionAnchorUnit> anchorUnitsEnemy(QV_NationSide? side) => anchors.anchorUnitsEnemy(side);

    /// <summary>Adds the stack to the side's slot, or else to a free one. Null when the region has neither of these slots. The stack is
    /// then not placed.</summary>
    public RegionAnchorUnit? addStack(QV_UnitStack stack, QV_NationSide? side)
    {
        var slot = anchors.firstAllied(side, DomainType.All) ?? anchors.firstFree();
        slot?.addStack(stack);
        return slot;
    }

    /// <summary>Places the stack in a slot of its own: a free one, or else a new one. Always finds room.</summary>
    public RegionAnchorUnit placeStack(QV_UnitStack stack)
    {
        var slot = anchors.firstFree() ?? (RegionAnchorUnit)anchors.addAnchor(RegionAnchorType.UnitsStack);
        slot.setStack(stack);
        return slot;
    }

    /// <summary>Removes the units from all slots and from the structure. Empty slots stay, so that other stacks can use them.</summary>
    public void removeStack(QV_UnitStack? stack)
    {
        foreach (var slot in anchors.anchorUnitsOccupied())
            slot.removeStack(stack);
        // Remove only units that are in this structure. Other units of the stack may be inside another structure, and must still be marked
        // as inside.
        if (structure is { unitCount: > 0 } built)
            built.removeStack(built.toStack.commonUnits(stack));
    }

    public void removeDeadUnits()
    {
        foreach (var slot in anchors.anchorUnitsOccupied())
            slot.removeDeadUnits();
        structure?.removeDeadUnits();
    }
}
