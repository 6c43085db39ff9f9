namespace Orvane.App;

/// <summary>The screen that lists the units without supply and those that have died of hunger, region by region. It does not open if there
/// are none.</summary>
sealed class GUIPhaseSupply : GUIRegionListScene
{
    readonly ZUN_PhaseSupply phase;
    readonly MapStripes stripes;
    readonly Func<QV_Region, SupplyBarrier?> barrierBefore;

    public GUIPhaseSupply(GameScene game)
        : base(game)
    {
        phase = sc.phases.the<ZUN_PhaseSupply>();
        stripes = new(game.map);
        barrierBefore = ZUN_PhaseSupply.barriers(sc, sc.players.current!.nationSide!);
        var all = phase.unsuppliedRegions().ConvertAll(region => (region, units: phase.unsuppliedStack(region)!));
        int cutOff = all.Sum(one => countCutOff(one.units));
        window = new Column
        {
            anchor = Anchor.center,
            width = 640,
            padding = new(26, 22, 26, 26),
            gap = 10,
            surface = GameTheme.panel,
            children =
            {
                new PanelHead(title(cutOff, all), sc.players.current!.nationSide),
                new Row
                {
                    stretch = Stretch.Width,
                    padding = new(0, 0, 12, 0),
                    gap = 16,
                    children =
                    {
                        new Label(L.str("Supply_Wish"))
                        {
                            font = Cuts.caption.sized(16),
                            color = Palette.secondary,
                            wrap = true,
                            stretch = Stretch.Width,
                        },
                        caption("Supply_CountCutOff"),
                        caption("Supply_CountLost"),
                    },
                },
                new ScrollView(
                    new Column
                    {
                        gap = 8,
                        stretch = Stretch.Width,
                        children = { all.Select(one => entry(one.region, one.units)) },
                    }
                )
                {
                    stretch = Stretch.Width,
                    maxHeight = 460,
                    margin = new(0, 0, 0, 12),
                },
                NextPhaseButton.closing(this, sc).with(Anchor.right).wide(346),
            },
        };
    }

    public override bool isPhaseScene => true;

    protected override void loaded()
    {
        base.loaded();
        decorate();
        if (phase.supplyUnitConsumed)
            game.signal(PathGameData.soundSupply);
    }

    /// <summary>Marks on the map how far the player's supply reaches. The player's regions with supply are green. All other regions are
    /// red, or grey if they can never have supply.</summary>
    void decorate()
    {
        var side = sc.players.current!.nationSide;
        foreach (var region in sc.regions.regions)
            if (region is not { playable: true, domain: DomainType.Land })
                continue;
            else if (!region.allowSupply)
                stripes.lay(region, Palette.secondary.faded(.65f));
            else if (region.nationSide == side && region.isSupplied())
                stripes.lay(region, StateLook.regionSuppliedColor.faded(.65f));
            else
                stripes.lay(region, StateLook.regionUnsuppliedColor.faded(.65f), 135);
    }

    protected override void closed()
    {
        stripes.clear();
        base.closed();
    }

    static string title(int cutOff, List<(QV_Region region, QV_UnitStack units)> all) =>
        (cutOff, all.Sum(one => countLost(one.units))) switch
        {
            (0, var lost) => L.str("Supply_Lost", lost),
            (1, 0) => L.str("Supply_OneCutOff"),
            (_, 0) => L.str("Supply_CutOff", cutOff),
            (_, var lost) => L.str("Supply_CutOffAndLost", cutOff, lost),
        };

    /// <summary>Returns a sentence about why the region has no supply. Empty if there is no single reason.</summary>
    string reason(QV_Region region) =>
        barrierBefore(region) switch
        {
            { card: { } card } => L.str("Supply_ByCard", L.str(card.name)),
            { type: SupplyBarrierType.Blockade } => L.str("Supply_ByBlockade"),
            { type: SupplyBarrierType.ForeignLand } => L.str("Supply_ByLand"),
            _ => region.allowSupply ? "" : L.str("Supply_ByGround"),
        };

    static int countCutOff(QV_UnitStack units) => units.Count(unit => !unit.isDead && !unit.isSupplied());

    static int countLost(QV_UnitStack units) => units.Count(unit => unit.isDead);

    RegionEntry entry(QV_Region region, QV_UnitStack units) =>
        new(units, PlaceWords.of(region), region.isSupplied() ? "" : reason(region), clicked: () => onRegionEntryClicked(region))
        {
            end = [count("supply-blocked", countCutOff(units), Palette.paper), count("dead", countLost(units), Palette.alarm)],
            warning = fate(units),
        };

    /// <summary>Returns a text that names the units which have died for lack of supply, and those that will die in the next turn.</summary>
    string fate(QV_UnitStack units)
    {
        int patience = sc.current!.turnsSurvivedWithoutSupply;
        // Supply columns are named separately, because they have not died of hunger: other units have used up their supplies.
        var dead = units.Where(unit => unit.isDead && !unit.isSupply);
        var eaten = units.Where(unit => unit.isDead && unit.isSupply);
        var dying = units.Where(unit => !unit.isDead && unit.lifeExpectancy(sc.currentTurn, patience) <= 1);
        return string.Join(
            "\n",
            ((string[])[say("Supply_DeadNow", dead), say("Supply_UsedUp", eaten), say("Supply_DyingNext", dying)]).Where(line => line != "")
        );

        static string say(string key, IEnumerable<QV_Unit> who) =>
            who.Select(unit => L.str(unit.name)).ToList() is { Count: > 0 } names ? L.str(key, string.Join(", ", names)) : "";
    }

    static Row count(string icon, int number, Color color) =>
        new()
        {
            gap = 8,
            width = 52,
            color = number == 0 ? Palette.disabledText : color,
            children =
            {
                Icons.image(icon, 22),
                new Label($"{number}") { font = Cuts.heading },
            },
        };

    static Label caption(string key) =>
        new(L.str(key))
        {
            font = Cuts.caption,
            color = Palette.secondary,
            minWidth = 52,
        };
}
