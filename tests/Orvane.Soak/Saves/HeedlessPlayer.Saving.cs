using Orvane.App;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

// How the player saves, loads, deletes and leaves wars, and which states must be in a save afterwards.
sealed partial class HeedlessPlayer
{
    /// <summary>If the war was left between two phases, finds out which state of it was saved. This must be the last state that the test
    /// knows, or a later one.</summary>
    void findLeft()
    {
        if (isCalm || here.kept is not { } before)
            return;
        var rows = here.rows();
        // Puts the save from which the menu continues first, and then the newest autosave. While the disk fails, that autosave may be from
        // before the player loaded an older save. After the program was killed, it may be complete although the settings do not name it
        // yet.
        var saves = rows.Where(row => row.Value?.isFrom(before) == true)
            .OrderBy(row =>
                (!isByEmail || hasTrouble) && Path.GetFileName(row.Key) == program.userProfile.lastSave ? -1
                : PathGameData.gameAutoSaves.ToList().IndexOf(Path.GetFileName(row.Key)) is >= 0 and var place ? place
                : 9
            )
            .ToList();
        // A match by e-mail continues from its newest save, even if the settings name another one. The player may have given a name to this
        // save. Turns that were sent or received contain only the beginning of a turn, so they count only if there is no other save.
        if (!hasTrouble && saves.Count > 0 && SavedGame.read(saves[0].Key)!.isByEmail && date(saves[0].Key) is var newest)
            saves.InsertRange(
                0,
                saves
                    .FindAll(row =>
                        !PathGameData.isAutosave(Path.GetFileName(row.Key)) && row.Value!.Value.phase != GamePhaseType.BeginTurn
                    )
                    .Where(row => date(row.Key) > newest)
                    .OrderByDescending(row => date(row.Key))
            );
        if (saves is [{ Key: var save, Value: { } left }, ..])
        {
            here.keep(left);
            // In two cases this state may be lost later. When a war is over, the next war may replace its autosaves without a question. And
            // if the player has left the war without saving it, only older autosaves of it may be found here.
            if (SavedGame.read(save)!.isOver || leavesUnsaved)
                here.giveUp(place => place == left);
        }
        else
            fault ??= $"{before} was left in a rush, and nothing of it remains.{Device.told(rows)}";

        static DateTime date(string save) => SavedGame.read(save)!.scenario.lastDatePlayed;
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
            isSaved &= isQuestion(box) & answer(box);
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
        runInMenu();
        hand.click(hand.button(L.str(page)));
        runInMenu();
    }

    // The war goes on behind the menu. If the next player's turn comes meanwhile, the screen for the change of seats covers the menu.
    void runInMenu()
    {
        hand.run(.5f);
        while (hand.stage.screens.top is GUISeatChange)
        {
            hand.tap(Keys.Enter);
            hand.run(.5f);
        }
    }

    void closeMenu()
    {
        for (int page = 0; page < 3 && (program.war == null ? hand.all<ChoiceList<SavedGame>>().Any() : program.isMenuOpen); page++)
        {
            runInMenu();
            hand.tap(Keys.Escape);
            runInMenu();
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

    /// <summary>Remembers the state of the war that is about to be left. Call the returned function when the war was left. It notes that
    /// this state must be in a save, unless the player has agreed to leave without saving.</summary>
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
        // A match continues from its newest turn, even if the player has played an older one again. It also continues from its latest save
        // if an older one was loaded since and no new one could be written.
        if (isByEmail && (hasTrouble || here.last is { } last && (hasLaterTurn(last) || latestOf(last.war)?.isFrom(last) == false)))
            here.last = null;
        isCalm = true;
    }

    bool hasLaterTurn(Place place) => here.rows().Values.Any(other => other?.war == place.war && other.Value.turn > place.turn);

    /// <summary>Returns the state in the latest save of a match by e-mail. Null for other wars.</summary>
    Place? latestOf(Guid war) =>
        here.rows()
            .Where(row => row.Value?.war == war && SavedGame.read(row.Key)!.isByEmail)
            .OrderByDescending(row => SavedGame.read(row.Key)!.scenario.lastDatePlayed)
            .ThenByDescending(row => Path.GetFileName(row.Key) == PathGameData.gameAutoSaveDirName)
            .FirstOrDefault()
            .Value;

    /// <summary>Loads or begins a war and answers all questions on the way there, until it is on the map or the player has
    /// cancelled.</summary>
    /// <param name="folder">The save to load. Null when another war begins or continues.</param>
    /// <param name="chosen">The state that must appear. Null when that is not known.</param>
    /// <param name="saves">The folder with the autosaves that the next war replaces. Null for the folder of the save to load, or that of the
    /// local wars.</param>
    void take(string? folder, Action asks, Place? chosen = null, string? saves = null)
    {
        var before = program.war;
        saves ??= folder == null ? play.saves : Path.GetDirectoryName(folder)!;
        var left = prepareToLeave();
        isBetweenWars = true;
        toKeep = null;
        // Notes the state in the first frame of the new war, because the war continues at once.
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
        if (toKeep is { } kept)
            here.name(kept.folder, kept.place);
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

    // The save in which the player has just kept a war before another one replaces it, and the state in that save. Null if he has given the
    // war up.
    (string folder, Place place)? toKeep;

    /// <summary>Answers the question whether to keep a war that would be lost. False when the player cancels.</summary>
    /// <param name="chosen">The save that is to be loaded, if any. Its name is sometimes typed for the war that is kept.</param>
    bool answer(KeepWarBox box, string saves, string? chosen)
    {
        string toContinue = PathGameData.pathToSaveDir(program.userProfile.lastSave, program.userProfile.lastMatch);
        string newest = autosavesIn(saves).OrderByDescending(save => save == toContinue).First(save => Place.of(save) != null);
        var atStake = Place.of(newest)!.Value;
        string title = hand.all<Label>(label => label.screen == box).First().text;
        int choice = chance.Next(5);
        steps.Add($"  {title} {(choice == 0 ? "cancel" : choice == 1 ? "give it up" : "keep it")}");
        if (choice == 0)
            hand.tap(Keys.Escape);
        else if (choice == 1)
        {
            // If another war begins, it soon replaces all autosaves of this one.
            here.giveUp(place => place == atStake || place.war == atStake.war && title == L.str("KeepWar_Title"));
            toKeep = null;
            hand.click(hand.button(L.str("KeepWar_Drop")));
        }
        else
        {
            var field = hand.find<TextField>();
            if (choice == 2 && chosen != null)
                field.text = Path.GetFileName(chosen);
            var match = SavedGame.read(newest)!.scenario.match;
            toKeep = (PathGameData.pathToSaveDir(SavedGames.nameBesideTurns(SavedGames.nameOf(field.text), match), match), atStake);
            hand.click(hand.button(L.str("KeepWar_Keep")));
        }
        return choice > 0;
    }

    static IEnumerable<string> autosavesIn(string folder) =>
        PathGameData.gameAutoSaves.Select(name => Path.Combine(folder, name)).Where(Directory.Exists);
}
