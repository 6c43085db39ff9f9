using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>A random test player that begins, saves, loads, deletes and leaves wars in any order, even in the middle of a battle. The program
/// may be killed between any two changes to its files, and the disk fails or is full at times. Some matches by e-mail are played between
/// two devices. After each step every state that the player has reached must still be in some save, unless the player has given it up in
/// answer to a question. And each save must load the state that it contains.</summary>
sealed class HeedlessPlayer : IDisposable
{
    readonly string data;
    readonly SmallDisk? disk;
    readonly Random chance;
    readonly bool isByEmail;
    readonly SuddenEnd end = new();
    readonly Device[] devices;
    Device here;
    PlayedProgram play = null!;
    string? fault;
    int orders;

    // The number of the last order in the running war.
    int lastOrder;

    string inTheWay = "";

    // Whether the war waits for an order. False while it is somewhere between two phases.
    bool isCalm = true;

    // Whether another war is being opened, so that either may be the one to continue if the program is killed.
    bool isBetweenWars;

    // Whether the player has agreed to leave the war without saving it.
    bool leavesUnsaved;

    /// <param name="disk">The folder of a disk that may be filled. Null when there is none.</param>
    public HeedlessPlayer(int seed, string? disk)
    {
        chance = new(seed);
        isByEmail = seed % 3 == 0;
        data = disk == null ? Directory.CreateTempSubdirectory("orvane").FullName : Path.Combine(disk, "data");
        this.disk = disk == null ? null : new(disk);
        devices = [.. new[] { "ann@velm.post", "ben@lind.post" }.Select(address => new Device(Path.Combine(data, address[..3]), address))];
        foreach (var device in devices)
            Directory.CreateDirectory(device.mail);
        here = devices[0];
        start();
    }

    /// <summary>Everything that the player has done, in words.</summary>
    public List<string> steps { get; } = [];

    StageHand hand => play.hand;
    GlobalManager program => play.program;
    QV_ScenarioModel? scenario => program.war?.sc.current;
    Place now => Place.of(program.war!.sc);
    bool isOver => scenario is { outcomeType: not GameOutcomeType.None };

    void start()
    {
        play = new(new(new(new NoPictures(), GameTheme.theme)) { frame = .1f, afterFrame = end.look }, prepare, folder: here.folder);
        using (hand.stage.loop.hold())
            program.start(["menu"]);
        hand.run(.5f);
    }

    void prepare(GlobalManager program)
    {
        var profile = program.userProfile;
        profile.enableAnimations = profile.enableAIAnimations = profile.showTutorialCards = false;
        (profile.userEmail, profile.pathToPBEMSavesDir) = (here.address, here.mail);
        profile.pbemMode = SharedData.pbemMode = isByEmail;
    }

    /// <summary>Plays this many steps. Returns the first fault, for example a lost state. Null when there is none.</summary>
    public string? run(int count)
    {
        for (int step = 0; step < count && fault == null && !isOver; step++)
        {
            if (chance.Next(8) == 0)
                end.plan(chance.Next(1, 80), () => here);
            try
            {
                if (program.war == null)
                    stepInMenu();
                else
                    stepInWar();
                end.look();
            }
            catch (ProgramKilled)
            {
                revive();
            }
            look();
            steps[^1] += program.war == null ? "" : $" ({now})";
        }
        return fault;
    }

    /// <summary>Starts the program again after it was killed between two changes to its files.</summary>
    void revive()
    {
        steps.Add("the program is killed while it writes");
        // Then the menu may lead to either war, or to the save before.
        bool isUnsure = isBetweenWars || hasTrouble;
        isBetweenWars = false;
        program.war?.abandon();
        play.Dispose();
        disk?.empty();
        here = devices[Array.FindIndex(devices, device => device.folder == here.folder)] = end.restore();
        start();
        isCalm = false;
        forgetWar();
        if (isUnsure)
            here.last = null;
    }

    void look()
    {
        findLeft();
        fault ??= here.loss();
    }

    static IEnumerable<string> autosavesIn(string folder) =>
        PathGameData.gameAutoSaves.Select(name => Path.Combine(folder, name)).Where(Directory.Exists);

