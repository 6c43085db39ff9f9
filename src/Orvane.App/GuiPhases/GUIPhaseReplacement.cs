namespace Orvane.App;

/// <summary>The screen on which the player uses replacements that were bought earlier. Each replacement restores one unit to its full
/// strength.</summary>
sealed class GUIPhaseReplacement : GUIRegionListScene
{
    static readonly CounterTag filledUp = new(Icons.path("confirm"), Palette.signal);

    readonly ZUN_PhaseReplacement phase;
    readonly Label rest = new() { font = Cuts.title };
    readonly List<(UnitList list, Label state)> entries = [];

    public GUIPhaseReplacement(GameScene game)
        : base(game)
    {
        phase = sc.phases.the<ZUN_PhaseReplacement>();
        window = new Column
        {
            anchor = Anchor.center,
            width = 812,
            padding = new(26, 22, 26, 26),
            gap = 12,
            surface = GameTheme.panel,
            children =
            {
                new PanelHead(L.str(phase.name), sc.players.current!.nationSide) { wish = L.str("Replacement_Wish"), children = { rest } },
                new ScrollView(
                    new Column
                    {
                        gap = 8,
                        stretch = Stretch.Width,
                        children = { phase.candidates.Select(one => entry(one.Key, one.Value)) },
                    }
                )
                {
                    stretch = Stretch.Width,
                    maxHeight = 520,
                },
                NextPhaseButton.closing(this, sc).with(Anchor.right).wide(300),
            },
        };
        update();
    }

    public override bool isPhaseScene => true;

    /// <summary>Ends the phase. Unused replacements are lost then, so if some units still need them, the player is asked first.</summary>
    public override async void onNextPhase()
    {
        bool isWasted = phase.replacementBought > 0 && phase.replaceUnitCount(sc) > 0;
        if (!isWasted || await game.alerts.alertReplacementRemaining())
            base.onNextPhase();
    }

    Row entry(QV_Region region, QV_UnitStack units)
    {
        var state = new Label { font = Cuts.caption.sized(16), color = Palette.secondary };
        var list = new UnitList(UnitForm.Small)
        {
            choice = UnitChoice.None,
            stretch = Stretch.Width,
            height = units.count > 5 ? 122 : 106,
            dress = one => (one.chosen, one.chosenMark) = (phase.isReplaced(one.units[0]!), filledUp),
            entryClicked = one => replace(one.units[0]!),
        };
        list.show(units);
        entries.Add((list, state));
        return new()
        {
            stretch = Stretch.Width,
            padding = (16, 8),
            surface = new Framed(Palette.well, Palette.rowLine),
            children =
            {
                new Button
                {
                    look = GameTheme.item with { normal = null, hover = null, height = 60, padding = default },
                    width = 166,
                    clicked = () => onRegionEntryClicked(region),
                    children =
                    {
                        new Column
                        {
                            children =
                            {
                                new Label(PlaceWords.of(region))
                                {
                                    font = Cuts.row.sized(19),
                                    maxWidth = 160,
                                    overflow = Overflow.Shrink,
                                },
                                state,
                            },
                        },
                    },
                },
                list,
            },
        };
    }

    void replace(QV_Unit unit) =>
        war.order(async () =>
        {
            bool hadNone = phase.replaceUnit(unit) != null;
            update();
            if (hadNone)
                await game.alerts.alertNoReplacementRemaining();
            else if (phase.isReplaced(unit))
                game.signal(PathGameData.soundRepair);
        });

    void update()
    {
        rest.text = L.str("Replacement_Left", phase.replacementBought);
        foreach (var (list, state) in entries)
        {
            list.update();
            state.text = L.str("Replacement_Full", list.units.Count(unit => !unit.isWeakened), list.count);
        }
    }
}
