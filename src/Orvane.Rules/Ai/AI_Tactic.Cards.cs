namespace Orvane.Rules;

// Cards in hand that give or take move points, and whom they would help.
public partial class AI_Tactic
{
    QV_Card? cardAllyBonusMP,
        cardEnemyMalusMP;
    float cardAllyBonusMPValue;
    List<QV_UnitStackList> whomItHelps = [];

    /// <summary>Who has been promised the card, by his leader.</summary>
    (QV_Card card, QV_Unit leader)? hurried;

    /// <summary>The last card of each kind counts.</summary>
    public void updateCards()
    {
        cardAllyBonusMP = cardEnemyMalusMP = null;
        hurried = null;
        mind.cardsAI?.forgetRequests();
        foreach (var card in mind.cardsAI?.getCardsInHand() ?? new QV_CardDeck())
        foreach (var effect in card.mainEffects ?? [])
        {
            if (effect is not { type: CardEffectType.CE_MPChange, stackSelection: { } selection, valueChange: { } change })
                continue;
            int points = change.getResultingValue(0);
            var own = selection.stacks(GM.regions, side, null) ?? [];
            if (points < 1 && own.Count == 0)
                cardEnemyMalusMP = card;
            if (points >= 1 && own.Count > 0)
                (cardAllyBonusMP, cardAllyBonusMPValue, whomItHelps) = (card, points, own);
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
        if (
            cardAllyBonusMP == null
            || path.stack!.moveRange(true) >= path.rawCost
            || !whomItHelps.Exists(slot => slot.contains(path.stack, false))
        )
            return false;
        hurried = (cardAllyBonusMP, AI_Operation.getStackLeader(path.stack)!);
        (cardAllyBonusMP, cardAllyBonusMPValue) = (null, 0);
        return true;
    }

    /// <summary>Once everybody has his orders: for somebody who stays after all, or takes nothing and fights nobody, the card would be
    /// wasted.</summary>
    public void playCardOfMarch()
    {
        if (hurried is not var (card, leader))
            return;
        if (AI_Operation.landOrders.Find(order => order.stack!.contains(leader)) is { objective: { } aim } march && isEnemyLand(aim))
            mind.cardsAI!.mindRequestCardToPlay(card, march.stack!);
    }

    /// <summary>For a card that takes an army straight to another place: the strongest behind the front, to where the enemy is strongest
    /// for each of ours. Null for any other choice.</summary>
    public object? bestForTransfer(System.Collections.IList? choices)
    {
        mind.strategy.updateRegionsScores();
        var items = choices?.Cast<object>().ToList() ?? [];
        return (object?)
            items
                .OfType<QV_Region>()
                .Where(place => isOwnLand(place) && (!place.isDifficult || mind.operation.roomIn(place) >= AI_Operation.smallestArmy))
                .MaxBy(place => mind.strategy.strongestNextTo(place) / (1 + defenceOf(mind.operation.menIn(place))))
            ?? items
                .OfType<QV_UnitStackList>()
                .Where(army => side.contains(army.toStack().nation))
                .MaxBy(army => isFront(regionOf(army.toStack())!) ? -attackOf(army.toStack()) : attackOf(army.toStack()));
    }
}
