namespace Orvane.Rules.Tests;

public class CardPlayTests
{
    static int marks(QV_Player player) => player.nationSide!.getModificators().Count();

    [Fact]
    public async Task A_card_is_played_effect_by_effect_and_leaves_nothing_behind()
    {
        var (sc, seen) = Some.cardGame();
        var red = sc.players[0]!;
        var first = new MarkingEffect(CardEffectDurationType.ThisPlayerTurn) { targetType = CardEffectTargetType.Sides };
        var second = new MarkingEffect(CardEffectDurationType.ThisPlayerTurn)
        {
            targetType = CardEffectTargetType.PreviousTarget,
            onDiceRoll = true,
            maxDice = 9,
        };
        var card = Some.card(sc, red, first, second);
        var play = new CardPlay(sc);

        await play.onPhaseChanged();
        Assert.True(sc.phases.current.hasPlayableCards);
        await play.playCard(red, card);

        Assert.Equal(2, marks(red));
        Assert.Same(first.targets, second.targets);
        Assert.Contains(seen.events, one => one is EffectDieRolled { success: true });
        Assert.False(red.cardsInHand.contains(card));

        sc.players.current = sc.players[1];
        sc.phases.setPhase(GamePhaseType.DrawCard);
        await play.onPhaseChanged();

        Assert.Equal(0, marks(red));
        Assert.False(card.isActive);
        Assert.Equal(card, red.deck[0]);
        Assert.Equal(0, sc.cards.cardPlayLock);
    }

    [Fact]
    public async Task A_card_of_the_last_side_ends_with_that_sides_turn()
    {
        var (sc, _) = Some.cardGame();
        var blue = sc.players.current = sc.players[1]!;
        var card = Some.card(sc, blue, new MarkingEffect(CardEffectDurationType.ThisPlayerTurn));
        var play = new CardPlay(sc);
        await play.onPhaseChanged();
        await play.playCard(blue, card);
        Assert.Equal(1, marks(blue));

        sc.current!.currentTurn++;
        sc.players.current = sc.players[0];
        sc.phases.setPhase(GamePhaseType.DrawCard);
        await play.onPhaseChanged();

        Assert.Equal(0, marks(blue));
    }

    [Fact]
    public async Task An_effect_that_ended_before_its_card_works_again_at_the_next_play()
    {
        var (sc, _) = Some.cardGame();
        var red = sc.players[0]!;
        var lasting = new MarkingEffect(CardEffectDurationType.SpecifiedNumberOfTurns);
        lasting.duration!.numberTurns = 2;
        var card = Some.card(sc, red, new MarkingEffect(CardEffectDurationType.ThisGameTurn), lasting);
        var play = new CardPlay(sc);

        for (int plays = 0; plays < 2; plays++)
        {
            await play.onPhaseChanged();
            await play.playCard(red, card);
            Assert.Equal(2, marks(red));
            foreach (int left in new[] { 1, 0 })
            {
                sc.current!.currentTurn++;
                await play.onPhaseChanged();
                Assert.Equal(left, marks(red));
            }
            Assert.Equal(card, red.deck[0]);
            card.canBeDrawn = true;
            red.drawCard(card);
        }
    }

    [Fact]
    public async Task A_delayed_effect_is_applied_once_at_the_beginning_of_its_turn()
    {
        var (sc, seen) = Some.cardGame();
        var red = sc.players[0]!;
        var late = new MarkingEffect(delay: 1)
        {
            onDiceRoll = true,
            minDice = 10,
            maxDice = 10,
        };
        var card = Some.card(sc, red, new MarkingEffect(), late, new MarkingEffect(delay: 1));
        var play = new CardPlay(sc);
        await play.onPhaseChanged();
        await play.playCard(red, card);
        Assert.Equal(1, marks(red));

        sc.current!.currentTurn++;
        sc.phases.setPhase(GamePhaseType.BeginTurn);
        await play.onPhaseChanged();

        Assert.Equal(2, marks(red));
        // When the cards are checked again after the last effect was applied, a failed die must not be rolled again.
        Assert.Single(seen.events.OfType<EffectDieRolled>());
        Assert.Contains(seen.events.OfType<CardsShaken>(), one => one.cards.Contains(card));
    }

