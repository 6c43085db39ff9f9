using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class CardTableTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    PlayedProgram begin()
    {
        var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        return play;
    }

    static readonly Dictionary<CardEffectGUIFeedbackType, Type> windows = new()
    {
        [CardEffectGUIFeedbackType.DamagedUnits] = typeof(GUICardTargetWindow),
        [CardEffectGUIFeedbackType.DamagedStacks] = typeof(GUICardTargetWindow),
        [CardEffectGUIFeedbackType.ConvertedUnits] = typeof(UnitReport),
        [CardEffectGUIFeedbackType.UnitsHealed] = typeof(UnitReport),
        [CardEffectGUIFeedbackType.ExamineOpponentStacks] = typeof(StackExamination),
        [CardEffectGUIFeedbackType.SeeOpponentsHand] = typeof(GUICardChoice),
        [CardEffectGUIFeedbackType.TreasuryChange] = typeof(GUICardDiceWindow),
    };

    /// <summary>If a phase has drawn cards, they are played at its end, and the next phase follows. Other
    /// cards are played before the phase.</summary>
    [Theory]
    [InlineData(false, "Phase_GroundMovement"), InlineData(true, "Phase_AerialDefenseMovement")]
    public void While_cards_are_played_the_bar_names_the_next_phase(bool afterDraw, string next)
    {
        using var play = begin();
        play.sc.phases.prePhaseCardsPlayed = afterDraw;
        play.scene.hud.setCardPlay(true);
        Assert.Contains(hand.all<Label>(), label => label.text.EndsWith(L.str("HUD_Next", L.str(next))));
    }

    [Fact]
    public void Every_kind_of_card_effect_is_shown_and_ends()
    {
        using var play = begin();
        var (sc, screens) = (play.sc, hand.stage.screens.all.Count);
        foreach (var player in new[] { sc.players.current!, sc.players.First(one => one.isComputer) })
        foreach (var type in Enum.GetValues<CardEffectGUIFeedbackType>())
        {
            Task shown;
            using (hand.stage.loop.hold())
                shown = play.scene.cards.show([new EffectShown(SomeFeedback.of(type, sc), player)]);
            hand.run(.1f);
            bool waits =
                player.isHuman
                && windows.TryGetValue(type, out var window)
                && Assert.Single(hand.all<Node>(), node => node.GetType() == window) != null;
            Assert.True(
                waits || !hand.all<Node>().Any(node => player.isHuman && windows.ContainsValue(node.GetType())),
                $"{type} opens nothing"
            );
            // The human player must not see what a computer player examines.
            Assert.DoesNotContain(hand.all<Node>(), node => player.isComputer && node is StackExamination or GUICardChoice);
            hand.runUntil(
                () =>
                {
                    HastyCards.dismiss(hand);
                    return shown.IsCompleted;
                },
                30,
                $"{type} has been seen"
            );
            using (hand.stage.loop.hold())
                _ = play.scene.cards.show([new PhaseEnded(sc.phases.current, player)]);
            hand.run();
            Assert.Equal(screens, hand.stage.screens.all.Count);
        }
    }

    /// <summary>Each card is played in its side's land movement, and ends when the rules end it. `expected` holds the text of the list for
    /// every turn, from the one in which the card is played to the last one in which it is in force.</summary>
    [Theory]
    [InlineData("Velmar", CardEffectDurationType.ThisPlayerTurn, "", "This turn")]
    [InlineData("Velmar", CardEffectDurationType.ThisGameTurn, "", "Turns left: 1", "Ends this turn")]
    [InlineData("Dask", CardEffectDurationType.ThisGameTurn, "", "Turns left: 1", "Ends this turn")]
    [InlineData("Sorrin", CardEffectDurationType.SpecifiedNumberOfTurns, "", "Turns left: 2", "Turns left: 1", "Ends this turn")]
    [InlineData("Velmar", CardEffectDurationType.NextSpecifiedPlayersTurns, "Sorrin", "This turn")]
    [InlineData("Velmar", CardEffectDurationType.NextSpecifiedPlayersTurns, "Sorrin, Dask", "This turn")]
    [InlineData("Sorrin", CardEffectDurationType.NextSpecifiedPlayersTurns, "Velmar", "Next turn too", "Ends this turn")]
    [InlineData("Sorrin", CardEffectDurationType.NextSpecifiedPlayersTurns, "Velmar, Dask", "Next turn too", "Ends this turn")]
    [InlineData("Dask", CardEffectDurationType.NextSpecifiedPlayersTurns, "Velmar, Sorrin", "Next turn too", "Ends this turn")]
    [InlineData("Sorrin", CardEffectDurationType.Permanent, "", "Until the end", "Until the end", "Until the end", "Until the end")]
    [InlineData(
        "Dask",
        CardEffectDurationType.ThisGameTurnThenRoll,
        "",
        "A die decides",
        "A die decides",
        "A die decides",
        "A die decides"
    )]
    public void Cards_in_force_show_how_long_they_still_last(
        string owner,
        CardEffectDurationType type,
        string nextTurnsOf,
        params string[] expected
    )
    {
        using var play = begin();
        using var _ = hand.stage.loop.hold();
        var sc = play.sc;
        var card = sc.cards.First(card => card.side!.name == owner);
        var sides = sc.nationSides.Where(side => nextTurnsOf.Contains(side.name)).ToList();
        CardEffect effect = new NullEffect
        {
            card = card,
            duration = new(type)
            {
                numberTurns = 2,
                maxRoll = SharedData.diceMaxValue,
                nextTurnSides = sides,
            },
        };
        (card.inHand, card.playablePhases, card.conditions, card.mainEffects) = (true, [GamePhaseType.LandMovement], null, [effect]);
        List<string> said = [];
        int first = sc.currentTurn;
        for (; sc.currentTurn < first + 4; sc.current!.currentTurn++)
        {
            string note = "";
            foreach (var player in sc.playersInOrder)
            {
                sc.players.current = player;
                foreach (var phase in (GamePhaseType[])[GamePhaseType.DrawCard, GamePhaseType.LandMovement])
                {
                    (sc.phases.pCurrentOrderIndex, sc.phases.currentPhaseType) = (sc.phases.orderIndexOf(phase), phase);
                    sc.cards.updateActiveCards(sc, null, out var _, out var _);
                    if (phase == GamePhaseType.LandMovement && player.name == owner && sc.currentTurn == first)
                    {
                        Assert.True(card.updatePlayableState(sc, null, true));
                        card.initForPlay(true, first, 1, phase, player);
                        Assert.Equal("", CardWords.howLong(card, sc));
                        effect.apply(sc, null);
                    }
                    string now = card.isActive ? CardWords.howLong(card, sc) : "";
                    // The text must stay the same from one side's turn to the next, until the effect is over.
                    Assert.True(note == "" || now == "" || note == now, $"{note}, then {now}");
                    note = now == "" ? note : now;
                }
            }
            said.Add(note);
        }
        Assert.Equal(expected, said.Where(note => note != ""));
    }

    [Theory, InlineData(1600, 900), InlineData(1024, 640)]
    public void The_folded_hand_does_not_cover_the_latest_log_line(int wide, int high)
    {
        hand.stage.resize(wide, high);
        using var play = new PlayedProgram(hand);
        play.start("new");
        foreach (string card in (string[])["Bayonets", "Drumfire", "Railway Guns"])
            play.deal("Velmar", card);
        play.playUntil(GamePhaseType.NavalMovement);
        hand.run(2);
        var news = hand.find<Label>(label => label.isInside(play.scene.hud.log));
        var cards = hand.all<CardView>().ToList();
        Assert.Equal(5, cards.Count);
        Assert.All(cards, card => Assert.True(card.windowPoint(default).X >= news.windowPoint(news.area.size).X - 1));
    }

    /// <summary>After a battle the pointer often rests where the cards come back. They would cover the map.</summary>
    [Fact]
    public void The_folded_hand_opens_only_when_the_player_moves_the_pointer_to_it()
    {
        using var play = begin();
        var cards = play.scene.cards.hand;
        hand.run(2);
        var title = cards.all[0].windowPoint(new(60, 12));
        cards.visible = false;
        hand.stage.pointer.moveTo(title);
        hand.run(.5f);
        cards.visible = true;
        hand.run(.5f);
        Assert.True(cards.isFolded);
        hand.stage.pointer.moveTo(title + Vector2.One);
        hand.run(.5f);
        Assert.False(cards.isFolded);
    }

    [Fact]
    public void The_turn_does_not_begin_behind_a_menu()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        hand.runUntil(() => hand.stage.screens.top is GUIPhaseBeginTurn);
        hand.run(1);
        hand.tap(Keys.Escape);
        hand.run(3);
        Assert.Equal(GamePhaseType.BeginTurn, play.sc.phases.currentPhaseType);
        hand.tap(Keys.Escape);
        hand.run(1);
        Assert.IsType<GUIPhaseBeginTurn>(hand.stage.screens.top);
        hand.run(1);
        Assert.NotEqual(GamePhaseType.BeginTurn, play.sc.phases.currentPhaseType);
    }

    /// <summary>The rules have already changed the treasury, but the player must not see it before he has rolled the die.</summary>
    [Fact]
    public void The_treasury_changes_when_the_die_stops()
    {
        using var play = begin();
        var (sc, player) = (play.sc, play.sc.players.current!);
        string before = player.treasury.ToString();
        player.treasury += 70;
        string after = player.treasury.ToString();
        var gain = new EffectShown(SomeFeedback.of(CardEffectGUIFeedbackType.TreasuryChange, sc), player);
        using (hand.stage.loop.hold())
            _ = show();
        hand.run(1);
        Assert.True(isTold(before) && !isTold(after));
        hand.tap(Keys.Enter);
        hand.runUntil(() => isTold(after), what: "the treasury has changed");
        Assert.IsType<GUICardDiceWindow>(hand.stage.screens.top);

        bool isTold(string sum) => hand.all<Label>(label => label.isInside(play.scene.hud)).Any(label => label.text == sum);

        async Task show()
        {
            await play.scene.hud.show([gain]);
            await play.scene.cards.show([gain]);
        }
    }

    [Fact]
    public void The_log_reports_the_result_of_a_search_for_hidden_units()
    {
        using var play = begin();
        var side = play.sc.players.current!.nationSide!;
        var found = play.sc.units.First(unit => !side.contains(unit.nation));
        QV_Region region(string name) => play.sc.regions.regionWithName(name)!;
        play.sc.table.tell(new HiddenUnitsSought(side, region("Velm"), new(found)));
        play.sc.table.tell(new HiddenUnitsSought(side, region("Ruden"), new()));
        hand.play(() => play.sc.table.show(new HiddenUnitsSought(side, region("Ansgate"), new(found))));
        Assert.Equal(
            [
                L.str("Report_Uncovered", "Velm", L.str(found.name)),
                L.str("Report_NobodyHid", "Ruden"),
                L.str("Report_SoughtInFog", "Ansgate"),
            ],
            play.scene.hud.log.texts.Take(3).Reverse()
        );
    }

    [Fact]
    public void The_log_names_a_unit_that_a_card_destroys_only_once()
    {
        using var play = begin();
        var sc = play.sc;
        var lost = sc.units.First(unit => sc.players.current!.owns(unit) && unit is { isCombat: true, insideHost: false });
        var effect = sc.cards.First(card => card.mainEffects is { Count: > 0 }).mainEffects![0];
        hand.play(() => new CardPlay(sc).applyFeedbackList(effect.killUnits(sc, new(lost))));
        Assert.Single(play.scene.hud.log.texts, text => text.Contains(L.str(lost.name)));
    }

    [Fact]
    public void Regions_in_the_fog_of_war_are_marked_before_the_player_searches_them()
    {
        using var play = begin();
        var sc = play.sc;
        var side = sc.players.current!.nationSide;
        using (hand.stage.loop.hold())
            _ = play.scene.cards.ask(new RegionSelectionRequest(sc.regions.toList, side, 1, 1, "") { isToLook = true });
        hand.run(.3f);
        string mark = L.str("CardsGUI_OutOfSight");
        var unmarked = hand.all<Choice>()
            .Where(row => !hand.all<Label>(label => label.isInside(row) && label.text == mark).Any())
            .SelectMany(row => hand.all<Label>(label => label.isInside(row)).Select(label => label.text))
            .ToHashSet();
        var seen = FogOfWar.getVisibleRegions(sc.regions, side)!;
        Assert.Equal(
            sc.regions.toList.Where(seen.contains).Select(region => region.name),
            sc.regions.toList.Where(region => unmarked.Contains(PlaceWords.of(region))).Select(region => region.name)
        );
        Assert.InRange(seen.count, 1, sc.regions.toList.Count - 1);
    }

    /// <summary>The numbers are at the corners of the counters. A click on the region beside them would always choose the
    /// garrison.</summary>
    [Fact]
    public void A_click_on_a_number_on_the_map_chooses_the_target_with_this_number()
    {
        using var play = begin();
        var stacks = play.sc.regions.regionWithName("Velm")!.stacks(true);
        using (hand.stage.loop.hold())
            _ = play.scene.cards.ask(new StackSelectionRequest(stacks, play.sc.players.current!.nationSide, 1, 1, ""));
        hand.run(1);
        Choice[] rows = [.. hand.all<Choice>()];
        NumberDisc[] numbers = [.. hand.all<NumberDisc>(number => number.isInside(play.scene.map))];
        Assert.Equal((2, 2), (rows.Length, numbers.Length));
        for (int i = 0; i < numbers.Length; i++)
        {
            hand.click(numbers[i]);
            Assert.Equal([rows[i]], rows.Where(row => row.chosen));
        }

        // A drag that begins on a number moves the map.
        var before = play.scene.map.camera.center;
        hand.drag(numbers[0], numbers[0].windowCenter + new Vector2(0, 60));
        Assert.Equal([rows[1]], rows.Where(row => row.chosen));
        Assert.NotEqual(before, play.scene.map.camera.center);
    }

    /// <summary>The last stacks of the list are far down on the map, and the rows of the list do not all fit.</summary>
    [Fact]
    public void A_click_on_an_enemy_stack_shows_its_row_and_does_not_move_the_map()
    {
        using var play = begin();
        using (hand.stage.loop.hold())
            _ = play.scene.cards.show([
                new EffectShown(SomeFeedback.of(CardEffectGUIFeedbackType.ExamineOpponentStacks, play.sc), play.sc.players.current!),
            ]);
        hand.run(1);
        var before = play.scene.map.camera.center;
        Choice[] rows = [.. hand.all<Choice>()];
        hand.click(hand.all<NumberDisc>(number => number.isInside(play.scene.map)).Last());
        hand.run(1);
        Assert.True(rows[^1].chosen);
        Assert.Equal(before, play.scene.map.camera.center);
        hand.point(rows[^1]);
        Assert.True(hand.stage.pointer.top!.isInside(rows[^1]));
    }

    /// <summary>The panels of the card cover the left and the right part of the map.</summary>
    [Fact]
    public void The_map_shows_a_target_at_its_outer_edge_until_it_is_chosen()
    {
        using var play = begin();
        var (player, map) = (play.sc.players.current!, play.scene.map);
        var usualEnd = map.correctCameraPosition(new(9999, map.camera.center.Y));
        QV_RegionList regions = new(((string[])["Skarn", "Pellan", "Uhlgrad"]).Select(name => play.sc.regions.regionWithName(name)!));
        using (hand.stage.loop.hold())
            _ = play.scene.cards.ask(new RegionSelectionRequest(regions, player.nationSide, 1, 1, ""));
        ((GUICards)hand.stage.screens.top!).layOut(player.deck[0]);
        hand.run(1);
        Choice[] rows = [.. hand.all<Choice>()];
        NumberDisc[] numbers = [.. hand.all<NumberDisc>(number => number.isInside(map))];
        for (int i = 0; i < numbers.Length; i++)
        {
            hand.click(rows[i]);
            hand.run(1);
            hand.point(numbers[i]);
            Assert.Equal(numbers[i], hand.stage.pointer.top);
        }
        hand.click(hand.find<NextPhaseButton>(button => button.isInside(hand.find<TargetChoice>())));
        hand.run(1);
        Assert.Equal(usualEnd.X, map.camera.center.X, .1f);
    }

    [Fact]
    public void A_player_can_leave_while_the_map_moves_to_the_target_of_an_opponent()
    {
        using var play = begin();
        var (opponent, tarnwater) = (play.sc.players.First(one => one.isComputer), play.region("Tarnwater"));
        var choice = new RegionSelectionRequest([tarnwater], opponent.nationSide, 1, 1, "");
        choice.selectAllItems();
        hand.play(() => play.scene.map.moveTo(play.region("Skarn"), Map.zoomMapMin));
        Task shown;
        using (hand.stage.loop.hold())
            shown = play.scene.cards.show([new ChoiceMade(choice, opponent)]);
        hand.run(.1f);
        Assert.False(shown.IsCompleted);
        hand.play(() => play.program.backToMainMenu());
        hand.run(1);
        Assert.Null(shown.Exception);
        Assert.True(shown.IsCompleted);
    }

    [Theory, InlineData("map"), InlineData("list"), InlineData("keys")]
    public void The_target_of_a_card_is_chosen_on_the_map_in_a_list_or_by_keys(string way)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        hand.runUntil(
            () =>
            {
                if (play.sc.phases.currentPhaseType == GamePhaseType.LandMovement && hand.stage.screens.top is GUICards)
                    return true;
                play.passScreens();
                if (play.scene.hud.isAwaitingPlayer)
                    hand.click(play.scene.hud.nextPhaseButton);
                return false;
            },
            3000
        );
        hand.run(1);
        var counter = play.scene.map.anchorUnitView(play.sc.units.First(unit => unit.name == "Marshal Hale"))!;
        Assert.Null(March.of(counter.units, play.scene.map));
        var card = hand.all<CardView>(card => card.card.name == "Forced March").First();
        if (way == "keys")
        {
            focusOn(card);
            hand.tap(Keys.Enter);
            hand.tap(Keys.Enter);
        }
        else
        {
            // A click on the map changes nothing, and Escape still puts the card back then.
            hand.click(card);
            hand.click(counter);
            hand.tap(Keys.Escape);
            Assert.IsType<GUICards>(hand.stage.screens.top);
            hand.click(card);
            hand.click(hand.button(L.str("CardsGUI_Play", L.str(card.card.name))));
        }
        hand.runUntil(() => hand.all<TargetChoice>().Any());
        hand.run(1);

        var marshal = counter.units.toUnit().First(unit => unit.name == "Marshal Hale");
        double before = marshal.moveRange(true);
        var region = counter.regionView.region;
        var row = hand.all<Choice>(row => hand.all<Label>(label => label.isInside(row) && label.text == L.str(region.name)).Any()).First();
        if (way == "map")
        {
            hand.click(counter);
            hand.tap(Keys.Escape);
            Assert.False(row.chosen);
            hand.click(counter);
        }
        else if (way == "list")
            hand.click(row);
        else
        {
            // The focus is already on the first target, and moves to the button as soon as a target is chosen.
            Assert.Contains(hand.all<Choice>(), one => one.showsFocus);
            focusOn(row);
            hand.tap(Keys.Enter);
            hand.tap(Keys.Enter);
        }
        if (way != "keys")
            hand.click(hand.button(L.str("CardsGUI_Choose", L.str(region.name))));
        play.playCardsUntil(() => play.scene.hud.isAwaitingPlayer);
        Assert.Equal(before + 2, marshal.moveRange(true));
        Assert.IsType<GameScene>(hand.stage.screens.top);

        void focusOn(Node node)
        {
            for (int i = 0; i < 60 && !node.isFocused; i++)
                hand.tap(Keys.Tab);
        }
    }

    [Fact]
    public void Players_who_share_a_screen_never_see_each_others_cards()
    {
        using var play = begin();
        var sc = play.sc;
        sc.players.with("Sorrin")!.playerType = PlayerType.Human;
        HashSet<string> shown = [];
        hand.runUntil(
            () =>
            {
                var top = hand.stage.screens.top;
                if (top is GUISeatChange)
                    Assert.False(hand.all<CardsHand>().Any());
                else
                    foreach (var card in hand.all<CardView>())
                    {
                        Assert.Equal(play.scene.seats.seated?.nationSide ?? sc.players.current!.nationSide, card.card.side);
                        shown.Add(card.card.side!.name);
                    }
                play.passScreens();
                if (play.scene.hud.isAwaitingPlayer)
                    hand.click(play.scene.hud.nextPhaseButton);
                return sc.currentTurn == 3;
            },
            3000,
            "both have had a turn"
        );
        Assert.Equal(["Sorrin", "Velmar"], shown.Order());
    }

    /// <summary>Both players of a battle are at this device. Each of them plays from his own hand, and a
    /// cancelled card has no effect any more.</summary>
    [Theory]
    [InlineData(GamePhaseType.Battle, "Bayonets"), InlineData(GamePhaseType.Siege, "The Mine")]
    public void Two_human_players_can_play_cards_in_the_same_battle(GamePhaseType fight, string attackers)
    {
        using var play = begin();
        var sc = play.sc;
        if (fight == GamePhaseType.Siege)
            play.clearField("Marrowford");
        sc.players.with("Sorrin")!.playerType = PlayerType.Human;
        foreach (var (side, name) in new[] { ("Velmar", attackers), ("Sorrin", "Intercepted Letter") })
        {
            var player = sc.players.with(side)!;
            player.cardsInHand.clear();
            var card = player.deck.First(card => card.name == name);
            player.deck.removeCard(card);
            player.cardsInHand.addCard(card, -1);
            card.inHand = true;
        }
        play.attack("Brask", "Marrowford");
        hand.runUntil(
            () =>
            {
                var cards = hand.all<CardView>().ToList();
                Assert.All(cards, one => Assert.Equal(play.scene.seats.seated!.nationSide, one.card.side));
                if (
                    sc.phases.currentPhaseType == fight
                    && play.canPress(fight == GamePhaseType.Siege ? "Battle_RollDie" : "Battle_RollEach")
                )
                    return true;
                if (cards.FirstOrDefault() is { } card && sc.phases.currentPhaseType == fight)
                {
                    hand.run(.3f);
                    hand.click(card);
                    hand.click(hand.button(L.str("CardsGUI_Play", L.str(card.card.name))));
                }
                else
                    play.passScreens();
                return false;
            },
            600,
            "the cards are played"
        );
        Assert.Equal("Sorrin", play.scene.seats.seated!.name);
        Assert.Equal([attackers], hand.all<CardFace>(face => face is { isGrey: true, isSeen: true }).Select(face => face.card!.name));
        // A card that acts later is enlarged for a moment.
        var played = hand.all<CardFace>(face => face is { isGrey: false, isSeen: true }).First();
        float before = wide(played);
        using (hand.stage.loop.hold())
            _ = play.scene.phaseScreen!.show([new CardsShaken([played.card!])]);
        hand.run(.2f);
        Assert.True(wide(played) > before);
        // The map behind the battle is the attacker's, so the screen for the change of seats must cover it.
        using (hand.stage.loop.hold())
            play.scene.phaseScreen!.close();
        Assert.IsType<GUISeatChange>(hand.stage.screens.top);

        static float wide(Node node) => (node.windowPoint(node.area.size) - node.windowPoint(Vector2.Zero)).X;
    }

    /// <summary>A human player reads the story of a card in an opponent's turn too. A war of computer
    /// players does not wait for a reader.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_story_of_an_opponents_card_waits_for_a_human_reader(bool isAnybodyHere)
    {
        using var play = begin();
        var sc = play.sc;
        var story = sc.cards.SelectMany(card => card.getEffects<DisplayMessageEffect>(false)).First(effect => effect.content != "");
        sc.players.current = sc.players.First(player => player.isComputer);
        if (!isAnybodyHere)
            foreach (var player in sc.players)
                player.playerType = PlayerType.Computer;
        Task told;
        using (hand.stage.loop.hold())
            told = play.scene.phaseMessages.show([
                new EffectShown(new(CardEffectGUIFeedbackType.DisplayMessage, story), sc.players.current),
            ]);
        hand.run(1);
        Assert.Equal((isAnybodyHere, !isAnybodyHere), (hand.stage.screens.top is InGameStaticMessageCanvas, told.IsCompleted));
        hand.tap(Keys.Enter);
        hand.run(1);
        Assert.True(told.IsCompleted);
    }

    [Fact]
    public void Cards_in_force_can_be_looked_up_from_the_map()
    {
        using var play = begin();
        var (sc, cards) = (play.sc, play.scene.cards);
        var treaty = sc.cards.First(card => card.name == "Treaty of the Passes");
        treaty.fromDictionary(new() { ["id"] = treaty.id.ToString(), ["isActive"] = true });
        hand.run(3);
        Assert.False(cards.atWork.list.isSeen);
        hand.stage.pointer.moveTo(cards.hand.all[0].windowPoint(new(60, 12)));
        hand.run(.2f);
        Assert.Single(hand.all<CardFace>(face => face.card == treaty && face.isInside(cards.atWork.list)));

        // The hand can be put away, but the mark for the cards in force stays.
        cards.putAway();
        hand.stage.pointer.moveTo(new(600, 300));
        hand.run(3);
        Assert.Equal((true, false), (cards.atWork.mark.isSeen, cards.atWork.list.isSeen));
        hand.stage.keyboard.focusOn(cards.atWork.mark, true);
        hand.run(.2f);
        Assert.True(cards.atWork.list.isSeen);

        hand.stage.keyboard.focusOn(null);
        hand.run(4);
        for (int i = 0; i < 2; i++)
            hand.play(() => play.scene.show([new CardsShaken([treaty])]));
        Assert.True(cards.atWork.list.isSeen);
        Assert.Single(play.scene.hud.log.texts, L.str("Report_CardsAct", CardWords.titles([treaty])));
    }

    /// <summary>The die that ends an opponent's card is shown to the player in any turn, and the log reports the end.</summary>
    [Fact]
    public void The_die_roll_that_ends_an_opponents_card_is_shown()
    {
        using var play = begin();
        var (sc, card) = (play.sc, play.sc.cards.First(card => card.name == "Listening Posts"));
        using (hand.stage.loop.hold())
        {
            card.inHand = true;
            Assert.True(card.updatePlayableState(sc, null, GamePhaseType.NavalMovement, true));
            card.initForPlay(true, sc.currentTurn, 1, GamePhaseType.NavalMovement, sc.players.with("Sorrin"));
            var effect = card.EffectsToApply![0];
            effect.fromDictionary(
                new()
                {
                    ["id"] = effect.id.ToString(),
                    ["active"] = true,
                    ["applied"] = true,
                },
                fromSave: true
            );
            // No die shows 10, so the card ends.
            (effect.duration!.minRoll, effect.duration.maxRoll) = (10, 10);
        }
        play.goOnUntil(() => hand.all<GUICardDiceWindow>().Any(), "the die falls");
        play.goOnUntil(
            () => play.scene.hud.log.texts.Contains(L.str("Report_CardsEnded", CardWords.titles([card]))),
            "the end of the card is told"
        );
    }

    /// <summary>A card that acts only once leaves play when the phase after its own has begun.</summary>
    [Fact]
    public void Only_cards_that_outlast_their_phase_are_logged_when_they_end()
    {
        using var play = begin();
        var (sc, player) = (play.sc, play.sc.players.current!);
        List<QV_Card> cards = [];
        using (hand.stage.loop.hold())
            foreach (string name in (string[])["Staff College", "War Bonds", "Forced March"])
            {
                var card = sc.cards.First(card => card.side == player.nationSide && card.name == name);
                var phase = card.playablePhases![0];
                card.inHand = true;
                Assert.True(card.updatePlayableState(sc, null, phase, true));
                card.initForPlay(true, sc.currentTurn, 1, phase, player);
                cards.Add(card);
                _ = play.scene.report.show([new PhaseBegan(sc.phases[phase]!, player)]);
            }
        hand.play(() => play.scene.show([new CardsLeftPlay(cards)]));
        Assert.Equal(L.str("Report_CardsEnded", CardWords.titles([cards[0]])), play.scene.hud.log.texts[0]);
    }

    [Fact]
    public void A_player_sees_cards_that_an_opponent_takes_or_draws_openly()
    {
        using var play = begin();
        var (me, other) = (play.sc.players.current!, play.sc.players.First(one => one.isComputer));
        var (lost, secret, open) = (me.cardsInHand[0]!, other.deck[0]!, other.deck[1]!);
        open.revealedDrawRule = true;
        GameEvent[] happened =
        [
            new CardsDiscarded(me, [lost], other, DiscardReason.CardEffect),
            new CardsDiscarded(other, [secret], other, DiscardReason.HandLimit),
            new CardsDrawn(other, [secret, open]),
        ];
        HashSet<QV_Card> seen = [];
        Task shown;
        using (hand.stage.loop.hold())
            shown = play.scene.cards.show(happened);
        hand.runUntil(
            () =>
            {
                if (hand.stage.screens.top is GUICardChoice or GUICards)
                    seen.UnionWith(hand.all<CardFace>(face => face.screen == hand.stage.screens.top).Select(face => face.card!));
                HastyCards.dismiss(hand);
                return shown.IsCompleted;
            },
            30
        );
        Assert.Equal([lost, open], seen);
        Assert.IsType<GameScene>(hand.stage.screens.top);
    }
}
