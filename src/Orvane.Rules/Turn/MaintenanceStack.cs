namespace Orvane.Rules;

/// <summary>Units whose upkeep is paid together: one land stack, or all ships or all aircraft of a side.</summary>
public sealed class MaintenanceStack
{
    public int cost { get; set; }
    public QV_UnitStack stack { get; set; }
    public bool paid { get; set; }

    /// <summary>Whether the penalty for unpaid upkeep has been applied to units of this stack.</summary>
    public bool disbanded { get; set; }

    public MaintenanceStack(QV_UnitStack stack, bool logisticBonus)
    {
        this.stack = stack;
        cost = ZUN_PhaseMaintenance.maintenanceCost(stack, logisticBonus);
        paid = cost < 1;
    }

    public DomainType domain => stack.isEmpty ? DomainType.None : stack.mainMoveDomain;

    /// <summary>How many more units of an unpaid stack the player must choose for the penalty.</summary>
    public int disbandCount() => ZUN_PhaseMaintenance.disbandCount(stack);

    /// <summary>The units that get the penalty if the player does not choose enough: the weakest by morale and strength, until the required
    /// number is reached.</summary>
    public QV_UnitStack unitsToDisband() =>
        new QV_UnitStack(stack.Where(unit => !unit.hasModificatorEffect(ModificatorEffectType.Disbanded)))
            .sortByMoralAndPowerIndex(domain, BattleRole.Attacker, true)
            .firstUnits(Math.Max(disbandCount(), 0));
}
