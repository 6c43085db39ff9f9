namespace Orvane.Rules;

/// <summary>Removes the chosen units from the game at once.</summary>
public sealed class DisbandOrder(OrderedUnits given) : StackOrder(given)
{
    public override QV_UnitStack units => given.chosen;

    protected override bool isOffered => !units.isEmpty && given.phase != GamePhaseType.Purchase;

    public override string? refusal => units.hasLeader(true) ? "Order_LeadersStay" : null;

    protected override void act()
    {
        var gone = new QV_UnitStack(units);
        var place = sc.regions.regionWith(gone[0], true, true);
        sc.units.killStack(gone, UnitDamageCause.VoluntaryDisband, Guid.Empty);
        sc.removeDeadUnits();
        sc.lookAgainAt(place);
        (sc.phases.current as ZUN_MovementPhase)?.onMoveEnded(gone, sc);
    }
}