    [Fact]
    public async Task A_card_without_an_applied_effect_returns_to_the_deck_at_once()
    {
        var (sc, _) = Some.cardGame();
        var red = sc.players[0]!;
        var card = Some.card(
            sc,
            red,
            new MarkingEffect
            {
                onDiceRoll = true,
                minDice = 10,
                maxDice = 10,
            },
            new MarkingEffect { targetType = CardEffectTargetType.PreviousTarget }
        );
        var play = new CardPlay(sc);
        await play.onPhaseChanged();
        await play.playCard(red, card);

        Assert.Equal((false, 0), (card.isActive, marks(red)));
        Assert.Equal(card, red.deck[0]);
    }

    [Fact]
    public async Task A_forced_card_must_be_played_before_all_others()
    {
        List<QV_Card?> offered = [];
        QV_Card? other = null;
        var (sc, _) = Some.cardGame(question =>
        {
            if (question is not CardToPlay play)
                return false;
            if (play.mustPlay)
                Assert.False(play.choose(null) || play.choose(other));
            offered.Add(play.playableCards[0]);
            return play.choose(play.playableCards[0]);
        });
        var red = sc.players[0]!;
        other = Some.card(sc, red, new MarkingEffect());
        var forced = Some.card(sc, red, new MarkingEffect());
        forced.playedUponDrawRule = true;
        var cardPlay = new CardPlay(sc);

        await cardPlay.onPhaseChanged();
        await cardPlay.playPrePhaseCards();

        Assert.Equal([forced, other], offered);
        Assert.True(sc.phases.prePhaseCardsPlayed);
        await cardPlay.playPrePhaseCards();
        Assert.Equal(2, offered.Count);
    }

    /// <summary>Plays cards with every kind of duration, with failing and successful dice, delays and one-shot cards. The war is
    /// saved and loaded in every turn.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public async Task No_card_leaves_modifiers_behind_in_a_long_war(int seed)
    {
        bool playing = true;
        var (sc, _) = Some.cardGame(question => playing && question is CardToPlay play && play.choose(play.playableCards.getRandomCard()));
        sc.chance.seedRules(seed);
        foreach (var type in Enum.GetValues<CardEffectDurationType>().Except([CardEffectDurationType.Permanent]))
        foreach (var player in sc.players)
        {
            var card = Some.card(
                sc,
                player,
                effect(type, player),
                effect(type, player, die: true),
                effect(CardEffectDurationType.ThisGameTurn, player, delay: 2)
            );
            if (type == CardEffectDurationType.ThisBattle)
                card.discardMode = CardDiscardMode.DiscOneShot;
        }

        int most = 0;
        for (int turn = 3; turn < 40; turn++)
        {
            playing = turn < 34;
            sc.current!.currentTurn = turn;
            foreach (var player in sc.players)
            foreach (
                var phase in new[] { GamePhaseType.BeginTurn, GamePhaseType.DrawCard, GamePhaseType.LandMovement, GamePhaseType.EndTurn }
            )
            {
                sc.players.current = player;
                sc.phases.setPhase(phase);
                sc.phases.pCurrentOrderIndex = sc.phases.orderIndexOf(phase);
                sc.phases.forgetCardPlay();
                var play = new CardPlay(sc);
                await play.onPhaseChanged();
                await play.playPrePhaseCards();
                if (phase == GamePhaseType.DrawCard)
                    await play.drawCards(player, 2, false);

                Assert.All(sc.cards, card =>
                    Assert.Equal(
                        1,
                        sc.players.Sum(one => one.deck.Count(card.Equals) + one.cardsInHand.Count(card.Equals))
                            + (card.isActive ? 1 : 0)
                            + (card.isRemovedFromGame ? 1 : 0)
                    )
                );
            }
            most = Math.Max(most, sc.players.Sum(marks));
            string saved = Some.reloadCards(sc);
            Assert.Equal(saved, ParserUtil.encode(sc.cards.toDictionary()));
        }

        Assert.True(most > 2);
        Assert.Equal(0, sc.players.Sum(marks));
        Assert.Equal(0, sc.cards.activeCards.count);

        MarkingEffect effect(CardEffectDurationType type, QV_Player player, bool die = false, int delay = 0) =>
            new(type, delay)
            {
                onDiceRoll = die,
                minDice = 4,
                maxDice = 9,
                duration = new(type)
                {
                    numberTurns = 3,
                    minRoll = 0,
                    maxRoll = 6,
                    nextTurnSides = [player.nationSide!],
                },
            };
    }