    void stepInMenu()
    {
        var rows = playable();
        var turns = turnsToSend();
        if (here.last is { } last && !program.canContinue && turns.Count == 0)
            fault ??= $"The menu does not offer to continue {last}.{Device.told(here.rows())}";
        switch (chance.Next(10))
        {
            case < 8 when turns.Count > 0:
                visitFriend(turns);
                break;
            case < 3 when program.canContinue:
                steps.Add("continue");
                take(null, () => program.continueWar().unawaited(), here.last);
                break;
            case < 7 when rows.Count > 0:
                load(any(rows));
                break;
            case 7 when !isByEmail && rows.Count > 0:
                delete(any(rows));
                break;
            default:
                begin(chance.Next(isByEmail ? 5 : 2));
                break;
        }
    }

    /// <summary>The saves that this player may load without a warning. In a match by e-mail these are the turns of his own that he has not sent
    /// yet.</summary>
    List<string> playable() =>
        [.. here.rows().Where(row => row.Value != null && (!isByEmail || mayPlay(SavedGame.read(row.Key)!))).Select(row => row.Key)];

    bool mayPlay(SavedGame save) =>
        program.emailMatches.mayPlay(save) && (!save.isByEmail || EmailMatch.read(save.scenario.match)?.wasSent(save) != true);

    /// <summary>The archives of all turns that wait for the other player.</summary>
    List<string> turnsToSend() =>
        isByEmail
            ? [.. program.emailMatches.all.Select(program.emailMatches.toSend).OfType<TurnToSend>().Select(turn => turn.archive)]
            : [];

    /// <summary>Sends these turns to the other player, and continues at his device.</summary>
    void visitFriend(List<string> turns)
    {
        var friend = devices.First(device => device.address != here.address);
        repairDisk();
        foreach (string turn in turns)
            File.Copy(turn, Path.Combine(friend.mail, Path.GetFileName(turn)), overwrite: true);
        steps.Add($"send {string.Join(", ", turns.Select(Path.GetFileName))} and go to {friend.address}");
        var sent = turns.ConvertAll(turn => Place.of(Path.ChangeExtension(turn, null)));
        play.Dispose();
        // Each of them has turns now that are newer than the last war here.
        here.last = friend.last = null;
        here = friend;
        start();
        hand.play(program.emailMatches.look);
        var rows = here.rows();
        foreach (var place in sent)
            if (rows.FirstOrDefault(row => row.Value == place).Key is { } folder)
                here.name(folder, place!.Value);
            else
                fault ??= $"{place} was sent and has not arrived.{Device.told(rows)}";
    }

