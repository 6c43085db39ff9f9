namespace Orvane.Rules;

public partial class QV_Region
{
    RegionAnchorProduction? productionSlot => anchors.firstAnchorType(RegionAnchorType.Production) as RegionAnchorProduction;

    public bool canProduce(QV_Unit? unit)
    {
        if (unit == null || nationSide == null || productionSlot?.canProduce(unit) != true || isForbidden(unit))
            return false;
        if (!nationSide.contains(unit.nation))
            return false;

        var built = structure;
        if (built != null && !nationSide.contains(built.nation))
            return false;
        return unit.moveDomains() switch
        {
            [DomainType.Air] => built is { isAirport: true },
            [DomainType.Sea] => built is { isPort: true },
            _ => true,
        };
    }

    public bool produces(QV_Unit? unit) => productionSlot?.isProduced(unit) ?? false;

    public bool producesUnits() => productionSlot?.unitCount() > 0;

    public QV_UnitStack? unitsInProduction() => producesUnits() ? productionSlot!.unitsInProduction : null;

    public void addProduction(QV_Unit unit) => productionSlot?.addProduction(unit);

    public bool removeProduction(QV_Unit? unit) => productionSlot?.removeProduction(unit) ?? false;

    public void addProductibleUnits(QV_UnitStack? units) => productionSlot?.addProductible(units);

    public void removeProductibleUnits(QV_UnitStack? units) => productionSlot?.removeProductible(units);

    public void enableProductionAnchor(bool state) => enableSlots(RegionAnchorType.Production, state);

    void enableSlots(RegionAnchorType type, bool state)
    {
        if (state && anchors.firstAnchorType(type) == null)
            anchors.addAnchor(type);
        foreach (var anchor in anchors.anchors)
            if (anchor.type == type)
                anchor.enabled = state;
    }
}
