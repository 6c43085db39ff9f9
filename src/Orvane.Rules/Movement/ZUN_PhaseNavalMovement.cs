namespace Orvane.Rules;

public class ZUN_PhaseNavalMovement : ZUN_MovementPhase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.NavalMovement, screen: false);
        base.resetImpl(loading);
    }

    /// <summary>Makes a hidden fleet attack the enemies at its destination, unless its order is to stay hidden.</summary>
    protected override void onMoved(QV_StackPath order, ScenarioController sc)
    {
        var stack = order.stack!.withoutDead();
        if (
            !order.hideStackOnMoveEnd
            && stack.isHidden()
            && sc.regions.regionWith(stack[0], false, false) is { isInBattle: false } region
            && region == order.objective
            && region.showsEnemyOf(sc.players.current!.nationSide)
        )
            sc.regions.startBattle(region, stack);
    }
}
