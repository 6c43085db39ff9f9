namespace Orvane.Rules;

/// <summary>Aircraft drop their bombs on the region below when the marches
/// are over, or keep them. With bombs to drop they fight no battle.</summary>
public sealed class BombingOrder(OrderedUnits given) : StackOrder(given)
{
    public override QV_UnitStack units => given.chosen.isEmpty ? given.stack : given.chosen;

    protected override bool isOffered =>
        given.phase == GamePhaseType.AerialMovement && given.moves(DomainType.Air) && units.Any(unit => unit.canGoBombing());

    // Fighters beside them have no bombs: whoever wants to bomb has to know that the order is there.
    public override string? refusal => units.canGoBombing() ? null : "Order_BombersAlone";

    // Nobody bombs his own land, or what earns nothing. At their base they have no target yet.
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
