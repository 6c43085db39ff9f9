namespace Orvane.Rules;

/// <summary>Units, repairs and cards are bought. Nothing is paid while the player chooses: the treasury is charged when the phase
/// ends, which also hands repairs and cards to the phases that use them.</summary>
public partial class ZUN_PhasePurchase : QV_Phase
{
    // Units in production that are paid for: a delivery that was skipped must not cost twice.
    readonly HashSet<Guid> chargedUnits = [];
    QV_Player? pCurrentPlayer;

    /// <summary>Buys for all computer players of the war, and keeps what one of them saved for the next.</summary>
    public PhasePurchaseAI planner => field ??= new(this);

    public int repairUnitCost { get; private set; } = SharedData.purchasePhaseRepairCost;
    public int cardCost { get; private set; } = SharedData.purchasePhaseCardCost;

    public QV_UnitStack buyableUnitsList { get; private set; } = new();

    /// <summary>Put into production in this phase.</summary>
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
        // The scenario's prices hold for the whole war.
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
            // Taken up again after the last unit for sale was ordered: it has still to be paid.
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

    /// <summary>What lies in the force pool and some region could produce.</summary>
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

        // Whoever is in production now has been paid for, also by a planner that pays as it buys.
        chargedUnits.Clear();
        chargedUnits.UnionWith(inProduction(sc).Select(unit => unit.id));
        sc.table.tell(new ResourcesChanged(pCurrentPlayer));
    }

    // Bombs on ground that yields nothing are no loss to anybody; the others wait for their owner's income.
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
        // Ordered and not yet paid, like the units in production.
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
