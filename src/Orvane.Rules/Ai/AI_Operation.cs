namespace Orvane.Rules;

/// <summary>The side's forces, divided into groups: a leader and the units that move with it.</summary>
public partial class AI_Operation(AI_Mind mind)
{
    readonly Dictionary<QV_Unit, AI_Unit> units = [];

    /// <summary>The leaders of groups that have no order yet, and have not joined another group.</summary>
    public QV_UnitStack operationalLeaders { get; private set; } = new();

    /// <summary>From this number of combat units on, a group is an army that acts on its own.
    /// Smaller garrisons stay where they are.</summary>
    public const int smallestArmy = 8;

    /// <summary>The leaders of groups that besiege a town or fortress. They stay until it falls, unless a few units
    /// are enough to continue the siege.</summary>
    readonly QV_UnitStack besiegingLeaders = new();

    public IEnumerable<(QV_UnitStack army, AI_Profile aiProfile)> besiegers() =>
        besiegingLeaders.Select(leader => (groupOf(leader), profileOf(leader)));

    QV_NationSide side => mind.nationSide!;

    internal static List<QV_StackPath> landOrders => GM.sc.moveOrders.orders(GamePhaseType.LandMovement) ?? [];
    internal static List<QV_StackPath> seaOrders => GM.sc.moveOrders.orders(GamePhaseType.NavalMovement) ?? [];

    public QV_UnitStack menIn(QV_Region region) => region.unitsAllied(side, true).withMainMoveDomain(DomainType.Land);

    /// <summary>The land units that will be in the region when the orders given so far have been carried out. Those inside a fortress are
    /// left out, because they do not hold the region.</summary>
    public QV_UnitStack tonightIn(QV_Region region)
    {
        var men = menIn(region);
        if (region.structure is { isFortification: true })
            men.removeAll(unit => unit.insideStructure);
        return afterOrders(men, region, landOrders);
    }

    internal static QV_UnitStack afterOrders(QV_UnitStack units, QV_Region region, List<QV_StackPath> orders)
    {
        foreach (var order in orders)
            if (order.objective == region)
                units.addUnit(order.stack);
            else if (order.start == region)
                units.removeAll(unit => order.stack!.contains(unit));
        return units;
    }

    public void reset()
    {
        units.Clear();
        operationalLeaders.clear();
    }

    public AI_Unit getAIUnit(QV_Unit unit) => units.TryGetValue(unit, out var known) ? known : units[unit] = new AI_Unit();

    // Returns the unit's profile. Units in a garrison get theirs only here, because parseStack skips them.
    AI_Profile profileOf(QV_Unit unit) => getAIUnit(unit).aiProfile ??= mind.behaviour.getAIProfileForUnit(unit, null);

    /// <summary>The unit that leads the stack: its leader, or without one the unit in front. Null for an empty stack.</summary>
    public static QV_Unit? getStackLeader(QV_UnitStack stack) =>
        stack.leader(withoutIgnoredForBattle: false, withJustWounded: true, includeTransported: false) ?? stack.unitInFront;

    public void updateUnits()
    {
        updateOperationalLeaders();
        updateMergeRequests();
    }

    public void updateOperationalLeaders()
    {
        operationalLeaders.clear();
        besiegingLeaders.clear();
        onTheWay.Clear();
        waitingShips.Clear();
        voyages.Clear();
        foreach (var region in GM.regions.regions)
        {
            var stack = region.unitsAllied(side, true).withoutBunker();
            if (stack.isEmpty)
                continue;
            // Sets the region of every unit and removes its old profile. This cannot be left to parseStack, because it skips garrisons.
            // Saves do not contain these values either.
            foreach (var record in stack.Select(getAIUnit))
                (record.region, record.aiProfile) = (region, null);
            // Troops aboard ships in the same region form a group, because they land together.
            foreach (var carriers in stack.withTransportedUnits().GroupBy(carrier => carrier.mainMoveDomain))
                parseStack(new QV_UnitStack(carriers).transportedUnits(), region, carriers.First());
            parseStack(stack, region, null);
        }
        sortLeaders();
    }

