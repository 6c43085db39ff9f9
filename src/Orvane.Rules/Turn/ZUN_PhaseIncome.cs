namespace Orvane.Rules;

/// <summary>The phase in which the player gets the income of the turn.</summary>
public partial class ZUN_PhaseIncome : QV_Phase
{
    readonly List<(QV_Card card, int bonus)> oneTimeBonuses = [];

    public Dictionary<QV_Region, int>? regionIncomeDetails { get; private set; }
    public Dictionary<QV_Structure, int>? structureIncomeDetails { get; private set; }
    public Dictionary<QV_Card, int>? cardRegularIncomeDetails { get; private set; }

    /// <summary>One-time income from cards, whether this phase or the card itself has paid it.</summary>
    public Dictionary<QV_Card, int>? cardPrePhaseIncomeDetails { get; private set; }

    /// <summary>The percentage by which each card changes the income.</summary>
    public Dictionary<QV_Card, int>? cardMultiplierDetails { get; private set; }

    public Dictionary<CardEffect, int>? randomCardIncomes { get; private set; }

    /// <summary>Whether the income of the turn has been paid. Saved, so that a war loaded in this phase does not pay it again.</summary>
    public bool incomeReceived { get; private set; }

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Income);
        showNextPhaseButton = false;
        regionIncomeDetails = null;
        structureIncomeDetails = null;
        cardRegularIncomeDetails = cardPrePhaseIncomeDetails = cardMultiplierDetails = null;
        randomCardIncomes = null;
        incomeReceived = false;
    }

    public override bool canExecute(ScenarioController sc) => !incomeReceived;

    public override bool initialize(ScenarioController sc)
    {
        // The war was loaded in this phase. The income has been paid, but the player can still read the details.
        if (incomeReceived)
            return true;
        receiveIncome(sc, sc.players.current!);
        return true;
    }

    void receiveIncome(ScenarioController sc, QV_Player player)
    {
        var side = player.nationSide;
        var deck = sc.cards.toDeck;
        if (cardBlocksIncome(side, deck))
        {
            note(sc, player, 0, 0, 0, 0, 1);
            return;
        }

        var regions = sc.regions.regionsFor(side) ?? new QV_RegionList();
        var incomeCards = deck.withEffect(CardEffectType.CE_SideIncomeChange, true);
        int percent = cardsIncomePercentage(side, incomeCards);
        int structures = structuresIncome(regions);
        int ofRegions = regionsIncome(regions);
        int cards = cardsRegularFlatIncome(sc, incomeCards, out int oneTime);
        int ofScenario = nationSideIncome(side) + (player.isComputer ? SharedData.aiIncomeBonus(sc.aiLevel(player)) : 0);
        float multiplier = percent < -99 ? 0 : percent / 100f + 1;

        // One-time income that a card has already paid is shown with the rest, but not paid again.
        int income = (int)(multiplier * (structures + ofRegions + cards + ofScenario + oneTime));
        player.treasury += income;
        incomeReceived = true;
        sc.table.tell(new ResourcesChanged(player));
        note(sc, player, structures, ofRegions, cards, ofScenario, multiplier);
        noteOneTimeBonuses(income - sc.statistics.incomeDetailsFor(sc.currentTurn, player).value(), multiplier);
        tellRandomIncomes(sc, player);
    }

    static void note(ScenarioController sc, QV_Player player, int structures, int regions, int cards, int scenario, float multiplier) =>
        sc.statistics.setStatisticIncome(
            sc.currentTurn,
            player,
            new StatisticIncomeDetails(player.treasury, structures, regions, cards, scenario, multiplier, true)
        );

    public int nationSideIncome(QV_NationSide? side) => side?.regularIncome.income ?? 0;

    public int structuresIncome(QV_RegionList regions)
    {
        structureIncomeDetails = [];
        int total = 0;
        foreach (var region in regions)
        {
            if (region.structure is not { } structure)
                continue;
            int net = structure.productionIncome - region.bombedCountStructure;
            if (net != 0)
                structureIncomeDetails[structure] = structure.productionIncome;
            total += net;
        }
        return total;
    }

    public int regionsIncome(QV_RegionList regions)
    {
        regionIncomeDetails = [];
        int total = 0;
        foreach (var region in regions)
        {
            if (!yieldsIncome(region))
                continue;
            int net = region.income - region.bombedCountRegion;
            if (net != 0)
                regionIncomeDetails[region] = net;
            total += net;
        }
        return total;
    }

    /// <summary>Whether the region gives income. A sea region with enemy units in it gives none,
    /// unless its owner has units there too.</summary>
    public static bool yieldsIncome(QV_Region region) =>
        region.domain != DomainType.Sea
        || (region.nationSide is { } side && (!region.hasEnemyUnit(side, false) || region.hasAlliedUnit(side, false, false)));

    public override void endExecute(ScenarioController sc)
    {
        if (sc.players.current is not { } player)
            return;
        foreach (var region in sc.regions.regionsFor(player) ?? new QV_RegionList())
            if (region.isBombed)
                region.setBombed(0);

        if (player.isHuman)
            ACHM.add(
                AchievementStatType.StatIncome,
                sc.statistics.incomeDetailsFor(sc.currentTurn, player).value() + prePhaseCardFlatIncome()
            );
    }
}
