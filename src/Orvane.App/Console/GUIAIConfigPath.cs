using System.Globalization;

namespace Orvane.App;

/// <summary>A screen for developers who test how computer players find paths. It shows on the map what the path to each region costs for a
/// stack of the current player.</summary>
sealed class GUIAIConfigPath : GUIScene
{
    const int usualTries = 50,
        usualPaths = 5;

    static readonly RegionState[] avoidable =
    [
        RegionState.MoveSelectedBattle,
        RegionState.MoveSelectedCrossedEnemy,
        RegionState.MoveSelectedSiege,
        RegionState.MoveSelectedBlockade,
        RegionState.MoveSelectedConquer,
        RegionState.MoveSelectedCrush,
        RegionState.MoveSelectedIntercept,
        RegionState.MoveSelectedAntiAircraft,
        RegionState.MoveSelectedTerrainDifficulty,
        RegionState.MoveSelectedPassEmbark,
        RegionState.MoveSelectedPassDisembark,
        RegionState.MoveRetreatBattle,
    ];

    readonly DropDown regionFromChoice = list(),
        regionStackChoice = list(),
        regionToChoice = list(),
        modeChoice = list("PathTest_CostsAlone", "PathTest_Search"),
        algoChoice = list("PathTest_AllOfMap", "PathTest_UntilObjective");
    readonly TextField triesInput = number(usualTries),
        countResultInput = number(usualPaths);
    readonly Toggle landToggle = new(L.str("PathTest_Land"), true) { stretch = Stretch.Width },
        seaToggle = new(L.str("PathTest_Sea"), true) { stretch = Stretch.Width };
    readonly List<ToggleStateToAvoid> statesToAvoid = [.. avoidable.Select(state => new ToggleStateToAvoid(state))];
    readonly Button executeButton;

    QV_Region[] pFromRegions = [],
        pToRegions = [];
    QV_UnitStack[] pStacks = [];

    public GUIAIConfigPath(GameScene game)
        : base(game)
    {
        executeButton = new(L.str("PathTest_Run"), onValidate) { isMain = true, shortcut = Keys.Enter };
        regionFromChoice.changed = _ => updateStackChoices();
        regionStackChoice.changed = _ => updateRegionToChoices();
        var states = new Grid
        {
            columns = 3,
            gap = new(6, 6),
            fillWidth = true,
            stretch = Stretch.Width,
        };
        states.children.Add(statesToAvoid);
        window = new Column
        {
            position = new(592, 110),
            width = 560,
            padding = 22,
            gap = 9,
            surface = GameTheme.panel,
            children =
            {
                new Label(L.str("PathTest_Title")) { font = Cuts.heading },
                row("PathTest_From", regionFromChoice),
                row("PathTest_Stack", regionStackChoice),
                row("PathTest_To", regionToChoice),
                row("PathTest_Mode", modeChoice),
                row("PathTest_Reach", algoChoice),
                row("PathTest_Tries", triesInput),
                row("PathTest_Paths", countResultInput),
                new Row
                {
                    stretch = Stretch.Width,
                    gap = 30,
                    children = { landToggle, seaToggle },
                },
                new Label(L.str("PathTest_Avoid")) { font = Cuts.caption, color = Palette.secondary },
                states,
                new Space(4),
                new Row
                {
                    gap = 8,
                    anchor = Anchor.right,
                    children =
                    {
                        new Button(L.str("Menu_Close"), close) { shortcut = Keys.Escape },
                        executeButton,
                    },
                },
            },
        };
        modeChoice.index = algoChoice.index = 0;
        updateRegionFromChoices();
    }

    public override bool isModal => true;
    protected override bool hasDarkFilter => false;

    static DropDown list(params string[] choices) => new([.. choices.Select(key => L.str(key))]) { stretch = Stretch.Width };

    static TextField number(int usual) => new(usual.ToString(CultureInfo.InvariantCulture)) { allows = char.IsAsciiDigit, longest = 4 };

    static Row row(string text, Node control) =>
        new()
        {
            stretch = Stretch.Width,
            gap = 12,
            children =
            {
                new Label(L.str(text)) { font = Cuts.caption, width = 150 },
                control,
            },
        };

