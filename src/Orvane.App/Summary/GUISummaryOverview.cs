namespace Orvane.App;

/// <summary>Every side with its points, its treasury and its regions, and how they have changed.</summary>
sealed class GUISummaryOverview : Row
{
    readonly ZUN_PhaseSummary phase;

    public GUISummaryOverview(ZUN_PhaseSummary phase, ScenarioController sc)
    {
        this.phase = phase;
        stretch = Stretch.Width;
        gap = 12;
        var scenario = sc.current!;
        tension = new()
        {
            gap = 8,
            visible = scenario.usesTensionIndex,
            tipContent = Tooltip.of(L.str("Tooltip_TI", L.told(scenario.tensionIndexName))),
            children =
            {
                new Label(L.str("Summary_Tension")) { font = Cuts.caption.sized(16), color = Palette.secondary },
                figure("tension", scenario.tensionIndex, phase.tensionDelta == ZUN_PhaseSummary.noTension ? null : phase.tensionDelta),
            },
        };
        foreach (var player in inOrder(sc))
            children.Add(entryOf(player, sc));
    }

    /// <summary>Stands in the head of the window.</summary>
    public Row tension { get; }

    /// <summary>The one who plays now first.</summary>
    public static IEnumerable<QV_Player> inOrder(ScenarioController sc) =>
        sc.players.OrderByDescending(player => player == sc.players.current);

    Row entryOf(QV_Player player, ScenarioController sc)
    {
        var look = SideLooks.of(player.nationSide);
        var change = phase.resourcesDelta.GetValueOrDefault(player, new());
        var regions = figure("land", sc.regions.regionsFor(player)?.count ?? 0, phase.regionsDelta(player));
        regions.tipContent = Tooltip.of(regionsOf(player));
        return new()
        {
            stretch = Stretch.Width,
            height = 95,
            surface = new Framed(Palette.well, Palette.rowLine),
            children =
            {
                new HoistStrip(look),
                new Column
                {
                    stretch = Stretch.Both,
                    padding = new(18, 12, 18, 10),
                    children =
                    {
                        new Row
                        {
                            gap = 12,
                            children =
                            {
                                new FlagFace(look) { size = new(41, 27) },
                                new Label(L.str(player.name)) { font = Cuts.heading.sized(20) },
                            },
                        },
                        new Space(),
                        new Row
                        {
                            stretch = Stretch.Width,
                            children =
                            {
                                figure("victory-points", player.victoryPoints, change.victoryPoints),
                                new Space(),
                                figure("gold", player.treasury, change.income),
                                new Space(),
                                regions,
                            },
                        },
                    },
                },
            },
        };
    }

    string regionsOf(QV_Player player)
    {
        return string.Join("\n", ((string[])[.. lines(phase.wonRegions, "+", "green"), .. lines(phase.lostRegions, "−", "red")]));

        IEnumerable<string> lines(Dictionary<QV_Player, QV_RegionList> table, string sign, string color) =>
            (table.GetValueOrDefault(player) ?? new())
                .Select(region => $"<color={color}>{sign} {L.str(region.name)}</color>")
                .Order(StringComparer.CurrentCulture);
    }

    /// <summary>A value with its change; without one to tell, the value alone.</summary>
    static Row figure(string icon, int value, int? change) =>
        new()
        {
            gap = 8,
            children =
            {
                Icons.image(icon, 20, Palette.secondary),
                new Label($"{value}") { font = Cuts.heading },
                new Label(
                    change switch
                    {
                        null => "",
                        0 => "=",
                        _ => Sums.change(change.Value),
                    }
                )
                {
                    font = Cuts.row,
                    color =
                        change > 0 ? Palette.signal
                        : change < 0 ? Palette.alarm
                        : Palette.secondary,
                },
            },
        };

    sealed class HoistStrip(SideLook side) : Node
    {
        Sketch? strip;

        protected override Vector2 measureContent(Vector2 room) => new(13, room.Y);

        protected override void arrangeContent(Rect room) => strip = new(pen => side.paintHoist(pen, area, 4));

        protected override void paint(IPainter painter) => strip?.paint(painter);
    }
}