    [Theory]
    [InlineData(GamePhaseType.LandMovement, 1)]
    [InlineData(GamePhaseType.Battle, 0)] // in a battle targets are chosen at random, for human players too
    public async Task A_target_is_chosen_by_the_side_that_the_card_names(GamePhaseType phase, int asked)
    {
        var (sc, seen) = Some.cardGame();
        var (red, blue) = (sc.players[0]!, sc.players[1]!);
        sc.phases.setPhase(phase);
        var request = new RegionSelectionRequest([new QV_Region(), new QV_Region(), new QV_Region()], blue.nationSide, 1, 2, null);
        var card = Some.card(sc, red, new MarkingEffect { question = request });
        card.updatePlayableState(sc, null, true);

        await new CardPlay(sc).playCard(red, card);

        Assert.Equal(2, request.selection.Count);
        Assert.Equal(asked, seen.events.OfType<ChoiceMade>().Count(choice => choice.player == blue));
        Assert.Equal(1, marks(red));
    }

    [Fact]
    public async Task Two_card_effects_at_the_same_time_are_both_carried_out()
    {
        var (sc, seen) = Some.cardGame();
        var red = sc.players[0]!;
        Some.deck(sc, red, 4);
        List<CardEffectGUIFeedback> draw = [new(CardEffectGUIFeedbackType.DrawCards, 1, null)];
        var play = new CardPlay(sc);

        await Task.WhenAll(play.applyFeedbackList(draw), play.applyFeedbackList(draw));

        Assert.Equal(2, red.cardsInHand.count);
        Assert.Equal(2, seen.events.OfType<EffectShown>().Count());
    }

    [Fact]
    public async Task A_player_is_never_asked_to_draw_more_cards_than_he_can()
    {
        CardsToDraw? asked = null;
        var (sc, _) = Some.cardGame(question => (asked = question as CardsToDraw) == null);
        var red = sc.players[0]!;
        var deck = Some.deck(sc, red, 3);
        foreach (var card in deck.Skip(1))
            (card.forceDrawOnTurn, card.forcedDrawTurn) = (true, 9);

        await new CardPlay(sc).applyFeedbackList([new(CardEffectGUIFeedbackType.DrawChosenCards, 3, null)]);

        Assert.Equal((1, 1), (asked!.min, asked.max));
        Assert.Equal([deck[0]], red.cardsInHand);
    }

    [Fact]
    public async Task The_player_chooses_the_order_of_the_top_cards()
    {
        var (sc, _) = Some.cardGame(question => question is CardsToOrder top && top.choose([.. top.cards.Skip(1), top.cards[0]!]));
        var red = sc.players[0]!;
        var deck = Some.deck(sc, red, 4);

        await new CardPlay(sc).applyFeedbackList([new(CardEffectGUIFeedbackType.ExamineDeckReorder, 3, null)]);

        Assert.Equal([deck[0], deck[2], deck[3], deck[1]], red.deck);
    }

    [Fact]
    public async Task Cards_above_the_limit_are_discarded_except_tutorial_cards()
    {
        var (sc, _) = Some.cardGame();
        var red = sc.players[0]!;
        red.nationSide!.maxCardsInHand = 2;
        for (int i = 0; i < 4; i++)
            Some.card(sc, red, new MarkingEffect());
        var tutorial = Some.card(sc, red, new MarkingEffect());
        tutorial.tutorial = true;

        await new CardPlay(sc).discardCards(red);

        Assert.Equal(3, red.cardsInHand.count);
        Assert.True(red.cardsInHand.contains(tutorial));
        Assert.Equal(2, red.deck.count);
        Assert.All(red.deck, card => Assert.False(card.inHand));
    }

