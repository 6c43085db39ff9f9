namespace Orvane.App;

/// <summary>The main menu: its entries on the left, and the open page beside them.</summary>
sealed class MainMenu : Screen
{
    readonly GlobalManager program;
    readonly MenuPages pages;
    readonly MenuPoster poster = new();
    readonly Image banners = new(PathGameData.menuBanners + ".png") { anchor = Anchor.topLeft, margin = new(56, 0, 0, 0) };
    readonly Column title;
    readonly Column entries = new();
    readonly NewsMainMenu? news;
    MainMenuButton? continueButton,
        newGameButton,
        loadGameButton,
        storeButton,
        videosButton;

    // The name of the entry whose page is open.
    string? opened;

    public MainMenu(GlobalManager program)
    {
        this.program = program;
        pages = new(program) { changed = markOpened, escape = () => pages!.onCancel() };
        surface = new Flat(Palette.well);
        children.Add([
            new MenuGround(),
            poster,
            banners,
            title = new Column
            {
                anchor = Anchor.topLeft,
                children =
                {
                    new Label("Banners of") { font = Cuts.title, color = Palette.secondary },
                    new Label("Orvane")
                    {
                        font = Cuts.title.sized(104),
                        margin = new(-2, -30, 0, -6),
                        overflow = Overflow.Shrink,
                    },
                    entries,
                },
            },
            new Label
            {
                name = "version",
                font = Cuts.caption,
                color = Palette.secondary,
                anchor = Anchor.bottomRight,
                margin = new(0, 0, 36, 10),
            },
        ]);
        if (program.isTesting)
            children.Add(news = new(program));
        children.Add(pages);
        updateStrings();
    }

    /// <summary>In a narrow window, makes the banners and the entries of the menu smaller, so that the pages beside them have enough
    /// room.</summary>
    protected override void arrangeContent(Rect room)
    {
        float free = Math.Clamp(room.width - ZUNMenu.wide - 112, 240, 424);
        banners.size = new Vector2(424, 392) * free / 424;
        title.margin = new(64, banners.height + 14, 0, 0);
        title.width = entries.width = free - 20;
        poster.margin = new(free + 76, 0, 0, 0);
        base.arrangeContent(room);
    }

    /// <summary>True, so that the arrow keys move the focus in the menu from the first press on.</summary>
    public override bool isModal => true;

    protected override void loaded()
    {
        // Gives the pointer its usual shape, because it may still have the one from the last war.
        new InputManager(stage!).setMouseCursor(CursorType.Standard);
        program.sounds.playMenuMusic();
        SharedData.initRandomLog();
        if (program.shelf.count == 0)
            program.alerts.alertNoScenario(program.shelf).unawaited();
        program.store.onProductListUpdatedEvent += onProductListUpdated;
        program.store.onScenariosChangedEvent += onScenariosChanged;
        program.store.updateProductList();
        program.store.downloadTutorialVideos(() => videosButton!.visible = TutorialVideosMenu.areAvailable);
        program.emailMatches.changed += onMatchesChanged;
        if (SharedData.pbemMode)
            program.emailMatches.look().unawaited();
    }

    protected override void closed()
    {
        program.store.onProductListUpdatedEvent -= onProductListUpdated;
        program.emailMatches.changed -= onMatchesChanged;
        program.store.onScenariosChangedEvent -= onScenariosChanged;
    }

    /// <summary>Shows a mark on the entry for loading games if turns of matches by e-mail have arrived that the player has not seen
    /// yet.</summary>
    void markNewTurns()
    {
        loadGameButton!.marks.children.clear();
        if (program.emailMatches.hasNewPBEMSaves)
            loadGameButton.marks.add(MainMenuButton.mark(L.str("Email_New"), isStrong: true));
    }

    void onMatchesChanged()
    {
        markNewTurns();
        // Updates the entry "Continue", because the match to which it leads may have received a new turn or may have been deleted.
        markOpened();
    }

    /// <summary>Called when a scenario was installed, updated or deleted. If the player is just choosing a side in it, that page
    /// closes.</summary>
    void onScenariosChanged(StoreProduct product)
    {
        if (pages.last is NationMainMenu && program.scenarioCtrl.current?.name == product.name)
            pages.onCancel();
        // Updates the entry "Continue", because a war can be continued only while its scenario is installed.
        markOpened();
    }

