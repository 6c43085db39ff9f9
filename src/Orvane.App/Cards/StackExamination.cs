namespace Orvane.App;

/// <summary>Lets the player look into stacks of another side. The card says how many stacks the player may open. A stack that has been
/// opened can be looked at again.</summary>
sealed class StackExamination : Column
{
    readonly GameScene game;
    readonly int most;
    readonly ChoiceGroup group;
    readonly List<(Target target, Choice row)> rows = [];
    readonly HashSet<Choice> opened = [];
    readonly TargetMarks marks;
    readonly UnitList inside = new(UnitForm.Line, columns: 1, gap: 6)
    {
        choice = UnitChoice.None,
        stretch = Stretch.Width,
        height = 218,
        visible = false,
    };
    readonly Label stillLeft = new() { font = Cuts.note, color = Palette.secondary };
    readonly TaskCompletionSource over = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <param name="most">How many stacks the player may look into. 0: all of them.</param>
    public StackExamination(GameScene game, QV_NationSide side, int most)
    {
        (this.game, this.most) = (game, most);
        marks = new(game.map);
        anchor = Anchor.topRight;
        margin = new(0, 76, 16, 0);
        width = 346;
        padding = new(20, 16, 20, 20);
        gap = 10;
        surface = GameTheme.panel;
        group = new() { mayBeEmpty = true, changed = row => open(row as Choice) };
        var list = new Column { gap = 6, stretch = Stretch.Width };
        foreach (var stack in stacksOf(side))
            list.add(rowOf(Target.of(stack, game.sc, game.seats.viewer)));
        children.Add([
            new Label(L.str("CardsGUI_LookInto", L.str(side.name))) { font = Cuts.heading, wrap = true },
            stillLeft,
            new ScrollView(list) { stretch = Stretch.Width, maxHeight = 250 },
            inside,
            new NextPhaseButton(L.str("CardsGUI_Done"), () => over.TrySetResult())
            {
                activateOnReturnKey = true,
                icon = "",
                stretch = Stretch.Width,
            },
        ]);
    }

    public Task answer => over.Task;

    /// <summary>Returns the stacks of the side that the player can choose: those that are visible on the map, and garrisons. Stacks in the
    /// fog of war are left out.</summary>
    IEnumerable<QV_UnitStackList> stacksOf(QV_NationSide side) =>
        from view in game.map.views
        where !view.isUnderFOW
        from units in view
            .unitViews.Where(counter => counter.owner == side && counter.visible)
            .Select(counter => counter.units)
            .Concat(view.region.structure is { unitCount: > 0 } town && side.contains(town.nation) ? [town.toStack] : [])
        select new QV_UnitStackList(units);

    Choice rowOf(Target target)
    {
        var row = new Choice
        {
            group = group,
            minHeight = 48,
            padding = (12, 0),
            gap = 12,
            children =
            {
                new NumberDisc(rows.Count + 1),
                new Label(target.name)
                {
                    font = Cuts.row,
                    stretch = Stretch.Width,
                    wrap = true,
                },
            },
        };
        rows.Add((target, row));
        return row;
    }

    void open(Choice? row)
    {
        if (row == null)
            return;
        opened.Add(row);
        game.war.isAsking = false;
        var target = rows.Find(one => one.row == row).target;
        inside.show(target.units!);
        inside.visible = true;
        marks.reveal(target);
        update();
    }

    void update()
    {
        bool isUsedUp = most > 0 && opened.Count >= most;
        foreach (var (target, row) in rows)
        {
            row.enabled = !isUsedUp || opened.Contains(row);
            counterOf(target)?.setSelectable(row.enabled);
        }
        stillLeft.text = most > 0 ? L.str("CardsGUI_LookLeft", most - opened.Count) : "";
        stillLeft.visible = most > 0;
    }

    RegionAnchorUnitView? counterOf(Target target) => game.map.regionViewFor(target.region)?.unitViews.FirstOrDefault(target.stands);

    protected override void appeared()
    {
        base.appeared();
        game.map.onUnitStackClicked += choose;
        game.map.onStructureClicked += choose;
        marks.show(rows, choose);
        update();
        // If the player leaves the war before his first look, the card goes back into his hand. Afterwards it stays played, otherwise he
        // could look into other stacks each time.
        game.war.isAsking = true;
    }

    protected override void vanished(StageRoot stage)
    {
        base.vanished(stage);
        game.map.onUnitStackClicked -= choose;
        game.map.onStructureClicked -= choose;
        game.war.isAsking = false;
        marks.clear();
        foreach (var (target, _) in rows)
            counterOf(target)?.setSelectable(false);
        over.TrySetResult();
    }

    void choose(RegionAnchorUnitView counter) => choose(rows.Find(one => one.target.stands(counter)).row);

    void choose(QV_Structure town) => choose(rows.Find(one => one.target.units is { isEmpty: false } units && town.contains(units[0])).row);

    void choose(Choice? row)
    {
        if (row is { chosen: false })
            marks.click(row);
    }
}
