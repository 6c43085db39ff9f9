namespace Orvane.Rules.Tests;

public class CardRecordTests
{
    static Dictionary<string, object?> record(string json) => ParserUtil.load(new StringReader(json))!;

    [Fact]
    public void Only_the_damaged_parts_of_a_record_are_lost()
    {
        var (sc, _) = Some.cardGame();
        List<string> log = [];
        Debugger.divert((_, line) => log.Add(line));

        Assert.True(
            sc.cards.fromDictionary(
                record(
                    """
                    { "cards": [
                      "a text",
                      { "name": "without id" },
                      { "id": "00000000-0000-0000-0000-000000000001", "name": "Sound", "playablePhases": "all", "lastTurn": "x",
                        "conditionsOp": "AnyCondition", "mainUsage": "CMU_Combats",
                        "effects": [
                          7,
                          { "type": "CE_Unheard" },
                          { "type": "CE_Null" },
                          { "type": "CE_Null", "effectParameters": { "targetType": "CET_Side", "duration": { "type": "CED_ThisBattle" } } },
                          { "type": "CE_AddStructureAccessRoll", "effectParameters": { "duration": 3 } } ],
                        "conditions": [
                          { "type": "CC_Weather", "conditionParameters": {} },
                          { "type": "CC_TurnNumber" },
                          { "type": "TurnNumber", "whileCardActive": true, "conditionParameters": { "firstTurn": 1, "lastTurn": 5 } } ] },
                      { "id": "00000000-0000-0000-0000-000000000002", "name": "Next", "effects": { } } ] }
                    """
                )
            )
        );
        sc.cards.updateIdModels(sc);

        Assert.Equal(2, sc.cards.count);
        var card = sc.cards[0]!;
        Assert.Equal([typeof(NullEffect), typeof(CloseStructureAccessEffect)], card.mainEffects!.Select(effect => effect.GetType()));
        Assert.Equal(
            (CardEffectType.CE_Null, CardEffectTargetType.Side, CardEffectDurationType.ThisBattle),
            (card.mainEffects![0].type, card.mainEffects[0].targetType, card.mainEffects[0].duration!.type)
        );
        Assert.True(Assert.Single(card.conditions!).whileCardIsActive);
        Assert.Equal((CardConditionsOperator.AnyCondition, CardMainUsage.Combats), (card.conditionsOp, card.mainUsage));
        Assert.Empty(sc.cards[1]!.mainEffects!);
        Assert.All(["CE_Unheard", "CC_Weather", "CC_TurnNumber"], kind =>
            Assert.Contains(log, line => line.Contains(kind) && line.Contains("Sound"))
        );
    }

    [Fact]
    public async Task A_card_saved_in_play_ends_cleanly_after_loading()
    {
        var (sc, _) = Some.cardGame();
        var (red, blue) = (sc.players[0]!, sc.players[1]!);
        var card = Some.card(sc, red, new MarkingEffect(CardEffectDurationType.ThisPlayerTurn), new MarkingEffect(delay: 1));
        Some.deck(sc, blue, 3);
        blue.deck.reorder([2, 0, 1]);
        var order = blue.deck.ToList();
        await new CardPlay(sc).onPhaseChanged();
        await new CardPlay(sc).playCard(red, card);

        string saved = Some.reloadCards(sc);

        Assert.Equal(saved, ParserUtil.encode(sc.cards.toDictionary()));
        Assert.Equal(order, blue.deck);
        Assert.Equal(1, sc.cards.playOrder);

        sc.players.current = blue;
        await new CardPlay(sc).onPhaseChanged();
        Assert.Empty(red.nationSide!.getModificators());
        Assert.True(sc.cards[card.id]!.isActive); // one effect is still to come
    }

    [Fact]
    public void If_two_cards_want_the_same_place_in_the_deck_the_first_gets_it()
    {
        var (sc, _) = Some.cardGame();
        var cards = Some.deck(sc, sc.players[0]!, 4);
        (cards[1].initialDeckPosition, cards[2].initialDeckPosition, cards[3].initialDeckPosition) = (1, 1, 9);

        var deck = sc.cards.initialDeckFor(sc.players[0]!.nationSide);

        Assert.Equal(cards[1], deck[3]);
        Assert.Equal(4, deck.count);
    }

    [Fact]
    public void A_new_game_keeps_no_cards_of_the_previous_one()
    {
        var (sc, _) = Some.cardGame();
        var card = Some.card(sc, sc.players[0]!, new MarkingEffect());
        sc.cards.nextPlayOrder();
        sc.cards.addEffectToDeactivate(card.mainEffects![0]);
        sc.cards.addEffectToDiceTest(card.mainEffects[0]);
        sc.cards.addToRecentlyActive(card);

        sc.cards.reset();

        Assert.Equal(
            (0, 0, 0, 0, 0),
            (
                sc.cards.count,
                sc.cards.playOrder,
                sc.cards.effectsToDeactivate.Count,
                sc.cards.effectsToDiceTest.Count,
                sc.cards.recentlyActiveCards.count
            )
        );
    }
}
