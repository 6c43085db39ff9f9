using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>A random test player that begins, saves, loads, deletes and leaves wars in any order, ends the program at any moment, and has a
/// disk that sometimes fails. After each step every state that the player has reached must still be in some save, unless the player has
/// given it up in answer to a question. And each save must load the state that it contains.</summary>
sealed class HeedlessPlayer : IDisposable
{
    const string address = "ann@velm.post";

    readonly string data = Directory.CreateTempSubdirectory("orvane").FullName;
    readonly Random chance;
    readonly bool isByEmail;
    readonly HashSet<Place> reached = [];
    readonly Dictionary<string, Place> named = [];
    PlayedProgram play = null!;
    string? fault;
    int orders;

    // The state from which the running war must continue if the program ends now.
    Place? kept;

    // Whether the war waits for an order. False while it is somewhere between two phases.
    bool isCalm = true;

    public HeedlessPlayer(int seed)
    {
        chance = new(seed);
        isByEmail = seed % 3 == 0;
        start();
    }

    /// <summary>Everything that the player has done, in words.</summary>
    public List<string> steps { get; } = [];

    StageHand hand => play.hand;
    GlobalManager program => play.program;
    string mail => Path.Combine(data, "Mail");
    QV_ScenarioModel? scenario => program.war?.sc.current;
    Place now => Place.of(program.war!.sc);
    bool isOver => scenario is { outcomeType: not GameOutcomeType.None };

    void start()
    {
        play = new(new(new(new NoPictures(), GameTheme.theme)) { frame = .1f }, prepare, folder: data);
        using (hand.stage.loop.hold())
            program.start(["menu"]);
        hand.run(.5f);
    }

    void prepare(GlobalManager program)
    {
        var profile = program.userProfile;
        profile.enableAnimations = profile.enableAIAnimations = profile.showTutorialCards = false;
        (profile.userEmail, profile.pathToPBEMSavesDir) = (address, Directory.CreateDirectory(mail).FullName);
        profile.pbemMode = SharedData.pbemMode = isByEmail;
    }

    /// <summary>Plays this many steps. Returns the first fault, for example a lost state. Null when there is none.</summary>
    public string? run(int count)
    {
        for (int step = 0; step < count && fault == null && !isOver; step++)
        {
            if (program.war == null)
                stepInMenu();
            else
                stepInWar();
            look();
        }
        return fault;
    }

    /// <summary>Checks that no state is lost, and that each named save still contains the state that was saved there.</summary>
    void look()
    {
        findLeft();
        var rows = this.rows().ToDictionary(folder => folder, Place.of);
        string all() => string.Join("; ", rows.Select(row => $"{Path.GetFileName(row.Key)} = {row.Value}"));
        foreach (var place in reached.Where(place => !rows.ContainsValue(place)))
            fault ??= $"{place} is lost: {all()}";
        foreach (var (folder, place) in named.Where(one => rows.GetValueOrDefault(one.Key) != one.Value))
            fault ??= $"{Path.GetFileName(folder)} was {place}: {all()}";
    }

    List<string> rows() =>
        [
            .. new[] { play.saves }
                .Concat(Directory.GetDirectories(mail))
                .Where(Directory.Exists)
                .SelectMany(Directory.GetDirectories)
                .Where(folder => !GameFolder.isPartOfSwap(folder))
                .Order(),
        ];

    static IEnumerable<string> autosavesIn(string folder) =>
        PathGameData.gameAutoSaves.Select(name => Path.Combine(folder, name)).Where(Directory.Exists);

    void stepInMenu()
    {
        var rows = this.rows();
        switch (chance.Next(10))
        {
            case < 3 when program.canContinue:
                steps.Add("continue");
                take(null, () => program.continueWar().unawaited());
                break;
            case < 7 when rows.Count > 0:
                load(any(rows));
                break;
            case 7 when !isByEmail && rows.Count > 0:
                delete(any(rows));
                break;
            default:
                begin(chance.Next(2) == 0 ? [] : friends());
                break;
        }
    }

