namespace Orvane.Rules;

public sealed partial class CardController
{
    public void onPhaseChanged()
    {
        foreach (var card in cards) card.onPhaseChanged();
    }

    public void onTurnChanged()
    {
        foreach (var card in cards) card.onTurnChanged();
    }

    /// <summary>Which cards of the hand can be played now. The player need not be the current one.</summary>
    public bool updatePlayableCards(QV_Player? player, ScenarioController? sc, BattleController? bc, GamePhaseType phaseType) => throw new NotImplementedException();

    public void updateActiveCards(ScenarioController sc, BattleController? bc, out QV_CardDeck cardsWithNewEffects, out QV_CardDeck deactivatedCards) => throw new NotImplementedException();
    public QV_CardDeck updateActiveCardsForNextPhase(QV_CardDeck? inCards, ScenarioController sc, BattleController? bc) => throw new NotImplementedException();

    public void addEffectToDeactivate(CardEffect? effect)
    {
        if (effect is not null && !effectsToDeactivate.Contains(effect)) effectsToDeactivate.Add(effect);
    }

    public void addEffectToDiceTest(CardEffect? effect)
    {
        if (effect is not null && !effectsToDiceTest.Contains(effect)) effectsToDiceTest.Add(effect);
    }

    public void clearEffectsToDeactivate() => effectsToDeactivate.Clear();
    public void clearEffectsToDiceTest() => effectsToDiceTest.Clear();

    /// <summary>Ends the queued effects. What they return still has to be carried out and shown by the card play.</summary>
    public List<CardEffectGUIFeedback> deactivateEffects(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
}
