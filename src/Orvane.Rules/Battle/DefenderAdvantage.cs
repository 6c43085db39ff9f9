namespace Orvane.Rules;

/// <summary>How much stronger a shot of the defender is than one of the attacker, and why. Players read this before a battle. Negative
/// numbers favour the attacker. Leaves out what depends on cards and on the mix of units. Computer players use `GroundAdvantage`.</summary>
/// <param name="crossing">The part that comes from a river, a beach or a mountain ridge. It counts only in the first round.</param>
public sealed record DefenderAdvantage(int ground, int crossing, int trenches, int leaders)
{
    public int total => ground + crossing + trenches + leaders;

    /// <param name="way">The connection that the attackers use.</param>
    public static DefenderAdvantage of(QV_Region region, RegionConnection? way, QV_UnitStack attackers, QV_UnitStack defenders)
    {
        int hindrance = region.terrain?.attackModifier ?? 0,
            cover = region.terrain?.defenseModifier ?? 0,
            crossing = region.domain == DomainType.Land ? BattleController.helpOfCrossing(way, attackers) : 0,
            trenches = SharedData.trenchMalus(defenders.entrenchedLevel());

        var (first, second) = (leaderOf(attackers, region), leaderOf(defenders, region));
        int skill = factor(second, BattleRole.Defender) - factor(first, BattleRole.Attacker),
            morale = (second?.moral(true) ?? 0) - (first?.moral(true) ?? 0);
        // The leader with more skill gives its side a bonus, and the one with less morale gives its side a penalty. The sum of each side is
        // limited.
        int total =
            ShotStrength.counted(cover + crossing + Math.Max(skill, 0) + Math.Min(morale, 0))
            - ShotStrength.counted(hindrance + trenches + Math.Max(-skill, 0) + Math.Min(-morale, 0));
        return new(cover - hindrance, crossing, -trenches, total - (cover - hindrance + crossing - trenches));

        int factor(QV_Unit? leader, BattleRole role) => leader?.combatFactor(region.domain, role, true) ?? 0;
    }

    /// <summary>The leader who will command the stack in a battle there. Null when it has none.</summary>
    public static QV_Unit? leaderOf(QV_UnitStack units, QV_Region region) =>
        units.leader(withoutIgnoredForBattle: true, domain: region.domain);
}