    void stepInWar()
    {
        if (chance.Next(8) == 0)
            changeDisk();
        if (chance.Next(10) == 0)
            Rules.Clock.now = DateTime.UnixEpoch.AddDays(20000 + chance.Next(60));
        if (chance.Next(6) == 0)
            rush();
        string saves = SavedGames.folderOf(scenario!.match);
        var rows = this.rows().FindAll(row => Path.GetDirectoryName(row) == saves);
        switch (chance.Next(isCalm ? 0 : 6, 12))
        {
            case < 4:
                order();
                break;
            case < 5:
                steps.Add("pass");
                pass();
                settle();
                break;
            case 5:
                save(chance.Next(2) == 0 ? "Spring" : "Winter");
                break;
            case < 9 when rows.Count > 0:
                load(any(rows));
                break;
            case 9 when rows.Count > 0 && chance.Next(3) == 0:
                delete(any(rows));
                break;
            case < 11:
                leave(closes: chance.Next(2) == 0);
                break;
            default:
                steps.Add("kill");
                program.war!.abandon();
                restart();
                break;
        }
    }

    T any<T>(List<T> all) => all[chance.Next(all.Count)];

    void begin(IReadOnlyList<QV_Player> players)
    {
        SharedData.debugRandomSeedString = $"{chance.Next()}";
        steps.Add(players.Count == 0 ? "begin" : "begin with a friend");
        NewWar chosen = new("Tutorial") { players = players };
        if (isByEmail && players.Count > 0)
            chosen = chosen with
            {
                match = new(Guid.NewGuid(), Guid.Empty) { type = Rules.MatchType.Email, name = $"Match {steps.Count}" },
            };
        take(null, () => program.launchNewGame(chosen).unawaited());
    }

    /// <summary>People who play all sides at this device, also in a match by e-mail.</summary>
    static IReadOnlyList<QV_Player> friends()
    {
        ScenarioController seats = new();
        new NewWar("Tutorial").prepare(seats);
        foreach (var player in seats.players)
            (player.playerType, player.matchIdentifier) = (PlayerType.Human, address);
        return seats.players.players;
    }

    void order()
    {
        var side = play.sc.players.current!.nationSide!;
        int treasury = Place.ofOneOrder * ++orders;
        steps.Add($"order {orders}");
        play.scene.map.takeOrder!(() =>
        {
            side.treasury = treasury;
            return Task.CompletedTask;
        });
        hand.runUntil(() => side.treasury == treasury);
    }

    void pass()
    {
        var (phase, turn) = (play.sc.phases.current, play.sc.currentTurn);
        hand.runUntil(
            () =>
            {
                if (play.sc.phases.current != phase || play.sc.currentTurn != turn || isOver)
                    return true;
                play.passScreens();
                if (play.scene.hud.isAwaitingPlayer)
                    hand.click(play.scene.hud.nextPhaseButton);
                return false;
            },
            what: "the next phase"
        );
    }

    /// <summary>Plays on until a movement phase waits for orders. The war has then been saved in this state.</summary>
    void settle()
    {
        hand.runUntil(
            () =>
            {
                if (isOver)
                    return true;
                play.passScreens();
                if (!play.scene.hud.isAwaitingPlayer || !program.war!.mayBeSaved)
                    return false;
                if (play.sc.phases.current is ZUN_MovementPhase)
                    return true;
                pass();
                return false;
            },
            3000,
            "a phase of movement"
        );
        isCalm = true;
        keep();
    }

    /// <summary>Ends the phase and stops a few frames later, often before the next orders can be given.</summary>
    void rush()
    {
        hand.click(play.scene.hud.nextPhaseButton);
        for (int frames = chance.Next(40); frames > 0; frames--)
        {
            hand.run();
            if (chance.Next(4) == 0)
                play.passScreens();
        }
        isCalm = false;
        steps.Add($"rush into {play.sc.players.current!.name}'s {play.sc.phases.currentPhaseType}");
    }

    /// <summary>Makes the automatic saves fail, or work again: a file lies where the game wants to write the new save.</summary>
    void changeDisk()
    {
        steps.Add(isBlocked ? "the disk works" : "the disk fails");
        if (isBlocked)
            File.Delete(inTheWay);
        else
            File.WriteAllText(inTheWay, "");
    }

