namespace Orvane.Rules;

// Cards that increase, reduce or stop an income.
public partial class ZUN_PhaseIncome
{
    public bool cardBlocksIncome(QV_NationSide? currentSide, QV_CardDeck? cards) =>
        currentSide != null
        && cards != null
        && cards
            .SelectMany(activeEffects<StopIncomeEffect>)
            .Any(effect => !effect.restrictedToZone && (effect.targetSide == null || effect.targetSide == currentSide));

    public int cardsIncomePercentage(QV_NationSide? currentSide, QV_CardDeck cards)
    {
        if (currentSide == null)
            return 0;
        cardMultiplierDetails = [];
        int total = 0;
        foreach (var (card, effect) in incomeChanges(cards, currentSide))
        {
            if (
                effect.applyToTreasury
                || effect.valueChange?.type
                    is not (CardEffectValueChangeType.AddPercentage or CardEffectValueChangeType.RandomAddPercentage)
            )
                continue;
            int percent = effect.valueChange.getPercentage();
            if (percent != 0)
                add(cardMultiplierDetails, card, percent);
            total += percent;
        }
        return total;
    }

    sealed record IncomeChange(QV_Card card, SideIncomeChangeEffect effect);

    static IEnumerable<IncomeChange> incomeChanges(QV_CardDeck cards, QV_NationSide side) =>
        from card in cards
        from effect in activeEffects<SideIncomeChangeEffect>(card)
        where effect.targetSide == side
        select new IncomeChange(card, effect);

    /// <summary>Returns the income that cards give every turn. Region bonuses that are paid only once are returned in `oneTime`.</summary>
    public int cardsRegularFlatIncome(ScenarioController sc, QV_CardDeck cards, out int oneTime)
    {
        cardRegularIncomeDetails = [];
        var side = sc.players.current!.nationSide!;
        int total = 0;
        foreach (var (card, effect) in incomeChanges(cards, side))
        {
            if (sc.players.with(card.side) == null || !effect.isRegularIncome || effect.valueChange is not { } change)
                continue;
            bool flat = change.type is CardEffectValueChangeType.Add or CardEffectValueChangeType.RandomAdd;
            if (!flat && !effect.applyToTreasury)
                continue;

            int amount = change.getModificatorValue(effect.targetSide!.treasury);
            if (change.type == CardEffectValueChangeType.RandomAdd)
                (randomCardIncomes ??= [])[effect] = amount;
            sc.cards.addToRecentlyActive(card);
            add(cardRegularIncomeDetails, card, amount);
            total += amount;
        }
        return total + regionBonuses(sc, side, out oneTime);
    }

    int regionBonuses(ScenarioController sc, QV_NationSide side, out int oneTime)
    {
        int regular = oneTime = 0;
        oneTimeBonuses.Clear();
        foreach (var mod in getModificators().withEffect(ModificatorEffectType.ExtraRegionIncome))
        {
            if (
                regionBonus(sc, side, mod) is not { } bonus
                || sc.cards.cardWithEffectId(mod.originObjectId) is not { } card
                || card.getEffect(mod.originObjectId) is not ExtraRegionIncomeEffect effect
            )
                continue;

            sc.cards.addToRecentlyActive(card);
            if (effect.isRegularIncome)
            {
                add(cardRegularIncomeDetails!, card, bonus);
                regular += bonus;
            }
            else
            {
                oneTimeBonuses.Add((card, bonus));
                oneTime += bonus;
            }
        }
        return regular;
    }

    // The modifier contains three strings: the id of the side, the amount, and the number of regions for which the side gets this amount.
    static int? regionBonus(ScenarioController sc, QV_NationSide side, Modificator mod)
    {
        if (!mod.hasStrings(3) || mod.refIds is not { Count: > 0 } regions)
            return null;
        var target = ParserUtil.toGuid(mod.getString(0), Guid.Empty);
        int amount = ParserUtil.toInt(mod.getString(1), 0);
        int divisor = ParserUtil.toInt(mod.getString(2), 0);
        if (target == Guid.Empty || target != side.id || amount == 0 || divisor < 1)
            return null;

        int held = regions.Count(id => sc.regions[id]?.nationSide == side);
        return (int)(amount * ((float)held / divisor));
    }

    /// <summary>Adds the one-time bonuses to the details of the income. They are multiplied like all other income, because that is how they
    /// were paid. What rounding leaves over is added to the last bonus.</summary>
    void noteOneTimeBonuses(int booked, float multiplier)
    {
        for (int i = 0; i < oneTimeBonuses.Count; i++)
        {
            var (card, bonus) = oneTimeBonuses[i];
            int share = i == oneTimeBonuses.Count - 1 ? booked : (int)(multiplier * bonus);
            add(cardPrePhaseIncomeDetails ??= [], card, share);
            booked -= share;
        }
    }

    // Reports the results of random incomes, so that the player sees each of them before the totals.
    void tellRandomIncomes(ScenarioController sc, QV_Player player)
    {
        foreach (var (effect, drawn) in randomCardIncomes ?? [])
            sc.table.tell(
                new EffectShown(
                    new(CardEffectGUIFeedbackType.TreasuryChange, new List<QV_NationSide> { player.nationSide! }, drawn, 1, effect),
                    player
                )
            );
    }

    public int prePhaseCardFlatIncome() => cardPrePhaseIncomeDetails?.Values.Sum() ?? 0;

    /// <summary>Adds to the details of the income what a card has already paid during this phase.</summary>
    public void addPrePhaseCardIncomeDetails(QV_Card? card, int income)
    {
        if (card != null && income != 0)
            add(cardPrePhaseIncomeDetails ??= [], card, income);
    }

    static void add(Dictionary<QV_Card, int> details, QV_Card card, int income) => details[card] = details.GetValueOrDefault(card) + income;
}
