namespace Orvane.Rules;

public partial class ZUN_PhaseReinforcement
{
    /// <summary>Everything that is to happen in the player's reinforcement phase: first destroyed units are revived, then reinforcements
    /// arrive, and last weakened units are healed. `cards` contains the cards that cause this.</summary>
    sealed record Due(List<Reinforcement> arrivals, List<ReviveUnitsEffect> revivals, List<HealUnitsEffect> healings, List<QV_Card> cards)
    {
        public static readonly Due nothing = new([], [], [], []);
        public bool isEmpty => arrivals.Count == 0 && revivals.Count == 0 && healings.Count == 0;
    }

    // Works on copies, because `canBeApplied` stores the possible destinations in the reinforcement.
    Due findDue(ScenarioController sc)
    {
        Due found = new([], [], [], []);
        var deck = sc.cards.toDeck;
        findTransporters(sc, deck, found);
        findHealings(sc, deck, found);
        findRevivals(sc, deck, found);

        foreach (var scheduled in schedule)
        {
            int ownDelay = delayOf(scheduled);
            if (scheduled.turnNumber + ownDelay != sc.currentTurn)
                continue;
            var arrival = scheduled.copy();
            arrival.delay(ownDelay);
            arrival.avoidFallenCapital();
            addIfApplicable(sc, arrival, found);
        }
        for (int i = found.arrivals.Count - 1; i >= 0; i--)
        {
            var parts = found.arrivals[i].splitByDomain();
            found.arrivals.RemoveAt(i);
            found.arrivals.InsertRange(i, parts);
        }
        return found;
    }

    static bool addIfApplicable(ScenarioController sc, Reinforcement arrival, Due found)
    {
        if (!arrival.canBeApplied(sc, true, 0))
            return false;
        found.arrivals.Add(arrival);
        return true;
    }

    static void findTransporters(ScenarioController sc, QV_CardDeck deck, Due found)
    {
        foreach (var card in deck.withEffect(CardEffectType.CE_AddUnitTransporter, true))
        foreach (var effect in activeEffects<AddUnitTransporterEffect>(card))
            if (addIfApplicable(sc, new Reinforcement(effect, sc.currentTurn, sc.regions, card), found))
                found.cards.Add(card);
    }

    void findHealings(ScenarioController sc, QV_CardDeck deck, Due found)
    {
        var side = sc.players.current?.nationSide;
        foreach (var card in deck.withEffect(CardEffectType.CE_HealUnits, true))
        {
            if (card.side != side)
                continue;
            foreach (var effect in activeEffects<HealUnitsEffect>(card))
                if (effect.firstTurn != sc.currentTurn && actsAgain(sc, effect)) // in its first turn the effect has healed already
                    addEffect(found.healings, effect, card, found);
        }
    }

    void findRevivals(ScenarioController sc, QV_CardDeck deck, Due found)
    {
        var side = sc.players.current?.nationSide;
        foreach (var card in deck.withEffect(CardEffectType.CE_ReviveUnits, true))
        {
            if (card.side != side)
                continue;
            foreach (var effect in activeEffects<ReviveUnitsEffect>(card))
            {
                bool hasActed = effect.firstTurn == sc.currentTurn || appliedEffects.Contains(effect.id);
                if (hasActed && effect.reinforcement is { } prepared)
                    addIfApplicable(sc, prepared.copy(), found);
                else if (actsAgain(sc, effect))
                    addEffect(found.revivals, effect, card, found);
            }
        }
    }

    bool actsAgain(ScenarioController sc, CardEffect effect) =>
        !appliedEffects.Contains(effect.id) && effect.canBeApplied(sc, null, CardEffectTargetType.None, false, true);

    static void addEffect<T>(List<T> effects, T effect, QV_Card card, Due found)
    {
        effects.Insert(0, effect); // the effect found last acts first
        found.cards.Add(card);
    }
}
