namespace Orvane.Rules;

// Chooses the targets of cards: first those that the planner wants, then random ones.
public partial class CardsAI
{
    public void select(UserSelectionRequest request)
    {
        foreach (var card in playedCards)
        {
            if (!mindRequests.Remove(card, out var wanted))
                continue;
            foreach (object? item in request.getSelectableItems() ?? Array.Empty<object>())
                if (matches(item, wanted))
                    request.selectItem(item);
        }
        if (sc.cards.cardPlayLock > 0 && playedCards.LastOrDefault() is { } last && bestFor(last, request.getSelectableItems()) is { } best)
            request.selectItem(best);
        request.selectRandomItems(request.maxSelectedItems);
    }

    object? bestFor(QV_Card card, IList? choices) =>
        movesOwnTroops(card) ? cardPlayer.aiMind?.tactic.bestForTransfer(choices)
        : enriches(card) ? choices?.OfType<QV_Region>().FirstOrDefault(side.contains)
        : protects(card) ? choices?.OfType<QV_Structure>().FirstOrDefault(town => town.hasSiege(true))
        : null;

    /// <summary>Whether the card raises the income of a region. The computer plays such a card on one of its own regions, because the owner
    /// of the region gets the income.</summary>
    static bool enriches(QV_Card card) =>
        card.mainEffects?.Exists(effect => effect is SetRegionIncomeEffect && effect.valueChange?.getValue() > 0) == true;

    /// <summary>Whether the card saves a fortress from being taken. The computer plays such a card on a besieged fortress if there is one,
    /// because the others are not in danger.</summary>
    static bool protects(QV_Card card) =>
        card.mainEffects?.Exists(effect => effect is StructureSiegeModifierEffect { preventSiege: true }) == true;

    static bool movesOwnTroops(QV_Card card) =>
        card.mainEffects?.Exists(effect => effect is TeleportUnitsEffect { targetType: CardEffectTargetType.Stacks }) == true;

    static bool matches(object? item, QV_UnitStack wanted) =>
        item switch
        {
            QV_Unit unit => wanted.contains(unit),
            QV_Region region => region.contains(wanted, true, false),
            QV_UnitStackList stack => stack.contains(wanted, false),
            _ => false,
        };
}
