namespace Orvane.Rules;

/// <summary>How much trenches, rivers and rough terrain help a defender. The computer player uses this to judge an attack.</summary>
public static class GroundAdvantage
{
    /// <summary>How many times stronger the defender is than on open ground. A river counts half, because it helps
    /// only in the first of two rounds.</summary>
    public static float against(QV_UnitStack attackers, QV_Region region, QV_UnitStack defenders)
    {
        if (region.terrain is not { domain: DomainType.Land } terrain || defenders.isEmpty || attackers.mainMoveDomain != DomainType.Land)
            return 1;
        float attack = factorOf(attackers, BattleRole.Attacker),
            defence = factorOf(defenders, BattleRole.Defender),
            malus = terrain.attackModifier + SharedData.trenchMalus(defenders.entrenchedLevel()),
            bonus = terrain.defenseModifier + riverBefore(region, attackers) / 2f;
        return attack / Math.Max(1, attack + malus) * (defence + bonus) / defence;
    }

    static int riverBefore(QV_Region region, QV_UnitStack attackers) =>
        SharedData.connectionNaturalCombatDefFactor(
            GM.regions.regionWith(attackers.unitInFront, true, true)?.connectionWith(region)?.naturalType ?? NaturalType.None
        );

    static float factorOf(QV_UnitStack men, BattleRole role) =>
        (float)
            men.withCategory(UnitCategoryType.Combat)
                .Select(unit => Math.Max(1, unit.combatFactor(DomainType.Land, role, withBonus: true)))
                .DefaultIfEmpty(1)
                .Average();
}
