namespace Orvane.App;

/// The saved games: to go on with one, or to save the running war under a name.
sealed class MenuSaveLoadGame : ZUNMenu
{
    readonly bool loadMode;
    readonly ChoiceList<SavedGame> list;
    readonly Dictionary<string, (QV_ScenarioModel? scenario, NationSideController sides)> installed = [];
    readonly WaitingGears gears = new() { patience = .3f };
    readonly Label nothing = new() { color = Palette.secondary, anchor = Anchor.center };
    readonly TextField inputField;
    readonly Button saveButton;

    /// <param name="loadMode">False: for saving.</param>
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
        saveButton = new Button(Icons.path("save"), L.str("Saves_Save"), () => _ = onSave())
        {
            isMain = true,
            enabled = false,
            width = 186,
            look = GameTheme.mainButton with { height = 56, font = Cuts.heading },
        };
        list = new(row, save => save.folder) { gap = 9, marksChoice = false };
        if (!loadMode)
            children.Add(nameToSave());
        children.Add([new Node { stretch = Stretch.Both, children = { list, nothing, gears } }, footer(backButton())]);
    }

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

    // A field keeps Escape for itself, but from here it leads out like everywhere else.
    bool leaves(KeyPress press)
    {
        if (press.key != Keys.Escape)
            return false;
        pages.escape();
        return true;
    }

    public override void show()
    {
        _ = read();
        if (!loadMode)
            program.stage.keyboard.focusOn(inputField);
    }

    protected override void appeared()
    {
        base.appeared();
        program.store.onScenariosChangedEvent += onScenariosChanged;
    }

    protected override void vanished(StageRoot stage)
    {
        base.vanished(stage);
        program.store.onScenariosChangedEvent -= onScenariosChanged;
    }

    /// Whether a save can be loaded hangs on its scenario.
    void onScenariosChanged(StoreProduct product) => _ = read();

    async Task read()
    {
        gears.show();
        List<SavedGame> found = [];
        await program.worker(() =>
        {
            found = SavedGames.all();
            foreach (var save in found.DistinctBy(save => save.scenario.name))
                installed[save.scenario.name] = SavedGames.scenarioOf(save);
        });
        gears.hide();
        list.show(found);
        nothing.text = found.Count == 0 ? L.str("Saves_None") : "";
    }

    Choice row(SavedGame save)
    {
        var (original, sides) = installed[save.scenario.name];
        return new SaveLoadListEntry(save, original, sides[save.side], loadMode)
        {
            clicked = () =>
            {
                if (loadMode)
                    _ = load(save, original);
                else
                    take(save);
            },
            deleted = () => _ = delete(save),
        };
    }

    void take(SavedGame save)
    {
        if (SavedGames.isAutosave(save.name))
            return;
        inputField.text = save.name;
        onInputFieldChanged(save.name);
        program.stage.keyboard.focusOn(inputField);
    }

    async Task load(SavedGame save, QV_ScenarioModel? original)
    {
        if (original == null)
        {
            await program.alerts.alertCannotLoadSave();
            return;
        }
        // No second load may begin while this one asks or reads.
        list.enabled = false;
        try
        {
            await program.launchSavedGame(save.folder);
        }
        finally
        {
            list.enabled = true;
        }
    }

    async Task delete(SavedGame save)
    {
        if (!await program.alerts.alertDeleteSavedGame())
            return;
        if (!SavedGames.delete(save.folder, PathGameData.pathToSavesDir))
            await program.alerts.showAlert("", L.str("Saves_NotDeleted"), MsBoxType.ERROR).answer;
        await read();
    }

    void onInputFieldChanged(string name) => saveButton.enabled = SavedGames.nameOf(name) != "";

    async Task onSave()
    {
        string name = SavedGames.nameOf(inputField.text);
        if (name == "")
        {
            await program.alerts.alertSaveNameNeeded();
            return;
        }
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
