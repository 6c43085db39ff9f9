namespace Orvane.Rules;

/// <summary>Orders aircraft to bomb the region below them in the bombing phase, or cancels that order. Aircraft with this order fight no
/// battle.</summary>
public sealed class BombingOrder(OrderedUnits given) : StackOrder(given)
{
    public override QV_UnitStack units => given.chosen.isEmpty ? given.stack : given.chosen;

    protected override bool isOffered =>
        given.phase == GamePhaseType.AerialMovement && given.moves(DomainType.Air) && units.Any(unit => unit.canGoBombing());

    // The order is offered as soon as one of the units can bomb. If some units, such as fighters, cannot bomb, the player is told to choose
    // only bombers.
    public override string? refusal => units.canGoBombing() ? null : "Order_BombersAlone";

    // Bombs have no effect on the side's own land, or where there is no income. Aircraft at their base
    // have no target yet, so they get no warning.
    public override string? warning =>
        region == null || ZUN_PhaseAerialBombing.isWorthBombing(region, side) ? null
        : side?.contains(region) == true ? "Order_OwnLand"
        : "Order_EarnsNothing";

    public override bool isUndo => units.isBombing;

    protected override void act()
    {
        units.setBombing(!units.isBombing);
        if (region?.anchors.anchorUnit(units[0], false) is not { } slot || units.isBombing && !region.isInBattle)
            return;
        sc.pay(sc.updateBattleStatus(region), region);
        if (region.isInBattle && !units.isBombing)
            sc.regions.startBattle(region, slot.toStack);
        else if (!region.isInBattle)
            sc.regions.cancelBattle(region, slot.toStack);
    }
}
