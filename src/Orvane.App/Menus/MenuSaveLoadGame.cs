namespace Orvane.App;

/// <summary>The page with the saved games. The player loads one of them, or saves the running war under a name.</summary>
sealed class MenuSaveLoadGame : ZUNMenu
{
    readonly bool loadMode;
    readonly ChoiceList<SavedGame> list;
    readonly Dictionary<string, (QV_ScenarioModel? scenario, NationSideController sides)> installed = [];
    readonly WaitingGears gears = new() { patience = .3f };
    readonly Label nothing = new() { color = Palette.secondary, anchor = Anchor.center };
    readonly TextField inputField;
    readonly Button saveButton;
    EmailMatchList? emailMatches;
    Tabs? tabs;
    Func<Task>? openMatches;
    SavedGame? newest;
    readonly OneAtATime saving = new();

    // The match by e-mail to which the running war belongs. Null for all other wars.
    EmailMatch? knownMatch;

    /// <param name="loadMode">True if the player wants to load a game, false if the player wants to save the running war.</param>
    public MenuSaveLoadGame(GlobalManager program, bool loadMode)
        : base(
            program,
            L.str(loadMode ? "MainMenu_Load" : "HUD_Save"),
            program.playingScenario ? 920 : 1028,
            program.playingScenario ? 772 : 814
        )
    {
        this.loadMode = loadMode;
        inputField = new("", onInputFieldChanged)
        {
            allows = letter => SystemUtil.validateCharForFilesystem(letter) != 0,
            longest = SavedGames.longestName,
            confirmed = _ => saveButton!.click(),
            keyPressed = leaves,
        };
        saveButton = new Button(Icons.path("save"), L.str("Saves_Save"), () => saving.run(save).unawaited())
        {
            isMain = true,
            enabled = false,
            width = 186,
            look = GameTheme.mainButton with { height = 56, font = Cuts.heading },
        };
        list = new(row, save => save.folder) { gap = 9, marksChoice = false };
        if (!loadMode)
            children.Add(nameToSave());
        var saves = new Node { stretch = Stretch.Both, children = { list, nothing, gears } };
        children.Add([
            loadMode && SharedData.pbemMode && !program.playingScenario ? withEmail(saves) : saves,
            footer(backButton(), asPhaseBegan()),
        ]);
    }

    /// <summary>Returns a page with two tabs: the given list of saves, and the matches by e-mail.</summary>
    Node withEmail(Node saves)
    {
        var matches = emailMatches = new(program);
        var emailRefreshMatches = new Button(Icons.path("refresh"), L.str("Email_Look"), () => matches.look().unawaited())
        {
            anchor = Anchor.topRight,
            look = GameTheme.button with { height = 38 },
            visible = false,
        };
        tabs = new Tabs { gap = 16 }
            .with(L.str("Email_Here"), saves, Icons.path("computer"))
            .with(L.str("Email_ByEmail"), matches, Icons.path("mail"));
        tabs.changed = index => open(index).unawaited();
        openMatches = () => open(1);
        return new Node { stretch = Stretch.Both, children = { tabs, emailRefreshMatches } };

        async Task open(int index)
        {
            bool isEmail = index == 1 && await mayShowMatches();
            tabs.index = isEmail ? 1 : 0;
            emailRefreshMatches.visible = isEmail;
            if (isEmail)
                await matches.look();
        }
    }

    /// <summary>Opens the tab with the matches by e-mail if the player has matches but no other saved games.</summary>
    async Task showMatchesFirst()
    {
        if (openMatches is not { } open)
            return;
        openMatches = null;
        await program.emailMatches.looking;
        bool hasNotMoved = tabs is { index: 0, stage: not null };
        if (hasNotMoved && program.emailMatches.all.Count > 0 && program.userProfile.userEmail != "")
            await open();
    }

