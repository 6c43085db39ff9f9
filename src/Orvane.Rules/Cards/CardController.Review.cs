namespace Orvane.Rules;

public sealed partial class CardController
{
    public void onPhaseChanged(ScenarioController sc)
    {
        foreach (var card in this)
            card.onPhaseChanged(sc);
    }

    public void onTurnChanged()
    {
        foreach (var card in this)
            card.onTurnChanged();
    }

    /// <summary>Updates which cards in the player's hand can be played in the phase, and returns whether there are any. The
    /// player need not be the current one.</summary>
    public bool updatePlayableCards(QV_Player? player, ScenarioController? sc, BattleController? bc, GamePhaseType phaseType)
    {
        if (player == null || sc == null || phaseType == GamePhaseType.None)
            return false;

        var battle = phaseType == GamePhaseType.Battle ? bc ?? BattleController.toJudgeCards(sc) : null;
        bool forbidden = player.nationSide?.getModificators().hasEffect(ModificatorEffectType.ForbidCardPlay) == true;
        foreach (var card in player.cardsInHand)
            if (forbidden)
                card.setPlayableState(false);
            else
                card.updatePlayableState(sc, battle, phaseType, true);

        bool any = player.cardsInHand.hasPlayableCards;
        if (sc.phases.getPhase(phaseType) is { } phase)
            phase.hasPlayableCards = any;
        return any;
    }

    /// <summary>Whether the player holds a card that can be played in the phase. Do not call this for a battle phase. Changes nothing in
    /// the game, because it is called during the search for the next phase.</summary>
    public bool hasCardFor(QV_Player? player, ScenarioController sc, GamePhaseType phaseType) =>
        player != null
        && player.nationSide?.getModificators().hasEffect(ModificatorEffectType.ForbidCardPlay) != true
        && player.cardsInHand.Any(card => card.playableEffects(sc, null, phaseType, true) != null);

    /// <summary>Takes cards that have ended out of play, starting with the one played last. Also finds the cards with delayed effects that
    /// are due now.</summary>
    public void updateActiveCards(
        ScenarioController sc,
        BattleController? bc,
        out QV_CardDeck cardsWithNewEffects,
        out QV_CardDeck deactivatedCards
    )
    {
        (cardsWithNewEffects, deactivatedCards) = (new(), new());
        foreach (var card in activeCards.Reverse())
        {
            if (!card.isActive)
                continue;
            if (!card.staysActive(sc, bc))
            {
                leavePlay(card, sc);
                deactivatedCards.addCard(card);
            }
            else if (card.hasEffectsToApply(sc, bc))
                cardsWithNewEffects.addCard(card);
        }
    }

    /// <summary>Takes out of play those of the given cards that do not last into the next phase, and returns them.</summary>
    public QV_CardDeck updateActiveCardsForNextPhase(QV_CardDeck? inCards, ScenarioController sc, BattleController? bc)
    {
        var ended = new QV_CardDeck();
        foreach (var card in inCards?.ToList() ?? [])
        {
            if (!card.isActive || card.staysActiveOnNextPhase(sc, bc))
                continue;
            leavePlay(card, sc);
            ended.addCard(card);
        }
        return ended;
    }

    /// <summary>Takes the card out of play: to the bottom of its owner's deck, or out of the game if the card says so. If its side has no
    /// player, the effects of the card end, but the card is not put into any deck.</summary>
    public static void leavePlay(QV_Card card, ScenarioController sc)
    {
        bool removeFromGame = card.isRemovedFromGame || card.discardMode == CardDiscardMode.DiscOneShot;
        if (sc.players.with(card.side) is { } owner)
            owner.deactivateCard(card, removeFromGame, sc);
        else
            card.deactivate(sc);
    }

    /// <summary>Reports the cards that have just acted. The screens shake each of them once.</summary>
    public void shakeRecentlyActiveCards(Table table)
    {
        if (recentlyActiveCards.count == 0)
            return;
        table.tell(new CardsShaken(recentlyActiveCards.ToList()));
        clearRecentlyActive();
    }

    public void addEffectToDeactivate(CardEffect? effect)
    {
        if (effect != null && !effectsToDeactivate.Contains(effect))
            effectsToDeactivate.Add(effect);
    }

    public void addEffectToDiceTest(CardEffect? effect)
    {
        if (effect != null && !effectsToDiceTest.Contains(effect))
            effectsToDiceTest.Add(effect);
    }

    public void clearEffectsToDiceTest() => effectsToDiceTest.Clear();

    /// <summary>Ends all effects in `effectsToDeactivate`. Returns their consequences, which `CardPlay` has to carry out.</summary>
    public List<CardEffectGUIFeedback> deactivateEffects(ScenarioController? sc, BattleController? bc)
    {
        if (sc == null)
            return [];
        List<CardEffectGUIFeedback> feedback = [];
        // An effect that ends may add others to the queue, so the list can grow during the loop.
        for (int i = 0; i < effectsToDeactivate.Count; i++)
            feedback.AddRange(effectsToDeactivate[i].deactivate(sc, bc));
        effectsToDeactivate.Clear();
        return feedback;
    }
}