    /// <summary>Writes all texts of the menu again. Needed when the player has chosen another language.</summary>
    public void updateStrings()
    {
        children.OfType<Label>().Single().text = L.str("Menu_Version", SharedData.gameVersion);
        // Reads the list of scenarios again, because it contains their names in the old language.
        program.shelf.updateAvailableScenarios();
        program.scenarioCtrl.current = null;
        program.store.exportStubScenarios();
        entries.children.clear();
        continueButton = entries.add(entry("next-phase", "MainMenu_Continue", onContinue));
        continueButton.tipContent = Tooltip.of(() => ContinueButton.nameOfWar(program.userProfile));
        newGameButton =
            program.shelf.count > 0 ? entries.add(page("battle", "MainMenu_NewGame", () => new ScenarioMainMenu(program))) : null;
        loadGameButton = entries.add(page("load", "MainMenu_Load", () => new MenuSaveLoadGame(program, loadMode: true)));
        markNewTurns();
        storeButton = entries.add(store());
        entries.add(page("options", "MainMenu_Options", () => new OptionsMainMenu(program) { languageChanged = updateStrings }));
        videosButton = entries.add(page("info", "MainMenu_Videos", () => new TutorialVideosMenu(program)));
        videosButton.visible = TutorialVideosMenu.areAvailable;
        entries.add(entry("close", "MainMenu_Leave", () => onQuitMenu().unawaited()));
        showStoreNews();
        markOpened();
    }

    MainMenuButton entry(string icon, string key, Action clicked) => new(icon, L.str(key), clicked) { name = key };

    MainMenuButton page(string icon, string key, Func<ZUNMenu> build) => entry(icon, key, () =>
        {
            pages.giveUp();
            opened = key;
            pages.changeMenu(build());
        });

    MainMenuButton store()
    {
        var button = entry("map", "MainMenu_Store", () => program.showStore());
        button.enabled = program.store.exists;
        if (!button.enabled)
            button.tipContent = Tooltip.of(L.str("MainMenu_NoStore"));
        return button;
    }

    void onProductListUpdated()
    {
        // If this is the first scenario, builds the menu again, because it now needs an entry for a new war.
        if (newGameButton == null && program.shelf.count > 0)
            updateStrings();
        showStoreNews();
    }

    void showStoreNews()
    {
        var products = program.store.getPublicProducts(StoreSortType.Date, StoreProductCategory.Product_All);
        ProductMarks.show(storeButton!.marks, products);
        program.news.Clear();
        program.news.AddRange(
            products
                .Where(product => (product.isNew || product.onSale) && !product.removedFromSale)
                .Select(product => new NewsItem(PathGameData.pathToStoreThumbnail(product.mainThumbnail), product.localizedName, () =>
                    program.showStore(product)
                ))
        );
        news?.show(pages.last == null);
    }

    void markOpened()
    {
        bool isFirstPage = pages.last == null;
        poster.show(isFirstPage);
        news?.show(isFirstPage);
        // Updates the entry "Continue", because the player may have deleted the save to which it leads.
        showContinue();
        // Return presses the first visible entry while no page is open. So it continues the last war, or begins a new one if the last war
        // is over.
        var buttons = entries.children.OfType<MainMenuButton>().ToList();
        var first = buttons.Find(button => button.visible);
        foreach (var button in buttons)
        {
            button.isOpen = isFirstPage ? button == first : button.name == opened;
            button.shortcut = isFirstPage && button == first ? Keys.Enter : null;
        }
    }

    /// <summary>Shows the entry for continuing the last war, or hides it if there is none. It is the first entry, but if the war is over,
    /// it comes after the entry for a new war.</summary>
    void showContinue()
    {
        if (continueButton is not { } button)
            return;
        button.visible = program.canContinue;
        bool isOver = ContinueButton.warToContinue(program.userProfile) is { isOver: true };
        button.text = L.str(isOver ? "MainMenu_SeeEnd" : "MainMenu_Continue");
        int place = newGameButton != null && isOver ? 1 : 0;
        if (entries.children.IndexOf(button) == place)
            return;
        button.remove();
        entries.children.Insert(place, button);
    }

    void onContinue()
    {
        // Undoes changed options that the player has not confirmed. They would otherwise apply until the program ends.
        pages.giveUp();
        program.continueWar().unawaited();
    }

    async Task onQuitMenu()
    {
        if (await program.alerts.alertConfirmQuitGame())
            await program.quit();
    }

    protected override bool onKey(KeyPress press)
    {
        if (pages.takesFocus(press))
            return true;
        if (press is not { key: Keys.Escape, isPlain: true, repeated: false } || pages.last == null)
            return base.onKey(press);
        pages.escape();
        return true;
    }
}
