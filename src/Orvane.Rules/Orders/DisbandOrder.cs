namespace Orvane.Rules;

/// The chosen units leave the game at once.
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
        if (place != null)
            lookAgainAt(place);
        (sc.phases.current as ZUN_MovementPhase)?.onMoveEnded(gone, sc);
    }

    // They may have been the last to hold a battle, a siege or a blockade.
    void lookAgainAt(QV_Region place)
    {
        if (place.isInBattle)
            sc.pay(sc.updateBattleStatus(place));
        ZUN_PhaseSiege.updateBlockades(place, sc);
        if (ZUN_PhaseSiege.hasSiege(place, false) && !ZUN_PhaseSiege.isInSiege(place, sc))
            ZUN_PhaseSiege.setSiege(place, false);
    }
}
