using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class PlayTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    [Fact]
    public void The_bar_shows_all_its_numbers_as_soon_as_the_map_opens()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        Assert.DoesNotContain("", hand.all<HUDFigure>(figure => figure.isSeen).Select(figure => figure.all<Label>().First().text));
    }

    [Fact]
    public void The_bar_shows_how_many_points_win_and_from_which_turn_on()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseIncome>();
        Assert.Equal("of 90\nto win from turn 6", besidePoints());
        play.sc.current!.currentTurn = 6;
        Assert.Equal("of 90", besidePoints());
        play.sc.current.victoryConditions(VictoryConditionType.GoalVP).ForEach(goal => goal.setEnabled(false));
        Assert.Null(besidePoints());

        string? besidePoints()
        {
            play.scene.hud.updateHUDInfos();
            return hand.find<HUDPlayersInfos>().all<Label>().SingleOrDefault(label => label.text.StartsWith("of "))?.text;
        }
    }

    [Fact]
    public void A_whole_turn_can_be_played_with_the_next_phase_button()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var (first, turn) = (play.sc.players.current, play.sc.currentTurn);
        HashSet<GamePhaseType> passed = [];
        hand.runUntil(
            () =>
            {
                play.passScreens();
                if (!play.scene.hud.isAwaitingPlayer)
                    return false;
                if (play.sc.currentTurn == turn + 1)
                    return true;
                if (passed.Add(play.sc.phases.currentPhaseType))
                    hand.click(play.scene.hud.nextPhaseButton);
                return false;
            },
            3000,
            "the next turn of the player has come"
        );
        Assert.True(passed.IsSupersetOf([GamePhaseType.NavalMovement, GamePhaseType.LandMovement]));
        Assert.Equal(
            ["Autosave", "AutosavePrevPhase", "AutosavePrevPlayerTurn", "AutosaveTurnStart"],
            Directory.GetDirectories(play.saves).Select(Path.GetFileName).Order(StringComparer.Ordinal)
        );
        Assert.Contains(play.scene.hud.log.texts, text => text.Contains("Sorrin"));
        Assert.Empty(play.sc.checkPlaces());

        // After a restart the program continues where it was.
        var phase = play.sc.phases.currentPhaseType;
        hand.play(() => play.program.backToMainMenu());
        Assert.True(new AchievementManager(PathGameData.gameAchievementFile).statValue(AchievementStatType.StatIncome) > 0);
        play.start("continue");
        Assert.Equal((turn + 1, phase, first!.name), (play.sc.currentTurn, play.sc.phases.currentPhaseType, play.sc.players.current!.name));
    }

    /// <summary>After a war is loaded, its log must use the same words as before.</summary>
    [Theory, InlineData(1, "Velmar"), InlineData(3, "Velmar Dask Sorrin")]
    public void The_log_of_a_loaded_war_uses_the_same_words_as_before(int turn, string players)
    {
        using var play = new PlayedProgram(hand);
        hand.frame = 1 / 10f;
        HashSet<string> told = [];
        hand.afterFrame = () => told.UnionWith(play.program.war?.scene?.hud.log.texts ?? []);
        play.start("new");
        play.goOnUntil(() => play.sc.currentTurn == turn && play.scene.hud.isAwaitingPlayer, "the turn has come");
        hand.afterFrame = null;
        hand.play(() => play.program.backToMainMenu());
        play.start("continue");
        hand.runUntil(() => play.scene.hud.log.texts.Count > 0, 5);
        var recalled = play.scene.hud.log.texts;
        Assert.Empty(recalled.Except(told));
        var turns = recalled.Where(line => line.StartsWith("Turn ")).Take(3);
        Assert.Equal(players, string.Join(' ', turns.Select(line => line.Split(' ')[2])));
    }

    /// <summary>The player sees the land only later, because he takes the town beside it.</summary>
    [Fact]
    public void The_log_of_a_loaded_war_reports_only_what_its_reader_has_seen()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var sc = play.sc;
        var (velmar, sorrin) = (sc.players.with("Velmar")!.nationSide!, sc.players.with("Sorrin")!.nationSide!);
        var seen = sc.seenBy(velmar)!;
        var (hidden, beside) = (
            from region in sc.regions.regions
            where isOfEnemy(region) && region.nationSide != sorrin && !seen.Contains(region)
            from near in region.neighbours
            where isOfEnemy(near) && near.structure is { isFortification: false }
            select (region, near)
        ).First();
        take(hidden, sorrin);
        take(beside, velmar);
        Assert.Contains(hidden, sc.seenBy(velmar)!);
        string[] told = takings();

        hand.play(() => play.program.backToMainMenu(withSave: true));
        play.start("continue");
        hand.runUntil(() => play.scene.hud.log.texts.Count > 0, 5);
        Assert.Contains(told, line => line.Contains(L.str(beside.name)));
        Assert.DoesNotContain(told, line => line.Contains(L.str(hidden.name)));
        Assert.Equal(told.Order(), takings().Order());

        bool isOfEnemy(QV_Region region) => region is { domain: DomainType.Land, playable: true, nationSide: { } owner } && owner != velmar;

        void take(QV_Region region, QV_NationSide by)
        {
            using (hand.stage.loop.hold())
                sc.changeNationality(region, by);
            hand.play(() => sc.table.show());
        }

        string[] takings() =>
            [.. play.scene.hud.log.texts.Where(line => line.Contains(L.str(hidden.name)) || line.Contains(L.str(beside.name)))];
    }

    [Fact]
    public void Leaving_during_a_march_ends_all_tasks_of_the_war()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var (old, map) = (play.sc, play.scene.map);
        var troops = map.regionViewFor(old.regions.regionWithName("Osterlee"))!.unitViews[0].units;
        var phase = (ZUN_MovementPhase)old.phases.current;
        Assert.True(
            map.takeOrder!(() =>
            {
                var plan = phase.planMove(troops, old);
                plan.add(old.regions.regionWithName("Velm"));
                return plan.carryOut(old.regions.regionWithName("Velm")!, default);
            })
        );
        hand.run(.3f);
        Assert.False(play.program.war!.mayBeSaved);

        hand.tap(Keys.Escape);
        hand.click(hand.button(L.str("EndGamePanel_MainMenu")));
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is MainMenu, 5);
        Assert.Single(hand.stage.screens.all);
        string left = old.log() + old.phases.currentPhaseType;
        play.start("new", "Tutorial");
        hand.run(5);
        Assert.Equal(left, old.log() + old.phases.currentPhaseType);
        Assert.NotSame(old, GM.scenarioController);
    }

    /// <summary>A player in a hurry orders the next marches while the first one is still shown. None of them may be lost, whatever the player
    /// does next.</summary>
    [Theory, InlineData("wait"), InlineData("end the phase"), InlineData("leave the war")]
    public void Marches_that_are_ordered_during_another_one_are_carried_out_after_it(string next)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var war = new OpenWar(hand, play.scene);
        hand.click(war.region("Osterlee").unitViews[0]);
        hand.run(1);
        var entries = play.scene.hud.stack.all<StackCounters>().ToArray();
        (Node node, string goal)[] marches =
        [
            (entries[2], "Velm"),
            (entries[3], "Sallowfield"),
            (war.region("Brask").unitViews[0], "Marrowford"),
        ];
        Guid[] units = [entries[2].units[0]!.id, entries[3].units[0]!.id, war.region("Brask").unitViews[0].units[0]!.id];
        foreach (var (node, goal) in marches)
        {
            hand.point(node);
            hand.stage.pointer.press();
            war.pull(war.map.windowPlace(war.region(goal).position + new Vector2(4, 8)));
            hand.stage.pointer.release();
        }
        Assert.True(war.map.isAwaited);

        if (next == "end the phase")
            hand.click(play.scene.hud.nextPhaseButton);
        if (next == "leave the war")
        {
            hand.play(() => play.program.backToMainMenu(withSave: true));
            hand.play(play.program.continueWar);
        }
        hand.run(2);
        Assert.Equal(
            marches.Select(march => march.goal),
            units.Select(unit => play.sc.regions.regionWith(play.sc.units[unit], true, true)!.name)
        );
    }

    /// <summary>On a slow machine, work that does not fit into a frame is done in the next one, and
    /// nothing may be lost in between.</summary>
    [Fact]
    public void A_turn_can_be_played_on_a_very_slow_machine()
    {
        hand.stage.fullFrame = 0;
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.playUntil(GamePhaseType.NavalMovement);
        Assert.Equal(2, play.sc.currentTurn);
    }

    [Fact]
    public void The_war_pauses_while_the_menu_is_open()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        hand.runUntil(
            () =>
            {
                play.passScreens();
                if (play.scene.hud.isAwaitingPlayer)
                    hand.click(play.scene.hud.nextPhaseButton);
                return play.sc.players.current!.isComputer && play.sc.phases.current is ZUN_MovementPhase;
            },
            600,
            "a computer player moves"
        );
        play.program.showInGameOptions();
        hand.run(2);
        string now = play.sc.fingerprint();
        hand.run(20);
        Assert.Equal(now, play.sc.fingerprint());
        Assert.Equal(2, hand.stage.screens.all.Count);

        hand.tap(Keys.Escape);
        hand.run(5);
        Assert.NotEqual(now, play.sc.fingerprint());
    }

    [Fact]
    public void A_failed_autosave_is_reported_once_and_leaves_the_last_one_intact()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.NavalMovement);
        string saved = File.ReadAllText(Path.Combine(play.saves, "Autosave", "phases.json"));
        // A file is in the place where the new autosave would be written.
        string inTheWay = Path.Combine(play.saves, "Autosave.saving");
        File.WriteAllText(inTheWay, "");

        int told = 0;
        GUIMessageBox? unread = null;
        hand.stage.screens.loaded += screen =>
        {
            Assert.False(unread is { isOpen: true }, $"{screen.name} covers the message");
            if (screen is not GUIMessageBox box || !box.message.Contains(L.str("Alert_AutosaveFailed_Msg")))
                return;
            unread = box;
            told++;
        };
        play.playUntil(GamePhaseType.LandMovement);
        play.playUntil(GamePhaseType.NavalMovement);
        Assert.Equal(1, told);
        Assert.Equal(saved, File.ReadAllText(Path.Combine(play.saves, "Autosave", "phases.json")));

        // If only the autosave of the previous phase cannot be written, the war is safe, and the player is not told.
        File.Delete(inTheWay);
        File.WriteAllText(Path.Combine(play.saves, "AutosavePrevPhase.saving"), "");
        play.playUntil(GamePhaseType.LandMovement);
        Assert.Equal(1, told);
        Assert.NotEqual(saved, File.ReadAllText(Path.Combine(play.saves, "Autosave", "phases.json")));

        File.WriteAllText(inTheWay, "");
        play.playUntil(GamePhaseType.NavalMovement);
        Assert.Equal(2, told);
    }

    [Fact]
    public void Leaving_a_war_that_cannot_be_saved_needs_a_confirmation()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        using var card = play.sc.cards.lockCardPlay();
        using (hand.stage.loop.hold())
            _ = play.program.quit();
        hand.run(.3f);
        Assert.False(play.hasEnded);
        Assert.True(play.scene.hud.isAwaitingPlayer);

        hand.tap(Keys.Enter);
        hand.runUntil(() => play.hasEnded, what: "the program has ended");
    }

    [Fact]
    public void The_end_of_the_war_names_the_winner()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.sc.current!.debugSetLastTurn(play.sc.currentTurn);
        play.open<GUIEndGame>();
        string winner = L.str(play.sc.players.winners[0].name);
        Assert.Contains(winner, play.scene.hud.log.texts.First());
        Assert.Contains(hand.all<Label>(), label => label.text == winner && label.screen is GUIEndGame);
        // A player who has lost must not be congratulated.
        Assert.False(play.sc.isLocalHuman(play.sc.players.winners[0]));
        Assert.Equal(
            [L.str("EndGamePanel_Defeat")],
            hand.all<Label>().Select(label => label.text).Intersect([L.str("EndGamePanel_Victory"), L.str("EndGamePanel_Defeat")])
        );

        // Without a goal of points, nothing can be said in percent.
        var winnersSide = play.sc.players.winners[0].nationSide!;
        play.sc.current.winningConditions = [new HighestVPVictoryCondition { side = winnersSide }];
        Assert.NotEqual("", VictoryLevel.of(play.sc.players.winners[0], play.sc).lead);
        foreach (var goal in play.sc.current.victoryConditions(VictoryConditionType.GoalVP))
            goal.setEnabled(false);
        Assert.Equal(new(L.str("EndGamePanel_OnPoints")), VictoryLevel.of(play.sc.players.winners[0], play.sc));

        // After the last turn the map can still be looked at, but no computer player moves any more who could be hurried.
        hand.click(hand.button(L.str("EndGamePanel_BackToGame")));
        hand.run(2);
        Assert.DoesNotContain(hand.all<HurryButton>(), button => button.visible);
        Assert.Contains(hand.all<Label>(), label => label.text == L.str("HUD_WarIsOver"));
        using (hand.stage.loop.hold())
            play.scene.showOutcome();
        hand.run(1);

        // A war that was decided before its last turn can be played on.
        play.sc.current.debugSetLastTurn(9);
        hand.click(hand.button(L.str("EndGamePanel_BackToGame")));
        play.playUntil(GamePhaseType.LandMovement);
        Assert.Equal(2, play.sc.currentTurn);

        // A war that is played on is like any other, so a new one must not take its autosaves without a question.
        hand.play(() => play.program.backToMainMenu(withSave: true));
        using (hand.stage.loop.hold())
            _ = play.program.launchNewGame("Tutorial");
        hand.runUntil(() => hand.stage.screens.top is KeepWarBox);
    }

    /// <summary>The points must also stay after a computer's turn, when other screens close by themselves.</summary>
    [Fact]
    public void The_page_with_the_points_of_the_last_turn_does_not_close_by_itself()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.sc.current!.debugSetLastTurn(play.sc.currentTurn);
        var velm = play.sc.regions.regionWithName("Velm")!;
        velm.endGameResourcesTension = [new(SideResourcesTensionType.Region, velm.nationSide, 0, 3, 0)];
        play.open<GUIPhaseEndTurn>();
        hand.run(20);
        Assert.Contains(hand.all<Label>(), label => label.text == L.str("EndTurnPanel_EndGameVPTitle"));

        // The points are also shown again when the war was left on this page.
        string[] points = texts();
        hand.play(() => play.program.backToMainMenu(withSave: true));
        hand.play(() => play.program.continueWar());
        play.open<GUIPhaseEndTurn>();
        Assert.Equal(points, texts());

        string[] texts() => [.. hand.all<Label>(label => label.screen is GUIPhaseEndTurn).Select(label => label.text)];
    }

    [Fact]
    public void A_defeated_player_is_told_and_can_leave_the_war()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        using (hand.stage.loop.hold())
            play.sc.current!.tensionIndex = 99;
        play.open<GUIPhaseEndTurn>();
        hand.run(20);
        Assert.Contains(hand.all<Label>(), label => label.text == L.str("EndTurn_GoesOnWithout", "Velmar"));
        hand.click(hand.button(L.str("EndGamePanel_MainMenu")));
        hand.runUntil(() => hand.stage.screens.top is MainMenu);
    }

    [Fact]
    public void After_an_error_in_an_order_the_war_continues_from_the_autosave()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.program.war!.order(() => throw new InvalidOperationException("A wheel came off."));
        hand.run(.1f);
        Assert.Contains("A wheel came off.", Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is MainMenu, 5);

        hand.click(hand.button(L.str("MainMenu_Continue")));
        play.playCardsUntil(() => play.program.war?.scene is { hud.isAwaitingPlayer: true });
        Assert.Equal(GamePhaseType.LandMovement, play.sc.phases.currentPhaseType);
    }

    /// <summary>Many people double-click where one click is enough.</summary>
    [Fact]
    public void What_a_double_click_opens_stays_open()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseIncome>();
        var regions = hand.find<IncomeFigure>();
        float closed = regions.size.Y;
        hand.doubleClick(regions);
        hand.run(.5f);
        Assert.InRange(regions.size.Y, closed + 20, 900);

        play.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        var log = play.scene.hud.log;
        hand.doubleClick(log.children[1]);
        Assert.True(log.isUnfolded);
    }

    [Fact]
    public void The_save_button_saves_under_a_name_or_says_why_it_cannot()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhasePurchase>();
        save();
        hand.click(hand.find<TextField>());
        hand.type("Before the storm");
        hand.click(hand.button(L.str("Saves_Save")));
        hand.runUntil(() => File.Exists(Path.Combine(play.saves, "Before the storm", "units.json")), 5);
        hand.tap(Keys.Escape);

        play.program.war!.order(() => hand.stage.clock.wait(10));
        save();
        // The reason must be visible even while a panel covers the place where the log usually shows it. If it
        // were covered, the click would not reach it.
        hand.click(hand.find<Label>(label => label.text == L.str("Report_NotSavedNow")));
        Assert.True(play.scene.hud.log.isUnfolded);

        void save()
        {
            hand.run(1);
            hand.click(hand.find<Button>(button => button.tipContent?.Invoke() is Label tip && tip.text == L.str("HUD_Save")));
            hand.run(.5f);
        }
    }

    [Fact]
    public void If_the_newest_autosave_is_damaged_the_previous_one_is_loaded()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        hand.play(() => play.program.backToMainMenu());
        File.WriteAllText(Path.Combine(play.saves, "Autosave", "units.json"), "{");
        play.start("continue");
        Assert.NotNull(play.program.war);
        Assert.Contains(L.str("AutosavePrevPhase"), Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
        // Garrisons must be shown to their owner, although the map was built before it was known who looks at it.
        Assert.Contains(play.scene.map.all<RegionAnchorStructureView>(), town => town.discs.Any(disc => disc.icon == "land"));
    }

    [Fact]
    public void The_menu_continues_from_an_older_autosave_if_the_newest_is_gone()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        Directory.Delete(Path.Combine(play.saves, "Autosave"), recursive: true);
        hand.play(() => play.program.backToMainMenu());
        var goOn = hand.button(L.str("MainMenu_Continue"));
        Assert.Equal("The Marrow Line, turn 1", Assert.IsAssignableFrom<Label>(goOn.tipContent!()).text);

        Directory.Delete(play.saves, recursive: true);
        hand.click(goOn);
        hand.runUntil(() => hand.stage.screens.top is GUIMessageBox, 5);
        Assert.Equal(L.str("Alert_ScenarioFailedToLoad_Msg"), ((GUIMessageBox)hand.stage.screens.top!).message);
    }

    [Fact]
    public void A_key_press_acts_only_on_the_topmost_window()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var box = play.program.alerts.showAlert("", "Sure?", MsBoxType.QUESTION, act: "Act_EndPhase");
        hand.tap(Keys.Enter);
        hand.run(.5f);
        Assert.True(box.answer is { IsCompleted: true, Result: true });
        Assert.Equal((true, GamePhaseType.LandMovement), (play.scene.hud.isAwaitingPlayer, play.sc.phases.currentPhaseType));

        // Now the button of the phase is on top. It first asks whether to end the phase without a move.
        hand.tap(Keys.Enter);
        Assert.IsType<GUIMessageBox>(hand.stage.screens.top);
        hand.tap(Keys.Escape);
        hand.run(.5f);
        Assert.IsType<GameScene>(hand.stage.screens.top);
        Assert.True(play.scene.hud.isAwaitingPlayer);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(30)]
    public void New_lines_in_the_open_log_do_not_move_the_line_that_the_player_reads(int older)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var log = play.scene.hud.log;
        for (int i = 1; i <= older; i++)
            log.tell($"Line {i}");
        log.toggle();
        hand.run(.1f);
        var read = hand.find<Label>(label => label.text == $"Line {older - 3}");
        hand.point(read);
        var place = read.windowCenter;
        foreach (string news in (string[])["A short line", string.Join(" ", Enumerable.Repeat("A line that needs much room.", 6))])
            log.tell(news);
        hand.run(.1f);
        Assert.Equal(place.Y, read.windowCenter.Y, .5f);
    }

    [Fact]
    public void Players_who_share_a_screen_read_only_their_own_messages()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var (velmar, sorrin) = (play.sc.players.with("Velmar")!, play.sc.players.with("Sorrin")!);
        sorrin.playerType = PlayerType.Human;
        string drawn = L.str("Report_CardsDrawn").Split('{')[0];
        var own = play.scene.hud.log.texts;
        Assert.Contains(own, text => text.StartsWith(drawn));

        hand.runUntil(
            () =>
            {
                play.passScreens();
                if (!play.scene.hud.isAwaitingPlayer)
                    return false;
                if (play.sc.players.current == sorrin)
                    return true;
                hand.click(play.scene.hud.nextPhaseButton);
                return false;
            },
            1000,
            "the player of Sorrin can act"
        );
        Assert.Empty(own.Where(text => text.StartsWith(drawn)).Intersect(play.scene.hud.log.texts));
        Assert.Contains(hand.all<HUDCurrentNation>(), nation => nation.children.OfType<Label>().Any(label => label.text == "Sorrin"));
        Assert.Equal(sorrin.nationSide, play.scene.map.watcher);
    }

    [Theory]
    [InlineData("../Nowhere", "")]
    [InlineData("Nobody", "\nthe scenario's sideOrder names no side, so nobody would ever play")]
    public void An_unreadable_scenario_leads_back_to_the_menu_with_a_reason(string scenario, string reason)
    {
        using var play = new PlayedProgram(hand);
        string nobodys = PathGameData.pathToDownloadedScenario("Nobody");
        SystemUtil.copyDir(PathGameData.pathToScenario("Tutorial"), nobodys, true, true, false);
        string file = Path.Combine(nobodys, PathGameData.scenarioDataFileName);
        File.WriteAllText(file, File.ReadAllText(file).Replace("\"sideOrder\"", "\"order\""));
        play.start("new", scenario);
        Assert.Null(play.program.war);
        Assert.IsType<MainMenu>(hand.stage.screens.all[0]);
        Assert.Equal(L.str("Alert_ScenarioFailedToLoad_Msg") + reason, Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
    }

    [Fact]
    public void A_picture_is_found_without_its_file_extension()
    {
        string folder = Directory.CreateTempSubdirectory("orvane.a").FullName;
        File.WriteAllText(Path.Combine(folder, "flag.jpeg"), "");
        Assert.Equal(Path.Combine(folder, "flag.jpeg"), AM.pictureFile(Path.Combine(folder, "flag")));
        Assert.Equal(Path.Combine(folder, "flag.jpeg"), AM.pictureFile(Path.Combine(folder, "flag.png")));
        Assert.Null(AM.pictureFile(Path.Combine(folder, "shield")));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Errors are reported even if they happen after a wait, when nobody awaits the task any more. A cancelled wait is no error,
    /// and the errors of a war that was left are not reported.</summary>
    [Fact]
    public void An_error_after_a_click_is_reported_and_the_war_continues()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);

        Assert.True(play.program.survives(click("a click went wrong")));
        Assert.True(play.program.survives(click("again")));
        hand.run(.3f);
        Assert.Single(hand.all<GUIMessageBox>());
        hand.tap(Keys.Enter);
        hand.run(.3f);

        Assert.True(play.scene.hud.isAwaitingPlayer);
        Assert.True(play.program.survives(click("another")));
        hand.tap(Keys.Enter);

        begin(new OperationCanceledException());
        hand.run(1);
        begin(new InvalidOperationException("a flow went wrong"));
        Assert.Equal("a flow went wrong", Assert.Throws<InvalidOperationException>(() => hand.run(1)).Message);
        begin(new InvalidOperationException("of a war that was left"));
        hand.play(() => play.program.backToMainMenu());
        hand.run(1);

        static InvalidOperationException click(string problem) => new(problem);

        void begin(Exception problem)
        {
            using (hand.stage.loop.hold())
                fail(problem).unawaited();
        }

        async Task fail(Exception problem)
        {
            await hand.stage.clock.wait(.5f);
            throw problem;
        }
    }

    /// <summary>The developers' keys work only in debug mode, and never affect the war.</summary>
    [Fact]
    public void The_developers_keys_work_only_in_debug_mode()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        int texts() => play.scene.map.effects.children.Count;
        int before = texts();
        foreach (var key in (ReadOnlySpan<Keys>)[Keys.F3, Keys.P])
            hand.tap(key);
        Assert.Equal((before, 1), (texts(), hand.stage.clock.scale));

        SharedData.debugMode = true;
        try
        {
            foreach (var key in (ReadOnlySpan<Keys>)[Keys.F2, Keys.F3, Keys.P])
                hand.tap(key);
            Assert.True(texts() > before + 10);
            Assert.Equal(1.5f, hand.stage.clock.scale);
            foreach (var key in (ReadOnlySpan<Keys>)[Keys.F2, Keys.F3, Keys.M, Keys.M])
                hand.tap(key);
            Assert.Equal(before, texts());
            Assert.Equal(.9f, hand.stage.clock.scale, .001f);
        }
        finally
        {
            SharedData.debugMode = false;
        }
    }

    /// <summary>The region costs five points although there was no battle. Without a message they would seem to vanish.</summary>
    [Fact]
    public void The_log_names_the_points_that_a_lost_region_costs()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var (velmar, sorrin) = (play.sc.players.with("Velmar")!, play.sc.players.with("Sorrin")!);
        int before = velmar.victoryPoints;
        using (hand.stage.loop.hold())
            play.sc.changeNationality(play.region("Sallowfield"), sorrin.nationSide!);
        hand.play(() => play.sc.table.show());
        Assert.True(velmar.victoryPoints < before);
        Assert.Contains(play.scene.hud.log.texts, line =>
            line.Contains("Sallowfield") && line.Contains(Sums.change(velmar.victoryPoints - before))
        );
    }

    /// <summary>An army that overruns a lone general fights no battle, so only the log can say who was caught.</summary>
    [Fact]
    public void The_log_names_a_general_who_was_overrun()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.clearField("Marrowford");
        var general = play.sc.units.First(unit => unit.name == "General Vane");
        using (hand.stage.loop.hold())
        {
            new MovementManager(play.sc) { forceMove = true }.move(
                new QV_UnitStack(general),
                new QV_RegionList([play.region("Marrowford")])
            );
            play.sc.table.show();
        }
        hand.run(3);
        var war = new OpenWar(hand, play.scene);
        war.march(war.region("Brask").unitViews[0], "Marrowford");
        hand.run(3);
        Assert.Single(play.scene.hud.log.texts, L.str("Report_EnemiesOverrun", L.str(general.name), "Marrowford"));
    }
}
