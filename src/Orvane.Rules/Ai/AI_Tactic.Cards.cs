namespace Orvane.Rules;

// Decides for which stacks the computer plays cards that change move points or move an army.
public partial class AI_Tactic
{
    QV_Card? cardAllyBonusMP,
        cardEnemyMalusMP;
    float cardAllyBonusMPValue;
    List<QV_UnitStackList> whomItHelps = [];

    /// <summary>The card for more move points that will be played for a group, and the leader of this group.</summary>
    (QV_Card card, QV_Unit leader)? hurried;

    /// <summary>Looks for cards in hand that change the move points of armies. If there are several of a kind, the last one is
    /// used.</summary>
    public void updateCards()
    {
        cardAllyBonusMP = cardEnemyMalusMP = null;
        hurried = null;
        mind.cardsAI?.forgetRequests();
        foreach (var card in mind.cardsAI?.getCardsInHand() ?? new QV_CardDeck())
        foreach (var effect in card.mainEffects ?? [])
        {
            if (effect is not MovementPointsChangeEffect { isForArmies: true, stackSelection: { } selection, valueChange: { } change })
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

    /// <summary>Reserves the card for more move points for this group if it needs them for its path, and returns whether it did. All units
    /// of the group must be in one stack, because the card affects only one, and slower units outside it would hold up the
    /// others.</summary>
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

    /// <summary>Requests the card that `hurry` has reserved for a group, but only if this group still goes to enemy land. Otherwise the
    /// card would be wasted. Call this when all orders are given.</summary>
    public void playCardOfMarch()
    {
        if (hurried is not var (card, leader))
            return;
        if (AI_Operation.landOrders.Find(order => order.stack!.contains(leader)) is { objective: { } aim } march && isEnemyLand(aim))
            mind.cardsAI!.mindRequestCardToPlay(card, march.stack!);
    }

    /// <summary>Makes the choices for a card that moves an army straight to another region. The army is the strongest
    /// one that is not at the front. The destination is the region whose defence is weakest compared with the enemies
    /// around it. Null for any other choice.</summary>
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
