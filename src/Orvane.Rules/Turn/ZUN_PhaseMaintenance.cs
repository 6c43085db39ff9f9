namespace Orvane.Rules;

/// <summary>The phase in which a player pays upkeep. The player pays stack by stack while the money lasts, and chooses which units of
/// unpaid land stacks get a penalty. Whatever is undecided at the end of the phase is decided automatically.</summary>
public partial class ZUN_PhaseMaintenance : QV_Phase
{
    Dictionary<DomainType, MaintenanceStackList>? pStacks;

    /// <summary>The upkeep of the cheapest stack that has not been paid yet.</summary>
    public int minCost { get; private set; }

    public MaintenanceModeType currentMode { get; set; }

    /// <summary>The treasury after the payments so far. The real treasury changes only at the end of the phase.</summary>
    public int projectedPlayerTreasury { get; private set; }

    public QV_Player? currentPlayer { get; private set; }

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Maintenance);
        showNextPhaseButton = false;
        isAIPlayable = false;
        pStacks = null;
        currentPlayer = null;
        minCost = int.MaxValue;
        currentMode = MaintenanceModeType.None;
        projectedPlayerTreasury = 0;
        leftPaid = null;
    }

    public override bool canExecute(ScenarioController sc) => itemsOf(sc).Count > 0;

    public override bool initialize(ScenarioController sc)
    {
        pStacks = itemsOf(sc);
        if (pStacks.Count == 0)
            return false;

        currentPlayer = sc.players.current!;
        removeDisbandPenalty(sc);
        if (leftPaid == null)
            forgetMarks();
        projectedPlayerTreasury = currentPlayer.treasury;
        updateMinCost();
        if (currentPlayer.isHuman)
            takeUpAgain();
        return true;
    }

    static Dictionary<DomainType, MaintenanceStackList> itemsOf(ScenarioController sc)
    {
        Dictionary<DomainType, MaintenanceStackList> items = [];
        var stacks = sc.regions.regionsStacksFor(sc.players.current?.nationSide, true);
        var all = stacks.toStack();
        add(items, all.withMainMoveDomain(DomainType.Sea));
        add(items, all.withMainMoveDomain(DomainType.Air));
        foreach (var stack in stacks)
            add(items, stack.withMainMoveDomain(DomainType.Land));
        return items;
    }

    static void add(Dictionary<DomainType, MaintenanceStackList> items, QV_UnitStack stack)
    {
        var fighting = stack.withCategory(UnitCategoryType.Combat);
        if (fighting.isEmpty)
            return;
        var item = new MaintenanceStack(fighting, !stack.supply().isEmpty);
        if (item.cost == 0)
            return;
        if (!items.TryGetValue(item.domain, out var list))
            items[item.domain] = list = new();
        list.add(item);
    }

    public static int maintenanceCost(QV_UnitStack stack, bool hasLogistic) =>
        SharedData.maintenanceCost(stack.mainMoveDomain, stack.count, hasLogistic);

    /// <summary>The upkeep for one turn of the land units among the given units. All given units must belong to one side and be in one
    /// region.</summary>
    public static int landCost(IEnumerable<QV_Unit> inRegion) => cost(DomainType.Land, inRegion);

    /// <summary>The upkeep for one turn of all units of a side that are paid for together: the land units of one region, all ships, or all
    /// aircraft. Ignores units of other domains. 0 in a scenario without upkeep.</summary>
    public static int cost(DomainType domain, IEnumerable<QV_Unit> together)
    {
        if (!GM.sc.phases.the<ZUN_PhaseMaintenance>().enabled)
            return 0;
        var units = new QV_UnitStack(together).withMainMoveDomain(domain);
        int fighting = units.withCategory(UnitCategoryType.Combat).count;
        return fighting == 0 ? 0 : SharedData.maintenanceCost(domain, fighting, !units.supply().isEmpty);
    }

    // Older saves contain the marks of units chosen for the penalty, but not which stacks were paid. The marks are
    // removed, because those stacks may be paid now.
    void forgetMarks()
    {
        foreach (var unit in lists(DomainType.All).SelectMany(list => list.toList).SelectMany(item => item.stack))
            unit.removeModificators(ModificatorEffectType.Disbanded, true);
    }

    /// <summary>How many units of an unpaid land stack must lose a strength point: a fifth of the stack's strength points,
    /// but not more than it has units.</summary>
    public static int disbandShare(QV_UnitStack? stack) =>
        stack == null ? 0 : Math.Min(stack.count, (int)MathF.Floor(stack.stepCount * SharedData.disbandLandPercentMalus));

    /// <summary>How many units of the stack are still to be chosen for the penalty.</summary>
    public static int disbandCount(QV_UnitStack? stack) =>
        stack == null ? 0 : disbandShare(stack) - stack.Count(unit => unit.hasModificatorEffect(ModificatorEffectType.Disbanded));

    IEnumerable<MaintenanceStackList> lists(DomainType domain) =>
        pStacks == null ? []
        : domain == DomainType.All ? pStacks.Values
        : pStacks.TryGetValue(domain, out var list) ? [list]
        : [];

    MaintenanceStack? itemFor(QV_UnitStack? stack) =>
        stack == null ? null : maintenanceList(stack.mainMoveDomain)?.maintenanceStackFor(stack);

    public MaintenanceStackList? maintenanceList(DomainType domain) => pStacks?.GetValueOrDefault(domain);

    public int stackMaintenanceCost(DomainType domain) => lists(domain).Sum(list => list.totalCost());

    public int stackMaintenanceCost(QV_UnitStack? stack) => itemFor(stack)?.cost ?? 0;

    public QV_UnitStackList stackListForDomain(DomainType domain) =>
        new(lists(domain).SelectMany(list => list.toList).Select(item => item.stack));

    public int totalUnpaid() => lists(DomainType.All).Sum(list => list.totalUnpaid());

    public bool paid(QV_UnitStack? stack) => itemFor(stack)?.paid ?? true;

    public bool paid(DomainType domain) => lists(domain).All(list => list.paid());

    public bool allPaid() => totalUnpaid() == 0;

    public bool canPay(QV_UnitStack? stack) => projectedPlayerTreasury >= stackMaintenanceCost(stack);

    public bool canStillPay() => projectedPlayerTreasury >= minCost;
}
