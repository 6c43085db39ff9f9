using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class MenuTests
{
    static void play(Action<PlayedProgram> script)
    {
        using var play = new PlayedProgram(new(new StageRoot(new NoPictures(), GameTheme.theme)));
        script(play);
    }

    static void openMenu(PlayedProgram play)
    {
        using (play.hand.stage.loop.hold())
            play.program.showMainMenu();
        play.hand.run(.5f);
    }

    [Fact]
    public void A_war_for_two_players_can_be_begun_by_keys_alone() =>
        play(play =>
        {
            var hand = play.hand;
            openMenu(play);
            hand.tap(Keys.Down);
            Assert.Equal("MainMenu_NewGame", hand.stage.keyboard.focus?.name);
            hand.tap(Keys.Enter);
            hand.run(.5f);
            // The tutorial, First Smoke, has only one human player.
            hand.click(hand.find<Label>(label => label.text == "The Marrow Line"));
            hand.run(.5f);
            hand.tap(Keys.Enter);
            hand.run(.5f);
            var sorrin = hand.all<NationEntry>().ElementAt(1);
            hand.stage.keyboard.focusOn(sorrin, true);
            hand.stage.keyboard.focusFirstOn(sorrin);
            // The focus is on the flag of the side. Tab moves it to "You".
            hand.tap(Keys.Tab);
            hand.tap(Keys.Enter);
            Assert.Equal(
                ["Velmar", "Sorrin"],
                play.program.scenarioCtrl.players.Where(player => player.isHuman).Select(player => player.name)
            );
            hand.click(hand.button(L.str("NewGame_Start")));
            hand.runUntil(() => play.program.war is { scene: not null });
            Assert.Equal(["Velmar", "Sorrin"], play.sc.players.Where(player => player.isHuman).Select(player => player.name));
        });

    /// <summary>The menu and the page are built again in the new language.</summary>
    [Fact]
    public void Trying_a_language_moves_neither_the_focus_nor_the_mark_of_the_open_page() =>
        play(play =>
        {
            var hand = play.hand;
            openMenu(play);
            hand.click(hand.button(L.str("MainMenu_Options")));
            hand.run(.5f);
            hand.stage.keyboard.focusFirstOn(hand.find<Stepper>());
            hand.tap(Keys.Enter);
            Assert.Equal(SystemLanguage.French, L.currentLocale);
            hand.tap(Keys.Enter);
            Assert.Equal(SystemLanguage.English, L.currentLocale);

            // Another page opens without a confirmation, so the old language returns.
            hand.tap(Keys.Enter);
            hand.click(hand.button(L.str("MainMenu_Load")));
            Assert.Equal("Load a game", hand.find<MainMenuButton>(button => button.chosen).text);
        });

    [Fact]
    public void A_menu_entry_has_room_for_its_text_and_its_mark_in_a_narrow_window() =>
        play(play =>
        {
            var hand = play.hand;
            hand.stage.resize(1024, 640);
            openMenu(play);
            var entry = hand.find<MainMenuButton>(button => button.name == "MainMenu_Load");
            entry.text = "Charger une partie";
            var mark = entry.marks.add(MainMenuButton.mark("Nouveau", isStrong: true));
            hand.run(.1f);
            Assert.InRange(mark.windowPoint(mark.size).X, 0, entry.windowPoint(entry.size).X);
            Assert.InRange(entry.label!.windowPoint(entry.label.size).X, 0, mark.windowPoint(Vector2.Zero).X);
            Assert.False(entry.label.isCut);
        });

    [Fact]
    public void Files_cannot_be_chosen_where_a_folder_is_wanted() =>
        play(play =>
        {
            var hand = play.hand;
            openMenu(play);
            string place = Directory.CreateDirectory(Path.Combine(PathGameData.dataRoot, "Mail", "turns")).Parent!.FullName;
            File.WriteAllText(Path.Combine(place, "notes.txt"), "");
            Task<string?> answer = null!;
            using (hand.stage.loop.hold())
                answer = FileBrowserManager.choosePBEMSavesPath(play.program, place);
            hand.run(.2f);
            hand.click(hand.find<Label>(label => label.text == "turns"));
            hand.click(hand.find<Label>(label => label.text == "notes.txt"));
            Assert.Equal(["turns"], hand.all<Choice>(row => row.chosen).Select(row => row.children.OfType<Label>().First().text));
            // A second click opens the folder. Without a name, the open folder is chosen.
            hand.click(hand.find<Label>(label => label.text == "turns"));
            hand.run(.2f);
            hand.click(hand.button(L.str("FileBrowser_Select")));
            hand.runUntil(() => answer.IsCompleted);
            Assert.Equal(Path.Combine(place, "turns"), answer.GetAwaiter().GetResult());
        });

    [Fact]
    public void The_list_of_folders_is_sorted_and_a_path_can_be_typed() =>
        play(play =>
        {
            var hand = play.hand;
            openMenu(play);
            string place = Path.Combine(PathGameData.dataRoot, "Mail");
            string[] names = ["april", "Turns", "zinc", "Berta", "old"];
            foreach (string name in names)
                Directory.CreateDirectory(Path.Combine(place, name));
            Task<string?> answer = null!;
            using (hand.stage.loop.hold())
                answer = FileBrowserManager.choosePBEMSavesPath(play.program, Path.Combine(place, "old"));
            hand.run(.2f);
            hand.click(hand.button(L.str("FileBrowser_Up")));
            hand.run(.2f);
            Assert.Equal(
                ["april", "Berta", "old", "Turns", "zinc"],
                hand.find<ChoiceList<FileSelector>>().items.Select(item => item.itemName)
            );

            hand.click(hand.find<TextField>());
            hand.type(Path.Combine(place, "Nowhere"));
            Assert.False(hand.button(L.str("FileBrowser_Select")).enabled);
            hand.tap(Keys.A, control: true);
            hand.type(place + Path.DirectorySeparatorChar);
            hand.click(hand.button(L.str("FileBrowser_Select")));
            hand.runUntil(() => answer.IsCompleted);
            Assert.Equal(place, answer.GetAwaiter().GetResult());
        });

    /// <summary>Matches in the game's own folder for temporary files would be deleted with those files.</summary>
    [Fact]
    public void Matches_cannot_be_kept_in_the_games_temporary_folder() =>
        play(play =>
        {
            var hand = play.hand;
            openMenu(play);
            Directory.CreateDirectory(PathGameData.pathToTempDownloadDir);
            Task<string?> answer = null!;
            using (hand.stage.loop.hold())
                answer = FileBrowserManager.choosePBEMSavesPath(play.program, PathGameData.dataRoot);
            hand.run(.2f);
            hand.click(hand.find<Label>(label => label.text == "temp"));
            hand.click(hand.button(L.str("FileBrowser_Select")));
            hand.run(.2f);
            Assert.Equal(L.str("FileBrowser_GamesOwn"), Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
            Assert.False(answer.IsCompleted);
        });

    [Fact]
    public void The_pointer_is_the_games_own_arrow_unless_something_is_being_moved()
    {
        using var play = new PlayedProgram(new(new StageRoot(new PictureStore(PathGameData.assetsRoot), GameTheme.theme)), program =>
            program.userProfile.enableAnimations = false
        );
        string? pointer() => Path.GetFileNameWithoutExtension(play.hand.stage.usualPointer?.pictures[0].name);
        openMenu(play);
        Assert.Equal("Standard", pointer());
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        Assert.Equal("Standard", pointer());

        // The war is left while a stack is being moved with the keys.
        play.hand.tap(Keys.Space);
        for (int step = 0; step < 9 && pointer() == "Standard"; step++)
            play.hand.tap(Keys.Left, shift: true);
        Assert.NotEqual("Standard", pointer());
        play.hand.play(() => play.program.backToMainMenu());
        Assert.Equal("Standard", pointer());
    }

    [Fact]
    public void Beginning_a_new_war_offers_to_keep_the_old_one() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            var first = play.sc.current!.match.id;
            hand.play(() => play.program.backToMainMenu(withSave: true));

            // If the player cancels, he is back in the menu.
            var beginning = begin(() => play.program.launchNewGame("MarrowLine"));
            hand.runUntil(() => hand.stage.screens.top is KeepWarBox);
            hand.tap(Keys.Escape);
            hand.runUntil(() => beginning.IsCompleted);
            Assert.IsType<MainMenu>(hand.stage.screens.top);

            beginning = begin(() => play.program.launchNewGame("MarrowLine"));
            hand.runUntil(() => hand.stage.screens.top is KeepWarBox);
            hand.click(hand.button(L.str("KeepWar_Keep")));
            hand.runUntil(() => play.program.war is { scene: not null });
            Assert.Equal("MarrowLine", play.sc.current!.name);
            var kept = Assert.Single(SavedGames.all(), save => !PathGameData.isAutosave(save.name));
            Assert.Equal(first, kept.scenario.match.id);

            // Loading the kept war saves the running one first, and asks whether to keep that one too.
            play.playUntil(GamePhaseType.LandMovement);
            begin(() => play.program.launchSavedGame(kept.folder));
            hand.runUntil(() => hand.stage.screens.top is KeepWarBox);
            hand.click(hand.button(L.str("KeepWar_Keep")));
            hand.runUntil(() => play.program.war is { scene: not null, sc.current.name: "Tutorial" });
            Assert.Equal(2, SavedGames.all().Count(save => !PathGameData.isAutosave(save.name)));

            // A war that is left right after loading is still the one to continue.
            hand.play(() => play.program.backToMainMenu());
            hand.play(() => play.program.continueWar());
            Assert.Equal("Tutorial", play.sc.current!.name);

            // A war that was saved under a name can be left without a question.
            hand.play(() => play.program.backToMainMenu());
            hand.play(() => play.program.launchSavedGame(kept.folder));
            Assert.NotNull(play.program.war);

            Task begin(Func<Task> flow)
            {
                using (hand.stage.loop.hold())
                    return flow();
            }
        });

    /// <summary>A save without all its files cannot be loaded, so the war would be lost.</summary>
    [Fact]
    public void A_war_whose_save_lacks_a_file_does_not_count_as_saved() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            hand.play(() => play.program.saveAs("Winter"));
            hand.play(() => play.program.backToMainMenu(withSave: true));
            File.Delete(Path.Combine(play.saves, "Winter", PathGameData.unitsDataFileName));
            using (hand.stage.loop.hold())
                play.program.launchNewGame("MarrowLine").unawaited();
            hand.runUntil(() => hand.stage.screens.top is KeepWarBox);
            hand.tap(Keys.Escape);

            // If the chosen save cannot be read at all, no war begins, so there is nothing to ask.
            hand.play(() => play.program.launchSavedGame(Path.Combine(play.saves, "Lost")));
            Assert.IsType<GUIMessageBox>(hand.stage.screens.top);
        });

    /// <summary>The second click of a double click must not begin, leave or load a war, whatever is under the pointer by then.</summary>
    [Theory]
    [InlineData(.08f)]
    [InlineData(.45f)]
    public void A_double_click_while_loading_a_save_acts_like_one_click(float apart)
    {
        var hand = new StageHand(new(new NoPictures(), GameTheme.theme));
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        play.playUntil(GamePhaseType.LandMovement);
        // Later in a war there are so many saves that one of them is where the button was.
        foreach (string name in (string[])[PathGameData.gameAutoSavePreviousPlayerDirName, "1", "2", "3"])
            GameFolder.copy(Path.Combine(play.saves, PathGameData.gameAutoSaveTurnStartDirName), Path.Combine(play.saves, name));
        var war = play.program.war;
        hand.tap(Keys.Escape);
        hand.run(.5f);
        clickTwice(hand.button(L.str("MainMenu_Load")));
        var rows = hand.all<SaveLoadListEntry>().ToList();
        Assert.Contains(rows, row => row.isUnderPointer);
        Assert.IsType<InGameMenu>(hand.stage.screens.top);

        // A player who goes back to an older state is asked whether to keep the current one.
        var older = rows.Find(row => row.shows(L.str(PathGameData.gameAutoSaveTurnStartDirName)))!;
        clickTwice(older);
        hand.runUntil(() => hand.stage.screens.top is KeepWarBox);
        Assert.Single(hand.all<KeepWarBox>());
        clickTwice(hand.button(L.str("KeepWar_Keep")));
        hand.runUntil(() => play.program.war is { scene: not null } now && now != war);
        Assert.Single(SavedGames.all(), save => !PathGameData.isAutosave(save.name) && save.phase == GamePhaseType.LandMovement);

        void clickTwice(Node node)
        {
            hand.click(node);
            hand.run(apart - 3 * hand.frame);
            hand.stage.pointer.press();
            hand.run();
            hand.stage.pointer.release();
            hand.run(1);
        }
    }

    /// <summary>Loading another state saves the running war first, but must not overwrite the save that was chosen.</summary>
    [Fact]
    public void Keeping_the_running_war_does_not_overwrite_the_chosen_autosave() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            int before = play.sc.players.current!.treasury;
            play.program.war!.order(() =>
            {
                play.sc.players.current.treasury += 77;
                return Task.CompletedTask;
            });
            hand.runUntil(() => play.sc.players.current.treasury != before);
            play.program.showInGameOptions();
            hand.run(.6f);
            hand.click(hand.button(L.str("MainMenu_Load")));
            load(PathGameData.gameAutoSaveDirName);
            hand.tap(Keys.Escape);
            // After cancelling, the player can still go back: the chosen state is now the save of the previous phase.
            load(PathGameData.gameAutoSavePreviousPhaseDirName);
            hand.click(hand.button(L.str("KeepWar_Keep")));
            hand.runUntil(() => play.program.war is { scene: not null });
            Assert.Equal(before, play.sc.players.current!.treasury);
            Assert.Single(SavedGames.all(), save => !PathGameData.isAutosave(save.name));

            void load(string save)
            {
                hand.run(.6f);
                hand.click(hand.all<SaveLoadListEntry>().First(row => row.shows(L.str(save))));
                hand.runUntil(() => hand.stage.screens.top is KeepWarBox);
            }
        });

    /// <summary>The present state may be kept under any name but that of the save that is being loaded.</summary>
    [Fact]
    public void The_save_that_is_being_loaded_is_not_replaced() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            hand.play(() => play.program.saveAs("Winter"));
            int saved = play.sc.players.current!.treasury;
            play.program.war!.order(() =>
            {
                play.sc.players.current.treasury += 77;
                return Task.CompletedTask;
            });
            hand.runUntil(() => play.sc.players.current.treasury != saved);
            play.program.showInGameOptions();
            hand.run(.6f);
            hand.click(hand.button(L.str("MainMenu_Load")));
            hand.run(.6f);
            hand.click(hand.all<SaveLoadListEntry>().First(row => row.shows("Winter")));
            keepAs("Winter");
            Assert.Equal(L.str("KeepWar_IsNext", "Winter"), Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
            hand.tap(Keys.Enter);
            keepAs("Spring");
            hand.runUntil(() => play.program.war is { scene: not null } && play.sc.players.current!.treasury == saved);
            Assert.Contains(SavedGames.all(), save => save.name == "Spring");

            void keepAs(string name)
            {
                hand.runUntil(() => hand.stage.screens.top is KeepWarBox);
                hand.all<TextField>(field => field.screen == hand.stage.screens.top).Single().text = name;
                hand.click(hand.button(L.str("KeepWar_Keep")));
                hand.run(.5f);
            }
        });

    /// <summary>Some systems find the folder Winter by the name WINTER, but list only Winter. A double slash has the same effect
    /// everywhere.</summary>
    [Fact]
    public void A_save_is_recognised_under_another_spelling_of_its_name() =>
        play(play =>
        {
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            play.hand.play(() => play.program.saveAs("Winter"));
            GameFolder.copy(Path.Combine(play.saves, PathGameData.gameAutoSaveTurnStartDirName), Path.Combine(play.saves, "Spring"));
            string winter = Path.Combine(play.saves, "Winter");
            Assert.True(SavedGames.isSameFolder($"{play.saves}//Winter", winter));
            Assert.False(SavedGames.isSameFolder($"{play.saves}//Spring", winter));
            Assert.False(SavedGames.isSameFolder(Path.Combine(play.saves, "Autumn"), winter));
        });

    /// <summary>The newest autosave belongs to the running war, so it must stay.</summary>
    [Fact]
    public void The_only_save_of_the_running_war_cannot_be_deleted() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            hand.play(() => play.program.saveAs("Winter"));
            hand.play(() => play.program.backToMainMenu());
            foreach (var save in SavedGames.all().Where(save => save.name != "Winter"))
                SavedGames.delete(save.folder, play.saves);
            hand.play(() => play.program.launchSavedGame(Path.Combine(play.saves, "Winter")));
            play.program.showInGameOptions();
            hand.run(.6f);
            hand.click(hand.button(L.str("MainMenu_Load")));
            hand.run(.6f);
            hand.click(hand.find<SaveLoadListEntry>().children.Single(part => part.name == "delete"));
            Assert.Equal(L.str("Saves_InUse"), Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
        });

    /// <summary>Before another war is loaded, the last order of the running one is finished. Meanwhile the player can neither return to the
    /// war nor delete a save.</summary>
    [Fact]
    public void The_menu_cannot_be_used_while_the_war_is_being_left() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            hand.play(() => play.program.saveAs("Winter"));
            play.scene.map.takeOrder!(() => hand.stage.clock.wait(100));
            hand.run();
            play.program.showInGameOptions();
            hand.run(.6f);
            var before = play.program.war;
            using (hand.stage.loop.hold())
                play.program.launchSavedGame(Path.Combine(play.saves, "Winter")).unawaited();
            hand.click(hand.button(L.str("MainMenu_Load")));
            hand.run(.6f);
            Assert.Empty(hand.all<SaveLoadListEntry>());
            hand.tap(Keys.Escape);
            Assert.True(play.program.isMenuOpen);
            hand.runUntil(() => play.program.war is { scene: not null } now && now != before, 20, "the save is loaded");
        });

    /// <summary>Clicks each control once, and then twice on a freshly opened page. Both must lead to
    /// the same screens and the same war.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_double_click_on_any_menu_control_acts_like_one_click(bool isPause) =>
        play(play =>
        {
            var (hand, program) = (play.hand, play.program);
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            hand.play(() => program.backToMainMenu(withSave: true));
            int tried = 0;
            for (int entry = -1; open(entry); entry++)
            for (int place = 0; outcome(entry, place, isDouble: false) is { } once; place++, tried++)
                Assert.Equal(once, outcome(entry, place, isDouble: true));
            Assert.InRange(tried, 30, 300);

            string? outcome(int entry, int place, bool isDouble)
            {
                open(entry);
                if (controls().ElementAtOrDefault(place) is not { } control)
                    return null;
                string name = $"{control} {entry} {place}: ";
                hand.click(control);
                // 80 to 450 ms pass from one press to the next.
                hand.run((30 + 61 * place % 370) / 1000f);
                if (isDouble)
                    hand.stage.pointer.press();
                hand.run();
                hand.stage.pointer.release();
                hand.run(2);
                // Screens that the war itself has opened meanwhile do not count.
                var screens = hand.stage.screens.all.Where(one => one is not (GUIScene or PhaseScreenTitle or InGameStaticMessageCanvas));
                return name + string.Join(" > ", screens.Select(screen => screen.GetType().Name)) + $" {program.war?.sc.currentTurn}";
            }

            List<Control> controls() =>
                [.. hand.all<Control>(one => one.screen is MainMenu or InGameMenu && one.isSeen && one.isEnabled && one is not Toggle)];

            // Opens the menu, and the page of the given entry if it has one. False when there is no such entry. For the pause menu, the
            // saved war is continued first if none is open.
            bool open(int entry)
            {
                if (isPause == (program.war == null))
                    hand.play(isPause ? program.continueWar : () => program.backToMainMenu());
                while (isPause && hand.stage.screens.top is not GameScene)
                    hand.stage.screens.top!.close();
                using (hand.stage.loop.hold())
                    if (isPause)
                        program.showInGameOptions();
                    else
                        program.showMainMenu();
                hand.run(1);
                var entries = controls();
                if (entry >= entries.Count)
                    return false;
                if (entry >= 0)
                    hand.click(entries[entry]);
                hand.run(1);
                return true;
            }
        });

    /// <summary>Files are read on another thread. Until that is done, the first click shows no
    /// effect, and players may click again.</summary>
    [Fact]
    public void Repeated_clicks_launch_a_war_only_once()
    {
        var hand = new StageHand(new(new NoPictures(), GameTheme.theme)) { afterFrame = () => Thread.Sleep(1) };
        using var play = new PlayedProgram(hand, threaded: true);
        play.start("new", "Tutorial");
        hand.play(() => play.program.backToMainMenu(withSave: true));

        askTwice(() => play.program.launchNewGame("MarrowLine"));
        hand.runUntil(() => hand.stage.screens.top is KeepWarBox);
        hand.run(1);
        Assert.Single(hand.all<KeepWarBox>());
        hand.tap(Keys.Escape);

        askTwice(play.program.continueWar);
        hand.runUntil(() => play.program.war is { scene: not null });
        Assert.Empty(hand.all<GUIMessageBox>());

        void askTwice(Func<Task> launch)
        {
            using (hand.stage.loop.hold())
                (_, _) = (launch(), launch());
        }
    }

    [Fact]
    public void The_menu_does_not_offer_to_continue_a_war_without_saves() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            hand.play(() => play.program.backToMainMenu(withSave: true));
            hand.click(hand.button(L.str("MainMenu_Load")));
            hand.run(.5f);
            while (hand.all<SaveLoadListEntry>().FirstOrDefault() is { } row)
            {
                hand.click(row.children.Single(part => part.name == "delete"));
                hand.tap(Keys.Enter);
                hand.run(.1f);
            }
            Assert.DoesNotContain(hand.all<Button>(), button => button.text == L.str("MainMenu_Continue"));
        });

    [Theory]
    [InlineData("Été à l'Est ★", "Été à l'Est ★")]
    [InlineData("  Winter push  ", "Winter push")]
    [InlineData("   ", "")]
    [InlineData("..", "")]
    [InlineData("autosave", "")]
    [InlineData("AutosaveTURNstart", "")]
    [InlineData("nul", "")]
    [InlineData("../../War", "")]
    public void Only_names_that_every_system_accepts_are_used_for_saves(string typed, string name) =>
        Assert.Equal(name, SavedGames.nameOf(typed));

    [Fact]
    public void Saves_are_written_replaced_and_deleted_without_touching_others() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            // A damaged save is left out, and does not affect the others.
            Directory.CreateDirectory(Path.Combine(play.saves, "Broken"));
            File.WriteAllText(Path.Combine(play.saves, "Broken", PathGameData.scenarioDataFileName), "{\"scenario\": {");

            hand.tap(Keys.Escape);
            hand.click(hand.button(L.str("HUD_Save")));
            foreach (string name in (string[])["Language", new('é', SavedGames.longestName)])
            {
                hand.tap(Keys.A, control: true);
                hand.type(name);
                hand.tap(Keys.Enter);
                hand.run(.1f);
            }
            Assert.Equal(["Language", new('é', SavedGames.longestName)], named());

            // A save is replaced only after a question, and completely.
            hand.tap(Keys.A, control: true);
            hand.type("Language");
            hand.tap(Keys.Enter);
            Assert.IsType<GUIMessageBox>(hand.stage.screens.top);
            hand.tap(Keys.Enter);
            hand.run(.1f);
            Assert.Equal(2, named().Count());

            // A row belongs to a folder, whatever its text says.
            var row = hand.all<SaveLoadListEntry>().Single(row => row.shows("Language"));
            hand.click(row.children.Single(part => part.name == "delete"));
            Assert.Contains("Language", Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
            hand.tap(Keys.Enter);
            hand.run(.1f);
            Assert.Equal([new string('é', SavedGames.longestName)], named());

            // Escape leads from any page back to the map, even while a name is being typed.
            hand.click(hand.find<TextField>());
            hand.tap(Keys.Escape);
            hand.run(.1f);
            Assert.DoesNotContain(hand.stage.screens.all, screen => screen is InGameMenu);

            IEnumerable<string> named() => SavedGames.all().Select(save => save.name).Where(name => !PathGameData.isAutosave(name)).Order();
        });

    [Fact]
    public void A_war_saved_while_cards_are_played_continues_from_that_phase() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            hand.runUntil(() =>
            {
                if (hand.all<DropPlace>(place => place.isOpen && place.isSeen).Any())
                    return true;
                play.dismiss();
                return false;
            });
            var phase = play.sc.phases.currentPhaseType;
            Assert.False(play.program.war!.mayBeSaved);
            hand.tap(Keys.Escape);
            hand.click(hand.button(L.str("HUD_Save")));
            hand.type("Cards");
            hand.tap(Keys.Enter);
            hand.run(.1f);
            var saved = SavedGames.all().Single(save => save.name == "Cards");
            hand.play(() => play.program.launchSavedGame(saved.folder));
            Assert.Equal(phase, play.sc.phases.currentPhaseType);
        });

    [Fact]
    public void The_initial_window_size_is_among_the_choices() =>
        Assert.Equal(
            ["1280x720", "1500x843", "1600x900", "1920x1080 full"],
            ScreenSize
                .all(new OneDisplay { resolutions = [(1920, 1080), (1600, 900), (1280, 720)], firstSize = (1500, 843) })
                .Select(size => $"{size}")
        );

    /// <summary>The size must be kept even if the player confirms it before it has been tried, and changes the language with it.</summary>
    [Fact]
    public void The_chosen_window_size_is_kept_for_the_next_start() =>
        play(play =>
        {
            var hand = play.hand;
            IDisplay large() =>
                new OneDisplay
                {
                    resolutions = [(2560, 1440), (1920, 1080), (1600, 900)],
                    room = (2560, 1400),
                    frame = 30,
                };
            var display = large();
            LocalizeManager.seat(new(SystemLanguage.English));
            play.start("new");
            play.playUntil(GamePhaseType.LandMovement);
            play.program.showOn(display);
            hand.tap(Keys.Escape);
            hand.click(hand.button(L.str("MainMenu_Options")));
            hand.run(.5f);
            hand.click(hand.all<Stepper>().Single(one => one.shows("English")).children[^1]);
            hand.click(hand.all<Stepper>().Single(one => one.shows("1600x900 (60 Hz)")).children[^1]);
            hand.click(hand.button(L.str("OptionsMenu_Keep")));
            hand.runUntil(() => hand.stage.screens.top is KeepScreenBox, 2);
            // The language is already saved, because the player may close the window now.
            QV_UserProfile stored = new();
            Assert.True(stored.load());
            Assert.Equal(SystemLanguage.French, stored.language);
            hand.tap(Keys.Enter);
            hand.runUntil(() => play.program.userProfile.screen != "", 5);
            hand.runUntil(() => play.program.war is { scene: not null } && hand.stage.screens.all.OfType<InGameMenu>().Any() == false);

            var next = large();
            play.program.showOn(next);
            Assert.Equal(((1920, 1050), display.size), (next.size, next.size));
        });

    [Fact]
    public void Changed_options_can_be_kept_or_undone() =>
        play(play =>
        {
            var hand = play.hand;
            var display = new OneDisplay();
            play.program.showOn(display);
            LocalizeManager.seat(new(SystemLanguage.English));
            float before = play.program.sounds.volume(SoundType.SOUND_MUSIC);
            change();
            Assert.Equal(SystemLanguage.French, L.currentLocale);
            Assert.NotEqual(before, play.program.sounds.volume(SoundType.SOUND_MUSIC));
            hand.tap(Keys.Escape);
            hand.run(.5f);
            Assert.Equal(SystemLanguage.English, L.currentLocale);
            Assert.Equal(before, play.program.sounds.volume(SoundType.SOUND_MUSIC), 3);
            Assert.True(play.program.userProfile.enableFogOfWar);

            // Another entry of the menu undoes the changes too.
            change();
            hand.click(hand.button(L.str("MainMenu_Load")));
            Assert.Equal(SystemLanguage.English, L.currentLocale);
            Assert.True(hand.find<MainMenuButton>(entry => entry.name == "MainMenu_Load").chosen);

            change();
            // If nobody confirms the new resolution, the old one comes back by itself.
            hand.click(hand.all<Stepper>().Single(one => one.shows("1600x900 (60 Hz)")).children[^1]);
            hand.runUntil(() => hand.stage.screens.top is KeepScreenBox, 2);
            // This size needs the full screen, because the task bar would cut off a window.
            Assert.Equal((1920, 1080, true), (display.size.width, display.size.height, display.isFullScreen));
            hand.runUntil(() => hand.stage.screens.top is MainMenu, 11);
            Assert.Equal((1600, 900), display.size);

            hand.click(hand.button(L.str("OptionsMenu_Keep")));
            hand.run(.5f);
            var again = new QV_UserProfile();
            Assert.True(again.load());
            Assert.Equal(SystemLanguage.French, again.language);
            Assert.False(again.enableFogOfWar);
            Assert.Equal(play.program.sounds.volume(SoundType.SOUND_MUSIC), again.musicVolume, 3);

            void change()
            {
                openMenu(play);
                hand.click(hand.button(L.str("MainMenu_Options")));
                hand.run(.5f);
                var music = hand.all<Slider>().First();
                hand.drag(music, music.windowPoint(new(10, 10)));
                hand.click(hand.all<Toggle>().Single(toggle => toggle.shows(L.str("OptionsMenu_Fog"))));
                hand.click(hand.all<Stepper>().Single(one => one.shows("English")).children[^1]);
            }
        });

    [Fact]
    public void The_player_is_told_if_changed_options_cannot_be_saved() =>
        play(play =>
        {
            var hand = play.hand;
            openMenu(play);
            SystemUtil.beforeChange = () => throw new UnauthorizedAccessException("The folder is protected.");
            try
            {
                Assert.True(keep().shows(L.str("Alert_NotKept_Title")));
            }
            finally
            {
                SystemUtil.beforeChange = null;
            }
            hand.tap(Keys.Enter);
            Assert.IsType<MainMenu>(keep());

            Screen keep()
            {
                hand.click(hand.button(L.str("MainMenu_Options")));
                hand.run(.5f);
                hand.click(hand.button(L.str("OptionsMenu_Keep")));
                return hand.stage.screens.top!;
            }
        });

    [Fact]
    public void Matches_by_email_are_switched_on_in_the_options() =>
        play(play =>
        {
            var hand = play.hand;
            Assert.False(SharedData.pbemMode);
            turnOn("OptionsMenu_Cancel");
            Assert.False(SharedData.pbemMode);
            // The manual is available before matches by e-mail are switched on.
            hand.click(hand.button(L.str("MainMenu_Options")));
            hand.run(.5f);
            hand.click(hand.button(L.str("OptionsMenu_EmailManual")));
            Assert.IsType<GUIPDFScene>(hand.stage.screens.top);

            turnOn("OptionsMenu_Keep");
            hand.click(hand.button(L.str("MainMenu_Load")));
            hand.run(.5f);
            Assert.NotNull(hand.button(L.str("Email_ByEmail")));
            Assert.True(new QV_UserProfile().load() && SharedData.pbemMode);

            void turnOn(string then)
            {
                openMenu(play);
                hand.click(hand.button(L.str("MainMenu_Options")));
                hand.run(.5f);
                Assert.Equal(1, fields());
                hand.click(hand.all<Toggle>().Single(toggle => toggle.shows(L.str("OptionsMenu_EmailMatches"))));
                hand.run();
                Assert.Equal(3, fields());
                hand.click(hand.button(L.str(then)));
                hand.run(.5f);
            }

            int fields() => hand.all<TextField>(field => field.isSeen).Count();
        });

    [Fact]
    public void A_faulty_file_of_debug_settings_is_reported_with_its_line()
    {
        string data = Directory.CreateTempSubdirectory("orvane").FullName;
        try
        {
            PathGameData.useFolders(data);
            Directory.CreateDirectory(PathGameData.pathToGameUserDir);
            File.WriteAllText(PathGameData.gameDebugParamsFile, "{\n“pbemMode”: true }");
            using var play = new PlayedProgram(new(new StageRoot(new NoPictures(), GameTheme.theme)), folder: data);
            play.start("menu");
            Assert.Equal(
                L.str("Alert_DebugParams_Msg", PathGameData.gameDebugParamsFile, 2),
                Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top).message
            );
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    [Fact]
    public void A_failed_save_is_reported_and_does_not_rename_the_war() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            string? before = play.sc.current!.baseDirPath;
            // A file has the name of the folder that the save needs.
            File.WriteAllText(Path.Combine(play.saves, "Taken"), "");
            hand.tap(Keys.Escape);
            hand.click(hand.button(L.str("HUD_Save")));
            hand.type("Taken");
            hand.tap(Keys.Enter);
            Assert.Contains("Taken", Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
            Assert.Equal(before, play.sc.current.baseDirPath);
            Assert.True(File.Exists(Path.Combine(play.saves, "Taken")));
        });

    [Fact]
    public void A_new_language_is_applied_to_the_running_war() =>
        inEnglish(play =>
        {
            var hand = play.hand;
            play.start("new", "Tutorial");
            play.playUntil(GamePhaseType.LandMovement);
            chooseFrench(play);
            hand.runUntil(() => play.program.war is { scene.hud.isAwaitingPlayer: true }, 10);
            Assert.Equal(GamePhaseType.LandMovement, play.sc.phases.currentPhaseType);
            Assert.Contains(hand.all<Label>(), label => label.text == "Mouvements terrestres");
        });

    /// <summary>The summary itself is never saved. After a change of language the war continues from the save that the player had
    /// opened, not from the newest one.</summary>
    [Fact]
    public void Changing_the_language_in_the_summary_keeps_the_turn() =>
        inEnglish(play =>
        {
            play.start("new");
            play.open<GUISummaryWindow>();
            play.playUntil(GamePhaseType.LandMovement);
            play.hand.play(() => play.program.backToMainMenu());
            using (play.hand.stage.loop.hold())
                play.program.launchSavedGame(Path.Combine(play.saves, PathGameData.gameAutoSaveTurnStartDirName)).unawaited();
            play.hand.runUntil(() => play.hand.stage.screens.top is KeepWarBox, what: "the newer state may be kept");
            play.hand.click(play.hand.button(L.str("KeepWar_Drop")));
            play.hand.runUntil(() => play.program.war is { scene: not null });
            play.open<GUISummaryWindow>();
            chooseFrench(play);
            play.hand.runUntil(() => play.program.war?.scene != null && (play.phaseScreen != null || play.scene.hud.isAwaitingPlayer), 20);
            Assert.True(play.phaseScreen is GUIPhaseBeginTurn or GUISummaryWindow, play.sc.phases.current.name);
        });

    [Fact]
    public void Screenshots_can_be_taken_while_a_message_is_open() =>
        play(play =>
        {
            play.start("new", "Tutorial");
            play.hand.run(2);
            play.program.alerts.showAlert("", "Read me", MsBoxType.INFO);
            play.hand.tap(Keys.F11);
            play.hand.run(1);
            play.hand.tap(Keys.F12);
            Assert.Equal(2, play.pictures.Count);
            Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top);
        });

    [Fact]
    public void A_menu_without_any_scenario_says_why() =>
        play(play =>
        {
            PathGameData.useFolders(PathGameData.dataRoot, Path.Combine(PathGameData.dataRoot, "nothing"));
            openMenu(play);
            Assert.True(play.hand.stage.screens.top!.shows(L.str("Alert_ScenarioDirEmpty_Msg")));
        });

    /// <summary>The summary has the same setting as the options, which may be opened over it.</summary>
    [Fact]
    public void The_summary_adopts_a_setting_that_the_options_have_changed() =>
        play(play =>
        {
            var hand = play.hand;
            play.start("new");
            var summary = play.open<GUISummaryWindow>();
            hand.tap(Keys.Escape);
            hand.click(hand.button(L.str("MainMenu_Options")));
            hand.run(.5f);
            hand.click(hand.all<Toggle>().Single(toggle => toggle.shows(L.str("OptionsMenu_Summary"))));
            hand.click(hand.button(L.str("OptionsMenu_Keep")));
            hand.tap(Keys.Escape);
            Assert.False(hand.find<Toggle>(toggle => toggle.screen == summary).isOn);
            hand.tap(Keys.Enter);
            hand.run(1);
            Assert.False(summary.isOpen);
            Assert.False(play.program.userProfile.alwaysDisplaySummary);
        });

    void inEnglish(Action<PlayedProgram> script) =>
        play(play =>
        {
            LocalizeManager.seat(new(SystemLanguage.English));
            script(play);
        });

    static void chooseFrench(PlayedProgram play)
    {
        var hand = play.hand;
        var old = play.program.war;
        hand.tap(Keys.Escape);
        hand.click(hand.button(L.str("MainMenu_Options")));
        hand.run(.5f);
        hand.click(hand.all<Stepper>().Single(one => one.shows("English")).children[^1]);
        hand.click(hand.button(L.str("OptionsMenu_Keep")));
        hand.runUntil(() => play.program.war != old, 10);
    }

    [Fact]
    public void Every_difficulty_level_can_be_chosen() =>
        play(play =>
        {
            var hand = play.hand;
            openMenu(play);
            hand.click(hand.button(L.str("MainMenu_Options")));
            hand.run(.5f);
            var levels = Enum.GetValues<DifficultyLevelType>();
            HashSet<DifficultyLevelType> shown = [];
            foreach (var _ in levels)
            {
                var level = hand.all<Stepper>().Single(one => levels.Any(level => one.shows(nameOf(level))));
                shown.Add(levels.Single(one => level.shows(nameOf(one))));
                hand.click(level.children[0]);
            }
            Assert.Equal(levels.Length, shown.Count);

            static string nameOf(DifficultyLevelType level) => L.str($"Game_Difficulty_{level}");
        });

    [Fact]
    public void Videos_have_translated_names_and_open_only_web_pages() =>
        play(play =>
        {
            var hand = play.hand;
            File.WriteAllText(
                PathGameData.pathToTutoVideosList,
                """
                {"videos": [
                  {"url": "https://films.example/march", "locaNames": {"French": "Marcher", "English": "Marching"}, "locaDescriptions": {"Spanish": "Marchar"}},
                  {"url": "file:///bin/sh", "locaNames": {"French": "Tirer"}},
                  7
                ]}
                """
            );
            openMenu(play);
            hand.click(hand.button(L.str("MainMenu_Videos")));
            hand.run(.5f);
            var films = hand.all<Choice>().ToList();
            Assert.Equal(3, films.Count);
            Assert.True(films[0].shows("Marching") && films[0].shows("No Description Available"));
            foreach (var film in films)
                hand.click(film);
            Assert.Equal(["https://films.example/march"], play.opened);
        });

    [Fact]
    public void News_change_by_themselves_and_can_be_opened() =>
        play(play =>
        {
            string opened = "";
            var hand = play.hand;
            var menu = new NewsMainMenu(play.program);
            foreach (string name in (string[])["Strait of Ide", "Winter at Velm", "Five Crowns"])
                play.program.news.Add(new($"{name}.png", name, () => opened = name));
            hand.stage.screens.push(new Screen { children = { menu } });
            menu.show(true);
            hand.run(.5f);
            Assert.True(menu.shows("Strait of Ide"));
            hand.run(8);
            hand.click(menu.children[0]);
            Assert.Equal("Winter at Velm", opened);
            hand.run(15);
            hand.click(menu.children[0]);
            Assert.Equal("Strait of Ide", opened);
        });

    sealed class OneDisplay : IDisplay
    {
        public IReadOnlyList<(int width, int height)> resolutions { get; init; } = [(1920, 1080), (1600, 900)];
        public (int width, int height) room { get; init; } = (1920, 1040);
        public (int width, int height) size { get; private set; } = (1600, 900);
        public (int width, int height) firstSize { get; init; } = (1600, 900);
        public bool isFullScreen { get; private set; }
        public int refreshRate => 60;

        /// <summary>How much of the window's height its frame takes up.</summary>
        public int frame { get; init; }

        public void resize(int width, int height, bool fullScreen) =>
            (size, isFullScreen) = ((width, height - (fullScreen ? 0 : frame)), fullScreen);
    }
}

static class Reading
{
    /// <summary>Whether the node or one of its parts shows exactly this text.</summary>
    public static bool shows(this Node node, string text) =>
        node is Label label && label.text == text || node.hasChildren && node.children.Any(child => child.shows(text));
}
