namespace Orvane.Rules;

// Who holds a place keeps as many there as the enemies next door call for, and before a fortress as many as its garrison calls for. The
// others are free for other places.
public partial class AI_Tactic
{
    const int smallestWatch = 4,
        fewestToSendOn = 4,
        fewestBesiegers = 3;

    const float oddsOfNewcomers = 1.5f;

    /// <summary>Those who are on their way out of the places where they still stand.</summary>
    readonly HashSet<QV_Unit> leaving = [];

    public bool isLeaving(QV_Unit unit) => leaving.Contains(unit);

    /// <summary>Those of yesterday have arrived.</summary>
    public void forgetMarches() => leaving.Clear();

    /// <summary>Those who can be spared, with their leader; null when they are too few to be worth a march, or when he would
    /// rather have everybody around him today.</summary>
    QV_UnitStack? notNeededAt(QV_Region home, QV_UnitStack army, AI_Profile aiProfile) =>
        feelsLikeLeaving(army, aiProfile) ? spare(home, army) : null;

    /// <summary>Nobody goes to a place of his own that nobody threatens: the front needs him.</summary>
    bool isIdleGuard(QV_UnitStack stack, QV_Region region) =>
        region.isAllied(side)
        && !(stack.insideTransport && landsAnywhere)
        && !isEnemyNear(region)
        && !region.neighbours.Any(hasEnemyTroops);

    /// <summary>The last regiment does not leave a place that the enemy could reach for another one of its own.</summary>
    bool leavesOpenDoor(QV_UnitStack stack, QV_Region region) =>
        !stack.insideTransport
        && region.isAllied(side)
        && stack.isSupplied()
        && regionOf(stack) is { domain: DomainType.Land } home
        && home.isAllied(side)
        && stack.countFor(UnitCategoryType.Combat) == 1
        && !mind.operation.menIn(home).withCategory(UnitCategoryType.Combat).Any(other => !stack.contains(other) && !isLeaving(other))
        && isInReachOfEnemy(home);

    /// <summary>The weakest stay, and before a fortress whoever is of use there.</summary>
    QV_UnitStack? spare(QV_Region home, QV_UnitStack army)
    {
        bool isSiege = mind.operation.isBesieging(home);
        int least = isSiege ? fewestBesiegers : smallestWatch;
        float danger =
            !isSiege ? mind.strategy.strongestNextTo(home)
            : home.structure!.toStack.withMainMoveDomain(DomainType.Land) is { isEmpty: false } besieged
                ? besieged.powerIndex(BattleRole.Attacker)
            : 0;
        var watch = mind.operation.menIn(home).withCategory(UnitCategoryType.Combat);
        watch.removeAll(unit => army.contains(unit) || isLeaving(unit));
        var (leader, free) = (AI_Operation.getStackLeader(army)!, new QV_UnitStack(army));
        foreach (
            var unit in army.withCategory(UnitCategoryType.Combat)
                .sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: true)
                .OrderByDescending(unit => isSiege && isForSieges(unit))
        )
        {
            if (watch.count >= least && watch.powerIndex(BattleRole.Defender) >= danger)
                break;
            if (unit == leader)
                continue;
            watch.addInOrder(unit);
            free.removeUnit(unit);
        }
        if (free.countFor(UnitCategoryType.Combat) < (isSiege ? fewestBesiegers : fewestToSendOn))
            return null;
        if (watch.count >= AI_Operation.smallestArmy)
        {
            var others = mind.operation.menIn(home).withCategory(UnitCategoryType.Leader);
            others.removeAll(unit => unit == leader || isLeaving(unit));
            if (others.isEmpty)
                return null; // so many men without a leader would be beaten by half as many
            free.removeAll(unit => unit.isLeader && unit != leader);
            watch.addUnit(others);
        }
        mind.operation.part(leader, watch);
        leaving.UnionWith(free);
        return free;
    }

    /// <summary>Enough to be sure of victory, and to hold the place against somebody half as strong again. A king takes no such risk.</summary>
    public float powerNeededAt(QV_Region aim, QV_Unit leader) =>
        Math.Max(
            mind.strategy.getRegionBalanceOfPower(aim) * sureOfVictory,
            mind.strategy.strongestNextTo(aim) / (leader.leaderRank == LeaderRankType.Monarch ? 1 : oddsOfNewcomers)
        );

    static bool isForSieges(QV_Unit unit) =>
        unit.role == UnitRoleType.Artillery || unit.hasModificatorEffect(ModificatorEffectType.SiegeBonus);

    /// <summary>A few besiege a fortress as well as twenty: the army marches on.</summary>
    void spareBesiegers()
    {
        foreach (var (army, aiProfile) in mind.operation.besiegers())
            if (army.hasLeader(false) && notNeededAt(regionOf(army)!, army, aiProfile) != null)
                mind.operation.operationalLeaders.addInOrder(AI_Operation.getStackLeader(army)!);
    }
}