    bool isBlocked => File.Exists(inTheWay);

    string inTheWay => Path.Combine(SavedGames.folderOf(scenario!.match), PathGameData.gameAutoSaveDirName + ".saving");

    /// <summary>Notes that the current state must be in a save now. Does nothing if it cannot be saved.</summary>
    void keep()
    {
        if (isCalm && !isBlocked && !isOver)
            keep(now);
    }

    /// <summary>Notes that this state must be in a save. It replaces the last one of the running war, which may be lost now.</summary>
    void keep(Place place)
    {
        if (kept is { } before)
            reached.Remove(before);
        reached.Add(place);
        kept = place;
    }

    /// <summary>If the war was left between two phases, the test does not know which state was saved. It must be the last known one or a
    /// later one.</summary>
    void findLeft()
    {
        if (isCalm || kept is not { } before)
            return;
        if (
            autosavesIn(folderOf(before)).Concat(rows()).Select(Place.of).FirstOrDefault(place => place?.isFrom(before) == true) is { } left
        )
            keep(left);
        else
            fault ??= $"{before} was left in a rush, and nothing of it remains";
    }

    string folderOf(Place place) =>
        rows().Where(row => Place.of(row)?.war == place.war).Select(Path.GetDirectoryName).FirstOrDefault() ?? play.saves;

    void save(string name)
    {
        openMenu("HUD_Save");
        hand.click(hand.find<TextField>());
        hand.type(name);
        hand.click(hand.button(L.str("Saves_Save")));
        hand.run(.3f);
        bool saves = hand.stage.screens.top is not GUIMessageBox box || answer(box);
        steps.Add($"save {name}: {saves}");
        if (saves)
        {
            string folder = PathGameData.pathToSaveDir(name, scenario!.match);
            forget(folder);
            keep(now);
            named[folder] = now;
        }
        closeMenu();
    }

    void forget(string folder)
    {
        if (named.Remove(folder, out var old) && !named.ContainsValue(old))
            reached.Remove(old);
    }

    /// <summary>Answers the message. True if it asked whether to leave without saving, because the disk has failed, and the player
    /// declined.</summary>
    bool staysAfter(GUIMessageBox box) => !answer(box) && box.message.StartsWith(L.str("Alert_ConfirmQuitGameWithoutSave_Msg"));

    bool answer(GUIMessageBox box)
    {
        bool isQuestion = hand.all<Button>(button => button.screen == box && button.text == L.str("OptionsMenu_Cancel")).Any();
        bool agrees = !isQuestion || chance.Next(3) > 0;
        steps.Add($"  {box.message.Split('\n')[0]} {agrees}");
        hand.tap(agrees ? Keys.Enter : Keys.Escape);
        hand.run(.3f);
        return agrees;
    }

    void openMenu(string page)
    {
        if (program.war != null)
            using (hand.stage.loop.hold())
                program.showInGameOptions();
        hand.run(.5f);
        hand.click(hand.button(L.str(page)));
        hand.run(.5f);
    }

    void closeMenu()
    {
        for (int page = 0; page < 3 && (program.war == null ? hand.all<ChoiceList<SavedGame>>().Any() : program.isMenuOpen); page++)
        {
            hand.tap(Keys.Escape);
            hand.run(.5f);
        }
    }

    SaveLoadListEntry row(string folder)
    {
        openMenu("MainMenu_Load");
        var list = hand.find<ChoiceList<SavedGame>>();
        var save = list.items.First(save => save.folder == folder);
        list.reveal(save);
        hand.run(.2f);
        return (SaveLoadListEntry)list.rowOf(save)!;
    }

    void delete(string folder)
    {
        steps.Add($"delete {Path.GetFileName(folder)}");
        var place = Place.of(folder)!.Value;
        var button = row(folder).children.Single(part => part.name == "delete");
        hand.click(button);
        hand.run(.3f);
        if (hand.stage.screens.top is GUIMessageBox box && answer(box) && !Directory.Exists(folder))
        {
            named.Remove(folder);
            reached.Remove(place);
        }
        closeMenu();
    }

