namespace Orvane.App;

/// The first step to a new war: which scenario.
sealed class ScenarioMainMenu : ZUNMenu
{
    readonly ChoiceList<QV_ScenarioModel> list;
    readonly Label scenarioTitle = new() { font = Cuts.title },
        scenarioDescription = new() { wrap = true, lineHeight = 1.5f };
    readonly Image scenarioImage = new()
    {
        stretch = Stretch.Width,
        height = 300,
        fit = Fit.Cover,
    };
    readonly Button okButton;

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
        okButton = nextButton("person", L.str("NewGame_ChooseSide"), () => pages.changeMenu(new NationMainMenu(program)));
        children.Add([
            new Row
            {
                stretch = Stretch.Both,
                gap = 22,
                children =
                {
                    list,
                    new Column
                    {
                        stretch = Stretch.Both,
                        gap = 12,
                        children =
                        {
                            new Node
                            {
                                stretch = Stretch.Width,
                                padding = 1.5f,
                                surface = new Flat(Palette.edge),
                                children = { scenarioImage },
                            },
                            scenarioTitle,
                            new ScrollView(scenarioDescription) { stretch = Stretch.Both },
                        },
                    },
                },
            },
            footer(backButton(), new Space(), okButton),
        ]);
        loadScenarios();
    }

    ScenarioController scenarios => program.scenarioCtrl;

    void loadScenarios()
    {
        list.show(sortScenarios(scenarios.availableScenarios, program.userProfile.showTutorialsOnTop));
        okButton.enabled = false;
        if (list.items.Count == 0)
            _ = scenarios.invalidScenarios.Count == 0 ? program.alerts.alertScenarioDirEmpty() : program.alerts.alertNoValidScenarioFound();
    }

    public static IEnumerable<QV_ScenarioModel> sortScenarios(IEnumerable<QV_ScenarioModel> scenarios, bool tutosOnTop) =>
        scenarios
            .OrderBy(scenario => tutosOnTop && !scenario.tutorial)
            .ThenBy(scenario => scenario.startDate)
            .ThenBy(scenario => scenario.longName, StringComparer.CurrentCultureIgnoreCase);

    /// What was chosen here last stays chosen, also when another object now stands for it.
    public override void show()
    {
        string wanted = list.hasChoice ? list.chosen!.name : program.userProfile.lastScenario;
        list.chosen = list.items.FirstOrDefault(scenario => scenario.name == wanted) ?? list.items.FirstOrDefault();
        if (list.chosen is { } chosen)
            onScenarioSelected(chosen);
    }

    public override void onCancel() => scenarios.current = null;

    Choice row(QV_ScenarioModel scenario)
    {
        Choice row = null!;
        row = new()
        {
            gap = 10,
            // Whoever moves by keys goes on from the scenario that he has chosen.
            keyPressed = press =>
            {
                if (press is not { key: Keys.Enter, isPlain: true, repeated: false } || !row.chosen)
                    return false;
                okButton.click();
                return true;
            },
            children =
            {
                new Label(scenario.longName ?? scenario.name)
                {
                    stretch = Stretch.Width,
                    overflow = Overflow.Cut,
                    hasTags = false,
                },
            },
        };
        row.minHeight = 56;
        if (scenario.tutorial)
            row.children.Add(MainMenuButton.mark(L.str("NewGame_Lesson"), isStrong: true));
        return row;
    }

    void onScenarioSelected(QV_ScenarioModel scenario)
    {
        scenarios.current = scenario;
        okButton.enabled = !scenario.isStoreStub;
        if (!scenario.isStoreStub)
            scenarios.updateLocalization();
        scenarioTitle.text = scenario.longName ?? scenario.name;
        scenarioDescription.text = scenario.shortDescription == "" ? "" : L.str(scenario.shortDescription);
        scenarioImage.show(AM.pictureFile(scenario.pathToScenarioGraphx(scenario.backgroundMap)));
    }
}
