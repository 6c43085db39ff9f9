namespace Orvane.Rules;

public partial class QV_Region
{
    public List<QV_UnitStackList> stacks(bool inStructure)
    {
        List<QV_UnitStackList> found = [];
        foreach (var anchor in anchors.anchors)
        {
            if (anchor is RegionAnchorUnit { free: false } slot)
                found.Add(slot.stacks);
            if (inStructure && anchor is RegionAnchorStructure { structure: { unitCount: > 0 } built })
                found.Add(built.stacks);
        }
        return found;
    }

    public QV_UnitStack units(bool inStructure) => gather(stacks(inStructure));

    static QV_UnitStack gather(IEnumerable<QV_UnitStackList> lists)
    {
        var all = new QV_UnitStack();
        foreach (var list in lists)
        foreach (var stack in list)
            all.addUnit(stack);
        return all;
    }

    public QV_UnitStack unitsAllied(QV_NationSide? side, bool inStructureUnits)
    {
        var allied = gather(anchorUnitsAllied(side).Select(slot => slot.stacks));
        return inStructureUnits && side != null ? allied.addUnit(structure?.stacks.withSide(side)) : allied;
    }

    public QV_UnitStack unitsEnemy(QV_NationSide? side, bool inStructureUnits)
    {
        var enemy = gather(anchorUnitsEnemy(side).Select(slot => slot.stacks));
        return inStructureUnits ? enemy.addUnit(enemyStructure(side)?.toStack) : enemy;
    }

    QV_Structure? enemyStructure(QV_NationSide? side) =>
        side != null && structure is { } built && !side.contains(built.nation) ? built : null;

    public QV_UnitStackList unitsAlliedStackList(QV_NationSide? side, bool inStructureUnits) =>
        stackList(anchorUnitsAllied(side), inStructureUnits && side != null ? structure?.stacks.withSide(side) : null);

    public QV_UnitStackList unitsEnemyStackList(QV_NationSide? side, bool inStructureUnits) =>
        stackList(anchorUnitsEnemy(side), inStructureUnits && side != null ? structure?.stacks.withoutSide(side) : null);

    // Units inside a structure are not divided into stacks, so they are grouped by the domain in which they move.
    static QV_UnitStackList stackList(List<RegionAnchorUnit> slots, QV_UnitStack? inside)
    {
        var list = new QV_UnitStackList();
        foreach (var slot in slots)
            if (!list.contains(slot.toStack, false))
                list.addStack(slot.stacks);
        foreach (var stack in inside?.groupByMainMoveDomain()?.Values ?? Enumerable.Empty<QV_UnitStack>())
            list.addStack(stack);
        return list;
    }

    public QV_UnitStack unitsEnemyForMoveDomain(QV_NationSide? side, DomainType moveDomain, bool inStructure) =>
        unitsEnemy(side, inStructure).withMoveDomain(moveDomain);

    public QV_UnitStackList? stackFor(QV_Unit? unit, bool inStructure) => stacks(inStructure).Find(list => list.contains(unit, false));

    public bool contains(QV_Unit? unit, bool inStructure, bool includeTransported)
    {
        foreach (var anchor in anchors.anchors)
        {
            if (anchor is RegionAnchorUnit slot && slot.contains(unit, includeTransported))
                return true;
            if (inStructure && anchor is RegionAnchorStructure { structure: { } built } && built.stacks.contains(unit, includeTransported))
                return true;
        }
        return false;
    }

    public bool contains(QV_UnitStack? stack, bool inStructure, bool includeTransported)
    {
        foreach (var anchor in anchors.anchors)
        {
            if (anchor is RegionAnchorUnit slot && slot.contains(stack, includeTransported))
                return true;
            if (inStructure && anchor is RegionAnchorStructure { structure: { } built } && built.stacks.contains(stack, includeTransported))
                return true;
        }
        return false;
    }

    public bool contains(QV_Structure? structure)
    {
        if (structure == null)
            return false;
        foreach (var anchor in anchors.anchors)
            if (anchor is RegionAnchorStructure { structure: { } built } && built.id == structure.id)
                return true;
        return false;
    }

    public bool containsHost(QV_CoreModel? host, bool inStructure, bool includeTransported) =>
        host switch
        {
            QV_Unit unit => contains(unit, inStructure, includeTransported),
            QV_Structure built => contains(built),
            _ => false,
        };

    // Path searches call this method for every region of every path, so it must not create lists.
    public bool hasEnemyUnit(QV_NationSide? side, bool inStructure) =>
        anchors.firstEnemy(side) != null || inStructure && enemyStructure(side) is { unitCount: > 0 };

    /// <summary>Whether a visible enemy is in the region, outside its structure.</summary>
    public bool showsEnemyOf(QV_NationSide? side) => hasEnemyUnit(side, false) && !unitsEnemy(side, false).isHidden();

    public int countEnemy(QV_NationSide? side, UnitCategoryType category)
    {
        int count = 0;
        foreach (var anchor in anchors.anchors)
            if (anchor is RegionAnchorUnit slot && slot.isEnemy(side))
                count += slot.stacks.countFor(category);
        return count;
    }

    public bool hasAlliedUnit(QV_NationSide? side, bool inStructure, bool withTransportCapacity) =>
        withTransportCapacity
            ? !unitsAllied(side, inStructure).withTransportCapacity().isEmpty
            : anchors.firstOccupied(side) != null || inStructure && hasInside(side);

    bool hasInside(QV_NationSide? side) => side != null && structure is { unitCount: > 0 } built && !built.stacks.withSide(side).isEmpty;

    public bool hasHiddenEnemyUnit(QV_NationSide? side) => unitsEnemy(side, false).hasHiddenUnit();
}
