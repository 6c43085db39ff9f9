namespace Orvane.Rules;

// Cards in hand that give or take move points, and whom they would help.
public partial class AI_Tactic
{
    QV_Card? cardAllyBonusMP,
        cardEnemyMalusMP;
    float cardAllyBonusMPValue;

    /// <summary>The last card of each kind counts.</summary>
    public void updateCards()
    {
        cardAllyBonusMP = cardEnemyMalusMP = null;
        foreach (var card in mind.cardsAI?.getCardsInHand() ?? new QV_CardDeck())
        foreach (var effect in card.mainEffects ?? [])
        {
            if (effect is not { type: CardEffectType.CE_MPChange, stackSelection: { } selection, valueChange: { } change })
                continue;
            int points = change.getResultingValue(0);
            bool meetsOwn = selection.stacks(GM.regions, side, null) is { Count: > 0 };
            if (points < 1 && !meetsOwn)
                cardEnemyMalusMP = card;
            if (points >= 1 && meetsOwn)
                (cardAllyBonusMP, cardAllyBonusMPValue) = (card, points);
        }
    }

    void slowDownEnemiesIn(QV_Region region)
    {
        if (cardEnemyMalusMP == null || region.unitsEnemyStackList(side, false) is not { stackCount: > 0 } enemies)
            return;
        mind.cardsAI!.mindRequestCardToPlay(cardEnemyMalusMP, enemies[0]!);
        cardEnemyMalusMP = null;
    }

    /// <summary>True when a card is to carry the group farther than its own move points. It speeds up one stack: with some in town and
    /// the others outside, the slow would still hold up the march.</summary>
    bool hurry(QV_StackPath path)
    {
        if (cardAllyBonusMP == null || path.stack!.moveRange(true) >= path.rawCost || !standsTogether(path.stack))
            return false;
        mind.cardsAI!.mindRequestCardToPlay(cardAllyBonusMP, path.stack);
        (cardAllyBonusMP, cardAllyBonusMPValue) = (null, 0);
        return true;
    }

    static bool standsTogether(QV_UnitStack stack) => regionOf(stack)?.stacks(true).Exists(slot => slot.contains(stack, false)) == true;
}
