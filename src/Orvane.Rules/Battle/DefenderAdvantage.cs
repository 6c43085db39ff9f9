namespace Orvane.Rules;

/// <summary>How much stronger a shot of the defender is than one of the attacker, and why. Players read this before a battle. Negative
/// numbers favour the attacker. Leaves out most cards. Computer players use `GroundAdvantage`.</summary>
/// <param name="crossing">The part that comes from a river, a beach or a mountain ridge. It counts only in the first round.</param>
/// <param name="sumOfAttacker">What all reasons together change in the strength of the attacker, before it is limited.</param>
/// <param name="sumOfDefender">What all reasons together change in the strength of the defender in the first round, before it is
/// limited.</param>
public sealed record DefenderAdvantage(
    int ground,
    int trenches,
    int leaders,
    int guns,
    int cavalry,
    int missiles,
    int heavies,
    int crossing,
    int sumOfAttacker,
    int sumOfDefender
)
{
    /// <summary>The advantage in the first round. If `isLimited`, it may differ from the sum of the reasons.</summary>
    public int total => ofDefender - ShotStrength.counted(sumOfAttacker);

    /// <summary>What is added to each shot of the defender himself in the first round.</summary>
    public int ofDefender => ShotStrength.counted(sumOfDefender);

    /// <summary>Whether the strength of a side would change by more than the limit.</summary>
    public bool isLimited => ShotStrength.counted(sumOfAttacker) != sumOfAttacker || ofDefender != sumOfDefender;

    /// <param name="way">The connection that the attackers use.</param>
    /// <param name="knowsDefenders">Whether the attacker can tell what the defenders are. Otherwise leaders and kinds of units are left
    /// out.</param>
    public static DefenderAdvantage of(
        QV_Region region,
        RegionConnection? way,
        QV_UnitStack attackers,
        QV_UnitStack defenders,
        bool knowsDefenders = true
    )
    {
        int ofAttackers = 0,
            ofDefenders = 0;
        var ground = region.terrain;
        var (first, second) = (leaderOf(attackers, region), leaderOf(defenders, region));
        int grade = gradeChange(first, attackers, region),
            skill =
                (second?.combatFactor(region.domain, BattleRole.Defender, true) ?? 0)
                - (first?.strengthAgainst(region.domain, BattleRole.Attacker).totalAfter(grade) ?? 0),
            morale = (second?.moral(true) ?? 0) - (first?.moralAfter(grade) ?? 0);
        bool knows = knowsDefenders;
        return new(
            add(ground?.attackModifier ?? 0, ground?.defenseModifier ?? 0),
            add(SharedData.trenchMalus(defenders.entrenchedLevel()), 0),
            // The leader with more skill gives its side a bonus, and the one with less morale gives its side a penalty.
            knows ? add(Math.Max(-skill, 0) + Math.Min(-morale, 0), Math.Max(skill, 0) + Math.Min(morale, 0)) : 0,
            knows ? weaken(Superiority.inGuns(ground, attackers, defenders, gunsLentTo(attackers), gunsLentTo(defenders))) : 0,
            knows ? strengthen(Superiority.inCavalry(ground, attackers, defenders)) : 0,
            knows ? strengthen(Superiority.inMissiles(ground, attackers, defenders)) : 0,
            knows ? weaken(Superiority.inHeavies(ground, attackers, defenders)) : 0,
            region.domain == DomainType.Land ? add(0, BattleController.helpOfCrossing(way, attackers.withoutIgnoredForBattle())) : 0,
            ofAttackers,
            ofDefenders
        );

        // Adds these changes to the two sides, and returns how much the defender's advantage grows by them.
        int add(int toAttackers, int toDefenders)
        {
            (ofAttackers, ofDefenders) = (ofAttackers + toAttackers, ofDefenders + toDefenders);
            return toDefenders - toAttackers;
        }

        int strengthen(Superiority? better) =>
            better is not var (role, ahead) ? 0
            : role == BattleRole.Attacker ? add(ahead, 0)
            : add(0, ahead);

        int weaken(Superiority? better) =>
            better is not var (role, ahead) ? 0
            : role == BattleRole.Attacker ? add(0, -ahead)
            : add(-ahead, 0);

        // The defenders may belong to two sides, and cards of both count.
        int gunsLentTo(QV_UnitStack units) =>
            units.nations.Select(GM.nationSides.sideFor).Distinct().Sum(side => BattleController.gunsLentTo(side, region));
    }

    /// <summary>Returns how the penalty for commanding too many units will change once the leader has arrived with these units.</summary>
    static int gradeChange(QV_Unit? leader, QV_UnitStack units, QV_Region region)
    {
        if (leader == null || region.contains(leader, false, true))
            return 0;
        var led = units.withMainMoveDomain(region.domain);
        // If a leader of higher rank is aboard a ship, that leader gets the penalty, and the penalty of this leader does not change.
        if (led.leader() != leader)
            return 0;
        int now = (int)leader.getModificators().withEffect(ModificatorEffectType.GradePenalty).value(),
            due = led.getGradePenalty();
        // A penalty that the leader already has keeps its value, as long as the leader still commands too many units.
        return now != 0 && due != 0 ? 0 : due - now;
    }

    /// <summary>Returns the leader who will command the stack in a battle in this region. Null when it has none.</summary>
    public static QV_Unit? leaderOf(QV_UnitStack units, QV_Region region) =>
        units.leader(withoutIgnoredForBattle: true, domain: region.domain);
}
