using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class LessonTests
{
    readonly StageHand hand = OpenWar.withoutWindow();
    readonly List<DisplayMessageEffect> read = [];
    readonly HashSet<DisplayMessageEffect> followed = [];
    readonly List<DisplayMessageEffect> passedBy = [];
    int fallenCapitals;

    /// <summary>A player who follows the messages completes the tutorial, First Smoke. He reads all messages, except those that belong to
    /// another screen, such as that of a siege.</summary>
    [Fact]
    public void A_player_who_follows_the_lessons_completes_the_tutorial()
    {
        using var play = new PlayedProgram(hand, _ => SharedData.debugRandomSeedString = "12");
        playLessons(play, _ => null);

        Assert.Equal((6, 7), (play.sc.current!.lastTurn, play.sc.currentTurn));
        // Lessons about sieges are left out, because they belong to a screen of their own and depend on the dice.
        var elsewhere = (DisplayMessageEffect lesson) => lesson.showPhase == GamePhaseType.PreSiege;
        bool isTold(List<CardEffect>? effects) =>
            effects?.OfType<DisplayMessageEffect>().Where(lesson => !elsewhere(lesson)).All(read.Contains) == true;
        Assert.All(play.sc.cards.Where(card => card.tutorial), card =>
            Assert.True(isTold(card.mainEffects) || isTold(card.altEffects), card.name)
        );
        Assert.Equal(read.Distinct(), read);
        Assert.Empty(passedBy);
        Assert.Equal(1, fallenCapitals);
        Assert.Equal("Velmar", Assert.Single(play.sc.players.winners).name);

        // After the tutorial the menu offers the next scenario, and nobody asks whether to keep the old war.
        hand.play(() => play.program.backToMainMenu());
        hand.run(1);
        hand.tap(Keys.Enter);
        Assert.NotEmpty(hand.all<ScenarioMainMenu>());
        hand.play(() => play.program.launchNewGame("MarrowLine"));
    }

    /// <summary>This player moves his stacks anywhere except where the arrows point.</summary>
    [Theory, InlineData("11"), InlineData("12"), InlineData("13")]
    public void A_player_who_ignores_the_lessons_is_never_stuck(string seed)
    {
        using var play = new PlayedProgram(hand, _ => SharedData.debugRandomSeedString = seed);
        playLessons(play, _ => null, isContrary: true);
        Assert.NotEqual(GameOutcomeType.None, play.sc.current!.outcomeType);
        Assert.Empty(play.sc.checkPlaces());
    }

    /// <summary>Hale takes the woods first, and reaches Corrant a turn early. No arrow may start where he is not, and no
    /// lesson may make him leave his siege.</summary>
    [Fact]
    public void Lessons_stay_true_for_a_player_who_takes_another_path()
    {
        using var play = new PlayedProgram(hand);
        bool wasBesieging = false;
        playLessons(
            play,
            turn =>
            {
                if (turn == 3)
                    wasBesieging = haleIn(play, "Corrant");
                return turn switch
                {
                    1 => "Iskerry",
                    2 => "Corrant",
                    _ => null,
                };
            },
            lastTurn: 3
        );

        Assert.True(wasBesieging);
        Assert.True(haleIn(play, "Corrant"));
        Assert.Contains(read, lesson => lesson.content == "Lesson_corrant_Else_Text");
        Assert.Equal("Lesson_after_the_march_Else_Text", Assert.Single(read, lesson => lesson.title == "Lesson_after_the_march").content);
        Assert.All(
            read.Where(lesson =>
                play.sc.cards.First(card => card.getEffects<DisplayMessageEffect>(onlyToApply: false).Contains(lesson)).name
                != "Orders: Across the River"
            ),
            lesson => Assert.Null(lesson.highlightPath)
        );
    }

    /// <summary>The lancers may take Corrant in turn 2, while Hale goes to Iskerry as the lesson asks.</summary>
    [Fact]
    public void Hale_is_not_sent_to_Corrant_once_others_have_taken_it()
    {
        using var play = new PlayedProgram(hand);
        playLessons(play, _ => null, lastTurn: 2);
        Assert.True(haleIn(play, "Iskerry"));
        give(play, "Corrant", "Velmar");
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        Assert.Equal("Lesson_corrant_Else_Text", (play.scene.messages.sender as DisplayMessageEffect)?.content);
    }

    /// <summary>In turn 4 the armies cannot march. A player who reads then that his units will die could not save them any more.</summary>
    [Fact]
    public void Units_without_supply_live_until_they_can_march_again()
    {
        using var play = new PlayedProgram(hand, program => program.userProfile.showTutorialCards = false);
        play.start("new", "Tutorial");
        playToMarch(turn: 2);
        var heights = play.sc.regions.regionWithName("Stann Heights")!;
        var lancers = play.sc.units.First(unit => unit.name == "2nd Velmar Lancers");
        using (hand.stage.loop.hold())
        {
            give(play, "Stann Heights", "Velmar");
            play.sc.place(new(lancers), heights.firstFreeAnchorUnit()!);
        }
        playToMarch(turn: 5);
        Assert.True(lancers.hasStatus(UnitStatusType.On_Map));
        Assert.False(lancers.isSupplied());

        void playToMarch(int turn) =>
            play.goOnUntil(
                () =>
                    play.sc.currentTurn == turn
                    && play.sc.phases.currentPhaseType == GamePhaseType.LandMovement
                    && play.scene.hud.isAwaitingPlayer,
                $"the armies can march in turn {turn}"
            );
    }

    [Fact]
    public void The_first_lesson_explains_the_info_window_once()
    {
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        hand.runUntil(() =>
        {
            play.dismiss();
            return play.scene.hud.isAwaitingPlayer;
        });
        var info = play.scene.hud.info;
        Assert.Contains(L.str("InfoWindow_WelcomeMsg_Desktop"), info.all<Label>().Select(label => label.text));

        // The info window now describes the army, and must not hide it.
        hand.runUntil(() => play.scene.map.highlightedUnitView != null);
        hand.run(1);
        var hale = play.scene.map.highlightedUnitView!;
        hand.click(hale);
        hand.run(1);
        Assert.Equal((hale, hale.units[0]), (play.scene.map.selectedUnitView, info.page?.about));
        Assert.True(play.scene.map.windowPlace(hale.position).X + 40 < info.windowPoint(Vector2.Zero).X);
        hand.tap(Keys.Escape);
        Assert.False(info.isShown);
        play.scene.hud.openMovement((ZUN_MovementPhase)play.sc.phases.current);
        Assert.False(info.isShown);
    }

    /// <summary>An army that is dropped in its own region, on the same spot or beside it, has been ordered to stay. In a war
    /// without lessons it can still march.</summary>
    [Theory]
    [InlineData("Tutorial", true, 12)]
    [InlineData("Tutorial", true, 60)]
    [InlineData("Tutorial", false, 60)]
    [InlineData("MarrowLine", true, 60)]
    public void During_a_lesson_an_army_dropped_in_its_own_region_counts_as_moved(string scenario, bool withLessons, int distance)
    {
        using var play = new PlayedProgram(hand, program => program.userProfile.showTutorialCards = withLessons);
        play.start("new", scenario);
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        bool isLesson = scenario == "Tutorial" && withLessons;
        Assert.Equal(isLesson, play.scene.messages.sender is DisplayMessageEffect);
        Assert.Equal(isLesson, play.sc.cards.Any(card => card is { tutorial: true, lastPlayTurn: >= 0 }));
        Assert.Equal(!isLesson, play.scene.hud.nextPhaseButton.visible);

        var phase = (ZUN_MovementPhase)play.sc.phases.current;
        var war = new OpenWar(hand, play.scene);
        var army = phase.notMovedUnits![0]!;
        var counter = war.map.anchorUnitView(army)!;
        hand.play(() => war.map.moveTo(counter.position, Map.zoomMapExamineRegion, 0));
        hand.point(counter);
        hand.stage.pointer.press();
        war.pull(hand.stage.pointer.at + new Vector2(distance, distance / 2));
        // If the button was released at once, a short way would count as a click.
        hand.run(.5f);
        hand.stage.pointer.release();
        hand.run(.5f);
        Assert.Equal(!isLesson, phase.movableInMapOrder(play.sc).Contains(army));
    }

    /// <summary>The lesson stays open until the marked unit has moved, and the phase cannot end before.</summary>
    [Fact]
    public void A_leader_whom_a_lesson_marks_can_still_march_after_his_army_was_divided()
    {
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        var war = new OpenWar(hand, play.scene);
        hand.play(() => war.map.fitCamera([war.region("Sallowfield"), war.region("Marrowford")], 1, 0));
        hand.click(war.map.highlightedUnitView!);
        hand.run(1);
        foreach (var entry in hand.all<StackCounters>().Take(2).ToArray())
            hand.click(entry);
        hand.click(hand.find<Label>(label => label.text == L.str("Order_Split")));
        hand.run(1);
        var hale = war.map.anchorUnitView(play.sc.units.First(unit => unit.name == "Marshal Hale"))!;
        Assert.Equal(hale.position, hand.all<MapArrow>().Single().path[0]);
        war.march(hale, "Marrowford");
        Assert.True(haleIn(play, "Marrowford"));
    }

    /// <summary>A lesson says that an army stays if it is dropped where it stands. The other army must be free to move then.</summary>
    [Fact]
    public void An_army_that_a_lesson_marks_can_be_left_in_place()
    {
        using var play = new PlayedProgram(hand);
        playLessons(play, _ => null, lastTurn: 1);
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        var war = new OpenWar(hand, play.scene);
        hand.play(() => war.map.fitCamera([war.region("Sallowfield"), war.region("Marrowford")], 1, 0));
        war.draw(war.map.highlightedUnitView!);
        war.pull(hand.stage.pointer.at + new Vector2(12, 6));
        hand.run(.5f);
        hand.stage.pointer.release();
        hand.run(1);
        war.draw(war.region("Sallowfield").unitViews[0], "Brask");
        Assert.True(war.map.isCarrying);
    }

    [Fact]
    public void Lessons_that_are_switched_off_hold_no_army_back()
    {
        using var play = new PlayedProgram(hand);
        playLessons(play, _ => null, lastTurn: 1);
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        hand.tap(Keys.Escape);
        Assert.IsType<InGameMenu>(hand.stage.screens.top);
        play.program.userProfile.showTutorialCards = false;
        hand.tap(Keys.Escape);
        hand.run(1);
        var war = new OpenWar(hand, play.scene);
        hand.play(() => war.map.fitCamera([war.region("Sallowfield"), war.region("Marrowford")], 1, 0));
        war.draw(war.region("Sallowfield").unitViews[0], "Brask");
        Assert.True(war.map.isCarrying);
    }

    /// <summary>This must also work on slow machines, where a frame takes 0.1 s.</summary>
    [Theory, InlineData(1 / 60f), InlineData(.1f)]
    public void The_card_that_a_lesson_asks_for_is_in_front(float frame)
    {
        using var play = new PlayedProgram(hand);
        // After the second turn there are other cards in the hand too.
        playLessons(play, _ => null, lastTurn: 2);
        hand.frame = frame;
        CardView? wanted = null;
        hand.runUntil(() =>
        {
            wanted = hand.all<CardView>(card => card is { mustComeFirst: true, screen: GUICards }).FirstOrDefault();
            if (wanted == null)
                play.passScreens();
            return wanted != null;
        });
        hand.run(1);
        Assert.NotEmpty(hand.all<CardView>(card => card != wanted && card.screen == wanted!.screen));
        Assert.Equal((wanted, true), (hand.stage.keyboard.focus, wanted!.isForward));
    }

    /// <summary>The first march of the tutorial, without a mouse.</summary>
    [Fact]
    public void The_first_march_of_the_tutorial_works_by_keys_alone()
    {
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        hand.runUntil(() =>
        {
            play.dismiss();
            return play.scene.hud.isAwaitingPlayer;
        });
        hand.tap(InputManager.nextStack);
        hand.tap(Keys.Left, shift: true);
        for (int tries = 0; tries < 5 && !isAhead("Marrowford"); tries++)
            hand.tap(Keys.PageDown, shift: true);
        hand.tap(Keys.Enter);
        hand.runUntil(() => haleIn(play, "Marrowford"), what: "the army has arrived");
        hand.runUntil(() => play.scene.hud.nextPhaseButton is { visible: true });
        Assert.False(play.scene.map.isCarrying);

        bool isAhead(string name) =>
            play.scene.map.regionViewFor(play.sc.regions.regions.First(region => region.name == name))!.selectState != RegionState.None;
    }

    /// <summary>The lesson of the fourth turn: click the bombers, click the order, and drag the bombers over the cape. If the player
    /// already holds the cape, no arrow leads there, and the lesson names other targets.</summary>
    [Theory, InlineData("Cape Ide"), InlineData("Marrowford")]
    public void The_lesson_about_bombers_can_be_followed(string target)
    {
        using var play = new PlayedProgram(hand);
        playLessons(play, _ => null, lastTurn: 3);
        if (target != "Cape Ide")
        {
            give(play, "Cape Ide", "Velmar");
            give(play, target, "Sorrin");
        }
        play.playUntil(GamePhaseType.NavalMovement);
        while (play.sc.phases.currentPhaseType == GamePhaseType.NavalMovement && play.scene.hud.nextPhaseButton is not { visible: true })
        {
            lead(play, null, isContrary: false);
            hand.runUntil(() => !play.scene.map.isMoving);
        }
        play.playUntil(GamePhaseType.AerialMovement);
        var war = new OpenWar(hand, play.scene);
        var news = new Bombs();
        play.scene.listeners.Add(news);
        hand.run(1);
        Assert.Equal(target == "Cape Ide", play.scene.map.highlightedUnitView != null);
        var bombers = war.region("Osterlee").unitViews.First(view => view.units.canGoBombing());
        hand.click(hand.find<StackCycleButton>());
        hand.run(1);
        Assert.True(war.map.isInView(bombers.position, room: 40));
        hand.play(() => war.map.fitCamera([war.region("Osterlee"), war.region(target)], .4f, 0));

        hand.click(bombers);
        hand.click(hand.find<Label>(label => label.text == L.str("Order_Bomb")));
        war.march(bombers, target);
        hand.click(play.scene.hud.nextPhaseButton);
        hand.runUntil(
            () =>
            {
                play.passScreens();
                return news.fallenOn != null;
            },
            what: "the bombs have fallen"
        );
        Assert.Equal(target, news.fallenOn);
        Assert.Contains(play.scene.hud.log.texts, text => text.StartsWith($"Velmar bombs {target}"));
    }

    /// <summary>A drawn card, and then a lesson, wait for a press of their only button. The menu must open all the
    /// same, and the war can be left there.</summary>
    [Fact]
    public void The_menu_opens_even_while_a_card_or_a_lesson_is_shown()
    {
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        leaveAndGoOnFrom<GUICardChoice>();
        hand.tap(Keys.Enter);
        hand.runUntil(() =>
        {
            if (hand.stage.screens.top is GUICards)
                play.passScreens();
            return hand.stage.screens.top is InGameStaticMessageCanvas;
        });
        leaveAndGoOnFrom<InGameStaticMessageCanvas>();

        void leaveAndGoOnFrom<T>()
            where T : Screen
        {
            hand.runUntil(() => hand.stage.screens.top is T);
            hand.tap(Keys.Escape);
            Assert.IsType<InGameMenu>(hand.stage.screens.top);
            hand.tap(Keys.Escape);
            Assert.IsType<T>(hand.stage.screens.top);
            hand.play(() => play.program.backToMainMenu(withSave: true));
            hand.play(play.program.continueWar);
            // The card is drawn again if nothing was saved since. A lesson that was not read to its end is shown again.
            hand.runUntil(() => hand.stage.screens.top is T);
        }
    }

    sealed class Bombs : IWarListener
    {
        public string? fallenOn { get; private set; }

        public Task show(IReadOnlyList<GameEvent> happened)
        {
            fallenOn ??= happened.OfType<BombsDropped>().FirstOrDefault()?.region.name;
            return Task.CompletedTask;
        }
    }

    [Fact]
    public void A_lesson_says_why_other_stacks_cannot_move_before_the_marked_one()
    {
        using var play = new PlayedProgram(hand);
        bool isTold = false;
        playLessons(
            play,
            _ => null,
            lastTurn: 3,
            beforeEach: () =>
            {
                var map = play.scene.map;
                if (isTold || map.highlightedUnitView is not { } marked)
                    return;
                var other = ((ZUN_MovementPhase)play.sc.phases.current)
                    .notMovedUnits!.Select(map.anchorUnitView)
                    .FirstOrDefault(stack => stack != null && stack != marked && map.isInView(stack.position));
                if (other == null)
                    return;
                hand.click(other);
                isTold = hand.all<Label>(label => label.isSeen && label.text == "First give your orders to Marshal Hale.").Any();
                Assert.True(isTold);
                Assert.NotEqual(other, map.selectedUnitView);
            }
        );
        Assert.True(isTold);
    }

    /// <summary>Some lessons hide the button that ends the phase. If the other button took its place, a player who clicks there several
    /// times would end the phase by mistake in a later lesson.</summary>
    [Fact]
    public void The_button_for_the_next_stack_never_moves_to_the_place_of_the_button_that_ends_the_phase()
    {
        using var play = new PlayedProgram(hand);
        HashSet<(bool canEnd, float height)> seen = [];
        playLessons(
            play,
            _ => null,
            lastTurn: 5,
            beforeEach: () =>
            {
                hand.run(.1f);
                if (hand.all<StackCycleButton>(button => button.isSeen).FirstOrDefault() is { } next)
                    seen.Add((play.scene.hud.nextPhaseButton.visible, next.windowCenter.Y));
            }
        );
        Assert.Equal([false, true], seen.Select(one => one.canEnd).Order());
        Assert.Single(seen.Select(one => one.height).Distinct());
    }

    /// <summary>Leaves the war before each move and continues it. Lesson, arrow, button and log must then be the same as before.</summary>
    [Fact]
    public void Leaving_and_continuing_a_war_keeps_its_lesson_its_arrow_and_its_log()
    {
        using var play = new PlayedProgram(hand);
        playLessons(play, _ => null, lastTurn: 2, beforeEach: leaveAndGoOn);

        void leaveAndGoOn()
        {
            var before = standing();
            hand.play(() => play.program.backToMainMenu(withSave: true));
            hand.play(play.program.continueWar);
            hand.runUntil(() => play.scene.hud.isAwaitingPlayer);
            hand.run(1);
            Assert.Equal(before, standing());
            Assert.Equal(play.sc.currentTurn > 1, play.scene.hud.log.texts.Any(text => text.Contains("Marrowford")));
        }

        (string?, string?, bool, int) standing() =>
            (
                (play.scene.messages.sender as DisplayMessageEffect)?.content,
                play.scene.map.highlightedUnitView?.units[0]!.name,
                play.scene.hud.nextPhaseButton is { visible: true, enabled: true },
                ((ZUN_MovementPhase)play.sc.phases.current).notMovedUnits!.count
            );
    }

    /// <summary>The message about a card that the player has just played must not replace the lesson of the phase.</summary>
    [Fact]
    public void A_war_continued_while_cards_are_played_still_shows_the_lesson()
    {
        using var play = new PlayedProgram(hand);
        playLessons(play, _ => null, lastTurn: 2);
        reachForcedMarch();
        hand.play(() => play.program.backToMainMenu(withSave: true));
        hand.play(play.program.continueWar);
        reachForcedMarch();
        chooseCard("Forced March");
        hand.runUntil(() =>
        {
            play.passScreens();
            return play.scene.hud.isAwaitingPlayer;
        });
        hand.run(3);
        Assert.Equal("Lesson_corrant_Text", (play.scene.messages.sender as DisplayMessageEffect)?.content);

        void reachForcedMarch() =>
            hand.runUntil(() =>
            {
                if (hand.all<CardView>(card => card is { obstacle: null, screen: GUICards, card.name: "Forced March" }).Any())
                    return true;
                play.passScreens();
                return false;
            });
    }

    static void give(PlayedProgram play, string region, string side) =>
        DebugCommandRegions.give(play.sc, play.sc.regions.regionWithName(region)!, play.sc.nationSides.First(one => one.name == side));

    static bool haleIn(PlayedProgram play, string region) =>
        play.sc.regions.regionWith(play.sc.units.First(unit => unit.name == "Marshal Hale"), true, true)?.name == region;

    /// <param name="ownWay">The region to which the player moves Hale in a turn, whatever the
    /// lesson says. Null to follow the lesson.</param>
    void playLessons(PlayedProgram play, Func<int, string?> ownWay, int lastTurn = 6, bool isContrary = false, Action? beforeEach = null)
    {
        play.start("new", "Tutorial");
        hand.stage.screens.loaded += screen =>
        {
            if (screen is InGameStaticMessageCanvas { sender: CapitalNews, isModal: true })
                fallenCapitals++;
            // Nobody reads a lesson that is covered by the screen of a phase.
            if (screen is GUIScene { isPhaseScene: true } && play.scene.messages.sender is DisplayMessageEffect covered)
                passedBy.Add(covered);
            if (screen is InGameStaticMessageCanvas { sender: DisplayMessageEffect message })
            {
                read.Add(message);
                // A message that does not hold up the war disappears with the next step of a
                // battle, or in a phase that is not played by hand.
                if (!screen.isModal && (play.sc.phases.current is ZUN_PhaseBattle || !play.scene.isPlayedByHand))
                    passedBy.Add(message);
            }
        };
        hand.runUntil(
            () =>
            {
                if (play.sc.currentTurn > lastTurn || hand.stage.screens.top is InGameStaticMessageCanvas { sender: null })
                    return true;
                if (play.phaseScreen is GUIPhasePurchase && buyAsTold(play))
                    return false;
                chooseCard("Forced March");
                play.passScreens();
                if (!play.scene.hud.isAwaitingPlayer || play.scene.map.isMoving)
                    return false;
                beforeEach?.Invoke();
                var wanted = ownWay(play.sc.currentTurn);
                // Without an arrow the phase can end at once, but this player may want to march all the same.
                bool wantsToMarch =
                    (isContrary || wanted != null) && play.sc.phases.current is ZUN_MovementPhase { notMovedUnits: { isEmpty: false } };
                if (play.scene.hud.nextPhaseButton is { visible: true, enabled: true } next && !wantsToMarch)
                    hand.click(next);
                else
                    lead(play, wanted, isContrary);
                return false;
            },
            1000,
            "the lessons are over"
        );
    }

    /// <summary>Buys what the lesson points at, and then more, as it says. False when the money is spent, or
    /// almost no units are left to buy.</summary>
    bool buyAsTold(PlayedProgram play)
    {
        var list = hand.find<UnitList>(list => list.isInside(play.phaseScreen!));
        if (play.scene.messages.sender is DisplayMessageEffect lesson && followed.Add(lesson))
            switch (lesson.highlightType)
            {
                case UIHighlightableElement.PurchasableUnit:
                    Assert.Equal(lesson.highlightedUnit, list.chosen[0]);
                    return click(hand.button(L.str(lesson.highlightRegion!.name)));
                case UIHighlightableElement.ReplacementBuyButton:
                    return click(hand.find<SaleButton>(button => button.isCalled));
            }
        if (list.count < 2 || list.all.FirstOrDefault(entry => entry.refusal == "") is not { } next)
            return false;
        if (!next.chosen)
            click(next);
        return click(hand.find<Button>(button => button.isInside(hand.find<PlaceButtons>())));

        bool click(Node node)
        {
            hand.click(node);
            hand.run(.3f);
            return true;
        }
    }

    /// <summary>Chooses the card that a lesson names, so that the button plays it.</summary>
    void chooseCard(string name)
    {
        var card = hand.all<CardView>(card => card is { obstacle: null, screen: GUICards } && card.card.name == name).FirstOrDefault();
        if (card == null)
            return;
        // The card can only be clicked after it has been dealt.
        hand.run(.5f);
        hand.click(card);
    }

    /// <summary>Moves a stack where the arrow points or `ownWay` says, or else to any neighbouring region that it can enter.</summary>
    void lead(PlayedProgram play, string? ownWay, bool isContrary)
    {
        var (sc, map) = (play.sc, play.scene.map);
        var phase = (ZUN_MovementPhase)sc.phases.current;
        var lesson = play.scene.messages.sender as DisplayMessageEffect;
        var led = ownWay != null ? sc.units.First(unit => unit.name == "Marshal Hale") : lesson?.highlightedUnit;
        var unit = led != null && phase.notMovedUnits!.contains(led) ? led : phase.notMovedUnits![0]!;
        var counter = map.anchorUnitView(unit)!;
        IEnumerable<QV_Region> way =
            unit != led || isContrary ? [placeFor(counter, isContrary ? lesson?.highlightPath?.last : null)]
            : ownWay != null ? [sc.regions.regions.First(region => region.name == ownWay)]
            : lesson!.highlightPath!.Skip(1);

        hand.play(() => map.fitCamera([counter.regionView, .. way.Select(region => map.regionViewFor(region)!)], .4f, 0));
        hand.point(counter);
        hand.stage.pointer.press();
        foreach (var region in way)
        {
            var (from, to) = (hand.stage.pointer.at, map.windowPlace(map.regionViewFor(region)!.position));
            for (int step = 1; step <= 4; step++)
            {
                hand.stage.pointer.moveTo(Vector2.Lerp(from, to, step / 4f));
                hand.run();
            }
        }
        hand.stage.pointer.release();
        hand.run();

        // Prefers regions that can be entered without a fight, because on the way to another one the pointer may cross a third.
        QV_Region placeFor(RegionAnchorUnitView counter, QV_Region? but) =>
            counter
                .regionView.region.neighbours.Where(region => region != but)
                .Select(region => (region, state: phase.planMove(counter.units, sc).add(region)))
                .Where(step => !StateIcons.isRefusal(step.state))
                .OrderBy(step => step.state != RegionState.MoveSelectedPass)
                .Select(step => step.region)
                .FirstOrDefault(counter.regionView.region);
    }
}
