namespace Orvane.App;

/// <summary>The page on which the player chooses the scenario for a new war.</summary>
sealed class ScenarioMainMenu : ZUNMenu
{
    readonly ChoiceList<QV_ScenarioModel> list;
    readonly Label scenarioTitle =
            new()
            {
                font = Cuts.title,
                stretch = Stretch.Width,
                overflow = Overflow.Shrink,
            },
        scenarioDescription = new() { wrap = true, lineHeight = 1.5f };
    readonly Image scenarioImage = new() { stretch = Stretch.Both, fit = Fit.Cover };
    readonly Button okButton;
    readonly ScenarioDownload storeControls;
    readonly Dictionary<string, Image> downloadMarks = [];

    // The names of scenarios that were downloaded while this page was open. They have the mark "new" until the page is opened again.
    readonly HashSet<string> justDownloaded = [];

    public ScenarioMainMenu(GlobalManager program)
        : base(program, L.str("NewGame_ChooseScenario"))
    {
        list = new(row, scenario => scenario.name)
        {
            gap = 8,
            width = 330,
            stretch = Stretch.Height,
            changed = onScenarioSelected,
        };
        storeControls = new(store);
        okButton = nextButton("person", L.str("NewGame_ChooseSide"), () => pages.changeMenu(new NationMainMenu(program)));
        children.Add([
            new Row
            {
                stretch = Stretch.Both,
                gap = 22,
                children =
                {
                    list,
                    new Node
                    {
                        stretch = Stretch.Both,
                        padding = 1.5f,
                        surface = new Flat(Palette.edge),
                        children = { scenarioImage, plate() },
                    },
                },
            },
            footer(
                backButton(),
                new Button(Icons.path("map"), L.str("NewGame_MoreScenarios"), () => program.showStore())
                {
                    look = GameTheme.button with { height = 52 },
                    anchor = Anchor.bottomLeft,
                    visible = store.exists,
                },
                new Space(),
                okButton
            ),
        ]);
    }

    /// <summary>Returns the plate at the bottom of the scenario's picture, with its name and description. It scrolls if the description is
    /// long.</summary>
    Column plate() =>
        new()
        {
            anchor = Anchor.bottom,
            stretch = Stretch.Width,
            padding = (22, 16),
            gap = 8,
            surface = new Drawn(GameTheme.paintFoot),
            children =
            {
                scenarioTitle,
                new ScrollView(scenarioDescription) { stretch = Stretch.Width, maxHeight = 150 },
                storeControls,
            },
        };

    ScenarioController sc => program.scenarioCtrl;
    StoreManager store => program.store;

    protected override void appeared()
    {
        base.appeared();
        store.onProductChangedEvent += onProductChanged;
        store.onScenariosChangedEvent += onScenariosChanged;
        store.onProductListUpdatedEvent += show;
    }

    protected override void vanished(StageRoot stage)
    {
        base.vanished(stage);
        store.onProductChangedEvent -= onProductChanged;
        store.onScenariosChangedEvent -= onScenariosChanged;
        store.onProductListUpdatedEvent -= show;
    }

    void tint(StoreProduct product)
    {
        if (downloadMarks.TryGetValue(product.name, out var mark))
            mark.color = product.dlState == StoreProductDLState.None ? Palette.secondary : Palette.signal;
    }

    void onProductChanged(StoreProduct product)
    {
        tint(product);
        if (list.chosen is not { } chosen || chosen.name != product.name)
            return;
        showStoreControls(product);
        // Shows the picture of the scenario again, because it may have been downloaded only now.
        if (chosen.isStoreStub)
            scenarioImage.show(StoreManager.getMainThumbnail(product));
    }

    void onScenariosChanged(StoreProduct product)
    {
        if (product.installed)
            justDownloaded.Add(product.name);
        show();
    }

    void loadScenarios()
    {
        list.show(sortScenarios(program.shelf.availableScenarios, program.userProfile.showTutorialsOnTop));
        okButton.enabled = false;
        if (list.items.Count == 0)
            program.alerts.alertNoScenario(program.shelf).unawaited();
    }

    public static IEnumerable<QV_ScenarioModel> sortScenarios(IEnumerable<QV_ScenarioModel> scenarios, bool tutosOnTop) =>
        scenarios
            .OrderBy(scenario => tutosOnTop && !scenario.tutorial)
            .ThenBy(scenario => scenario.startDate)
            .ThenBy(scenario => scenario.longName, StringComparer.CurrentCultureIgnoreCase);

    /// <summary>Updates the list of scenarios, and selects the one that was chosen last.</summary>
    public override void show()
    {
        loadScenarios();
        string wanted = list.hasChoice ? list.chosen!.name : program.userProfile.lastScenario;
        list.chosen = list.items.FirstOrDefault(scenario => scenario.name == wanted) ?? list.items.FirstOrDefault();
        if (list.chosen is { } chosen)
            onScenarioSelected(chosen);
    }

    public override void onCancel() => sc.current = null;

    Choice row(QV_ScenarioModel scenario)
    {
        Choice row = null!;
        var product = store.getProductFromName(scenario.name);
        bool isGone = scenario.isStoreStub && product is { removedFromSale: true };
        row = new()
        {
            gap = 10,
            // Return on the selected row goes on to the next page, so that no mouse is needed. If the scenario is not installed, it offers
            // the download.
            keyPressed = press =>
            {
                if (press is not { key: Keys.Enter, isPlain: true, repeated: false } || !row.chosen)
                    return false;
                if (scenario.isStoreStub)
                    storeControls.offer();
                else
                    okButton.click();
                return true;
            },
            children =
            {
                new Label(nameOf(scenario))
                {
                    color = isGone ? Palette.secondary : null,
                    stretch = Stretch.Width,
                    overflow = Overflow.Cut,
                    hasTags = false,
                },
            },
        };
        row.minHeight = 56;
        if (scenario.tutorial)
            row.children.Add(MainMenuButton.mark(L.str("NewGame_Lesson"), isStrong: true));
        if (justDownloaded.Contains(scenario.name))
            row.children.Add(ProductMarks.isNew());
        else if (product?.updateAvailable == true)
            row.children.Add(Icons.image("refresh", 20, Palette.signal));
        else if (scenario.isStoreStub && !isGone)
        {
            row.children.Add(downloadMarks[scenario.name] = Icons.image("save", 20));
            if (product != null)
                tint(product);
        }
        return row;
    }

    void onScenarioSelected(QV_ScenarioModel scenario)
    {
        sc.current = scenario;
        okButton.enabled = !scenario.isStoreStub;
        if (!scenario.isStoreStub)
            sc.updateLocalization();
        scenarioTitle.text = nameOf(scenario);
        var product = store.getProductFromName(scenario.name);
        showStoreControls(product);
        if (scenario.isStoreStub)
        {
            scenarioDescription.text = product?.localizedDescription ?? "";
            scenarioImage.show(product == null ? null : StoreManager.getMainThumbnail(product));
            return;
        }
        scenarioDescription.text = L.told(scenario.shortDescription);
        scenarioImage.show(AM.pictureFile(scenario.pathToScenarioGraphx(scenario.backgroundMap)));
    }

    void showStoreControls(StoreProduct? product)
    {
        storeControls.show(product);
        scenarioImage.color = product is { installed: false, dlState: not StoreProductDLState.None } ? Palette.knob : null;
    }

    string nameOf(QV_ScenarioModel scenario) => scenario.longName ?? store.nameOf(scenario.name);
}
