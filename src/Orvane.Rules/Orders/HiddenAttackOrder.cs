namespace Orvane.Rules;

/// <summary>Lets a hidden stack attack without being uncovered first.</summary>
public sealed class HiddenAttackOrder(OrderedUnits given) : StackOrder(given)
{
    protected override bool isOffered =>
        region != null && given.phase != GamePhaseType.Purchase && units.isHidden() && units.canAttackHidden() && hasVictims;

    bool hasVictims =>
        given.moves(DomainType.Land)
            ? region!
                .stacks(false)
                .Select(slot => slot.toStack())
                .Any(others =>
                    !others.isEmpty
                    && side?.contains(others.nation) == false
                    && !others.isHidden()
                    && units.canAttackOn(others.mainMoveDomain, units.mainMoveDomain)
                )
            : given.moves(DomainType.Sea) && region!.hasEnemyUnit(side, false);

    public override string? refusal => region!.isInBattle ? "Order_BattleWaits" : null;

    protected override void act() => sc.regions.startBattle(region, units);
}
