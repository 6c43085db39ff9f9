namespace Orvane.Rules;

// The player's orders in the purchase phase. An order that is refused changes nothing, and returns the key of a text with the reason.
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

    /// <summary>Whether the player has bought nothing, although a unit for sale could be paid for and raised somewhere.</summary>
    public bool hasForgottenToBuy(ScenarioController sc) =>
        boughtUnitsList.isEmpty
        && boughtCards == 0
        && boughtRepair == 0
        && buyableUnitsList.Any(unit => sc.regions.regions.Any(region => canBeDropped(region, new(unit))));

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

    /// <summary>Adds cards without any check: for a planner that has already checked what it buys.</summary>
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

    /// <summary>The key of the text that says why these units cannot be bought for this region. Null when they can.</summary>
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

    /// <summary>How much more upkeep the player pays each turn if these units are raised in the region. Units that were ordered earlier are
    /// treated as present, so that the added upkeep of all orders sums up to the right total. Negative for a supply column, because it
    /// lowers the upkeep of the other units.</summary>
    public int addedUpkeep(QV_Region region, QV_UnitStack units)
    {
        var (side, domain) = (pCurrentPlayer?.nationSide, units.mainMoveDomain);
        // Land units are paid for region by region, but all ships together, and all aircraft together.
        var places = domain == DomainType.Land ? [region] : GM.regions.regions;
        var present = places.SelectMany(place => place.unitsAllied(side, true));
        var bought = boughtUnitsList.toUnit();
        var ordered = places
            .SelectMany(place => place.unitsInProduction() ?? new())
            .Where(unit => pCurrentPlayer?.owns(unit) == true)
            .OrderBy(bought.IndexOf);
        QV_Unit[] others = [.. present, .. ordered.TakeWhile(unit => !units.contains(unit))];
        return ZUN_PhaseMaintenance.cost(domain, others.Concat(units)) - ZUN_PhaseMaintenance.cost(domain, others);
    }

    /// <summary>Puts the units into production in the region. Returns null, or the reason when that is refused.</summary>
    public string? dropBoughtUnit(QV_Region region, QV_UnitStack units)
    {
        if (refusesDrop(region, units) is { } refusal)
            return refusal;
        region.enableProductionAnchor(true);
        foreach (var unit in units)
            region.addProduction(unit);
        units.setInProduction(true);
        boughtUnitsList.addUnit(units);
        // A unit that was lost and is built again must be paid for again.
        chargedUnits.ExceptWith(units.toGuid());
        return null;
    }

    /// <summary>Takes units out of production. The price is returned only for units that were bought in this phase.</summary>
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

    /// <summary>Removes units from production and from sale because they have entered the game in another way. Otherwise they
    /// would be delivered a second time.</summary>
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

    /// <summary>Sorts by domain (land, sea, air), then by name.</summary>
    public void sortBuyableByDomain() =>
        buyableUnitsList = new(
            buyableUnitsList
                .OrderBy(unit => Array.IndexOf([DomainType.Land, DomainType.Sea, DomainType.Air], unit.mainMoveDomain))
                .ThenBy(unit => L.str(unit.name), StringComparer.CurrentCulture)
        );

    public void sortBuyableByNation() => buyableUnitsList = buyableUnitsList.sortByNation();
}
