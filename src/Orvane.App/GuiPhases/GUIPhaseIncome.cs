namespace Orvane.App;

/// <summary>The screen that lists the income of the turn. The player only reads it, and has nothing to decide.</summary>
sealed class GUIPhaseIncome : GUIScene
{
    readonly ZUN_PhaseIncome phase;
    readonly StatisticIncomeDetails now,
        before;

    public GUIPhaseIncome(GameScene game)
        : base(game)
    {
        phase = sc.phases.the<ZUN_PhaseIncome>();
        var player = sc.players.current!;
        now = sc.statistics.incomeDetailsFor(sc.currentTurn, player);
        before = sc.statistics.incomeDetailsPreviousFor(sc.currentTurn, player);
        int regular = now.value(),
            extra = phase.prePhaseCardFlatIncome();
        window = new Column
        {
            anchor = Anchor.center,
            width = 440,
            padding = new(26, 24, 26, 26),
            gap = 0,
            surface = GameTheme.panel,
            children =
            {
                new PanelHead(L.str(phase.name), player.nationSide)
                {
                    children =
                    {
                        new Label(L.str("General_TurnNumber", sc.currentTurn)) { font = Cuts.caption.sized(16), color = Palette.secondary },
                    },
                },
                new Space(14),
                // The lists of regions and towns may be longer than the screen is high.
                new ScrollView(sources())
                {
                    stretch = Stretch.Width,
                    margin = (-10, 0),
                    maxHeight = 420,
                },
                new ThinLine { margin = (0, 8) },
                new IncomeFigure("", L.str("Income_EveryTurn"), Sums.change(regular), previous)
                {
                    note = variation(regular),
                    listed = L.str("Income_LastTurn"),
                    isSum = true,
                },
                new IncomeFigure("card", L.str("Income_JustPlayed"), Sums.change(extra), () => lines(phase.cardPrePhaseIncomeDetails)),
                new ThinLine { margin = (0, 8) },
                total(regular + extra),
                new Space(18),
                NextPhaseButton.closing(this, sc),
            },
        };
    }

    public override bool isPhaseScene => true;

    Column sources()
    {
        var all = new Column
        {
            stretch = Stretch.Width,
            padding = (10, 0),
            children =
            {
                new IncomeFigure("land", L.str("Income_Regions"), Sums.change(now.regionsIncome), ofRegions)
                {
                    note = changed(
                        region => ZUN_PhaseIncome.yieldsIncome(region) ? region.income - region.baseIncome : 0,
                        region => ZUN_PhaseIncome.yieldsIncome(region) ? -region.bombedCountRegion : 0,
                        region => ZUN_PhaseIncome.yieldsIncome(region) ? 0 : -region.income
                    ),
                },
                new IncomeFigure("capital", L.str("Income_Towns"), Sums.change(now.structuresIncome), ofTowns)
                {
                    note = changed(
                        region => region.structure is { } town ? town.productionIncome - town.baseIncome : 0,
                        region => -region.bombedCountStructure,
                        byShips: _ => 0
                    ),
                },
                new IncomeFigure("card", L.str("Income_Cards"), Sums.change(now.cardsIncome), () => lines(phase.cardRegularIncomeDetails)),
            },
        };
        if (now.scenarioIncome != 0)
            all.add(new IncomeFigure("gold", L.str("Income_Own"), Sums.change(now.scenarioIncome)));
        all.add(new IncomeFigure("%", L.str("Income_Changes"), changes(now.multiplier), () => lines(phase.cardMultiplierDetails, "%")));
        return all;
    }

    // Returns a text that says how much of the income from regions or towns comes from cards, and how much was lost because of bombs and
    // enemy ships. The number beside the text already includes all this.
    string changed(Func<QV_Region, int> byCards, Func<QV_Region, int> byBombs, Func<QV_Region, int> byShips)
    {
        if (phase.regionIncomeDetails == null)
            return "";
        List<string> parts = [];
        add("Income_ByCards", byCards);
        add("Income_ByBombs", byBombs);
        add("Income_ByShips", byShips);
        return string.Join(", ", parts);

        void add(string key, Func<QV_Region, int> part)
        {
            if (own.Sum(part) is not 0 and var sum)
                parts.Add(L.str(key, Sums.change(sum)));
        }
    }

    // Returns a line for each region that pays income. If it pays less than usual, the line gives the reason.
    IEnumerable<string> ofRegions() =>
        phase.regionIncomeDetails is not { } paid
            ? []
            : own.Where(region => region.income != 0)
                .OrderByDescending(region => paid.GetValueOrDefault(region))
                .Select(region => line(region, paid.GetValueOrDefault(region), region.bombedCountRegion));

    IEnumerable<string> ofTowns() =>
        phase.structureIncomeDetails == null
            ? []
            : own.Where(region => region.structure is { productionIncome: not 0 })
                .OrderByDescending(paidByTown)
                .Select(region => line(region.structure!, paidByTown(region), region.bombedCountStructure));

    static int paidByTown(QV_Region region) => region.structure!.productionIncome - region.bombedCountStructure;

    IEnumerable<QV_Region> own => sc.regions.regionsFor(sc.players.current) ?? new QV_RegionList();

    static string line(QV_CoreModel source, int paid, int bombs)
    {
        string cause =
            source is QV_Region region && !ZUN_PhaseIncome.yieldsIncome(region) ? "Income_KeptByShips"
            : bombs > 0 ? "Income_Bombed"
            : "";
        return Sums.pair(L.str(source.name), cause == "" ? Sums.change(paid) : $"{Sums.change(paid)} ({L.str(cause)})");
    }

    static string changes(float multiplier) => MathF.Abs(multiplier - 1) < .01f ? "–" : Sums.percent(multiplier - 1);

    // Returns the last income, with the change since then in percent. Empty if there was no income before.
    string variation(int regular)
    {
        int last = before.value();
        if (last == 0)
            return "";
        string change = Sums.percent((regular - last) / (float)Math.Abs(last));
        return L.str("Income_Before", last, regular < last ? $"<color=orange>{change}</color>" : change);
    }

    IEnumerable<string> previous() =>
        before.value() == 0
            ? []
            :
            [
                $"{L.str("IncomeDetails_Cities")} {Sums.change(before.structuresIncome)}",
                $"{L.str("IncomeDetails_Regions")} {Sums.change(before.regionsIncome)}",
                $"{L.str("IncomeDetails_Cards")} {Sums.change(before.cardsIncome)}",
                $"{L.str("IncomeDetails_Modificators")} {changes(before.multiplier)}",
            ];

    static IEnumerable<string> lines<T>(Dictionary<T, int>? details, string unit = "")
        where T : QV_CoreModel =>
        details == null
            ? []
            : details
                .Keys.OrderByDescending(source => details[source])
                .Select(source => Sums.pair(L.str(source.name), Sums.change(details[source]) + unit));

    static Row total(int income) =>
        new()
        {
            stretch = Stretch.Width,
            gap = 10,
            height = 66,
            children =
            {
                new Label(L.str("Income_ForTreasury"))
                {
                    font = Cuts.heading,
                    stretch = Stretch.Width,
                    overflow = Overflow.Shrink,
                },
                Icons.image("gold", 28),
                new Label(Sums.change(income)) { font = Cuts.title.sized(44) },
            },
        };
}
