namespace Orvane.Rules;

public partial class ZUN_PhaseMaintenance
{
    static readonly DomainType[] payingOrder = [DomainType.Air, DomainType.Sea, DomainType.Land];

    /// <summary>Pays the upkeep of one stack. Returns false when it is paid already, or when there is not enough money.</summary>
    public bool pay(QV_UnitStack stack)
    {
        if (itemFor(stack) is not { paid: false } || !canPay(stack))
            return false;
        setPaid(stack, true);
        if (allPaid())
            currentMode = MaintenanceModeType.Summary;
        else if (!canStillPay())
            currentMode = paid(DomainType.Land) ? MaintenanceModeType.Summary : MaintenanceModeType.Disband;
        return true;
    }

    public void setPaid(QV_UnitStack? stack, bool apply)
    {
        if (itemFor(stack) is not { } item)
            return;
        if (apply && !item.paid)
            projectedPlayerTreasury -= item.cost;
        item.paid = true;
        updateMinCost();
    }

    public void setPaid(DomainType domain, bool apply)
    {
        foreach (var list in lists(domain))
        {
            if (apply)
                projectedPlayerTreasury -= list.totalUnpaid();
            list.setPaid(true);
        }
        updateMinCost();
    }

    public void payEverything()
    {
        setPaid(DomainType.All, true);
        currentMode = MaintenanceModeType.Summary;
    }

    /// <summary>Pays all upkeep if the treasury is large enough. If it is enough only for some stacks, the player must choose which ones to
    /// pay. If it is not enough for any stack, the player still loses the money that is left.</summary>
    public void payPossibleStacks()
    {
        if (projectedPlayerTreasury < minCost)
        {
            currentMode = MaintenanceModeType.Disband;
            if (projectedPlayerTreasury > 0)
                GM.sc.table.tell(new PurseSpent(currentPlayer!, projectedPlayerTreasury));
            projectedPlayerTreasury = 0;
        }
        else if (projectedPlayerTreasury < totalUnpaid())
            currentMode = MaintenanceModeType.Maintenance;
        else
            payEverything();
    }

    /// <summary>Pays as much as the money allows: all aircraft, then all ships, then all land stacks,
    /// or as many of them as possible.</summary>
    public void payInOrder()
    {
        foreach (var domain in payingOrder)
        {
            if (maintenanceList(domain) is not { } list)
                continue;
            if (projectedPlayerTreasury >= list.totalUnpaid())
                setPaid(domain, true);
            else if (domain == DomainType.Land)
                foreach (var item in list.toList)
                    if (!item.paid && projectedPlayerTreasury >= item.cost)
                        setPaid(item.stack, true);
        }
    }

    public void applyMaintenanceCost()
    {
        if (currentPlayer != null)
            currentPlayer.treasury = projectedPlayerTreasury;
    }

    public void updateMinCost()
    {
        minCost = int.MaxValue;
        foreach (var domain in payingOrder)
        {
            if (maintenanceList(domain) is not { } list || list.paid())
                continue;
            int cheapest = domain == DomainType.Land ? list.toList.Where(item => !item.paid).Min(item => item.cost) : list.totalCost();
            minCost = Math.Min(minCost, cheapest);
        }
    }

    public override void endExecute(ScenarioController sc)
    {
        if (currentPlayer == null)
            return; // there was nothing to pay
        payInOrder();
        autoDisband(sc, DomainType.All);
        applyMaintenanceCost();
        sc.removeDeadUnits();
        sc.table.tell(new ResourcesChanged(currentPlayer));
    }
}
