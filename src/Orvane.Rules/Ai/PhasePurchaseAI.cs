namespace Orvane.Rules;

/// <summary>Spends a computer player's treasury on repairs, units and cards. A file sets the share of each.</summary>
public partial class PhasePurchaseAI(ZUN_PhasePurchase pPhase)
{
    /// <summary>The cost of repairs and cards that are chosen but not paid for yet, because the treasury is charged
    /// for them at the end of the phase.</summary>
    int owed;

    /// <summary>The money that was not spent in the last step of the purchase, and can be spent in the next one.</summary>
    public int pPreviousBudgetRest { get; set; }

    /// <summary>The units that the replacement phase of this turn repairs.</summary>
    public QV_UnitStack unitsToReplace { get; } = new();

    /// <summary>Makes all purchases of the phase, for a computer player, or for a human player who leaves them to the computer.</summary>
    public void buy(ScenarioController sc)
    {
        unitsToReplace.clear();
        owed = 0;
        if (sc.players.current is not { nationSide: { } side } player)
            return;
        updateProperties();
        openLog(sc, side);
        try
        {
            pPhase.addRepair(replaceUnits(sc, player, side));
            var forSale = new QV_UnitStack(pPhase.buyableUnitsList);
            buyUnit(sc, player, forSale);
            int cards = Math.Min(buyCards(sc, player), pPhase.availableCards);
            pPhase.addBoughtCard(cards);
            owed += cards * pPhase.cardCost;
            spendTheRest(sc, player, forSale);
        }
        finally
        {
            closeLog();
        }
    }

    int budget(QV_Player player, float share, string purpose)
    {
        int money = pPreviousBudgetRest + (int)(player.treasury * share);
        log?.write($"Budget {purpose} = {pPreviousBudgetRest} + {player.treasury} * {share} = {money}");
        return money;
    }

    // Whether the player has enough money for another purchase. Check this every time, because the shares of several budgets may add up to
    // more than the treasury contains.
    bool canAfford(QV_Player player, int price) => player.treasury - owed >= price;

    int replaceUnits(ScenarioController sc, QV_Player player, QV_NationSide side)
    {
        int money = budget(player, budgetReplacement, "repairs"),
            price = pPhase.repairUnitCost;
        if (money == 0)
            return 0;
        foreach (var unit in weakenedUnits(sc, side))
        {
            if (money < price || !canAfford(player, price))
                break;
            if (!SystemUtil.shouldBeDone((int)(replaceChancePerUnit * 100)))
                continue;
            unitsToReplace.addUnit(unit);
            log?.write($"Repair {unit.name} for {price}");
            money -= price;
            owed += price;
        }
        pPreviousBudgetRest = money;
        return unitsToReplace.count;
    }

    /// <summary>The side's weakened combat units, those of the nation's preferred domain first.</summary>
    public static IEnumerable<QV_Unit> weakenedUnits(ScenarioController sc, QV_NationSide side)
    {
        var weakened = (sc.units.withSide(side) ?? new())
            .withStatus(UnitStatusType.On_Map)
            .withCategory(UnitCategoryType.Combat)
            .weakened();
        var preferred = side.mainNation?.preferedDomain ?? DomainType.None;
        return weakened.OrderBy(unit => unit.mainMoveDomain == preferred ? -1 : (int)unit.mainMoveDomain);
    }

    void buyUnit(ScenarioController sc, QV_Player player, QV_UnitStack forSale)
    {
        int money = budget(player, budgetPurchaseUnit, "units");
        if (money == 0 || pPurchaseBudgetDomain.Count == 0)
            return;
        foreach (var (domain, share) in balancedShares())
        {
            var chosen = unitsToBuyForDomain(domain, (int)(money * share), forSale);
            buyAffordable(chosen, sc, player);
            forSale.removeUnit(chosen);
        }
    }

    /// <summary>Buys units with the money that is left. Each domain had its own share of the money, and money is left if that share was too
    /// small for a unit, or if all units of the domain were sold out.</summary>
    void spendTheRest(ScenarioController sc, QV_Player player, QV_UnitStack forSale)
    {
        if (pPurchaseBudgetDomain.Count > 0)
            buyAffordable(bestForTheirPrice(forSale, player), sc, player);
    }

    void buyAffordable(IEnumerable<QV_Unit> units, ScenarioController sc, QV_Player player)
    {
        foreach (var unit in units)
        {
            if (!canAfford(player, unit.goldCost) || !produceUnit(unit, sc))
                continue;
            player.treasury -= unit.goldCost;
            log?.write($"Buy {unit.name} for {unit.goldCost}, treasury {player.treasury}");
        }
    }

    /// <summary>The share of the money for the units of each domain, adjusted so that all shares add up to 1.</summary>
    List<(DomainType domain, float share)> balancedShares()
    {
        var shares = pPurchaseBudgetDomain.Where(entry => entry.Value != 0).ToList();
        float missing = (1 - shares.Sum(entry => entry.Value)) / Math.Max(1, shares.Count);
        return shares.ConvertAll(entry => (entry.Key, entry.Value + missing));
    }

    static bool produceUnit(QV_Unit unit, ScenarioController sc)
    {
        if (sc.regions.regionsAllowingProduction(unit) is not { count: > 0 } places)
            return false;
        var region = places[SystemUtil.randomRange(0, places.count - 1)]!;
        region.enableProductionAnchor(true);
        region.addProduction(unit);
        unit.setInProduction(true);
        return true;
    }

    int buyCards(ScenarioController sc, QV_Player player)
    {
        int money = Math.Min(budget(player, budgetPurchaseCard, "cards"), player.treasury - owed),
            price = pPhase.cardCost;
        if (money < price)
            return 0;

        // With a full hand the computer buys only as many cards as it has useless ones to discard.
        var hand = player.cardsInHand;
        if (
            hand.count == player.cardsInHandMaxCount
            && sc.current is { allowExtraCardsAfterPurchase: false }
            && CardsAI.numMaxDiscardPriority(hand, sc.currentTurn) is > 0 and var useless
        )
            return price < 1 ? 0 : Math.Min(useless, money / price);

        float chance = hand.count >= 1 && hand.count < purchaseCard.Count ? purchaseCard.GetValueOrDefault(hand.count) : 0;
        bool buys = SystemUtil.shouldBeDone((int)(chance * 100));
        log?.write($"{hand.count} cards in hand, chance of another {chance}: {buys}");
        return buys ? 1 : 0;
    }
}