    /// <summary>Shows a mark on the tab of the matches by e-mail if turns have arrived that the player has not seen yet.</summary>
    void markNewTurns() =>
        tabs?.mark(1, program.emailMatches.hasNewPBEMSaves ? MainMenuButton.mark(L.str("Email_New"), isStrong: true) : null);

    async Task<bool> mayShowMatches()
    {
        if (program.userProfile.userEmail == "")
            await program.alerts.alertCannotLoadPBEMUserDetails();
        else if (string.IsNullOrEmpty(program.userProfile.pathToPBEMSavesDir))
            await program.alerts.alertCannotLoadPBEMMissingPath();
        else
            return true;
        return false;
    }

    /// <summary>The match to which the running war belongs. If it is a match by e-mail, only its own saves are listed. Null in the main
    /// menu.</summary>
    QV_Match? match => program.playingScenario ? program.scenarioCtrl.current?.match : null;

    Label asPhaseBegan() =>
        new(L.str("Saves_AsPhaseBegan"))
        {
            font = Cuts.note,
            color = Palette.secondary,
            anchor = Anchor.left,
            visible = !loadMode && program.war is { isWhole: false },
        };

    Node nameToSave() =>
        new Column
        {
            stretch = Stretch.Width,
            gap = 6,
            children =
            {
                new Label(L.str("Saves_Name")) { font = Cuts.caption },
                new Row
                {
                    stretch = Stretch.Width,
                    gap = 16,
                    children = { inputField, saveButton },
                },
                new Space(6),
                new Row
                {
                    gap = 14,
                    children =
                    {
                        new Label(L.str("Saves_Replace")) { font = Cuts.heading },
                        new Label(L.str("Saves_ReplaceHow")) { font = Cuts.note, color = Palette.secondary },
                    },
                },
            },
        };

    // Escape leaves the page, as everywhere in the menu. Without this, the text field would use the key for itself.
    bool leaves(KeyPress press)
    {
        if (press.key != Keys.Escape)
            return false;
        pages.escape();
        return true;
    }

    public override void show()
    {
        // Looks for new turns of matches by e-mail, because some may have arrived since the main menu was opened.
        if (tabs != null)
            program.emailMatches.look().unawaited();
        read().unawaited();
        if (!loadMode)
            program.stage.keyboard.focusOn(inputField);
    }

    protected override void appeared()
    {
        base.appeared();
        program.store.onScenariosChangedEvent += onScenariosChanged;
        program.emailMatches.changed += markNewTurns;
        markNewTurns();
    }

    protected override void vanished(StageRoot stage)
    {
        base.vanished(stage);
        program.store.onScenariosChangedEvent -= onScenariosChanged;
        program.emailMatches.changed -= markNewTurns;
    }

    /// <summary>Updates the list when a scenario was installed, updated or deleted, because a save can be loaded only if its scenario is
    /// installed.</summary>
    void onScenariosChanged(StoreProduct product)
    {
        read().unawaited();
        if (emailMatches is { visible: true })
            emailMatches.look().unawaited();
    }

    async Task read()
    {
        gears.show();
        // Waits until the autosave has been written. Otherwise the list would still show the previous one.
        if (program.war is { } war)
            await war.autosaves.writing;
        List<SavedGame> found = [];
        await program.worker(() =>
        {
            found = SavedGames.all(match);
            knownMatch = match is { type: Rules.MatchType.Email } && found.Count > 0 ? new(match, found, isNew: false) : null;
            if (knownMatch != null)
                found = [.. knownMatch.saves];
            foreach (var save in found.DistinctBy(save => save.scenario.name))
                installed[save.scenario.name] = SavedGames.scenarioOf(save);
        });
        gears.hide();
        newest = found.FirstOrDefault();
        list.show(found);
        nothing.text = found.Count == 0 ? L.str("Saves_None") : "";
        if (found.Count == 0)
            await showMatchesFirst();
    }

