namespace Orvane.App;

/// <summary>The list of everything that was bought in this phase, with the money that is left. The player can undo each purchase.</summary>
sealed class PurchaseSummary : Column
{
    readonly ZUN_PhasePurchase phase;
    readonly ScenarioController sc;
    readonly Column rows = new() { gap = 0, stretch = Stretch.Width };
    readonly Label treasury = new() { font = Cuts.row.sized(19) },
        spent = new() { font = Cuts.row.sized(19) },
        rest = new() { font = Cuts.title };
    readonly ProgressBar bar = new() { stretch = Stretch.Width };

    public PurchaseSummary(ScenarioController sc, NextPhaseButton next)
    {
        this.sc = sc;
        phase = sc.phases.the<ZUN_PhasePurchase>();
        width = 348;
        padding = 20;
        gap = 8;
        surface = GameTheme.panel;
        children.Add([
            new Label(L.str("Purchase_Bought")) { font = Cuts.heading.sized(24) },
            new Label(L.str("Purchase_PaidLater")) { font = Cuts.note, color = Palette.secondary },
            new ScrollView(rows) { stretch = Stretch.Both },
            sum("General_Treasury_Cap", treasury, Cuts.caption.sized(17), 18),
            sum("Purchase_Spent", spent, Cuts.caption.sized(17), 18),
            new ThinLine { margin = (0, 8) },
            sum("Purchase_Left", rest, Cuts.heading, 24),
            bar,
            next,
        ]);
    }

    public required Action<QV_Unit> unitReturned { get; init; }
    public required Action cardReturned { get; init; }
    public required Action repairReturned { get; init; }

    public void update()
    {
        int money = sc.players.current!.treasury,
            left = phase.projectedTreasury();
        (treasury.text, spent.text, rest.text) = ($"{money}", Sums.change(-phase.totalCost()), $"{left}");
        bar.part = money > 0 ? left / (float)money : 0;
        rows.children.clear();
        foreach (var unit in phase.boughtUnitsList)
            rows.add(entry(faceOf(unit), L.str(unit.shortName), placeOf(unit), unit.productionCost.income, () => unitReturned(unit)));
        if (phase.boughtCards > 0)
            rows.add(
                entry(
                    iconOf("card"),
                    several("Purchase_Card", phase.boughtCards),
                    L.str("Purchase_ToHand"),
                    phase.totalBoughtCardCost(),
                    cardReturned
                )
            );
        if (phase.boughtRepair > 0)
            rows.add(
                entry(
                    iconOf("production"),
                    several("Purchase_Repair", phase.boughtRepair),
                    L.str("Purchase_ToUnits"),
                    phase.totalRepairCost(),
                    repairReturned
                )
            );
        if (rows.children.Count == 0)
            rows.add(
                new Label(L.str("Purchase_Nothing"))
                {
                    font = Cuts.note,
                    color = Palette.secondary,
                    margin = (0, 12),
                }
            );
    }

    string placeOf(QV_Unit unit)
    {
        if (sc.regions.getProductionRegion(unit) is not { } region)
            return "";
        string upkeep = GUIPhasePurchase.upkeepAt(region, unit, phase);
        return L.str("Purchase_To", L.str(region.name)) + (upkeep == "" ? "" : $" ({upkeep})");
    }

    static string several(string key, int count) => count == 1 ? L.str(key) : $"{L.str(key)} ×{count}";

    static Node faceOf(QV_Unit unit)
    {
        var face = new UnitFace(UnitForm.Counter) { scale = new(.86f), pivot = Anchor.left };
        face.show(unit);
        return face;
    }

    static Node iconOf(string name) => new Node { size = new(48, 46), children = { Icons.image(name, 28).with(Anchor.center) } };

    static Row entry(Node face, string name, string place, int price, Action takeBack) =>
        new()
        {
            stretch = Stretch.Width,
            minHeight = 56,
            gap = 10,
            children =
            {
                face,
                new Column
                {
                    stretch = Stretch.Width,
                    gap = -2,
                    children =
                    {
                        new Label(name) { font = Cuts.row, overflow = Overflow.Shrink },
                        new Label(place)
                        {
                            font = Cuts.note,
                            color = Palette.secondary,
                            wrap = true,
                        },
                    },
                },
                new Label($"{price}") { font = Cuts.row.sized(19), margin = new(10, 0, 0, 0) },
                new Button
                {
                    width = 36,
                    look = GameTheme.button with { height = 36, padding = default },
                    clicked = takeBack,
                    tipContent = Tooltip.of(L.str("Purchase_TakeBack")),
                    children = { Icons.image("undo", 18) },
                },
            },
        };

    static Row sum(string key, Label value, Font font, float icon) =>
        new()
        {
            stretch = Stretch.Width,
            gap = 8,
            children =
            {
                new Label(L.str(key)) { font = font, stretch = Stretch.Width },
                Icons.image("gold", icon),
                value,
            },
        };
}
