namespace Orvane.Rules;

/// <summary>The phase in which a player buys units, repairs and cards. The treasury is charged at the end of the phase. Repairs and cards
/// then go to the phases that use them.</summary>
public partial class ZUN_PhasePurchase : QV_Phase
{
    // The units in production that have been paid for. If their delivery is skipped, they must not be paid for again.
    readonly HashSet<Guid> chargedUnits = [];
    QV_Player? pCurrentPlayer;

    /// <summary>Buys for all computer players of the war. The gold that one computer player does not spend is added to the budget of the
    /// next one.</summary>
    public PhasePurchaseAI planner => field ??= new(this);

    public int repairUnitCost { get; private set; } = SharedData.purchasePhaseRepairCost;
    public int cardCost { get; private set; } = SharedData.purchasePhaseCardCost;

    public QV_UnitStack buyableUnitsList { get; private set; } = new();

    /// <summary>The units in production that are paid for at the end of this phase.</summary>
    public QV_UnitStack boughtUnitsList { get; private set; } = new();

    public int boughtCards { get; private set; }
    public int boughtRepair { get; private set; }
    public int availableCards { get; private set; }
    public int maxRepairsCount { get; private set; }

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Purchase);
        showNextPhaseButton = false;
        isAIPlayable = false;
        cancelInitScene = false;
        boughtCards = boughtRepair = availableCards = 0;
        buyableUnitsList = new();
        boughtUnitsList = new();
        pCurrentPlayer = null;
        if (!loading)
            return;
        // Reset the prices only for another war, because the scenario sets them for the whole war.
        repairUnitCost = SharedData.purchasePhaseRepairCost;
        cardCost = SharedData.purchasePhaseCardCost;
        chargedUnits.Clear();
    }

    public override bool canExecute(ScenarioController sc) =>
        sc.players.current is { } player
        && (
            repairableCount(sc, player) > 0
            || player.deck.purchasableCount != 0
            || buyableUnits(sc.units, sc.regions, player).Any()
            // If the last unit for sale was ordered before the war was saved, it must still be paid for, so the phase must take place.
            || sc.phases.current == this && unpaidUnits(sc, player).Any()
        );

    public override bool initialize(ScenarioController sc)
    {
        if (!base.initialize(sc))
            return false;
        var player = pCurrentPlayer = sc.players.current!;
        maxRepairsCount = repairableCount(sc, player);
        availableCards = player.deck.purchasableCount;
        buyableUnitsList = new(buyableUnits(sc.units, sc.regions, player));
        boughtUnitsList = new(unpaidUnits(sc, player));
        return true;
    }

    static int repairableCount(ScenarioController sc, QV_Player player) =>
        sc.units.withStatus(UnitStatusType.On_Map).withSide(player.nationSide)?.weakened().withCategory(UnitCategoryType.Combat).count ?? 0;

    /// <summary>The player's units that are for sale: those in the force pool that some region can produce.</summary>
    public static IEnumerable<QV_Unit> buyableUnits(UnitController units, QV_RegionController regions, QV_Player player) =>
        units.units.Where(unit =>
            unit is { canBeBought: true, isLeader: false, isInProduction: false }
            && unit.hasStatus(UnitStatusType.In_Force_Pool)
            && player.owns(unit)
            && regions.unitHasProductionPlaces(unit)
        );

    IEnumerable<QV_Unit> unpaidUnits(ScenarioController sc, QV_Player player) =>
        inProduction(sc).Where(unit => player.owns(unit) && !chargedUnits.Contains(unit.id));

    static IEnumerable<QV_Unit> inProduction(ScenarioController sc) =>
        sc.regions.regions.SelectMany(region => region.unitsInProduction() ?? new QV_UnitStack());

    public override void endExecute(ScenarioController sc)
    {
        forgetIdleBombings(sc);
        if (pCurrentPlayer == null)
            return;
        pCurrentPlayer.treasury -= totalCost();
        sc.phases.the<ZUN_PhaseReplacement>().replacementBought = boughtRepair;
        sc.phases.the<ZUN_PhasePurchaseCards>().cardsToBuy = boughtCards;

        // All units in production have been paid for now. This includes the units that the computer player's planner has ordered, because
        // it pays at once.
        chargedUnits.Clear();
        chargedUnits.UnionWith(inProduction(sc).Select(unit => unit.id));
        sc.table.tell(new ResourcesChanged(pCurrentPlayer));
    }

    // Removes bomb damage where there is no income to lose. Other damage stays until the owner's income phase.
    static void forgetIdleBombings(ScenarioController sc)
    {
        foreach (var region in sc.regions.regions)
            if (region.isBombed && region.income == 0 && (region.structure?.productionIncome ?? 0) == 0)
                region.setBombed(0);
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (chargedUnits.Count > 0)
            record["chargedUnits"] = chargedUnits.Select(id => (object?)id.ToString()).ToList();
        // Cards and repairs that were ordered are saved, because they are paid for only at the end of the phase.
        if (boughtCards > 0)
            record["boughtCards"] = boughtCards;
        if (boughtRepair > 0)
            record["boughtRepair"] = boughtRepair;
        if (planner.pPreviousBudgetRest != 0)
            record["budgetRest"] = planner.pPreviousBudgetRest;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        base.fromDictionary(dictionary);
        repairUnitCost = ParserUtil.getInt32FromDict(dictionary, "repairCost", repairUnitCost);
        cardCost = ParserUtil.getInt32FromDict(dictionary, "cardCost", cardCost);
        boughtCards = ParserUtil.getInt32FromDict(dictionary, "boughtCards", 0);
        boughtRepair = ParserUtil.getInt32FromDict(dictionary, "boughtRepair", 0);
        planner.pPreviousBudgetRest = ParserUtil.getInt32FromDict(dictionary, "budgetRest", 0);
        chargedUnits.UnionWith(ParserUtil.getGuidListFromDict(dictionary, "chargedUnits", []) ?? []);
        return true;
    }
}