    Choice row(SavedGame save)
    {
        var (original, sides) = installed[save.scenario.name];
        return new SaveLoadListEntry(save, original, program.store, sides[save.side], loadMode)
        {
            clicked = () =>
            {
                if (loadMode)
                    load(save, original).unawaited();
                else
                    take(save);
            },
            deleted = () => delete(save).unawaited(),
            isTheGames = !loadMode && PathGameData.isAutosave(save.name),
            // The newest save of a match by e-mail cannot be deleted, because the match could not continue without it.
            mayDelete = save.scenario.match.type == Rules.MatchType.Local || save != newest,
        };
    }

    void take(SavedGame save)
    {
        if (PathGameData.isAutosave(save.name))
            return;
        inputField.text = save.name;
        onInputFieldChanged(save.name);
        program.stage.keyboard.focusOn(inputField);
    }

    async Task load(SavedGame save, QV_ScenarioModel? original)
    {
        if (original == null)
        {
            await program.alerts.alertCannotLoadSave(program.store.aboutMissing(save.scenario.name));
            return;
        }
        if (!program.emailMatches.mayPlay(save))
        {
            await program.emailMatches.tellWhoseTurn(save);
            return;
        }
        if (knownMatch?.wasSent(save) == true && !await program.alerts.alertTurnSentAlready())
            return;
        // Disables the list while the save is being loaded, so that the player cannot load another one at the same time.
        list.enabled = false;
        try
        {
            await program.launchSavedGame(save.folder);
        }
        finally
        {
            list.enabled = true;
        }
        // Loading another war saves the running one first. If the player has then decided to stay in the running war, the list must show
        // this new autosave.
        if (stage != null && program.playingScenario)
            await read();
    }

    async Task delete(SavedGame save)
    {
        if (isInUse(save))
        {
            await program.alerts.showAlert("", L.str("Saves_InUse"), MsBoxType.INFO).answer;
            return;
        }
        if (!await program.alerts.alertDeleteSavedGame(save.title))
            return;
        if (!(save.isByEmail ? TurnInbox.delete(save.folder) : SavedGames.delete(save.folder, SavedGames.folderOf(match))))
            await program.alerts.showAlert("", L.str("Saves_NotDeleted"), MsBoxType.ERROR).answer;
        // Updates the menu, because its entry "Continue" may have led to the save that has just been deleted.
        pages.changed?.Invoke();
        await read();
    }

    /// <summary>Whether the running war still needs this save, so that it must not be deleted. If the war is left in the middle of a fight,
    /// it can be continued only from its last save.</summary>
    bool isInUse(SavedGame save) =>
        program.war?.sc.current?.match.id == save.scenario.match.id
        && (
            save.name == PathGameData.gameAutoSaveDirName
            || ContinueButton.savesToContinue(program.userProfile) is { Count: > 0 } saves
                && (saves.Count == 1 || !program.war.autosaves.last.isWritten)
                && SystemUtil.isSameOrInside(save.folder, saves[0])
        );

    void onInputFieldChanged(string name) => saveButton.enabled = SavedGames.nameOf(name) != "";

    async Task save()
    {
        string name = SavedGames.nameOf(inputField.text);
        if (name == "")
        {
            await program.alerts.alertSaveNameNeeded();
            return;
        }
        name = SavedGames.nameBesideTurns(name, program.scenarioCtrl.current!.match);
        string folder = PathGameData.pathToSaveDir(name, program.scenarioCtrl.current?.match);
        if (Directory.Exists(folder) && !await program.alerts.alertOverwriteSavedGame())
            return;
        if (await program.saveAs(name) is { } problem)
        {
            await program.alerts.showAlert(L.str("Alert_AutosaveFailed_Title"), problem, MsBoxType.ERROR).answer;
            return;
        }
        await read();
        if (list.items.FirstOrDefault(save => save.name == name) is { } saved)
            list.reveal(saved);
        // The player may have left the page while the save was being written.
        inputField.stage?.keyboard.focusOn(inputField);
    }
}
