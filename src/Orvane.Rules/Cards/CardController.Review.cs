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

    /// <summary>Which cards of the hand can be played now. The player need not be the current one.</summary>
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

    /// <summary>Whether the player holds a card for a phase outside battles. Only looks: the search for the next phase asks it.</summary>
    public bool hasCardFor(QV_Player? player, ScenarioController sc, GamePhaseType phaseType) =>
        player != null
        && player.nationSide?.getModificators().hasEffect(ModificatorEffectType.ForbidCardPlay) != true
        && player.cardsInHand.Any(card => card.playableEffects(sc, null, phaseType, true) != null);

    /// <summary>Ends the cards that are over, the latest first, and lists those with delayed effects that are due.</summary>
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

    /// <summary>The cards among the given ones that do not last into the next phase. They have left play.</summary>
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

    /// <summary>Under the deck of its owner or out of the game, as the card
    /// says. A side may have no player; its cards end all the same.</summary>
    public static void leavePlay(QV_Card card, ScenarioController sc)
    {
        bool removeFromGame = card.isRemovedFromGame || card.discardMode == CardDiscardMode.DiscOneShot;
        if (sc.players.with(card.side) is { } owner)
            owner.deactivateCard(card, removeFromGame, sc);
        else
            card.deactivate(sc);
    }

    /// <summary>The table shakes the cards that have just acted, once.</summary>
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

    /// <summary>Ends the queued effects. What they return still has to be carried out by the card play.</summary>
    public List<CardEffectGUIFeedback> deactivateEffects(ScenarioController? sc, BattleController? bc)
    {
        if (sc == null)
            return [];
        List<CardEffectGUIFeedback> feedback = [];
        // An effect that ends may end others: they join the queue while it is worked off.
        for (int i = 0; i < effectsToDeactivate.Count; i++)
            feedback.AddRange(effectsToDeactivate[i].deactivate(sc, bc));
        effectsToDeactivate.Clear();
        return feedback;
    }
}
