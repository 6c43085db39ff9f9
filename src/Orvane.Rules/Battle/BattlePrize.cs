namespace Orvane.Rules;

/// <summary>The victory points on which an attacker can count if he wins, and what a large army has to pay
/// if he loses. Steps, leaders and cards are known only afterwards.</summary>
public sealed record BattlePrize(int land, int town, int largeEnemy, int atStake)
{
    /// <param name="enemies">Those that he sees.</param>
    public static BattlePrize of(QV_Region region, QV_UnitStack attackers, QV_UnitStack enemies, ScenarioController sc)
    {
        var side = sc.nationSides.sideFor(attackers);
        // Only who can stand on the ground takes it.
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
