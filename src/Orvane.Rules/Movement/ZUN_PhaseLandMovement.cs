namespace Orvane.Rules;

public class ZUN_PhaseLandMovement : ZUN_MovementPhase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.LandMovement, screen: false);
        base.resetImpl(loading);
    }

    // A computer player also has something to do here when its ships carry troops, because these troops may want to land.
    protected override bool hasOrders(ScenarioController sc) =>
        base.hasOrders(sc)
        || sc.units.withSide(sc.players.current?.nationSide)
            ?.Any(static unit => unit is { mainMoveDomain: DomainType.Sea, transportedCount: > 0, poolStatus: UnitStatusType.On_Map })
            == true;

    protected override void prepare(QV_StackPath order) => order.updateSelectionStatesAndCost();

    /// <summary>Makes an army with a leader attack the enemies that it finds. A stack that has an order to hide is hidden
    /// instead.</summary>
    protected override void onMoved(QV_StackPath order, ScenarioController sc)
    {
        var stack = order.stack!.withoutDead();
        if (sc.regions.regionWith(stack[0], false, false) is not { } region)
            return;
        if (
            !order.hideStackOnMoveEnd
            && !region.isInBattle
            && stack.hasLeader(false)
            && region.hasEnemyUnit(sc.nationSides.sideFor(stack), false)
        )
            sc.regions.startBattle(region, stack);
        stack.setHidden(order.hideStackOnMoveEnd && !region.isInBattle);
    }
}
