namespace Orvane.Rules;

/// <summary>The side's forces as groups: a leader and those who march with him.</summary>
public partial class AI_Operation(AI_Mind mind)
{
    readonly Dictionary<QV_Unit, AI_Unit> units = [];

    /// <summary>The leaders who have neither got an order nor joined another one.</summary>
    public QV_UnitStack operationalLeaders { get; private set; } = new();

    /// <summary>So many regiments have a will of their own; fewer do their duty where they are.</summary>
    public const int smallestArmy = 8;

    /// <summary>They stay until the place falls, unless a few can go on with the siege.</summary>
    readonly QV_UnitStack besiegingLeaders = new();

    public IEnumerable<(QV_UnitStack army, AI_Profile aiProfile)> besiegers() =>
        besiegingLeaders.Select(leader => (groupOf(leader), profileOf(leader)));

    QV_NationSide side => mind.nationSide!;

    internal static List<QV_StackPath> landOrders => GM.sc.moveOrders.orders(GamePhaseType.LandMovement) ?? [];
    internal static List<QV_StackPath> seaOrders => GM.sc.moveOrders.orders(GamePhaseType.NavalMovement) ?? [];

    public QV_UnitStack menIn(QV_Region region) => region.unitsAllied(side, true).withMainMoveDomain(DomainType.Land);

    /// <summary>Who will stand there when the orders given so far are carried out. Guns behind walls hold no land.</summary>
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

    // Whoever was never counted, because a garrison stands there, has no profile yet.
    AI_Profile profileOf(QV_Unit unit) => getAIUnit(unit).aiProfile ??= mind.behaviour.getAIProfileForUnit(unit, null);

    /// <summary>Whom the group follows; without a leader the unit in front. Nobody for an empty stack.</summary>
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
            // Garrisons are not counted below, and no save tells where they stood or how they fared.
            foreach (var record in stack.Select(getAIUnit))
                (record.region, record.aiProfile) = (region, null);
            // Who is aboard the ships of one place lands together.
            foreach (var carriers in stack.withTransportedUnits().GroupBy(carrier => carrier.mainMoveDomain))
                parseStack(new QV_UnitStack(carriers).transportedUnits(), region, carriers.First());
            parseStack(stack, region, null);
        }
        sortLeaders();
    }

    // Chance decides among equals.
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
            // Who fell, or stayed behind on the way, follows no more: an army moves only from where it stands.
            record.followers.removeAll(unit => !remaining.contains(unit));
            // A king eats wherever he is: it is his men who have to get back to supply.
            record.aiProfile = mind.behaviour.getAIProfileForUnit(remaining.FirstOrDefault(unit => !unit.isSupplied()) ?? leader, null);
            record.aiDefenseProfile = mind.behaviour.getAIProfileForUnitInDefense(leader, null);

            // A garrison stays, and with it the few who have joined it. When it has become an army it marches; a capital keeps its
            // guards even then.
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

    /// <summary>Who has no rank leads nobody.</summary>
    internal static int followersFor(QV_Unit leader) => Math.Max(0, SharedData.unitCombatMaxCountForLeaderAI(leader) - 1);

    /// <summary>Answers those who do not follow the leader.</summary>
    QV_UnitStack assign(QV_UnitStack candidates, QV_Unit leader, AI_Unit record, QV_Region region, QV_Unit? transportUnit)
    {
        var others = new QV_UnitStack();
        // Whom he cannot lead any more finds another leader, or stays together without one.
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

    // Who has died may be on sale again, as good as new.
    bool isOurs(QV_Unit unit) => unit is { isDead: false, poolStatus: UnitStatusType.On_Map } && side.contains(unit.nation);

    // Whoever came after him would have to begin anew.
    bool isBesieging(QV_Unit leader, QV_Region region) => leader.mainMoveDomain == DomainType.Land && isBesieging(region);

    public bool isBesieging(QV_Region region) =>
        ZUN_PhaseSiege.hasSiege(region, withModificators: false) && !side.contains(region.structure!.nation);

    static bool isCapital(QV_Region? region) => region != null && region.nation?.capital == region;

    static bool isWorthGuarding(QV_Region? region) => region != null && (region.strategicImportance > 0 || region.hasStructure);

    /// <summary>Who is cut off comes first.</summary>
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

    /// <summary>The groups with that profile, or all of the domain.</summary>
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

    /// <summary>The leader and those with him. Who has only just been told to join him is still on the way.</summary>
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