    static void fill(DropDown list, IEnumerable<string> names)
    {
        list.choices = [.. names];
        list.enabled = list.choices.Count > 0;
        list.index = list.enabled ? 0 : -1;
    }

    static T? chosen<T>(DropDown list, T[] things)
        where T : class => things.ElementAtOrDefault(list.index);

    QV_Region? from => chosen(regionFromChoice, pFromRegions);
    QV_UnitStack? moving => chosen(regionStackChoice, pStacks);

    void updateRegionFromChoices()
    {
        var side = sc.players.current?.nationSide;
        pFromRegions = sc.table.isThinking ? [] : [.. sc.regions.regions.Where(region => region.hasAlliedUnit(side, false, false))];
        fill(regionFromChoice, pFromRegions.Select(region => region.name));
        updateStackChoices();
    }

    void updateStackChoices()
    {
        var side = sc.players.current?.nationSide;
        pStacks = sc.table.isThinking ? [] : [.. (game.map.regionViewFor(from)?.unitViewsForSide(side) ?? []).Select(view => view.units)];
        fill(regionStackChoice, pStacks.Select(units => units.name));
        updateRegionToChoices();
    }

    void updateRegionToChoices()
    {
        var side = sc.nationSides.sideFor(moving);
        pToRegions =
            moving == null || sc.table.isThinking
                ? []
                :
                [
                    .. sc.regions.regions.Where(region =>
                        region.playable && region.accept(moving, side, false) == RegionState.MoveSelectedPass
                    ),
                ];
        fill(regionToChoice, pToRegions.Select(region => region.name));
        executeButton.enabled = moving != null;
    }

    void onValidate()
    {
        if (from is not { } start || moving is not { } units || sc.table.isThinking)
            return;
        var finder = new ZUN_PathFinding(start, chosen(regionToChoice, pToRegions), units);
        finder.addAvoidRegionState([.. statesToAvoid.Where(toggle => toggle.isOn).Select(toggle => toggle.state)]);
        if (modeChoice.index != 0)
            search(finder);
        else if (algoChoice.index == 1)
            finder.updateRegionCostForObjective();
        else
            finder.updateRegionCost();
        game.map.showPathCosts(region => isShown(region) ? written(finder.pathFindingCost(region)) : "");
        game.showDebugConsole(false);
        close();
    }

    void search(ZUN_PathFinding finder)
    {
        finder.triesPerPath = ParserUtil.toInt(triesInput.text, usualTries);
        finder.resultCountWanted = ParserUtil.toInt(countResultInput.text, usualPaths);
        if (finder.getPaths() is { count: > 0 } paths)
            foreach (var path in paths)
                GLV.log(path.ToString());
        else
            GLV.logError("No valid path found.");
        game.hud.developerLog.show(true);
    }

    bool isShown(QV_Region region) =>
        region.domain switch
        {
            DomainType.Land => landToggle.isOn,
            DomainType.Sea => seaToggle.isOn,
            _ => true,
        };

    static string written(float cost) => float.IsPositiveInfinity(cost) ? "∞" : cost.ToString("0.##", CultureInfo.InvariantCulture);
}

/// <summary>A button in the developers' test of path finding. While it is on, paths avoid regions in which the stack would have this state,
/// for example a battle.</summary>
sealed class ToggleStateToAvoid : Button
{
    public ToggleStateToAvoid(RegionState state)
        : base(titleOf(state.ToString()))
    {
        this.state = state;
        look = GameTheme.iconOnly with { padding = (8, 0), font = Cuts.caption };
        label!.overflow = Overflow.Shrink;
        stretch = Stretch.Width;
        clicked = () => isOn = !isOn;
        undoesItself = true;
    }

    public RegionState state { get; }

    public bool isOn
    {
        get => chosen;
        set => chosen = value;
    }

    static string titleOf(string state) =>
        state.Replace("MoveSelected", "") is var rest && rest != state ? rest
        : state.StartsWith("Move", StringComparison.Ordinal) ? state["Move".Length..]
        : state;
}
