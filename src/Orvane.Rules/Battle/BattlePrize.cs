namespace Orvane.Rules;

/// <summary>The victory points that an attacker is sure to get for a win, and those that a large army loses in a defeat (`atStake`). Points
/// for losses, leaders and cards are known only after the battle.</summary>
public sealed record BattlePrize(int land, int town, int largeEnemy, int atStake)
{
    /// <param name="enemies">The enemies that the attacker sees.</param>
    public static BattlePrize of(QV_Region region, QV_UnitStack attackers, QV_UnitStack enemies, ScenarioController sc)
    {
        var side = sc.nationSides.sideFor(attackers);
        // Only units that can move on land can take a region.
        var changes =
            region.domain == DomainType.Land && fighters(attackers).Any(unit => unit.hasMoveDomain(DomainType.Land))
                ? region.simulateChangeNationality(sc.nationSides, side, includeStructure: true)
                : [];
        int own = BattleController.onTheGround(fighters(attackers)),
            others = BattleController.onTheGround(fighters(enemies));
        return new(
            of(SideResourcesTensionType.Region),
            of(SideResourcesTensionType.Structure),
            BattlePoints.forLargeEnemy(own, others),
            BattlePoints.forLargeEnemy(others, own)
        );

        int of(SideResourcesTensionType type) =>
            changes.Where(change => change.side == side && change.type == type).Sum(change => change.vpChange);
    }

    static QV_UnitStack fighters(QV_UnitStack units) => units.withCategory(UnitCategoryType.Combat).withoutIgnoredForBattle();
}
