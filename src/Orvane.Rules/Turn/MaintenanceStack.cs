namespace Orvane.Rules;

/// <summary>What is paid for together: one land stack, or all ships, or all aircraft of a side.</summary>
public sealed class MaintenanceStack
{
    public int cost { get; set; }
    public QV_UnitStack stack { get; set; }
    public bool paid { get; set; }

    /// <summary>Units of it were given up.</summary>
    public bool disbanded { get; set; }

    public MaintenanceStack(QV_UnitStack stack, bool logisticBonus)
    {
        this.stack = stack;
        cost = ZUN_PhaseMaintenance.maintenanceCost(stack, logisticBonus);
        paid = cost < 1;
    }

    public DomainType domain => stack.isEmpty ? DomainType.None : stack.mainMoveDomain;

    /// <summary>How many units are still to be chosen.</summary>
    public int disbandCount() => ZUN_PhaseMaintenance.disbandCount(stack);

    /// <summary>The weakest in morale and power that nobody has chosen yet.</summary>
    public QV_UnitStack unitsToDisband() =>
        new QV_UnitStack(stack.Where(unit => !unit.hasModificatorEffect(ModificatorEffectType.Disbanded)))
            .sortByMoralAndPowerIndex(domain, BattleRole.Attacker, true)
            .firstUnits(Math.Max(disbandCount(), 0));
}
