using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// Plans flights: attacks in the movement phase, and cover for the side's own units in the defence phase.
public partial class AI_Tactic
{
    const string strategicBombers = "typestrategicbomber";
    const int enoughForPairs = 3,
        turnsOfRespect = 4;

    public void updateAerialDestinations()
    {
        regionsIgnored.Clear();
        foreach (var profile in mind.operation.getAIProfilesInUse(DomainType.Air, getDefenseProfile: false))
            assignAerialDestinations(profile, GamePhaseType.AerialMovement, closed);
    }

    static readonly List<RegionState> peaceful = [.. AI_Operation.peacefulStates, MoveSelectedConquer];

    public void updateAerialDefenseDestinations()
    {
        foreach (var profile in mind.operation.getAIProfilesInUse(DomainType.Air, getDefenseProfile: true))
            assignAerialDestinations(profile, GamePhaseType.AerialDefenseMovement, peaceful);
    }

    void assignAerialDestinations(AI_Profile aiProfile, GamePhaseType gamePhaseType, List<RegionState> avoidStates)
    {
        if (aiProfile.aiRole.weightLikeMoving == 0)
            return;
        var stacks = mind.operation.getOperationStackList(aiProfile, DomainType.Air);
        trace($"Tactic::updateDestinations for profile {aiProfile.aiRole}", stacks);
        bool defends = gamePhaseType == GamePhaseType.AerialDefenseMovement;
        var gunned = gunsMetLately();
        var ordered = mind.strategy.getOrderedRegionsForProfile(aiProfile);
        while (stacks.Count > 0 && takeBest(ordered) is { } record)
        {
            var region = record.region;
            if (
                regionsIgnored.Contains(region)
                || gunned.Contains(region)
                || !(defends ? region.hasAlliedUnit(side, true, false) : isWorthStriking(record, aiProfile))
            )
                continue;
            pairUp(stacks);
            // Tries all groups, because a region that one group cannot reach may be in reach of another, which starts elsewhere or flies
            // farther.
            var flights = stacks
                .Where(group => !group.isEmpty && canActOver(group, region, defends))
                .Select(group => flight(group, region, avoidStates, gunned));
            if (flights.FirstOrDefault(way => way != null) is not { stack: { } group } path)
                continue;
            group.setBombing(group.canGoBombing() && region.income > 0);
            // Aircraft may not guard every region with units of their side, for example no fleet in the waters of another side. The aircraft
            // chosen for such a region stay at their base.
            if (!defends || ZUN_PhaseAerialDefenseMovement.regionCanBeDefended(region, side))
                GM.sc.moveOrders.addOrder(path, gamePhaseType);
            stacks.Remove(group);
        }
    }

    /// <summary>The regions where anti-aircraft guns have hit the side's aircraft in the last few
    /// turns. They are avoided for a while.</summary>
    HashSet<QV_Region> gunsMetLately() =>
        [
            .. from turn in Enumerable.Range(GM.sc.currentTurn - turnsOfRespect, turnsOfRespect)
            from fight in GM.sc.statistics.statisticBattle(turn, mind.player, DomainType.Air) ?? []
            where fight is { battleType: BattleType.AerialAAInterception, gunsMissed: false, region: not null } && fight.attacker == side
            select fight.region,
        ];

    static QV_StackPath? flight(QV_UnitStack group, QV_Region region, List<RegionState> avoidStates, HashSet<QV_Region> gunned) =>
        computePath(group, region, avoidStates, gunned) is { } path && path.valid() && path.objectiveReachable() == region ? path : null;

    bool isWorthStriking(AI_Region record, AI_Profile aiProfile)
    {
        var region = record.region;
        if (!region.isEnemy(side))
            return false;
        return aiProfile.aiRole.roleName == strategicBombers
            ? region.income > 0
            : region.hasEnemyUnit(side, true) && record.scoreAttractorCombatSupport > 0;
    }

    // If there are many groups, two single aircraft from the same base may fly together.
    static void pairUp(List<QV_UnitStack> stacks)
    {
        if (stacks.Count < enoughForPairs || stacks[0].count != 1 || stacks[1].isEmpty || regionOf(stacks[0]) != regionOf(stacks[1]))
            return;
        if (SystemUtil.randomRange(0f, 1f) <= 0.5f)
            return;
        stacks[0].addUnit(stacks[1]);
        stacks.RemoveAt(1);
    }

    bool canActOver(QV_UnitStack group, QV_Region region, bool defends) =>
        group.canAttackOn(region.domain, DomainType.Air)
        || group.combatDomains().Contains(DomainType.Air)
            && (defends || !region.unitsEnemyForMoveDomain(side, DomainType.Air, true).isEmpty);
}
