namespace Orvane.App;

/// <summary>The first part of the summary. For each side it shows the victory points, the treasury and the number of regions, and how these
/// have changed.</summary>
sealed class GUISummaryOverview : Column
{
    // How many sides fit beside each other. If there are more, they are divided into rows.
    const int mostInRow = 4;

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
        QV_Player[] players = [.. inOrder(sc)];
        int rows = (players.Length + mostInRow - 1) / mostInRow;
        foreach (var row in players.Chunk((players.Length + rows - 1) / rows))
            children.Add(
                new Row
                {
                    stretch = Stretch.Width,
                    gap = gap,
                    children = { row.Select(player => entryOf(player, sc)) },
                }
            );
    }

    /// <summary>The index of the tension between the sides. The summary shows it beside its title.</summary>
    public Row tension { get; }

    /// <summary>Returns all players, beginning with the one whose turn it is.</summary>
    public static IEnumerable<QV_Player> inOrder(ScenarioController sc) =>
        sc.players.OrderByDescending(player => player == sc.players.current);

    Row entryOf(QV_Player player, ScenarioController sc)
    {
        var look = SideLooks.of(player.nationSide);
        var change = phase.resourcesDelta.GetValueOrDefault(player, new());
        var regions = figure("land", sc.regions.regionsFor(player)?.count ?? 0, phase.regionsDelta(player));
        regions.tipContent = Tooltip.of(regionsOf(player));
        var points = figure("victory-points", player.victoryPoints, change.victoryPoints);
        // The reasons for victory points are shown only for the player's own side, because those of other sides are secret.
        string[] sources = player == sc.players.current ? [.. pointsOf(player.nationSide!, change.victoryPoints, sc)] : [];
        if (sources.Length > 0)
            points.tipContent = Tooltip.of(string.Join("\n", sources));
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
                            stretch = Stretch.Width,
                            children =
                            {
                                new FlagFace(look) { size = new(41, 27) },
                                new Label(L.str(player.name)) { font = Cuts.heading.sized(20), overflow = Overflow.Shrink },
                                // Lists the reasons for the new victory points. Some of them do not appear in the lists of battles and
                                // sieges below. If there are too many, only the tooltip lists them all.
                                new Label(string.Join(", ", sources))
                                {
                                    font = Cuts.note.sized(13.5f),
                                    lineHeight = 1,
                                    color = Palette.secondary,
                                    stretch = Stretch.Width,
                                    wrap = true,
                                    mostLines = 2,
                                    tip = string.Join("\n", sources),
                                },
                            },
                        },
                        new Space(),
                        new Row
                        {
                            stretch = Stretch.Width,
                            children = { points, new Space(), figure("gold", player.treasury, change.income), new Space(), regions },
                        },
                    },
                },
            },
        };
    }

    sealed record Reason(string name, int points);

    /// <summary>Returns a text for each reason for which the side has won or lost victory points.</summary>
    IEnumerable<string> pointsOf(QV_NationSide side, int change, ScenarioController sc)
    {
        int ofBattles = 0,
            ofSieges = 0,
            losses = phase.pointChanges.Sum(one => Math.Min(one.points, 0));
        foreach (var battle in phase.battles)
            add(ref ofBattles, new BattleAccount(battle, battle.attacker == side ? BattleRole.Attacker : BattleRole.Defender).points);
        foreach (var siege in phase.sieges)
            add(ref ofSieges, GUISummarySieges.pointsOf(siege, side));
        List<Reason> reasons =
        [
            new(L.str("Summary_Battles"), ofBattles),
            new(L.str("Summary_Sieges"), ofSieges),
            .. phase
                .pointChanges.GroupBy(one => sc.regions[one.place] ?? (QV_CoreModel?)sc.structures[one.place] ?? sc.cards[one.place])
                .Select(one => new Reason(L.str(one.Key?.name), one.Sum(part => part.points)))
                .OrderByDescending(one => one.points),
        ];
        int rest = change - reasons.Sum(one => one.points);
        // If the side had enough points for all its losses, none of them was forgiven, and the rest has another reason.
        bool isForgiven = rest > 0 && side.victoryPoints - change + losses < 0;
        reasons.Add(new(L.str(isForgiven ? "Summary_Forgiven" : "Summary_Other"), rest));
        return reasons.Where(one => one.points != 0).Select(one => Sums.pair(one.name, Sums.change(one.points)));

        void add(ref int sum, int points)
        {
            sum += points;
            losses += Math.Min(points, 0);
        }
    }

    string regionsOf(QV_Player player)
    {
        return string.Join("\n", ((string[])[.. lines(phase.wonRegions, "+", "green"), .. lines(phase.lostRegions, "−", "red")]));

        IEnumerable<string> lines(Dictionary<QV_Player, QV_RegionList> table, string sign, string color) =>
            (table.GetValueOrDefault(player) ?? new())
                .Select(region => $"<color={color}>{sign} {L.str(region.name)}</color>")
                .Order(StringComparer.CurrentCulture);
    }

    /// <summary>Returns an icon with a value and its change. If `change` is null, only the value is shown.</summary>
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
