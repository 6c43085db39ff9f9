using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class SeatsTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// <summary>No frame may show a player the other one's cards, or what the fog hides from him. This includes the frames while the war
    /// opens, and those right after a change of seats.</summary>
    [Fact]
    public void Players_who_share_a_screen_never_see_each_others_map()
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play);
        // If the player before presses Enter once too often to end his turn, this must not close the
        // next player's screen for the change of seats.
        hand.tap(Keys.Enter);
        Assert.IsType<GUISeatChange>(hand.stage.screens.top);
        HashSet<string> looked = [],
            read = [];
        hand.runUntil(
            () =>
            {
                if (play.scene.cards.hand.isSeen && hand.stage.screens.top is not GUISeatChange)
                {
                    var reader = play.scene.seats.seated!;
                    read.Add(reader.name);
                    Assert.All(hand.all<CardView>(card => card.isInside(play.scene.cards.hand)), card =>
                        Assert.Contains(card.card, reader.cardsInHand)
                    );
                }
                if (!hand.stage.screens.all.Any(screen => screen is GUISeatChange or GameSceneLoadingScreen { alpha: 1 }))
                {
                    var eyes = play.scene.seats.seated!.nationSide!;
                    looked.Add(eyes.name);
                    var seen = FogOfWar.getVisibleRegions(play.sc.regions, eyes)!;
                    Assert.DoesNotContain(play.scene.map.views.SelectMany(view => view.unitViews), counter =>
                        counter.isSeen && counter.owner != eyes && !seen.contains(counter.regionView.region)
                    );
                }
                play.passScreens();
                if (play.scene.hud.isAwaitingPlayer)
                    hand.click(play.scene.hud.nextPhaseButton);
                return play.sc.currentTurn == 2;
            },
            3000,
            "all three have had a turn"
        );
        Assert.Equal((3, 3), (looked.Count, read.Count));
    }

    [Fact]
    public void The_next_player_cannot_reopen_what_the_previous_one_has_read()
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play);
        play.playUntil(GamePhaseType.LandMovement);
        var first = play.scene.seats.seated!;
        // Nobody else may see which units are being built or wait in a town.
        var secret = play.sc.units.First(unit => first.owns(unit.nation) && !unit.hasStatus(UnitStatusType.On_Map));
        Assert.True(play.scene.showInfo(secret));
        play.goOnUntil(() => play.scene.seats.seated is { } next && next != first, "the next player is at the screen");
        play.scene.hud.info.open(play.scene);
        Assert.Null(play.scene.hud.info.page);
    }

    /// <summary>All players may watch a battle, so the defender chooses his losses without a change of seats. Afterwards he is still at the
    /// screen, and must not see the attacker's map.</summary>
    [Fact]
    public void After_a_battle_the_defender_does_not_see_the_attackers_map()
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play);
        play.goOnUntil(() => play.scene.hud.isAwaitingPlayer, "the first player is at the screen");
        play.attack("Brask", "Marrowford");
        var attacker = play.sc.players.current!;
        bool hasCalled = false;
        play.fightUntil(byKeys: false, () =>
        {
            bool isSeatChange = hand.stage.screens.top is GUISeatChange;
            hasCalled |= hand.all<BattleUnitView>(view => view is { offered: not null, role: BattleRole.Defender }).Any();
            Assert.True(!hasCalled || isSeatChange || hand.stage.screens.all.OfType<GUIBattle>().Any(), "the map is visible");
            return hasCalled && isSeatChange && !hand.stage.screens.all.OfType<GUIBattle>().Any();
        });
        Assert.Equal(attacker, play.scene.seats.seated);
    }

    /// <summary>The computer may take a card from any player. That player comes to the screen to see which one he has lost.</summary>
    [Fact]
    public void A_player_who_loses_a_card_in_anothers_turn_does_not_see_that_ones_map()
    {
        using var play = new PlayedProgram(hand);
        var lost = robSorrin(play);
        var sc = play.sc;
        var robbed = lost.owner;
        play.scene.map.takeOrder!(() =>
        {
            sc.table.tell(lost);
            return sc.table.show();
        });
        hand.runUntil(() => hand.stage.screens.top is GUICardChoice || dismissed());
        Assert.Equal((robbed, robbed.nationSide), (play.scene.seats.seated, play.scene.map.watcher));
        hand.runUntil(() => hand.stage.screens.top is GameScene || dismissed());
        Assert.Equal((sc.players.current, sc.players.current!.nationSide), (play.scene.seats.seated, play.scene.map.watcher));

        bool dismissed()
        {
            play.dismiss();
            return false;
        }
    }

    [Fact]
    public void A_war_can_be_left_before_a_player_has_come_to_see_which_card_he_has_lost()
    {
        using var play = new PlayedProgram(hand);
        var lost = robSorrin(play);
        Task shown;
        using (hand.stage.loop.hold())
            shown = play.scene.cards.show([lost]);
        hand.runUntil(() => hand.stage.screens.top is GUISeatChange);
        hand.play(() => play.program.launchSavedGame(PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, null)));
        hand.play(() => shown);
    }

    /// <summary>The player who has lost a card is called to the screen, but the war is left. It cannot be saved, so the players stay.</summary>
    [Fact]
    public void Nobody_sees_anothers_map_after_the_war_could_not_be_left()
    {
        using var play = new PlayedProgram(hand);
        var lost = robSorrin(play);
        var sc = play.sc;
        play.scene.map.takeOrder!(() => sc.table.show(lost));
        hand.runUntil(() => hand.stage.screens.top is GUISeatChange);
        File.WriteAllText(Path.Combine(play.saves, "Autosave.saving"), "");
        using (hand.stage.loop.hold())
            play.program.backToMainMenu(withSave: true).unawaited();
        hand.runUntil(() => hand.stage.screens.top is GUIMessageBox, 1, "the save has failed");
        hand.run(1);
        hand.tap(Keys.Escape);
        Assert.IsType<GUISeatChange>(hand.stage.screens.top);
        Assert.Equal(sc.players.current, play.scene.seats.seated);
    }

    /// <summary>A player may still hold the mouse button on his units, on the map or in their panel, while he ends his turn with the
    /// keyboard.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_next_player_cannot_drag_the_units_that_the_previous_one_has_pressed(bool isInPanel)
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play);
        play.playUntil(GamePhaseType.LandMovement);
        var (first, pointer) = (play.sc.players.current, hand.stage.pointer);
        var counter = play.scene.map.regionViewFor(play.sc.regions.regionWithName("Velm"))!.unitViews[0];
        if (isInPanel)
            hand.click(counter);
        hand.run(1);
        hand.point(isInPanel ? hand.find<StackCounters>(entry => entry.isInside(play.scene.hud.stack)) : counter);
        pointer.press();
        hand.runUntil(
            () =>
            {
                if (
                    play.sc.players.current != first
                    && play.sc.phases.currentPhaseType == GamePhaseType.LandMovement
                    && play.scene.hud.isAwaitingPlayer
                )
                    return true;
                hand.tap(Keys.Enter);
                return false;
            },
            3000,
            "the next player can move"
        );
        pointer.moveTo(pointer.at + new Vector2(60));
        Assert.False(play.scene.map.isCarrying);
    }

    /// <summary>A defender who may play cards in a battle must take the seat first. The players may load another war before that.</summary>
    [Fact]
    public void Cards_stay_hidden_if_the_war_is_left_before_their_owner_has_taken_the_seat()
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play);
        play.goOnUntil(() => play.scene.hud.isAwaitingPlayer, "the first player is at the screen");
        var defender = play.sc.players.with("Sorrin")!;
        foreach (var card in defender.deck.ToList())
        {
            defender.deck.removeCard(card);
            defender.cardsInHand.addCard(card, -1);
            card.inHand = true;
        }
        play.attack("Brask", "Marrowford");
        play.goOnUntil(() => play.sc.phases.isInFight && hand.stage.screens.top is GUISeatChange, "the defender is called");
        hand.play(() => play.program.launchSavedGame(PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, null)));
        Assert.DoesNotContain(hand.stage.screens.all, screen => screen is GUICards);
    }

    /// <summary>The computer may heal or change units of any player by a card. Their names tell where the player's armies are.</summary>
    [Fact]
    public void The_units_that_a_computers_card_changes_are_only_shown_to_their_owner()
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play, player => player.name != "Dask");
        play.playUntil(GamePhaseType.LandMovement);
        foreach (string owner in (string[])["Sorrin", "Velmar"])
        {
            var units = SomeFeedback.unitsOf(play.sc.players.with(owner)!, play.sc);
            var healed = new CardEffectGUIFeedback(CardEffectGUIFeedbackType.UnitsHealed, units, null);
            using (hand.stage.loop.hold())
                _ = play.scene.cards.show([new EffectShown(healed, play.sc.players.with("Dask"))]);
            hand.run(.5f);
            Assert.Equal(owner == play.scene.seats.seated!.name, hand.all<UnitReport>().Any());
        }
    }

    /// <summary>Without the fog each player could see the others' units for a moment.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_fog_cannot_be_switched_off_on_a_shared_screen(bool isShared)
    {
        using var play = new PlayedProgram(hand);
        if (isShared)
            beginAmongFriends(play);
        else
            play.start("new");
        hand.run(1);
        hand.tap(Keys.Escape);
        hand.click(hand.button(L.str("MainMenu_Options")));
        hand.run(.5f);
        Assert.Equal(!isShared, hand.find<Toggle>(toggle => toggle.shows(L.str("OptionsMenu_Fog"))).isEnabled);
        Assert.Equal(isShared, hand.all<Label>().Any(label => label.text == L.str("OptionsMenu_FogShared")));
    }

    /// <summary>However the decided war is continued, the screen for the change of seats must hide
    /// the map from the player before.</summary>
    [Theory, InlineData("at once"), InlineData("after the end"), InlineData("another day")]
    public void Players_see_only_their_own_map_after_the_war_is_decided(string when)
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play);
        playToOutcome(play);
        if (when == "after the end")
        {
            hand.click(hand.button(L.str("EndTurnPanel_FinishGame")));
            hand.runUntil(() => hand.stage.screens.top is GUIEndGame);
            hand.run(1);
            hand.click(hand.button(L.str("EndGamePanel_BackToGame")));
        }
        else
            hand.click(hand.button(L.str("EndTurnPanel_ContinueGame")));
        hand.runUntil(() => hand.stage.screens.top is GUISeatChange);
        Assert.Equal((7, play.sc.players.current), (play.sc.currentTurn, play.scene.seats.seated));
        if (when == "another day")
        {
            play.playUntil(GamePhaseType.LandMovement);
            goOnAnotherDay(play);
            Assert.IsType<GUISeatChange>(hand.stage.screens.top);
        }
        play.goOnUntil(
            () =>
            {
                if (hand.stage.screens.top is GUISeatChange)
                    return play.sc.players.current == play.sc.players[1];
                Assert.True(play.sc.players.current == play.scene.seats.seated || play.sc.phases.isInFight);
                return false;
            },
            "the next player is called to the screen"
        );
    }

    [Fact]
    public void A_decided_war_can_be_finished_after_it_was_left()
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play);
        playToOutcome(play);
        goOnAnotherDay(play);
        play.open<GUIPhaseEndTurn>();
        hand.click(hand.button(L.str("EndTurnPanel_FinishGame")));
        hand.run(2);
        Assert.IsType<GUIEndGame>(hand.stage.screens.top);
    }

    /// <summary>After the very last turn no player is called to the screen.</summary>
    [Fact]
    public void After_the_last_turn_no_player_is_called_to_a_shared_screen()
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play);
        playToOutcome(play);
        hand.click(hand.button(L.str("EndTurnPanel_ContinueGame")));
        hand.runUntil(() => hand.stage.screens.top is GUISeatChange);
        play.sc.current!.debugSetLastTurn(7);
        play.goOnUntil(() => play.sc.currentTurn == 8 && hand.stage.screens.top is GUISeatChange or GUIEndGame, "the war is over");
        hand.run(1);
        Assert.IsType<GUIEndGame>(hand.stage.screens.top);
    }

    /// <summary>A defeated player gets the screen again only if no other human player is left.</summary>
    [Fact]
    public void A_defeated_player_is_not_called_to_a_shared_screen()
    {
        using var play = new PlayedProgram(hand);
        play.program.userProfile.enableAnimations = play.program.userProfile.enableAIAnimations = false;
        beginAmongFriends(play, player => player.name != "Sorrin");
        play.goOnUntil(() => play.scene.hud.isAwaitingPlayer, "the first player is at the screen");
        play.sc.players.with("Dask")!.eliminate();
        HashSet<string> called = [];
        play.goOnUntil(
            () =>
            {
                if (hand.stage.screens.top is GUISeatChange)
                    called.Add(play.scene.seats.seated!.name);
                return play.sc.currentTurn == 3;
            },
            "two turns have passed"
        );
        Assert.Empty(called);
    }

    /// <summary>If nobody is there to play the next turn, the war can be left from the screen for the change of seats.</summary>
    [Fact]
    public void The_menu_opens_over_the_screen_that_calls_the_next_player()
    {
        using var play = new PlayedProgram(hand);
        beginAmongFriends(play);
        play.goOnUntil(
            () => play.sc.players.current == play.sc.players[1] && hand.stage.screens.top is GUISeatChange,
            "the next player is called to the screen"
        );
        hand.tap(Keys.Escape);
        Assert.IsType<InGameMenu>(hand.stage.screens.top);
        hand.tap(Keys.Escape);
        Assert.IsType<GUISeatChange>(hand.stage.screens.top);

        // When the war is continued, the previous player must not get his turn back, because he would see the map again.
        goOnAnotherDay(play);
        hand.runUntil(() => hand.stage.screens.top is GUISeatChange);
        Assert.Equal((play.sc.players[1], play.sc.players[1]), (play.sc.players.current, play.scene.seats.seated));
    }

    void beginAmongFriends(PlayedProgram play, Func<QV_Player, bool>? isFriend = null)
    {
        var seats = new ScenarioController { userProfile = play.program.userProfile };
        new NewWar("MarrowLine").prepare(seats);
        foreach (var player in seats.players)
            player.playerType = isFriend?.Invoke(player) == false ? PlayerType.Computer : PlayerType.Human;
        hand.play(() => play.program.launchNewGame(new NewWar("MarrowLine") { players = seats.players.players }));
        hand.runUntil(() => hand.stage.screens.top is GUISeatChange);
    }

    /// <summary>Begins a war of two people and the computer, which plays Dask, and returns the event that Dask has taken a card from
    /// Sorrin in the turn of Velmar.</summary>
    CardsDiscarded robSorrin(PlayedProgram play)
    {
        beginAmongFriends(play, player => player.name != "Dask");
        play.playUntil(GamePhaseType.LandMovement);
        var robbed = play.sc.players.with("Sorrin")!;
        return new(robbed, [robbed.cardsInHand[0]!], play.sc.players.with("Dask")!, DiscardReason.CardEffect);
    }

    void playToOutcome(PlayedProgram play)
    {
        play.program.userProfile.enableAnimations = false;
        using (hand.stage.loop.hold())
            play.sc.players.current!.addVictoryPoints(900);
        play.open<GUIPhaseEndTurn>();
    }

    void goOnAnotherDay(PlayedProgram play)
    {
        hand.play(() => play.program.backToMainMenu(withSave: true));
        hand.click(hand.find<MainMenuButton>(button => button.name == "MainMenu_Continue"));
        hand.runUntil(() => play.program.war?.scene != null && hand.stage.screens.top is not GameSceneLoadingScreen);
    }
}
