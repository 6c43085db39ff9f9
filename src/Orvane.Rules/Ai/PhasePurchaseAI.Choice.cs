namespace Orvane.Rules;

// Chooses which units of a domain to buy: the most expensive if few are for sale, the cheapest if many are, and otherwise useful ones.
public partial class PhasePurchaseAI
{
    QV_UnitStack unitsToBuyForDomain(DomainType domain, int budget, QV_UnitStack purchasable)
    {
        var candidates = purchasable.withMainMoveDomain(domain).sortByIncomeProductionCost(true);
        if (candidates.isEmpty || budget < candidates[0]!.goldCost || unitCountToBuy(budget, candidates.count) == 0)
        {
            pPreviousBudgetRest = budget;
            return new();
        }
        return candidates.count switch
        {
            <= SharedData.aiPurchasePhaseThresholdMostExpensive => affordable(candidates.Reverse(), budget),
            < SharedData.aiPurchasePhaseThresholdLessExpensive => useful(candidates, budget),
            _ => affordable(candidates, budget),
        };
    }

    /// <summary>Decides whether units may be bought: 0 means no, any other number means yes. The number does not limit how many are
    /// bought.</summary>
    int unitCountToBuy(int budget, int candidates) =>
        budget < 1 || candidates < 1
            ? 0
            : purchaseCountForPoolBudget
                .FirstOrDefault(pool => pool.Key > candidates)
                .Value?.FirstOrDefault(bound => bound.Key > budget)
                .Value
                ?? 0;

    static QV_UnitStack affordable(IEnumerable<QV_Unit> candidates, int budget)
    {
        var chosen = new QV_UnitStack();
        foreach (var unit in candidates)
        {
            if (unit.goldCost > budget)
                continue;
            chosen.addInOrder(unit);
            budget -= unit.goldCost;
        }
        return chosen;
    }

    // Compares each price with the whole budget, so the chosen units together may cost more than the budget. Only the treasury limits how
    // many of them are bought.
    QV_UnitStack useful(QV_UnitStack candidates, int budget) =>
        new(candidates.TakeWhile(unit => unit.goldCost <= budget && computeBIV(unit) >= 1));

    /// <summary>Sorts the units by their worth for the price, but those of the nation's preferred domain come first.</summary>
    List<QV_Unit> bestForTheirPrice(QV_UnitStack purchasable, QV_Player player)
    {
        var preferred = player.nationSide?.mainNation?.preferedDomain;
        return
        [
            .. purchasable
                .OrderByDescending(unit => unit.mainMoveDomain == preferred ? 1 : 0)
                .ThenByDescending(unit => (float)computeBIV(unit) * unit.stepsMax / Math.Max(1, unit.goldCost)),
        ];
    }

    /// <summary>Rates how well the unit fights.</summary>
    int computeBIV(QV_Unit unit)
    {
        var domain = unit.mainMoveDomain;
        int attack = unit.combatFactor(domain, BattleRole.Attacker, true),
            value = attack + unit.moral(true);
        if (unit.isElite)
            value += attack;
        if (domain == DomainType.Land && unit.role == UnitRoleType.Cavalry)
            value += SharedData.aiPurchasePhaseBIVRoleCBonus;
        if (unit.isHeavy)
            value += SharedData.aiPurchasePhaseBIVHeavyBonus;
        if (domain == DomainType.Air && unit.role == UnitRoleType.Fighter)
            value += SharedData.aiPurchasePhaseBIVRoleFBonus;
        value += (int)(
            SharedData.aiPurchasePhaseBIVMoveRangeBonus(domain) * Math.Min(unit.moveRange(true), SharedData.unitInfiniteMovementValue)
        );
        log?.write($"BIV Unit {unit.name} {value}");
        return value;
    }
}
