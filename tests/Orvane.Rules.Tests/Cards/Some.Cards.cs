namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>A war of Red, a human player, against Blue, a computer player, in Red's land movement of turn 3. It is the current game of
    /// the test. Questions that `answering` leaves open are answered at once.</summary>
    public static (ScenarioController sc, Chronicle seen) cardGame(Func<Question, bool>? answering = null)
    {
        var seen = new Chronicle();
        var commander = new ScriptedCommander { answering = answering };
        var sc = war(new Table(seen, _ => commander), "Red", "Blue");
        sc.players[0]!.playerType = PlayerType.Human;
        (sc.current!.lastTurn, sc.current.currentTurn, sc.current.allowExtraCardsAfterPurchase) = (20, 3, false);
        sc.phases.setPhase(GamePhaseType.LandMovement);
        return (sc, seen);
    }

    /// <summary>A card in the player's hand that can be played in every phase.</summary>
    public static QV_Card card(ScenarioController sc, QV_Player player, params CardEffect[] effects)
    {
        var card = new QV_Card
        {
            name = $"Card {sc.cards.count}",
            side = player.nationSide,
            playablePhases = [.. Enum.GetValues<GamePhaseType>()],
            mainEffects = [.. effects],
            altEffects = [],
            inHand = true,
            discardMode = CardDiscardMode.DiscNormal,
        };
        foreach (var effect in effects)
            effect.card = card;
        sc.cards.addCard(card);
        player.addCardInHand(card);
        return card;
    }

    public static List<QV_Card> deck(ScenarioController sc, QV_Player player, int count)
    {
        List<QV_Card> cards = [];
        for (int i = 0; i < count; i++)
        {
            var card = Some.card(sc, player, new MarkingEffect());
            player.removeCardInHand(card);
            card.inHand = false;
            player.deck.addCard(card);
            cards.Add(card);
        }
        return cards;
    }

    /// <summary>Saves the cards and loads them into new definitions, which have only the ids in common with the
    /// old ones. Returns the saved text.</summary>
    public static string reloadCards(ScenarioController sc)
    {
        string saved = ParserUtil.encode(sc.cards.toDictionary());
        var old = sc.cards.toList;
        sc.cards.reset();
        foreach (var card in old)
            sc.cards.addCard(
                new QV_Card(card.id)
                {
                    name = card.name,
                    side = card.side,
                    playablePhases = card.playablePhases,
                    discardMode = card.discardMode,
                    alreadyLoaded = true,
                    altEffects = [],
                    mainEffects = card.mainEffects!.ConvertAll(effect => (CardEffect)((MarkingEffect)effect).defineAnew()),
                }
            );
        foreach (var card in sc.cards)
        foreach (var effect in card.mainEffects!)
            effect.card = card;

        Assert.True(sc.cards.fromDictionary(ParserUtil.load(new StringReader(saved))));
        sc.cards.updateIdModels(sc);
        foreach (var player in sc.players)
        {
            player.cardsInHand = sc.cards.initialCardsFor(player.nationSide);
            player.deck = sc.cards.initialDeckFor(player.nationSide);
        }
        return saved;
    }
}

/// <summary>An effect that adds a modifier to the side that owns its card, or to the targets that it
/// takes over from another effect.</summary>
public sealed class MarkingEffect : CardEffect
{
    public MarkingEffect(CardEffectDurationType lasts = CardEffectDurationType.Permanent, int delay = 0)
    {
        duration = new(lasts);
        this.delay = delay;
        canBeAppliedInBattle = canBeAppliedInSiege = true;
        possibleTargetTypes = [CardEffectTargetType.Sides];
    }

    public UserSelectionRequest? question { get; init; }

    public MarkingEffect defineAnew() =>
        new(duration!.type, delay)
        {
            targetType = targetType,
            onDiceRoll = onDiceRoll,
            minDice = minDice,
            maxDice = maxDice,
            duration = new(duration.type)
            {
                numberTurns = duration.numberTurns,
                minRoll = duration.minRoll,
                maxRoll = duration.maxRoll,
                nextTurnSides = duration.nextTurnSides?.ToList(),
            },
        };

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) => true;

    protected override List<UserSelectionRequest>? initImpl(System.Collections.IList? previousTargets)
    {
        targets = targetType == CardEffectTargetType.PreviousTarget ? previousTargets : new List<QV_NationSide> { card!.side! };
        if (question != null)
            selectionRequests.Add(question);
        return selectionRequests;
    }

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        foreach (var side in targets!.Cast<QV_NationSide>())
            side.addModificator(
                new Modificator(
                    ModificatorEffectType.SideMoraleChange,
                    ModificatorType.Bonus,
                    ModificatorDurationType.Permanent,
                    "Marked",
                    1,
                    GamePhaseType.None,
                    id,
                    false
                )
                {
                    removable = false,
                }
            );
        modifiedModels = targets;
        return null;
    }
}
