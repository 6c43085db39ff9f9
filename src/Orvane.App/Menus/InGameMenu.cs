namespace Orvane.App;

/// <summary>The menu that opens over a running war. The player can save the war, load another one, change options, leave, or return to the
/// map.</summary>
sealed class InGameMenu : ModalScreen
{
    readonly GlobalManager program;
    readonly MenuPages pages;
    readonly Node menuMain = new() { anchor = Anchor.center };
    string fate = "";

    public InGameMenu(GlobalManager program)
    {
        this.program = program;
        pages = new(program)
        {
            solid = false,
            centered = true,
            changed = () => menuMain.visible = pages!.last == null,
            escape = returnToMap,
        };
        children.Add([menuMain, pages]);
        updateStrings();
    }

    void updateStrings()
    {
        var scenario = program.scenarioCtrl.current;
        // The picture is cut off at the top, so that only its lower part with the marching soldiers is visible.
        var picture = new Image
        {
            width = 496,
            anchor = Anchor.bottom,
            position = new(0, 29),
        };
        if (scenario != null)
            picture.show(AM.pictureFile(scenario.pathToScenarioGraphx(scenario.loadingScreen)));
        bool maySave = program.war?.maySaveNow == true;
        fate = program.war?.fateWhenLeft() ?? "";
        var save = entry("save", "HUD_Save", openSaves);
        save.enabled = maySave;
        if (!maySave)
            save.tipContent = Tooltip.of(L.str("Report_NotSavedNow"));
        menuMain.children.clear();
        menuMain.add(
            new Column
            {
                width = 520,
                padding = new(28, 12, 28, 28),
                surface = GameTheme.panel,
                children =
                {
                    new Node
                    {
                        stretch = Stretch.Width,
                        height = 212,
                        margin = new(-16, 0, -16, 18),
                        clip = true,
                        children = { picture },
                    },
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 16,
                        margin = new(0, 0, 0, 14),
                        children =
                        {
                            new Label(L.str("InGameMenu_Title")) { font = Cuts.title },
                            new Space(),
                            description(scenario),
                        },
                    },
                    new Button(Icons.path("map"), L.str("InGameMenu_Resume"), close)
                    {
                        isMain = true,
                        stretch = Stretch.Width,
                        shortcut = Keys.Enter,
                        margin = new(0, 0, 0, 12),
                        look = GameTheme.mainButton with { height = 58, font = Cuts.heading },
                    },
                    save,
                    entry("load", "MainMenu_Load", () => pages.changeMenu(new MenuSaveLoadGame(program, loadMode: true))),
                    entry("options", "MainMenu_Options", () =>
                        pages.changeMenu(new OptionsMainMenu(program) { languageChanged = updateStrings })
                    ),
                    films(),
                    new ThinLine { margin = (0, 8) },
                    entry("left", "EndGamePanel_MainMenu", () => onShowMainMenuMenu().unawaited()),
                    entry("close", "MainMenu_Leave", () => onQuitApp().unawaited()),
                    new Label(fate)
                    {
                        font = Cuts.note,
                        color = Palette.secondary,
                        margin = new(56, 6, 0, 0),
                        wrap = true,
                        stretch = Stretch.Width,
                    },
                },
            }
        );
    }

    public void openSaves() => pages.changeMenu(new MenuSaveLoadGame(program, loadMode: false));

    /// <summary>Returns a button with the name of the scenario. It opens the document that describes the scenario, and is disabled if there
    /// is none.</summary>
    Button description(QV_ScenarioModel? scenario)
    {
        string name = L.nameOf(scenario);
        string? sheet = scenario == null ? null : GameDocuments.descriptionOf(scenario.name);
        return new(Icons.path("info"), name, () => program.stage.screens.push(new GUIPDFScene(program, name, sheet!)))
        {
            enabled = sheet != null,
            look = GameTheme.button with { height = 36, padding = (12, 0), font = Cuts.caption },
            tipContent = Tooltip.of(L.str("NewGame_Briefing")),
        };
    }

    static MainMenuButton entry(string icon, string key, Action clicked) => new(icon, L.str(key), clicked) { name = key, minHeight = 50 };

    MainMenuButton films()
    {
        var entry = InGameMenu.entry("info", "MainMenu_Videos", () => pages.changeMenu(new TutorialVideosMenu(program)));
        entry.visible = TutorialVideosMenu.areAvailable;
        return entry;
    }

    async Task onShowMainMenuMenu()
    {
        if (await program.alerts.alertConfirmAbandonGame(fate))
            await program.backToMainMenu(withSave: true);
    }

    async Task onQuitApp()
    {
        if (await program.alerts.alertConfirmQuitGame(fate))
            await program.quit();
    }

    /// <summary>Closes the menu and returns to the map. Changes on the open page that the player has not confirmed are undone.</summary>
    void returnToMap()
    {
        pages.giveUp();
        close();
    }

    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Escape, isPlain: true, repeated: false })
            return base.onKey(press);
        returnToMap();
        return true;
    }
}