    /// <summary>The button that closes the window says how many cards must be discarded next.</summary>
    [Theory]
    [InlineData(GamePhaseType.LandMovement, 0, "0", 4)]
    [InlineData(GamePhaseType.LandMovement, 1, "0 1", 2)]
    [InlineData(GamePhaseType.DrawCard, 1, "0 0", 3)] // this phase discards cards only after its draw
    public async Task The_announced_number_of_discards_is_correct(GamePhaseType phase, int plays, string promised, int left)
    {
        List<int> told = [];
        var (sc, _) = Some.cardGame(question =>
        {
            if (question is not CardToPlay window)
                return false;
            told.Add(window.numToDiscard);
            return window.choose(told.Count <= plays ? window.playableCards[0] : null);
        });
        var red = sc.players[0]!;
        red.nationSide!.maxCardsInHand = 2;
        sc.phases.setPhase(phase);
        for (int i = 0; i < 4; i++)
            Some.card(sc, red, new MarkingEffect());
        var play = new CardPlay(sc);

        await play.onPhaseChanged();
        await play.playPrePhaseCards();

        Assert.Equal((promised, left), (string.Join(' ', told), red.cardsInHand.count));
    }

    [Fact]
    public async Task A_war_left_during_a_discard_continues_with_the_discard()
    {
        List<Type> asked = [];
        Dictionary<string, object?>? saved = null;
        var (sc, _) = Some.cardGame(question =>
        {
            asked.Add(question.GetType());
            saved = GM.sc.phases.toDictionary();
            return question is CardToPlay window && window.choose(null);
        });
        var red = sc.players[0]!;
        red.nationSide!.maxCardsInHand = 1;
        Some.card(sc, red, new MarkingEffect());
        Some.card(sc, red, new MarkingEffect());
        sc.phases.hasNewCards = true;
        await new CardPlay(sc).playNewCards(red);
        Assert.Equal([typeof(CardToPlay), typeof(CardsToDiscard)], asked);

        asked.Clear();
        Some.card(sc, red, new MarkingEffect());
        sc.phases.fromDictionary(saved);
        await new CardPlay(sc).playNewCards(red);
        Assert.Equal([typeof(CardsToDiscard)], asked);
    }

    [Fact]
    public async Task Events_of_a_card_against_an_opponent_name_the_player_of_the_card()
    {
        var (sc, seen) = Some.cardGame(question => question is OpponentsCardsToDiscard all && all.choose(all.cards));
        var (red, blue) = (sc.players[0]!, sc.players[1]!);
        Some.card(sc, blue);
        var effect = new MarkingEffect();
        Some.card(sc, red, effect);
        List<QV_NationSide> target = [blue.nationSide!];

        await new CardPlay(sc).applyFeedbackList([
            new(CardEffectGUIFeedbackType.DiscardOpponentCards, target, 1, effect),
            new(CardEffectGUIFeedbackType.ExamineOpponentStacks, target, 0, effect),
        ]);

        var lost = Assert.Single(seen.events.OfType<CardsDiscarded>());
        Assert.Equal((blue, red, DiscardReason.CardEffect), (lost.owner, lost.chooser, lost.reason));
        Assert.All(seen.events.OfType<EffectShown>(), shown => Assert.Equal((red, effect), (shown.player, shown.feedback.effect)));
    }

    [Fact]
    public async Task Players_are_asked_only_if_there_is_a_choice()
    {
        List<UserSelectionRequest> asked = [];
        var (sc, _) = Some.cardGame(question =>
        {
            asked.Add((UserSelectionRequest)question);
            return false;
        });
        List<QV_Card> cards = [.. Enumerable.Range(0, 3).Select(_ => Some.card(sc, sc.players[0]!))];
        var whole = new StructureSelectionRequest([new QV_Structure(Guid.NewGuid())], null, 1, 5, null);
        var choice = new StructureSelectionRequest(
            [new QV_Structure(Guid.NewGuid()), new QV_Structure(Guid.NewGuid())],
            null,
            1,
            1,
            "Take {0} {of} {them"
        );
        var unanswerable = new CardSelectionRequest(cards, null, 2, 2, null);

        await new CardPlay(sc).answerRequests([whole, choice, unanswerable]);

        Assert.Equal([choice], asked);
        Assert.Equal("Take 1 {of} {them", choice.text);
        Assert.All<UserSelectionRequest>([whole, choice, unanswerable], request => Assert.True(request.hasEnoughItems));
    }
}
