namespace Orvane.App;

/// Who is cut off from supply, where, and who died of it. With nobody cut off the phase passes without it.
sealed class GUIPhaseSupply : GUIRegionListScene
{
    readonly ZUN_PhaseSupply phase;
    readonly MapStripes stripes;

    public GUIPhaseSupply(GameScene game)
        : base(game)
    {
        phase = sc.phases.the<ZUN_PhaseSupply>();
        stripes = new(game.map);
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
                },
                NextPhaseButton.closing(this, sc).with(Anchor.right).wide(346),
            },
        };
    }

    public override bool isPhaseScene => true;

    protected override void loaded()
    {
        base.loaded();
        foreach (var region in phase.unsuppliedRegions())
            stripes.lay(region, Palette.alarm);
        if (phase.supplyUnitConsumed)
            game.signal(PathGameData.soundSupply);
    }

    protected override void closed()
    {
        stripes.clear();
        base.closed();
    }

    static string title(int cutOff, List<(QV_Region region, QV_UnitStack units)> all) =>
        cutOff switch
        {
            0 => L.str("Supply_Lost", all.Sum(one => countLost(one.units))),
            1 => L.str("Supply_OneCutOff"),
            _ => L.str("Supply_CutOff", cutOff),
        };

    static int countCutOff(QV_UnitStack units) => units.Count(unit => !unit.isDead && !unit.isSupplied());

    static int countLost(QV_UnitStack units) => units.Count(unit => unit.isDead);

    RegionEntry entry(QV_Region region, QV_UnitStack units) =>
        new(units, L.str(region.name), clicked: () => onRegionEntryClicked(region))
        {
            end = [count("supply-blocked", countCutOff(units), Palette.paper), count("dead", countLost(units), Palette.alarm)],
            warning = fate(units),
        };

    /// Who starves is called by name, before it happens and when it has.
    string fate(QV_UnitStack units)
    {
        int patience = sc.current!.turnsSurvivedWithoutSupply;
        var dead = units.Where(unit => unit.isDead);
        var dying = units.Where(unit => !unit.isDead && unit.lifeExpectancy(sc.currentTurn, patience) <= 1);
        return string.Join("\n", ((string[])[say("Supply_DeadNow", dead), say("Supply_DyingNext", dying)]).Where(line => line != ""));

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
