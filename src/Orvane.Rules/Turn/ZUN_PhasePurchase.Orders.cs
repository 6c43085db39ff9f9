namespace Orvane.Rules;

// What the buying player may order. An order that is refused changes nothing and answers with the key of the reason.
public partial class ZUN_PhasePurchase
{
    public int cardsLeftToBuy => availableCards - boughtCards;

    public int totalUnitCost() => priceOf(boughtUnitsList);

    public int totalRepairCost() => boughtRepair * repairUnitCost;

    public int totalBoughtCardCost() => boughtCards * cardCost;

    public int totalCost() => totalUnitCost() + totalRepairCost() + totalBoughtCardCost();

    public int projectedTreasury() => pCurrentPlayer == null ? 0 : pCurrentPlayer.treasury - totalCost();

    static int priceOf(QV_UnitStack units) => units.Sum(unit => unit.productionCost.income);

    public bool canBuyCard() => projectedTreasury() >= cardCost;

    public bool canBuyRepair() => projectedTreasury() >= repairUnitCost;

    public string? buyCard()
    {
        if (cardsLeftToBuy < 1)
            return "Alert_NoMoreCardsToBuy";
        if (!canBuyCard())
            return "Alert_NotEnoughTreasury_Msg";
        boughtCards++;
        return null;
    }

    public string? buyRepair()
    {
        if (boughtRepair >= maxRepairsCount)
            return "Purchase_NoUnitToRepair";
        if (!canBuyRepair())
            return "Alert_NotEnoughTreasury_Msg";
        boughtRepair++;
        return null;
    }

    /// <summary>For a planner that has checked already what it buys.</summary>
    public void addBoughtCard(int count) => boughtCards += count;

    public void addRepair(int count) => boughtRepair += count;

    public bool removeBoughtCard(int count)
    {
        if (boughtCards < count)
            return false;
        boughtCards -= count;
        return true;
    }

    public bool removeRepair(int count)
    {
        if (boughtRepair < count)
            return false;
        boughtRepair -= count;
        return true;
    }

    /// <summary>Why these units cannot be bought into this region; none when they can.</summary>
    public string? refusesDrop(QV_Region region, QV_UnitStack units)
    {
        if (pCurrentPlayer?.owns(region) != true)
            return "Purchase_Drop_On_Enemy_Region";
        if (region.isBombed)
            return "Purchase_Drop_On_Bombed_Region";
        if (
            units.isEmpty
            || !units.All(unit => buyableUnitsList.contains(unit) && !boughtUnitsList.contains(unit) && region.canProduce(unit))
        )
            return "Purchase_Drop_Unit_Cannot_Be_Produced";
        return projectedTreasury() < priceOf(units) ? "Purchase_Drop_Not_Enough_Treasury" : null;
    }

    public bool canBeDropped(QV_Region region, QV_UnitStack units) => refusesDrop(region, units) == null;

    /// <summary>Puts the units into production in the region.</summary>
    public string? dropBoughtUnit(QV_Region region, QV_UnitStack units)
    {
        if (refusesDrop(region, units) is { } refusal)
            return refusal;
        region.enableProductionAnchor(true);
        foreach (var unit in units)
            region.addProduction(unit);
        units.setInProduction(true);
        boughtUnitsList.addUnit(units);
        // Whoever was lost and is built again was paid for the first time only.
        chargedUnits.ExceptWith(units.toGuid());
        return null;
    }

    /// <summary>Takes units out of production again. Only those bought in this phase give their price back.</summary>
    public void cancelProduction(ScenarioController sc, QV_UnitStack units)
    {
        foreach (var unit in units.toUnit())
        {
            if (sc.regions.getProductionRegion(unit) is not { } region)
                continue;
            region.removeProduction(unit);
            if (!region.producesUnits())
                region.enableProductionAnchor(false);
            unit.setInProduction(false);
            boughtUnitsList.removeUnit(unit);
            chargedUnits.Remove(unit.id);
            if (!buyableUnitsList.contains(unit))
                buyableUnitsList.addUnit(unit);
        }
    }

    /// <summary>Who comes into play in another way is neither built nor for sale any more: he would be delivered a second time.</summary>
    public void withdraw(ScenarioController sc, QV_UnitStack units)
    {
        cancelProduction(sc, units);
        buyableUnitsList.removeUnit(units);
    }

    public void sortBuyableByPrice(bool cheaperFirst) =>
        buyableUnitsList = new(
            cheaperFirst
                ? buyableUnitsList.OrderBy(unit => unit.productionCost.income)
                : buyableUnitsList.OrderByDescending(unit => unit.productionCost.income)
        );

    /// <summary>Land, sea, air; then by name.</summary>
    public void sortBuyableByDomain() =>
        buyableUnitsList = new(
            buyableUnitsList
                .OrderBy(unit => Array.IndexOf([DomainType.Land, DomainType.Sea, DomainType.Air], unit.mainMoveDomain))
                .ThenBy(unit => L.str(unit.name), StringComparer.CurrentCulture)
        );

    public void sortBuyableByNation() => buyableUnitsList = buyableUnitsList.sortByNation();
}
