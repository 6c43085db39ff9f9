namespace Orvane.Rules;

/// <summary>Plays, draws and discards cards, and ends those that are over. Every method changes the model first and shows the change
/// afterwards. The object keeps nothing between two calls, so create a new one wherever you need it.</summary>
public sealed partial class CardPlay(ScenarioController sc)
{
    readonly Table table = sc.table;

    /// <summary>Plays one card from the player's hand and applies its effects. Then ends the cards in play that are over, and applies
    /// delayed effects that are due.</summary>
    public async Task playCard(QV_Player player, QV_Card card, BattleController? bc = null)
    {
        if (!card.isPlayable || !player.cardsInHand.contains(card))
            return;

        using var _ = sc.cards.lockCardPlay();
        card.initForPlay(true, sc.currentTurn, sc.cards.nextPlayOrder(), sc.phases.currentPhaseType, sc.players.current);
        player.playCard(card);
        countForAchievements(player);
        await table.show(new CardPlayed(player, card));

        await applyEffects(card, player, bc);
        updateDecks();
        await updateActiveCards(bc);
    }

    void countForAchievements(QV_Player player)
    {
        if (isComputerPlayed(player))
            return;
        if (sc.cards.allCardsPlayedForSide(player.nationSide, 1))
            ACHM.set(AchievementType.ACH_DEALER);
        if (sc.cards.allCardsPlayedForSide(player.nationSide, 2))
            ACHM.set(AchievementType.ACH_LAS_VEGAS);
    }

    /// <summary>Applies the effects that are due, one after the other. True when at least one was applied.</summary>
    async Task<bool> applyEffects(QV_Card card, QV_Player? player, BattleController? bc)
    {
        bool any = false;
        CardEffect? previous = null;
        while (card.getNextEffect(sc, bc) is { } effect)
        {
            any |= await applyEffect(effect, previous?.targets, player, bc);
            previous = effect;
        }
        return any;
    }

    /// <summary>Rolls the activation die, has the targets chosen, applies the effect and carries out its consequences.
    /// False when the effect is skipped.</summary>
    async Task<bool> applyEffect(CardEffect effect, IList? previousTargets, QV_Player? player, BattleController? bc)
    {
        if (effect.onDiceRoll && !await throwActivationDie(effect))
            return false;
        if (effect.init(previousTargets) is not { } requests)
            return false;

        if (requests.Count > 0)
        {
            await answerRequests([.. requests]);
            effect.onSelectionsComplete();
        }
        await applyFeedbackList(effect.apply(sc, bc), player);
        return true;
    }

    async Task<bool> throwActivationDie(CardEffect effect)
    {
        effect.setDiceResult(SystemUtil.randomRange(0, SharedData.diceMaxValue));
        await table.show(new EffectDieRolled(effect, effect.diceResult, effect.activationDiceRollSuccess));
        return effect.activationDiceRollSuccess;
    }

    /// <summary>Applies a single effect without playing its card, for example to heal units again in a later turn.</summary>
    public async Task applySingleEffect(CardEffect effect)
    {
        using var _ = sc.cards.lockCardPlay();
        await applyEffect(effect, null, ownerOf(effect), null);
    }

    QV_Player? ownerOf(CardEffect? effect) => sc.players.with(effect?.card?.side) ?? sc.players.current;

    /// <summary>Updates which cards can be drawn. This depends on the turn, the tension and the cards played so far.</summary>
    void updateDecks()
    {
        foreach (var player in sc.players)
        {
            player.updateDeck(sc.current);
            // When the tutorial is switched off, tutorial cards cannot be drawn, because the instructions that belong to them are not
            // shown.
            if (!sc.userProfile.showTutorialCards)
                foreach (var card in player.deck)
                    card.canBeDrawn &= !card.tutorial;
        }
    }

    bool isComputerPlayed(QV_Player player) => player.isComputer || sc.isEmailHuman(player);
}
