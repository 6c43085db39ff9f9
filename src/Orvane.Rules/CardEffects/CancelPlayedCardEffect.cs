namespace Orvane.Rules;

/// <summary>Ends a card that the current player has just played. The card may be drawn again later.</summary>
public sealed class CancelPlayedCardEffect : CardEffect
{
    public CancelPlayedCardEffect()
    {
        canBeAppliedInBattle = true;
        canBeAppliedInSiege = true;
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        sc.players.current?.nationSide is { } side && !side.Equals(card?.side) && justPlayed(sc) is { count: > 0 };

    static QV_CardDeck? justPlayed(ScenarioController sc) =>
        sc.cards.cardsPlayed(sc.players.current?.nationSide, sc.currentTurn, sc.phases.currentPhaseType, true, true);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (justPlayed(sc)?.getRandomCard() is not { } other)
            return null;
        CardController.leavePlay(other, sc);
        return [new(CardEffectGUIFeedbackType.CanceledCards, new List<QV_Card> { other }, this), .. sc.cards.deactivateEffects(sc, bc)];
    }
}