    void stepInWar()
    {
        if (chance.Next(8) == 0)
            changeDisk();
        if (chance.Next(10) == 0)
            Rules.Clock.now = DateTime.UnixEpoch.AddDays(20000 + chance.Next(60));
        if (isCalm && chance.Next(5) == 0)
            if (chance.Next(2) == 0)
                rush();
            else
                fight();
        if (program.war == null)
            return;
        string saves = SavedGames.folderOf(scenario!.match);
        var rows = playable().FindAll(row => Path.GetDirectoryName(row) == saves);
        switch (chance.Next(isCalm ? 0 : 6, 12))
        {
            case < 3:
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

    /// <param name="people">Who plays: 0 for this player against the computer, 1 for friends at this device, more for a friend at
    /// another device.</param>
    void begin(int people)
    {
        SharedData.debugRandomSeedString = $"{chance.Next()}";
        steps.Add(
            people == 0 ? "begin"
            : people == 1 ? "begin with a friend"
            : "begin with a friend far away"
        );
        NewWar chosen = new("Tutorial") { players = people == 0 ? [] : friends(areApart: people > 1) };
        if (isByEmail && people > 0)
            chosen = chosen with
            {
                match = new(Guid.NewGuid(), Guid.Empty) { type = Rules.MatchType.Email, name = $"Match {steps.Count}" },
            };
        take(null, () => program.launchNewGame(chosen).unawaited());
    }

    /// <summary>People who play all sides. This player begins.</summary>
    IReadOnlyList<QV_Player> friends(bool areApart)
    {
        ScenarioController seats = new();
        new NewWar("Tutorial").prepare(seats);
        foreach (var player in seats.players)
            (player.playerType, player.matchIdentifier) = (PlayerType.Human, here.address);
        if (areApart)
            seats.playersInOrder.Last().matchIdentifier = devices.First(device => device.address != here.address).address;
        return seats.players.players;
    }

    void order() => order(() => { });

    /// <summary>Gives an order that also leaves its number in the war.</summary>
    void order(Action act)
    {
        var side = play.sc.players.current!.nationSide!;
        int treasury = Place.ofOneOrder * (lastOrder = ++orders);
        steps.Add($"order {orders}");
        play.scene.map.takeOrder!(() =>
        {
            side.treasury = treasury;
            act();
            return Task.CompletedTask;
        });
        hand.runUntil(() => side.treasury == treasury);
    }

    /// <summary>Whether the player has sent the turn to another device. The program then returns to the menu.</summary>
    bool isSent => program.war == null && !program.isLeaving;

    void pass()
    {
        var (phase, turn) = (play.sc.phases.current, play.sc.currentTurn);
        hand.runUntil(
            () =>
            {
                if (program.war?.scene == null || play.sc.phases.current != phase || play.sc.currentTurn != turn || isOver)
                    return true;
                passScreens();
                if (program.war?.scene is { hud.isAwaitingPlayer: true } scene)
                    hand.click(scene.hud.nextPhaseButton);
                return false;
            },
            what: "the next phase"
        );
    }

    void passScreens()
    {
        if (hand.all<Button>(button => button.isEnabled && button.text == L.str("EndTurnPanel_SendAgain")).FirstOrDefault() is { } again)
        {
            steps.Add("the disk works, and the turn is sent again");
            repairDisk();
            hand.click(again);
        }
        else
            play.passScreens();
    }

    /// <summary>Plays on until a movement phase waits for orders. The war has then been saved in this state. Or until the turn is
    /// sent.</summary>
    void settle()
    {
        hand.runUntil(
            () =>
            {
                if (isSent || isOver)
                    return true;
                if (program.war?.scene == null)
                    return false;
                passScreens();
                if (program.war?.scene is not { hud.isAwaitingPlayer: true } || !program.war.mayBeSaved)
                    return false;
                if (play.sc.phases.current is ZUN_MovementPhase)
                    return true;
                pass();
                return false;
            },
            3000,
            "a phase of movement"
        );
        if (isSent)
        {
            noteSentTurn();
            return;
        }
        isCalm = true;
        if (!hasTrouble && !isOver || program.war!.autosaves.last.isWritten)
            here.keep(now);
    }

    /// <summary>Notes that the turn which was sent must stay here, too. It contains everything that the player did.</summary>
    void noteSentTurn()
    {
        string turn = Path.ChangeExtension(program.pathToPBEMZipToSend, null);
        steps.Add($"the turn is sent: {Path.GetFileName(turn)}");
        if (Place.of(turn) is { } sent && sent.order == lastOrder)
        {
            here.keep(sent);
            here.name(turn, sent);
        }
        else
            fault ??= $"The turn that was sent is {Place.of(turn)}, and the last order was {lastOrder}.";
        here.leave();
        (here.last, isCalm) = (null, true);
        hand.run(.5f);
        while (hand.stage.screens.top is GUIMessageBox)
            hand.tap(Keys.Escape);
    }

    /// <summary>Ends the phase and stops a few frames later, often before the next orders can be given.</summary>
    void rush()
    {
        hand.click(play.scene.hud.nextPhaseButton);
        runOn(chance.Next(40));
        tellOfRush();
    }

    void runOn(int frames)
    {
        for (; frames > 0 && program.war?.scene != null; frames--)
        {
            hand.run();
            if (program.war?.scene != null && chance.Next(4) == 0)
                passScreens();
        }
        hand.runUntil(() => !program.isLeaving, what: "the turn is sent");
    }

    void tellOfRush()
    {
        if (isSent)
        {
            noteSentTurn();
            return;
        }
        isCalm = false;
        steps.Add($"rush into {play.sc.players.current!.name}'s {play.sc.phases.currentPhaseType}");
    }

    /// <summary>Attacks an enemy, and stops somewhere in the battle.</summary>
    void fight()
    {
        if (play.sc.phases.current is not ZUN_PhaseLandMovement)
            return;
        order(attack);
        var before = now;
        pass();
        hand.runUntil(
            () =>
            {
                if (isSent || isOver || play.sc.phases.current is ZUN_PhaseBattle || play.sc.phases.current is ZUN_MovementPhase)
                    return true;
                if (program.war?.scene != null)
                    passScreens();
                return false;
            },
            what: "the battle"
        );
        // The list of battles has been saved with the last order.
        if (!hasTrouble && !isSent && !isOver)
            here.keepFrom(before);
        runOn(chance.Next(60));
        tellOfRush();
    }

    /// <summary>Moves a unit of the current player into a region with enemies, from anywhere.</summary>
    void attack()
    {
        var (sc, side) = (play.sc, play.sc.players.current!.nationSide!);
        var lands = sc.regions.Where(region => region.domain == DomainType.Land).ToList();
        var goals = lands.FindAll(region => region.unitsEnemy(side, false).countFor(UnitCategoryType.Combat) > 0);
        var troops = lands.SelectMany(region => region.unitsAllied(side, false).toUnit()).Where(unit => unit.isCombat).ToList();
        if (goals.Count > 0 && troops.Count > 0)
            new MovementManager(sc) { forceMove = true }.move(new QV_UnitStack(any(troops)), new QV_RegionList([any(goals)]));
    }

    /// <summary>Makes the automatic saves fail, fills the disk, or lets it work again.</summary>
    void changeDisk()
    {
        if (hasTrouble)
        {
            steps.Add("the disk works");
            repairDisk();
        }
        else if (disk != null && chance.Next(2) == 0)
        {
            int free = chance.Next(300) << 10;
            steps.Add($"the disk has {free >> 10} KB left");
            disk.fill(free);
        }
        else
        {
            steps.Add("the disk fails");
            // A file gets the name of the folder into which the game writes the next automatic save.
            inTheWay = Path.Combine(SavedGames.folderOf(scenario!.match), PathGameData.gameAutoSaveDirName + ".saving");
            File.WriteAllText(inTheWay, "");
        }
    }

    void repairDisk()
    {
        disk?.empty();
        if (hasTrouble)
            File.Delete(inTheWay);
    }

    bool hasTrouble => disk is { isFull: true } || File.Exists(inTheWay);

    /// <summary>If the war was left between two phases, the test does not know which state was saved. It must be the last known one or a
    /// later one.</summary>
    void findLeft()
    {
        if (isCalm || here.kept is not { } before)
            return;
        var rows = here.rows();
        // The newest autosave comes first.
        var saves = rows.OrderBy(row =>
            PathGameData.gameAutoSaves.ToList().IndexOf(Path.GetFileName(row.Key)) is >= 0 and var place ? place : 9
        );
        if (saves.Select(row => row.Value).FirstOrDefault(place => place?.isFrom(before) == true) is { } left)
            here.keep(left);
        else
            fault ??= $"{before} was left in a rush, and nothing of it remains.{Device.told(rows)}";
    }

    void save(string name)
    {
        openMenu("HUD_Save");
        hand.click(hand.find<TextField>());
        hand.type(name);
        string folder = PathGameData.pathToSaveDir(name, scenario!.match);
        steps.Add($"save {name}");
        here.writing = (folder, now);
        hand.click(hand.button(L.str("Saves_Save")));
        hand.run(.3f);
        bool isSaved = true;
        while (hand.stage.screens.top is GUIMessageBox box)
            // The only question is whether to replace a save. Anything else says that saving has failed.
            isSaved &= isQuestion(box) && answer(box);
        if (isSaved)
        {
            here.writing = null;
            here.name(folder, now);
            here.keep(now);
        }
        closeMenu();
    }

    /// <summary>Answers the message. True if the player stays in his war, because it could not be saved.</summary>
    bool staysAfter(GUIMessageBox box)
    {
        bool agrees = answer(box),
            isWarning = box.message.StartsWith(L.str("Alert_ConfirmQuitGameWithoutSave_Msg"));
        leavesUnsaved |= isWarning;
        return isWarning && !agrees;
    }

    bool isQuestion(GUIMessageBox box) =>
        hand.all<Button>(button => button.screen == box && button.text == L.str("OptionsMenu_Cancel")).Any();

    bool answer(GUIMessageBox box)
    {
        bool agrees = !isQuestion(box) || chance.Next(3) > 0;
        steps.Add($"  {box.message.Split('\n')[0]} {(agrees ? "yes" : "no")}");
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
        var place = Place.of(folder);
        var button = row(folder).children.Single(part => part.name == "delete");
        hand.click(button);
        hand.run(.3f);
        if (hand.stage.screens.top is GUIMessageBox box && answer(box) && !Directory.Exists(folder))
        {
            here.named.Remove(folder);
            here.giveUp(one => one == place);
            here.last = null;
        }
        closeMenu();
    }

    void load(string folder)
    {
        steps.Add($"load {Path.GetFileName(folder)}");
        if (program.war == null && Path.GetDirectoryName(folder) != play.saves)
            take(folder, () => program.launchSavedGame(folder).unawaited(), Place.of(folder));
        else
        {
            var entry = row(folder);
            take(folder, () => hand.click(entry), Place.of(folder));
        }
    }

    void leave(bool closes)
    {
        steps.Add(closes ? "close the window" : "leave");
        var left = prepareToLeave();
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
        left();
        if (stays)
            settle();
        else if (closes)
            restart();
        else
            forgetWar();
    }

    /// <summary>Notes the state of the war that is about to be left. Call the result when that is done: the state must then be saved, unless
    /// the player was asked.</summary>
    Action prepareToLeave()
    {
        Place? left = program.war != null && isCalm && !isOver ? now : null;
        leavesUnsaved = false;
        return () =>
        {
            if (left is { } place && !leavesUnsaved)
                here.keep(place);
            left = null;
        };
    }

    void restart()
    {
        play.Dispose();
        start();
        forgetWar();
    }

    void forgetWar()
    {
        findLeft();
        here.leave();
        // A match continues from its latest save, even if an older one was loaded since and no new one could be written.
        if (isByEmail && hasTrouble)
            here.last = null;
        isCalm = true;
    }

    /// <summary>Loads or begins a war and answers all questions on the way there, until it is on the map or the player has
    /// cancelled.</summary>
    /// <param name="folder">The save to load. Null when another war begins or continues.</param>
    /// <param name="chosen">The state that must appear. Null when that is not known.</param>
    void take(string? folder, Action asks, Place? chosen = null)
    {
        var before = program.war;
        string saves = folder == null ? play.saves : Path.GetDirectoryName(folder)!;
        var left = prepareToLeave();
        isBetweenWars = true;
        // Note the state in the first frame of the new war, because the war continues at once.
        Place? come = null;
        hand.afterFrame = () =>
        {
            end.look();
            come ??= program.war != null && program.war != before ? now : null;
        };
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
                    left();
                    findLeft();
                    isCalm = true;
                    stays = !answer(box, saves, folder);
                }
                else if (hand.stage.screens.top is GUIMessageBox message)
                    stays = staysAfter(message);
                return stays;
            },
            what: "another war"
        );
        hand.afterFrame = end.look;
        left();
        if (stays)
        {
            hand.run(.5f);
            closeMenu();
            isBetweenWars = false;
            if (before != null)
                settle();
            return;
        }
        forgetWar();
        var found = come!.Value;
        if (chosen != null && found != chosen)
            fault ??= $"{chosen} was chosen, and {found} has come.{Device.told(here.rows())}";
        lastOrder = found.order;
        hand.runUntil(() =>
        {
            if (hand.stage.screens.top is GUIMessageBox message)
                answer(message);
            return program.war is { scene: not null };
        });
        // After an older save has been loaded, its state is also the newest autosave.
        if (here.reached.Contains(found) || folder != null && !hasTrouble)
            here.keep(found);
        isBetweenWars = false;
        settle();
    }

    /// <summary>Answers the question whether to keep a war that would be lost. False when the player cancels.</summary>
    /// <param name="chosen">The save that is to be loaded, if any. Its name is sometimes typed for the war that is kept.</param>
    bool answer(KeepWarBox box, string saves, string? chosen)
    {
        var atStake = autosavesIn(saves).Select(Place.of).First(place => place != null)!.Value;
        string title = hand.all<Label>(label => label.screen == box).First().text;
        int choice = chance.Next(5);
        steps.Add($"  {title} {(choice == 0 ? "cancel" : choice == 1 ? "give it up" : "keep it")}");
        if (choice == 0)
            hand.tap(Keys.Escape);
        else if (choice == 1)
        {
            // If another war begins, it soon replaces all autosaves of this one.
            here.giveUp(place => place == atStake || place.war == atStake.war && title == L.str("KeepWar_Title"));
            hand.click(hand.button(L.str("KeepWar_Drop")));
        }
        else
            hand.click(hand.button(L.str("KeepWar_Keep")));
        return choice > 0;
    }

    public void Dispose()
    {
        end.Dispose();
        play.Dispose();
        Rules.Clock.runAgain();
        disk?.empty();
        Directory.Delete(data, recursive: true);
    }
}
