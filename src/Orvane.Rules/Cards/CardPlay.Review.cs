namespace Orvane.Rules;

/// <summary>Finds out which cards in play end, which stay, and which have delayed effects that are due.</summary>
public sealed partial class CardPlay
{
    /// <summary>Called when a phase begins. Ends cards that are over, and applies delayed effects that are due. Also finds out which cards
    /// the player can play in the phase.</summary>
    public async Task onPhaseChanged()
    {
        var phase = sc.phases.currentPhaseType;
        // If the game was saved in the middle of a phase, the start of the phase has already been handled. Handling it again would roll the
        // dice of this turn a second time.
        if (!sc.phases.isEntered)
        {
            sc.phases.isEntered = true;
            sc.cards.onPhaseChanged(sc);
            if (phase == GamePhaseType.BeginTurn && sc.isBeginPlayer(sc.players.current))
                sc.cards.onTurnChanged();
        }

        await updateActiveCards(null);
        updateDecks();
        if (sc.players.current is { } player && phase is not (GamePhaseType.Battle or GamePhaseType.Siege))
            updatePlayableCards(player, null);
    }

    /// <summary>Ends cards that are over, and applies delayed effects that are due. Also called before every round of a battle.</summary>
    public async Task updateActiveCards(BattleController? bc)
    {
        using var _ = sc.cards.lockCardPlay();
        // An effect that has just been applied may end another one, so all cards are checked again until nothing more is applied.
        while (await review(bc)) { }
    }

    async Task<bool> review(BattleController? bc)
    {
        sc.cards.updateActiveCards(sc, bc, out var cardsWithNewEffects, out var ended);
        foreach (var effect in sc.cards.effectsToDiceTest)
            table.tell(new DurationDieRolled(effect, effect.duration!.testDice, effect.duration.diceRollSuccess));
        sc.cards.clearEffectsToDiceTest();
        await endEffects(ended, bc);

        bool applied = false;
        foreach (var card in cardsWithNewEffects)
        {
            // An effect applied earlier in this loop may have ended or cancelled the card.
            if (!card.isActive)
                continue;
            card.initForPlay(false, sc.currentTurn, 0, sc.phases.currentPhaseType, null);
            if (!await applyEffects(card, sc.players.with(card.side), bc))
                continue;
            sc.cards.addToRecentlyActive(card);
            applied = true;
        }
        sc.cards.shakeRecentlyActiveCards(table);
        updateDecks();
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc); // cards and fleets can cut supply, and both may have changed
        await table.show();
        return applied;
    }

    // Ends the effects of cards that have left play. Call this at once, before waiting for players or screens, because until then the
    // modifiers of these cards still count.
    async Task endEffects(QV_CardDeck ended, BattleController? bc)
    {
        if (ended.count > 0)
            table.tell(new CardsLeftPlay(ended.ToList()));
        await applyFeedbackList(sc.cards.deactivateEffects(sc, bc));
    }

    /// <summary>Ends the cards played in the battle that do not last into the next phase.</summary>
    public Task onBattleOver(BattleController bc) => endCardsOf([bc.attacker.player, bc.defender.player], bc);

    /// <summary>Ends the cards played in the siege that do not last into the next phase.</summary>
    public Task onSiegeOver(QV_Player? besieger, QV_Player? besieged) => endCardsOf([besieger, besieged], null);

    async Task endCardsOf(QV_Player?[] players, BattleController? bc)
    {
        using var _ = sc.cards.lockCardPlay();
        var ended = new QV_CardDeck();
        foreach (var player in players)
            ended.addCards(
                sc.cards.updateActiveCardsForNextPhase(
                    sc.cards.cardsPlayed(player?.nationSide, sc.currentTurn, sc.phases.currentPhaseType, true, false),
                    sc,
                    bc
                )
            );
        await endEffects(ended, bc);
    }
}
