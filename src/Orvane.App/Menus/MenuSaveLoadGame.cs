namespace Orvane.App;

/// <summary>The saved games: to load one, or to save the running war under a name.</summary>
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

    // The match by e-mail that is being played, if any.
    EmailMatch? knownMatch;

    /// <param name="loadMode">False when the page is for saving.</param>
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

    /// <summary>Adds a second tab with the matches by e-mail beside the saves of this device.</summary>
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

    /// <summary>Opens the matches by e-mail for a player who has no other saves.</summary>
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

    /// <summary>Marks the tab if turns have arrived that the player has not seen yet.</summary>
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

    /// <summary>While a match by e-mail is being played, only its own saves are listed.</summary>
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

    // A text field would use Escape itself, but here the key leads out as everywhere else.
    bool leaves(KeyPress press)
    {
        if (press.key != Keys.Escape)
            return false;
        pages.escape();
        return true;
    }

    public override void show()
    {
        // Turns may have arrived since the main menu opened.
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

    /// <summary>Whether a save can be loaded depends on its scenario.</summary>
    void onScenariosChanged(StoreProduct product)
    {
        read().unawaited();
        if (emailMatches is { visible: true })
            emailMatches.look().unawaited();
    }

    async Task read()
    {
        gears.show();
        // Otherwise the rows would show what the autosaves were before.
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
            // Without its newest save, a match by e-mail could not continue.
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
        // No second load may begin while this one asks questions or reads files.
        list.enabled = false;
        try
        {
            await program.launchSavedGame(save.folder);
        }
        finally
        {
            list.enabled = true;
        }
        // The running war was saved before the question, so if the player stays in it, there is a new autosave.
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
        // This may have been the save that the menu offers to continue.
        pages.changed?.Invoke();
        await read();
    }

    /// <summary>Whether the running war still needs this save. When a war is left in the middle of a fight, it continues from its autosave,
    /// or from its last save with a name if no autosave could be written since.</summary>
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
        program.stage.keyboard.focusOn(inputField);
    }
}
