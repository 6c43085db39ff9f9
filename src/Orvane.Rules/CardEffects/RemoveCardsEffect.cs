namespace Orvane.Rules;

/// <summary>Removes the named cards from the game.</summary>
public sealed class RemoveCardsEffect : NamedCardsEffect
{
    protected override bool isMeant(QV_Card other) => !other.isRemovedFromGame && base.isMeant(other);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var removed = (targets as List<QV_Card> ?? []).FindAll(isMeant);
        foreach (var other in removed)
        {
            other.isRemovedFromGame = true;
            if (other.isActive)
                CardController.leavePlay(other, sc);
            else if (sc.players.with(other.side) is { } owner)
            {
                owner.removeCardInHand(other);
                owner.deck.removeCard(other);
            }
        }
        return show(CardEffectGUIFeedbackType.RemovedCards, removed, sc, bc);
    }
}