    // Shuffles the leaders before they are sorted, so that equally good ones are in random order.
    void sortLeaders()
    {
        operationalLeaders.shuffle();
        operationalLeaders = operationalLeaders.sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, true);
    }

    internal static bool canLead(QV_Unit unit) => !unit.isBunker && unit.canMove() && unit.moveRange(false) != 0;

    void parseStack(QV_UnitStack remaining, QV_Region region, QV_Unit? transportUnit)
    {
        while (getStackLeader(remaining) is { } leader)
        {
            if (!canLead(leader))
            {
                remaining.removeUnit(leader);
                continue;
            }
            var record = getAIUnit(leader);
            // Units that were lost, or stayed behind on the way, leave the group, because a group can only move from one region.
            record.followers.removeAll(unit => !remaining.contains(unit));
            // If any unit has no supply, the leader gets the profile for units without supply, even if it needs no supply itself, because
            // its units must get back to supply.
            record.aiProfile = mind.behaviour.getAIProfileForUnit(remaining.FirstOrDefault(unit => !unit.isSupplied()) ?? leader, null);
            record.aiDefenseProfile = mind.behaviour.getAIProfileForUnitInDefense(leader, null);

            // Decides whether a stack with guards stays where it is, if it is smaller than an army. All its units stay if at least half of
            // them are guards. Otherwise all may leave, except that the guards of a capital always stay.
            if (
                record.isLeftBehindDefenseStack
                && isWorthGuarding(region)
                && remaining.countFor(UnitCategoryType.Combat) < smallestArmy
                && remaining.All(unit => unit.isSupplied())
            )
            {
                int guards = remaining.Count(unit => getAIUnit(unit).isLeftBehindDefenseStack);
                if (guards * 2 >= remaining.count)
                    return;
                if (isCapital(region))
                {
                    remaining.removeAll(unit => getAIUnit(unit).isLeftBehindDefenseStack);
                    continue;
                }
            }
            if (!isBesieging(leader, region) || record.aiProfile == mind.behaviour.notSuppliedAIProfile)
                operationalLeaders.addInOrder(leader);
            else
                besiegingLeaders.addInOrder(leader);
            remaining = assign(remaining, leader, record, region, transportUnit);
        }
    }

    /// <summary>How many units the leader can command. 0 for units without a rank.</summary>
    internal static int followersFor(QV_Unit leader) => Math.Max(0, SharedData.unitCombatMaxCountForLeaderAI(leader) - 1);

    /// <summary>Adds the units that can follow the leader to its group, and returns the others.</summary>
    QV_UnitStack assign(QV_UnitStack candidates, QV_Unit leader, AI_Unit record, QV_Region region, QV_Unit? transportUnit)
    {
        var others = new QV_UnitStack();
        // Units beyond the number that the leader can command leave its group. They find another leader, or stay together without one.
        int room =
            transportUnit == null && leader is { isLeader: true, mainMoveDomain: DomainType.Land } ? followersFor(leader) : int.MaxValue;
        while (record.followers.count > room)
            record.followers.removeUnit(record.followers[record.followers.count - 1]);
        foreach (var unit in candidates)
        {
            var own = getAIUnit(unit);
            own.aiProfile = unit == leader ? record.aiProfile : mind.behaviour.getAIProfileForUnit(unit, record.aiProfile);
            own.aiDefenseProfile = mind.behaviour.getAIProfileForUnitInDefense(unit, record.aiDefenseProfile);
            (own.transportUnit, own.region, own.isLeftBehindDefenseStack) = (transportUnit, region, false);
            if (unit == leader)
                continue;

            bool follows =
                canLead(unit)
                && own.aiProfile == record.aiProfile
                && unit.mainMoveDomain == leader.mainMoveDomain
                && unit.mainMoveDomain != DomainType.Air
                && (record.followers.count < room || record.followers.contains(unit));
            if (follows)
            {
                record.followers.addUnit(new QV_UnitStack(unit));
                own.leaderTargetForMerging = null;
            }
            else if (!record.followers.contains(unit))
                others.addInOrder(unit);
        }
        return others;
    }

    // Whether the unit belongs to the side and is on the map. isDead alone is not enough, because lost units can be for sale again.
    bool isOurs(QV_Unit unit) => unit is { isDead: false, poolStatus: UnitStatusType.On_Map } && side.contains(unit.nation);

    // Whether the leader is besieging this region. It should stay, because another army would have to start the siege again.
    bool isBesieging(QV_Unit leader, QV_Region region) => leader.mainMoveDomain == DomainType.Land && isBesieging(region);

    public bool isBesieging(QV_Region region) =>
        ZUN_PhaseSiege.hasSiege(region, withModificators: false) && !side.contains(region.structure!.nation);

    static bool isCapital(QV_Region? region) => region != null && region.nation?.capital == region;

    static bool isWorthGuarding(QV_Region? region) => region != null && (region.strategicImportance > 0 || region.hasStructure);

    /// <summary>The profiles of all groups in the domain. The profile for units without supply comes first in the list.</summary>
    public List<AI_Profile> getAIProfilesInUse(DomainType domainType, bool getDefenseProfile)
    {
        List<AI_Profile> profiles = [];
        foreach (var leader in operationalLeaders)
        {
            if (leader.mainMoveDomain != domainType)
                continue;
            var record = getAIUnit(leader);
            if ((getDefenseProfile ? record.aiDefenseProfile : record.aiProfile) is not { } profile || profiles.Contains(profile))
                continue;
            profiles.Insert(profile == mind.behaviour.notSuppliedAIProfile ? 0 : profiles.Count, profile);
        }
        return profiles;
    }

    /// <summary>The groups with this profile, or all groups of the domain when it is null.</summary>
    public List<QV_UnitStack> getOperationStackList(AI_Profile? aiProfile, DomainType domainType)
    {
        List<QV_UnitStack> stacks = [];
        foreach (var leader in operationalLeaders)
        {
            if (leader.mainMoveDomain != domainType)
                continue;
            var record = getAIUnit(leader);
            if (aiProfile == null || record.aiProfile == aiProfile || record.aiDefenseProfile == aiProfile)
                stacks.Add(groupOf(leader));
        }
        return stacks;
    }

    /// <summary>The leader and its followers in the same region. Units that are still on their way to join it are left out.</summary>
    QV_UnitStack groupOf(QV_Unit leader)
    {
        var record = getAIUnit(leader);
        var group = new QV_UnitStack(leader);
        foreach (var unit in record.followers)
            if (getAIUnit(unit).region == record.region)
                group.addUnit(unit);
        return group;
    }

    public List<QV_Region>? getHighestScoredRegions(QV_UnitStack stack, List<QV_Region> regions)
    {
        if (getStackLeader(stack) is not { } leader || getAIUnit(leader).aiProfile is not { } profile)
            return null;
        mind.strategy.updateRegionsScores();
        return [.. mind.strategy.getOrderedRegionsForProfile(profile).Select(record => record.region).Where(regions.Contains)];
    }

    public void removeOperationalLeader(QV_Unit? leader) => operationalLeaders.removeUnit(leader);
}