    void load(string folder)
    {
        steps.Add($"load {Path.GetFileName(folder)}");
        if (program.war == null && Path.GetDirectoryName(folder) != play.saves)
            take(folder, () => program.launchSavedGame(folder).unawaited());
        else
        {
            var entry = row(folder);
            take(folder, () => hand.click(entry));
        }
    }

    void leave(bool closes)
    {
        steps.Add(closes ? "close the window" : "leave");
        keep();
        using (hand.stage.loop.hold())
            if (closes)
                program.mayClose();
            else
                program.backToMainMenu(withSave: true).unawaited();
        bool stays = false;
        hand.runUntil(
            () =>
            {
                if (hand.stage.screens.top is GUIMessageBox box && !program.isMenuOpen)
                    stays |= staysAfter(box);
                return stays || play.hasEnded || !closes && hand.stage.screens.top is MainMenu && !program.isLeaving;
            },
            what: "the war is left"
        );
        if (stays)
            settle();
        else if (closes)
            restart();
        else
            forgetWar();
    }

    void restart()
    {
        forgetWar();
        play.Dispose();
        start();
    }

    void forgetWar()
    {
        findLeft();
        (kept, isCalm) = (null, true);
    }

    /// <summary>Loads or begins a war and answers all questions on the way there, until it is on the map or the player has
    /// cancelled.</summary>
    /// <param name="folder">The save to load. Null when another war begins or continues.</param>
    void take(string? folder, Action asks)
    {
        var before = program.war;
        Place? chosen = folder == null ? null : Place.of(folder);
        string saves = folder == null ? play.saves : Path.GetDirectoryName(folder)!;
        if (before != null)
            keep();
        // Note the state in the first frame of the new war, because the war continues at once.
        Place? come = null;
        hand.afterFrame = () => come ??= program.war != null && program.war != before ? now : null;
        using (hand.stage.loop.hold())
            asks();
        bool stays = false;
        hand.runUntil(
            () =>
            {
                if (come != null)
                    return true;
                if (hand.stage.screens.top is KeepWarBox box)
                {
                    findLeft();
                    isCalm = true;
                    stays = !answer(box, saves);
                }
                else if (hand.stage.screens.top is GUIMessageBox message)
                    stays = staysAfter(message);
                return stays;
            },
            what: "another war"
        );
        hand.afterFrame = null;
        if (stays)
        {
            hand.run(.5f);
            closeMenu();
            if (before != null)
                settle();
            return;
        }
        forgetWar();
        var found = come!.Value;
        if (chosen != null && found != chosen)
            fault ??= $"{chosen} was chosen, and {found} has come";
        hand.runUntil(() =>
        {
            if (hand.stage.screens.top is GUIMessageBox message)
                answer(message);
            return program.war is { scene: not null };
        });
        // After an older save has been loaded, its state is also the newest autosave.
        if (reached.Contains(found) || chosen != null && !isBlocked)
            keep(found);
        settle();
    }

    /// <summary>Answers the question whether to keep a war that would be lost. False when the player cancels.</summary>
    bool answer(KeepWarBox box, string saves)
    {
        var atStake = autosavesIn(saves).Select(Place.of).First(place => place != null)!.Value;
        string title = hand.all<Label>(label => label.screen == box).First().text;
        int choice = chance.Next(4);
        steps.Add($"  {title}: {(choice == 0 ? "cancels" : choice == 1 ? "gives it up" : "keeps it")}");
        if (choice == 0)
            hand.tap(Keys.Escape);
        else if (choice == 1)
        {
            // If another war begins, it soon replaces all autosaves of this one.
            reached.RemoveWhere(place =>
                !named.ContainsValue(place) && (place == atStake || place.war == atStake.war && title == L.str("KeepWar_Title"))
            );
            hand.click(hand.button(L.str("KeepWar_Drop")));
        }
        else
            hand.click(hand.button(L.str("KeepWar_Keep")));
        return choice > 0;
    }

    public void Dispose()
    {
        play.Dispose();
        Rules.Clock.runAgain();
        Directory.Delete(data, recursive: true);
    }
}
