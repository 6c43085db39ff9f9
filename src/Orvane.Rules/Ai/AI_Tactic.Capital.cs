namespace Orvane.Rules;

// The capital comes before everything else that an army could do.
public partial class AI_Tactic
{
    /// <summary>Enemies next door who are stronger than its garrison are attacked, or others come to help it. Whoever is there stays until the
    /// capital is safe without him.</summary>
    void protectCapital(AI_Profile aiProfile, List<QV_UnitStack> stacks, List<AI_Region> ordered, GamePhaseType phase)
    {
        if (side.mainNation?.capital is not { } capital || !aiProfile.aiRole.isAlert())
            return;
        float defence = defenceOf(capital.unitsAllied(side, true).withMainMoveDomain(DomainType.Land));
        if (!capital.isAllied(side))
            sends(capital, stacks);
        if (!capital.isAllied(side) || !isEnemyNear(capital))
            return;
        foreach (var threat in capital.neighbours.Where(next => powerOf(next) > defence).OrderByDescending(powerOf).ToList())
            if (!sends(threat, stacks))
                while (defence < powerOf(threat) && sends(capital, stacks.FindAll(army => regionOf(army) != capital))) { }

        foreach (var army in stacks.FindAll(army => regionOf(army) == capital))
            if (spare(capital, army) is { } free)
                stacks[stacks.IndexOf(army)] = free;
            else if (wayOf(army, aiProfile, capital, [])?.path is { } way)
                march(way, stacks, phase);

        float powerOf(QV_Region region) => region.domain == DomainType.Land ? mind.strategy.getRegionBalanceOfPower(region) : 0;

        bool sends(QV_Region aim, List<QV_UnitStack> able)
        {
            if (weakestTo(aim, able, aiProfile).Select(way => march(way, stacks, phase)).FirstOrDefault(way => way != null) is not { } help)
                return false;
            ordered.RemoveAll(one => one.region == help.objective);
            if (aim == capital)
                defence += defenceOf(help.stack!);
            return true;
        }
    }

    /// <summary>Two marches away, or nearer.</summary>
    bool isEnemyNear(QV_Region home) =>
        mind.strategy.strongestNextTo(home) > 0
        || home.neighbours.Any(next => next.domain == DomainType.Land && mind.strategy.strongestNextTo(next) > 0);

    static float defenceOf(QV_UnitStack men) => men.isEmpty ? 0 : men.powerIndex(BattleRole.Defender);

    /// <summary>The ways of those who get there today and are strong enough.</summary>
    IEnumerable<QV_StackPath> weakestTo(QV_Region aim, List<QV_UnitStack> able, AI_Profile aiProfile) =>
        able.Where(army => army.countFor(UnitCategoryType.Combat) > 0)
            .Select(army => wayOf(army, aiProfile, aim, [])?.path)
            .OfType<QV_StackPath>()
            .Where(way => way.count > 1 && way.objectiveReachable() == aim)
            .OrderBy(way => way.stack!.powerIndex(BattleRole.Attacker));
}
