namespace Orvane.Rules;

// Decides how many units must stay in a region to hold it against neighbouring enemies, or to continue a siege. The other units may leave.
public partial class AI_Tactic
{
    const int smallestWatch = 4,
        fewestToSendOn = 4,
        fewestBesiegers = 3;

    const float oddsOfNewcomers = 1.5f;

    /// <summary>Units that have orders to leave the region where they still are.</summary>
    readonly HashSet<QV_Unit> leaving = [];

    public bool isLeaving(QV_Unit unit) => leaving.Contains(unit);

    /// <summary>Clears `leaving`, because the units of the last turn have arrived.</summary>
    public void forgetMarches() => leaving.Clear();

    /// <summary>The units that the region can spare, with their leader. Null when they are too few for a move, or when the leader
    /// does not notice that they are free.</summary>
    QV_UnitStack? notNeededAt(QV_Region home, QV_UnitStack army, AI_Profile aiProfile) =>
        feelsLikeLeaving(army, aiProfile) ? spare(home, army) : null;

    /// <summary>Whether the region belongs to the stack's own side and no enemy is near it, so that the stack is of more use at the
    /// front.</summary>
    bool isIdleGuard(QV_UnitStack stack, QV_Region region) =>
        region.isAllied(side)
        && !(stack.insideTransport && landsAnywhere)
        && !isEnemyNear(region)
        && !region.neighbours.Any(hasEnemyTroops);

    /// <summary>Whether the stack is the last unit in a region that the enemy could reach, and would leave it for
    /// another region of its own side.</summary>
    bool leavesOpenDoor(QV_UnitStack stack, QV_Region region) =>
        !stack.insideTransport
        && region.isAllied(side)
        && stack.isSupplied()
        && regionOf(stack) is { domain: DomainType.Land } home
        && home.isAllied(side)
        && stack.countFor(UnitCategoryType.Combat) == 1
        && !mind.operation.menIn(home).withCategory(UnitCategoryType.Combat).Any(other => !stack.contains(other) && !isLeaving(other))
        && isInReachOfEnemy(home);

    /// <summary>Decides which units of the army must stay, and returns the others with their leader. The weakest units stay, but in a
    /// siege, artillery and other siege units are chosen first. Null when too few could leave, or when many would stay without a
    /// leader.</summary>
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
                return null; // so many units without a leader would be beaten by half as many
            free.removeAll(unit => unit.isLeader && unit != leader);
            watch.addUnit(others);
        }
        mind.operation.part(leader, watch);
        leaving.UnionWith(free);
        return free;
    }

    /// <summary>The strength that an army needs to be sure of victory in this region, and to hold it afterwards against the strongest
    /// neighbouring enemy. To hold it, two thirds of that enemy's strength are enough, but a monarch's army needs all of it.</summary>
    public float powerNeededAt(QV_Region aim, QV_Unit leader) =>
        Math.Max(
            mind.strategy.getRegionBalanceOfPower(aim) * sureOfVictory,
            mind.strategy.strongestNextTo(aim) / (leader.leaderRank == LeaderRankType.Monarch ? 1 : oddsOfNewcomers)
        );

    static bool isForSieges(QV_Unit unit) =>
        unit.role == UnitRoleType.Artillery || unit.hasModificatorEffect(ModificatorEffectType.SiegeBonus);

    /// <summary>Lets armies leave their sieges, except for a few units, because a few can besiege a fortress as well as twenty.</summary>
    void spareBesiegers()
    {
        foreach (var (army, aiProfile) in mind.operation.besiegers())
            if (army.hasLeader(false) && notNeededAt(regionOf(army)!, army, aiProfile) != null)
                mind.operation.operationalLeaders.addInOrder(AI_Operation.getStackLeader(army)!);
    }
}
