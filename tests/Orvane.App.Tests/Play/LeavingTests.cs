using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Tests that a war continues exactly as the player left it.</summary>
[Collection("program")]
public class LeavingTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    void comeBack(PlayedProgram play)
    {
        hand.play(() => play.program.backToMainMenu(withSave: true));
        hand.play(play.program.continueWar);
        hand.runUntil(() => play.program.war is { scene: not null });
    }

    /// <summary>The war ends in a computer's turn. It must not count as won or lost a second time when it is loaded again.</summary>
    [Fact]
    public void A_decided_war_counts_only_once_even_if_it_is_loaded_again()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.sc.current!.debugSetLastTurn(play.sc.currentTurn);
        play.open<GUIPhaseEndTurn>();
        var outcome = play.sc.current.outcomeType;
        Assert.True(play.sc.players.current!.isComputer);

        // The program is killed. When it is started again, the menu offers a new war first, and the end of the old one below it.
        play.program.war!.abandon();
        using var next = new PlayedProgram(OpenWar.withoutWindow(), folder: PathGameData.dataRoot);
        next.start();
        next.hand.runUntil(() => next.hand.stage.screens.top is MainMenu);
        Assert.Equal(
            [L.str("MainMenu_NewGame"), L.str("MainMenu_SeeEnd")],
            next.hand.all<MainMenuButton>().Take(2).Select(button => button.text)
        );
        next.hand.play(next.program.continueWar);
        Assert.Equal((outcome, GamePhaseType.EndTurn), (next.sc.current!.outcomeType, next.sc.phases.currentPhaseType));
        next.open<GUIPhaseEndTurn>();
        Assert.Equal(1, next.program.userProfile.completedScenariosCurrentVersion);
        next.hand.play(() => next.program.backToMainMenu());

        // The program does not ask whether to keep the finished war.
        next.hand.play(() => next.program.launchNewGame("Tutorial"));
        Assert.Equal("Tutorial", next.sc.current!.name);
    }

    /// <summary>The war is left while its first message is open, before any order.</summary>
    [Fact]
    public void A_war_left_on_its_first_screen_can_be_continued()
    {
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        hand.runUntil(() => hand.stage.screens.top is GUIPhaseBeginTurn or InGameStaticMessageCanvas);
        var match = play.sc.current!.match.id;
        comeBack(play);
        Assert.Equal((match, GamePhaseType.BeginTurn), (play.sc.current!.match.id, play.sc.phases.currentPhaseType));
    }

    /// <summary>The program may be killed while it writes the first autosave after a save with a name.</summary>
    [Fact]
    public void The_menu_continues_from_the_last_complete_save()
    {
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        hand.runUntil(() => play.program.war!.isWhole);
        hand.play(() => play.program.saveAs("Spring"));
        string unfinished = PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, null) + ".saving",
            toContinue = "";
        SystemUtil.beforeChange = () =>
        {
            QV_UserProfile stored = new();
            if (Directory.Exists(unfinished) && stored.load())
                toContinue = stored.lastSave;
        };
        try
        {
            hand.play(() => play.program.war!.autosaves.write(onlyCurrentPhase: true));
        }
        finally
        {
            SystemUtil.beforeChange = null;
        }
        Assert.Equal("Spring", toContinue);
    }

    /// <summary>The settings name the save that the player made. If the autosave is newer, the program was killed before the settings could
    /// name the autosave.</summary>
    [Theory]
    [InlineData("Spring", true)]
    [InlineData("Spring", false)]
    [InlineData(PathGameData.gameAutoSavePreviousPhaseDirName, true)]
    public void The_menu_continues_from_the_newest_save_even_if_the_settings_name_another(string named, bool isAutosaveNewer)
    {
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        hand.runUntil(() => play.program.war!.isWhole);
        if (!isAutosaveNewer)
            autosave();
        hand.play(() => play.program.saveAs(named));
        string settings = File.ReadAllText(PathGameData.gameUserConfigFile);
        if (isAutosaveNewer)
            autosave();
        play.program.war!.abandon();
        File.WriteAllText(PathGameData.gameUserConfigFile, settings);

        using var next = new PlayedProgram(OpenWar.withoutWindow(), folder: PathGameData.dataRoot);
        next.start("menu");
        Assert.Equal(
            isAutosaveNewer ? PathGameData.gameAutoSaveDirName : named,
            ContinueButton.warToContinue(next.program.userProfile)?.name
        );

        void autosave() => hand.play(() => play.program.war!.autosaves.write(onlyCurrentPhase: true));
    }

    [Fact]
    public void A_war_can_be_continued_from_its_first_phase()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        hand.runUntil(() => play.sc.phases.isEntered);
        play.program.war!.abandon();
        Assert.True(play.program.canContinue);
    }

    [Fact]
    public void A_played_card_stays_played_after_leaving_the_war()
    {
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        QV_Card? played = null;
        hand.runUntil(
            () =>
            {
                if (played is { isActive: true } && play.program.war is { isWhole: true, mayBeSaved: false })
                    return true;
                if (hand.stage.screens.top is GUICards && play.sc.cards.cardPlayLock == 0 && played == null)
                {
                    var first = hand.all<CardView>(card => card.card.isPlayable).FirstOrDefault();
                    if (first != null)
                    {
                        played = first.card;
                        hand.drag(first, hand.find<DropPlace>());
                        return false;
                    }
                }
                play.passScreens();
                if (played == null && play.scene.hud.isAwaitingPlayer)
                    hand.click(play.scene.hud.nextPhaseButton);
                return false;
            },
            3000,
            "a card has been played, and another can follow"
        );
        comeBack(play);
        Assert.True(play.sc.cards[played!.id]!.isActive);
    }

    /// <summary>These screens report money or units that the player has received. If he leaves the war before he has read the report, it
    /// must appear again, but he must not receive the money or the units twice.</summary>
    [Theory]
    [InlineData(typeof(GUIPhaseIncome)), InlineData(typeof(GUIPhaseReinforcements)), InlineData(typeof(GUIPhaseUnitDelivery))]
    public void Reports_that_were_not_read_yet_are_shown_again(Type screen)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.program.userProfile.enableAnimations = play.program.userProfile.enableAIAnimations = false;
        play.expectArrivals(turn: 2);
        if (screen == typeof(GUIPhaseUnitDelivery))
            play.goOnUntil(() => play.phaseScreen is GUIPhasePurchase && buy(play), "a unit is bought");
        play.goOnUntil(() => hand.stage.screens.top?.GetType() == screen && play.program.war!.mayBeSaved, $"{screen.Name} is open");
        hand.run(1);
        var before = (text(), play.sc.players.current!.treasury, play.sc.fingerprint());

        comeBack(play);
        hand.runUntil(() => hand.stage.screens.top?.GetType() == screen && play.program.war!.mayBeSaved);
        hand.run(1);
        Assert.Equal(before, (text(), play.sc.players.current!.treasury, play.sc.fingerprint()));

        string text() => string.Join("\n", hand.all<Label>(label => label.screen == hand.stage.screens.top).Select(label => label.text));
    }

    static bool buy(PlayedProgram play)
    {
        var shop = play.sc.phases.the<ZUN_PhasePurchase>();
        return shop
            .buyableUnitsList.toUnit()
            .Any(unit => play.sc.regions.regions.Any(region => shop.dropBoughtUnit(region, new(unit)) == null));
    }

    [Fact]
    public void In_a_battle_the_second_newest_autosave_is_of_the_movement_phase()
    {
        using var play = new PlayedProgram(hand);
        play.attackMarrowford(each: 12);
        hand.runUntil(() => hand.stage.screens.top is GUIFightList);
        hand.run(.5f);
        hand.click(hand.all<NextPhaseButton>().First(next => next.text.EndsWith("Marrowford")));
        hand.runUntil(() => hand.stage.screens.top is GUIBattle);
        Assert.Equal(
            [GamePhaseType.PreGroundBattle, GamePhaseType.LandMovement],
            PathGameData.gameAutoSaves.Take(2).Select(name => SavedGame.read(PathGameData.pathToSaveDir(name, null))!.phase)
        );
    }

    [Fact]
    public void The_menu_says_from_where_the_war_will_continue()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.goOnUntil(() => play.sc.players.current!.isComputer && play.sc.phases.current is ZUN_MovementPhase, "a computer player moves");
        hand.tap(Keys.Escape);
        string lost = L.str("InGameMenu_GoesOnFrom", 1, L.str(play.sc.players.current!.name), L.str("Phase_BeginTurn"));
        Assert.Contains(hand.all<Label>(), label => label.text == lost);
        hand.click(hand.button(L.str("EndGamePanel_MainMenu")));
        Assert.Contains(lost, Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
    }

    /// <summary>Begins a war and plays this card of Velmar, until the window is open in which the player leaves.</summary>
    void playCard(PlayedProgram play, string name, Func<bool> isOpen)
    {
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.deal("Velmar", name);
        play.goOnUntil(
            () =>
            {
                if (hand.all<CardView>(view => view.card.name == name && view.screen is GUICards).FirstOrDefault() is { } view)
                    hand.drag(view, hand.find<DropPlace>());
                return isOpen();
            },
            "the window is open"
        );
    }

    /// <summary>The player has played a card, and leaves while a window only shows what it has done, or which cards were drawn after it. The
    /// card must stay played, and each drawn card must be in the hand once.</summary>
    [Theory, InlineData("CardsGUI_OpponentsHand"), InlineData("CardsGUI_Drawn")]
    public void Orders_are_saved_while_a_window_only_informs(string title)
    {
        using var play = new PlayedProgram(hand);
        const string spy = "Spy in Ansgate";
        playCard(play, spy, () => hand.all<Label>().Any(label => label.text == L.str(title, 1)));
        var me = play.sc.players.current!;
        hand.run(1);
        hand.tap(Keys.Escape);
        Assert.Contains(hand.all<Label>(), label => label.text == L.str("InGameMenu_SavedBefore"));
        hand.click(hand.button(L.str("EndGamePanel_MainMenu")));
        hand.run(1);
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is MainMenu, 1, "the war is left");
        string[] cards = cardsOf(me);
        hand.play(play.program.continueWar);
        hand.runUntil(() => play.program.war is { scene: not null });
        Assert.Equal(GamePhaseType.DrawCard, play.sc.phases.currentPhaseType);
        Assert.Equal(cards, cardsOf(play.sc.players.current!));
        Assert.DoesNotContain(spy, cards);

        static string[] cardsOf(QV_Player player) => [.. player.cardsInHand.Select(card => card.name)];
    }

    /// <summary>"Sky Signal" lets the player look into two stacks. He leaves the war before the first look, or before the second
    /// one.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_card_for_looking_into_stacks_returns_if_the_war_is_left_before_a_look(bool hasLooked)
    {
        using var play = new PlayedProgram(hand);
        playCard(play, "Sky Signal", () => hand.all<StackExamination>().Any());
        hand.run(1);
        if (hasLooked)
            hand.click(hand.find<Choice>(row => row.isInside(hand.find<StackExamination>())));
        hand.tap(Keys.Escape);
        Assert.Equal(hasLooked, hand.all<Label>().Any(label => label.text == L.str("InGameMenu_SavedBefore")));
        hand.click(hand.button(L.str("EndGamePanel_MainMenu")));
        hand.run(1);
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is MainMenu, 2, "the war is left");
        hand.play(play.program.continueWar);
        hand.runUntil(() => play.program.war is { scene: not null });
        Assert.Equal(!hasLooked, play.sc.players.current!.cardsInHand.Any(card => card.name == "Sky Signal"));
    }

    /// <summary>After the window that the player has left open, the order asks which card to discard. Nobody else can decide that.</summary>
    [Fact]
    public void The_player_is_asked_again_if_an_order_cannot_be_finished_without_him()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var (table, me) = (play.sc.table, play.sc.players.current!);
        int held = me.cardsInHand.count;
        CardsToDiscard question = new(me, me.cardsInHand, 1);
        play.scene.map.takeOrder!(async () =>
        {
            await table.show(new DeckExamined(me, [me.deck[0]!]));
            await table.answer(question, me);
        });
        hand.runUntil(() => hand.stage.screens.top is GUICardChoice);
        using (hand.stage.loop.hold())
            play.program.backToMainMenu(withSave: true).unawaited();
        hand.runUntil(() => hand.stage.screens.top is GUIMessageBox, 1, "the player is asked again");
        string lost = L.str("InGameMenu_GoesOnFrom", 1, L.str(me.name), L.str("Phase_GroundMovement"));
        Assert.Contains(lost, ((GUIMessageBox)hand.stage.screens.top!).message);
        hand.run(1);
        hand.tap(Keys.Escape);
        Assert.False(question.isAnswered);
        play.playCardsUntil(() => play.program.war!.mayBeSaved);
        Assert.True(question.isAnswered);
    }

    /// <summary>The disk was full when the player wanted to leave. He has made room, and tries again.</summary>
    [Fact]
    public void The_summary_is_saved_at_the_second_attempt_to_leave()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUISummaryWindow>();
        string state = play.sc.fingerprint(),
            inTheWay = Path.Combine(play.saves, "Autosave.saving");
        File.WriteAllText(inTheWay, "");
        using (hand.stage.loop.hold())
            play.program.backToMainMenu(withSave: true).unawaited();
        hand.runUntil(() => hand.stage.screens.top is GUIMessageBox, 1, "the save has failed");
        hand.run(1);
        hand.tap(Keys.Escape);
        File.Delete(inTheWay);

        using (hand.stage.loop.hold())
            play.program.backToMainMenu(withSave: true).unawaited();
        hand.runUntil(() => hand.stage.screens.top is MainMenu, 1, "the war is left");
        hand.play(play.program.continueWar);
        hand.runUntil(() => play.program.war is { scene: not null });
        Assert.Equal(state, play.sc.fingerprint());
    }

    /// <summary>The player leaves while a computer player plays a card before a siege. He is told that orders would be lost, and
    /// stays.</summary>
    [Fact]
    public void A_player_who_stays_can_read_how_a_siege_has_ended()
    {
        using var play = new PlayedProgram(hand);
        play.besiegeByComputer();
        play.scene.listeners.Add(new CardBeforePhase(hand.stage));
        hand.tap(Keys.Enter);
        hand.run(.5f);
        using (hand.stage.loop.hold())
            play.program.backToMainMenu(withSave: true).unawaited();
        hand.runUntil(() => hand.stage.screens.top is GUIMessageBox, 1, "the player is asked again");
        hand.run(1);
        hand.tap(Keys.Escape);
        hand.runUntil(() => play.sc.phases.current is ZUN_PhaseSiege { attackerWon: not null });
        hand.run(5);
        Assert.IsType<GUIPhaseSiege>(hand.stage.screens.top);
    }

    sealed class CardBeforePhase(StageRoot stage) : IWarListener
    {
        public Task show(IReadOnlyList<GameEvent> happened) =>
            happened.Any(one => one is PhaseBegan) ? stage.clock.wait(3) : Task.CompletedTask;
    }
}
