namespace Orvane.Rules;

// Lets armies that hold a region attack an enemy next to it.
public partial class AI_Tactic
{
    /// <summary>An army that is this many times as strong as the enemy is sure of victory.</summary>
    const float sureOfVictory = 2;

    /// <summary>At this ratio of strength an army wins three battles out of four. That is enough for an attack on a neighbouring region,
    /// because the army can try again.</summary>
    const float goodOdds = 1.45f;

    /// <summary>The ratio of strength that is enough for an attack when other units stay behind the attackers, or when the enemy is about
    /// to win the war.</summary>
    const float oddsOfVanguard = 1.35f;

    /// <summary>If all units in the region together are this many times as strong as the enemy, those that fit into the enemy's region only
    /// have to be stronger than the enemy.</summary>
    const float oddsWithReserves = 1.5f;

    /// <summary>The path of an attack on a weaker enemy next door, for an army that would otherwise stay or only move within its own land.
    /// Null when the leader does not notice the chance, or when there is no such enemy.</summary>
    QV_StackPath? sortie(AI_Profile aiProfile, QV_StackPath path, List<QV_UnitStack> stacks)
    {
        var (stack, home) = (path.stack!, path.start!);
        if (path.count > 1 && !path.objective!.isAllied(side) || !stack.hasLeader(false) || !feelsLikeLeaving(stack, aiProfile))
            return null;
        return home
            .neighbours.Where(isEnemyLand)
            .Select(next => mind.strategy.recordOf(next)!)
            .Where(next => next.enemyPower > 0 || next.region.hasStructure)
            .OrderByDescending(next => next.scoreGlobal)
            .Select(next => attack(next.region, stack, aiProfile, stacks))
            .FirstOrDefault(way => way != null);
    }

    /// <summary>The path of an attack on the neighbouring region by those units of the army that fit there. The others stay. Null when the
    /// attackers are not strong enough.</summary>
    QV_StackPath? attack(QV_Region next, QV_UnitStack army, AI_Profile aiProfile, List<QV_UnitStack> stacks)
    {
        var able = bestWhoFit(next, army);
        float odds =
            hasReserves(able, next) ? 1
            : able.count < army.count || isAboutToWin(next.nationSide) ? oddsOfVanguard
            : goodOdds;
        if (attackOf(able) <= strengthAgainst(able, next) * odds || wayOf(able, aiProfile, next, [])?.path is not { count: 2 } way)
            return null;
        stacks[stacks.IndexOf(army)] = able;
        return way;
    }

    /// <summary>Whether enough other units stay behind, so that the army can risk losses in a region with limited room. False if an attack
    /// there was lost last turn.</summary>
    bool hasReserves(QV_UnitStack vanguard, QV_Region next)
    {
        if (
            !next.isDifficult
            || lostLately.Contains(next)
            || regionOf(vanguard) is not { domain: DomainType.Land } home
            || !home.neighbours.Contains(next)
        )
            return false;
        var everybody = home.unitsAllied(side, false).withMainMoveDomain(DomainType.Land);
        return everybody.count > vanguard.count && attackOf(everybody) > strengthAgainst(everybody, next) * oddsWithReserves;
    }

    /// <summary>The strongest units of the army that fit into the region, with their leader. Otherwise a large army would never
    /// enter a region with limited room.</summary>
    public QV_UnitStack bestWhoFit(QV_Region region, QV_UnitStack army)
    {
        var men = army.countedForDifficultRegions();
        int tooMany = region.isDifficult ? men.count - mind.operation.roomIn(region) : 0;
        if (tooMany <= 0)
            return army;
        var (leader, able) = (AI_Operation.getStackLeader(army), new QV_UnitStack(army));
        men.removeUnit(leader);
        able.removeAll(unit => unit.isLeader && unit != leader); // the units that stay need the other leaders
        able.removeAll(men.sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: true).Take(tooMany).Contains);
        return able;
    }

    bool feelsLikeLeaving(QV_UnitStack army, AI_Profile aiProfile) =>
        army is { mainMoveDomain: DomainType.Land, insideTransport: false }
        && aiProfile != mind.behaviour.notSuppliedAIProfile
        && aiProfile.aiRole.isAlert(army.countFor(UnitCategoryType.Combat));

    /// <summary>Whether the side may attack this land now. Always false for land of sides that nobody plays, because units go there only if
    /// the scenario gives their side an interest in it.</summary>
    bool isEnemyLand(QV_Region region) =>
        region.domain == DomainType.Land
        && mind.strategy.recordOf(region) is { isAllied: false }
        && isPlayed(region)
        && !isToLeaveInPeace(region);

    static bool isPlayed(QV_Region region) => region.nationSide is { } owner && GM.sc.players.with(owner) != null;
}
