namespace Orvane.Rules;

// Who holds a place also looks over the fence, at the enemy next door.
public partial class AI_Tactic
{
    /// <summary>So many times as strong as the enemy next door is an army that does not wait for him.</summary>
    const float sureOfVictory = 2;

    /// <summary>Three victories of four are enough for an army that can try again.</summary>
    const float goodOdds = 1.45f;

    /// <summary>Less is enough where others stand behind those who attack.</summary>
    const float oddsOfVanguard = 1.35f;

    /// <summary>Where all together are so much stronger, those who fit only have to be stronger at all.</summary>
    const float oddsWithReserves = 1.5f;

    /// <summary>An army that would hold its place, or march to land of its own, goes out when it is far stronger than an enemy next door; a
    /// place worth guarding keeps its garrison. Null when the army does not feel like it today, or finds nobody to attack.</summary>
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

    /// <summary>The way next door for those of the army who fit there, if they are sure of victory. The others stay where they are.</summary>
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

    /// <summary>Next door to ground that takes only a few of them, an army may lose some without losing its place; but not day after day.</summary>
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

    /// <summary>Forests, hills and mountains take only so many. A king with thirty regiments need not wait for that before them.</summary>
    public QV_UnitStack bestWhoFit(QV_Region region, QV_UnitStack army)
    {
        var men = army.countedForDifficultRegions();
        int tooMany = region.isDifficult ? men.count - mind.operation.roomIn(region) : 0;
        if (tooMany <= 0)
            return army;
        var (leader, able) = (AI_Operation.getStackLeader(army), new QV_UnitStack(army));
        men.removeUnit(leader);
        able.removeAll(unit => unit.isLeader && unit != leader); // the others need them
        able.removeAll(men.sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: true).Take(tooMany).Contains);
        return able;
    }

    bool feelsLikeLeaving(QV_UnitStack army, AI_Profile aiProfile) =>
        army is { mainMoveDomain: DomainType.Land, insideTransport: false }
        && aiProfile != mind.behaviour.notSuppliedAIProfile
        && aiProfile.aiRole.isAlert(army.countFor(UnitCategoryType.Combat));

    /// <summary>Land of somebody who plays: neutral places are taken only by those who are sent there.</summary>
    bool isEnemyLand(QV_Region region) =>
        region.domain == DomainType.Land
        && mind.strategy.recordOf(region) is { isAllied: false }
        && isPlayed(region)
        && !isToLeaveInPeace(region);

    static bool isPlayed(QV_Region region) => region.nationSide is { } owner && GM.sc.players.with(owner) != null;
}
