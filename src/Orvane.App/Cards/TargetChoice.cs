namespace Orvane.App;

/// <summary>Lets the player choose the targets of a card, either in a list or on the map. The same numbers mark each target in
/// both.</summary>
sealed class TargetChoice : Column
{
    const float width_ = 346;

    readonly GameScene game;
    readonly ChoiceGroup group;
    readonly List<(Target target, Choice row)> rows = [];
    readonly TargetMarks marks;
    readonly NextPhaseButton done;
    readonly TaskCompletionSource over = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public TargetChoice(GameScene game, UserSelectionRequest request)
    {
        (this.game, this.request) = (game, request);
        marks = new(game.map);
        done = new("", confirm) { activateOnReturnKey = true, stretch = Stretch.Width };
        group = new()
        {
            least = request.minSelectedItems,
            most = request.maxSelectedItems,
            changed = _ =>
            {
                update();
                if (rows.Count(one => one.row.chosen) == request.maxSelectedItems)
                    stage?.keyboard.leadTo(done);
            },
        };
        width = width_;
        padding = new(20, 16, 20, 20);
        gap = 10;
        surface = GameTheme.panel;

        var list = new Column { gap = 6, stretch = Stretch.Width };
        foreach (object item in request.getSelectableItems()!)
            list.add(rowOf(Target.of(item, game.sc, game.seats.viewer)));
        children.Add([
            new Label(request.text) { font = Cuts.heading.sized(21), wrap = true },
            // If no target is on the map, for example because they are destroyed units, the text asks the player to choose from the list
            // only.
            new Label(
                L.str(
                    rows.Exists(one => one.target.region != null) ? "CardsGUI_ChooseHere" : "CardsGUI_ChooseFrom",
                    request.countText,
                    request.numSelectable
                )
            )
            {
                font = Cuts.note,
                color = Palette.secondary,
            },
            new ScrollView(list) { stretch = Stretch.Width, maxHeight = 430 },
            done,
        ]);
    }

    public UserSelectionRequest request { get; }

    /// <summary>Ends when the player has confirmed the choice, or when the card table is closed.</summary>
    public Task answer => over.Task;

    Choice rowOf(Target target)
    {
        int number = rows.Count + 1;
        bool isOutOfSight = request is RegionSelectionRequest { isToLook: true } && !game.sight.isKnown(target.region);
        // The rows of the player's own units show their strength points, which the player needs to know to decide which unit to reinforce
        // or to spare.
        var steps = new StepPips { anchor = Anchor.left };
        steps.show(target is { item: QV_Unit unit, region: not null } && game.seats.viewer?.owns(unit.nation) == true ? unit : null);
        var row = new Choice
        {
            group = group,
            minHeight = 64,
            padding = (12, 0),
            gap = 12,
            children =
            {
                new NumberDisc(number),
                target.face(game.map),
                new Column
                {
                    stretch = Stretch.Width,
                    gap = -2,
                    children =
                    {
                        new Label(target.name) { font = Cuts.row, overflow = Overflow.Shrink },
                        new Row
                        {
                            gap = 10,
                            children =
                            {
                                new Label(target.note)
                                {
                                    font = Cuts.note,
                                    color = Palette.secondary,
                                    visible = target.note != "",
                                },
                                new Label(L.str("CardsGUI_OutOfSight"))
                                {
                                    font = Cuts.note,
                                    color = Palette.alarm,
                                    visible = isOutOfSight,
                                },
                                steps,
                            },
                        },
                    },
                },
            },
        };
        row.clicked = () => marks.reveal(target);
        rows.Add((target, row));
        return row;
    }

    protected override void appeared()
    {
        base.appeared();
        var map = game.map;
        map.onUnitStackClicked += choose;
        map.onRegionClicked += choose;
        map.onStructureClicked += choose;
        marks.show(rows, marks.click);
        update();
        if (rows.Count == 0)
            return;
        marks.reveal(rows[0].target);
        stage!.keyboard.leadTo(rows[0].row);
    }

    protected override void vanished(StageRoot stage)
    {
        base.vanished(stage);
        var map = game.map;
        map.onUnitStackClicked -= choose;
        map.onRegionClicked -= choose;
        map.onStructureClicked -= choose;
        marks.clear();
        foreach (var (target, _) in rows)
            map.regionViewFor(target.region)?.setSelectState(RegionState.None);
        over.TrySetResult();
    }

    void choose(RegionAnchorUnitView counter) =>
        choose(rows.Find(one => one.target.stands(counter)).row ?? rowIn(counter.regionView), counter.regionView);

    void choose(RegionView view) => choose(rowIn(view), view);

    /// <summary>Chooses a target after a click on a town: the town itself or units inside it. If there is none, chooses another target in
    /// the same region.</summary>
    void choose(QV_Structure town)
    {
        var view = game.map.regionViewFor(game.sc.regions.withStructure(town))!;
        choose(rows.Find(one => one.target.region == view.region && one.target.isInTown).row ?? rowIn(view), view);
    }

    Choice? rowIn(RegionView view) => rows.Find(one => one.target.region == view.region).row;

    /// <summary>Chooses a target that was clicked on the map. If there is none, a text on the map says so.</summary>
    void choose(Choice? row, RegionView view)
    {
        if (row != null)
            marks.click(row);
        else
            game.map.tell(
                view,
                L.str("CardsGUI_NoTarget"),
                panels: new(0, 0, stage!.size.X - windowPoint(Vector2.Zero).X / stage.scale, 0)
            );
    }

    /// <summary>Cancels the choice of the target that was chosen last. False when no target is chosen.</summary>
    public bool stepBack()
    {
        if (group.allChosen is not [.., var last])
            return false;
        last.chosen = false;
        update();
        return true;
    }

    void update()
    {
        foreach (var place in rows.GroupBy(one => one.target.region))
            game.map.regionViewFor(place.Key)
                ?.setSelectState(place.Any(one => one.row.chosen) ? RegionState.Selected : RegionState.Selectable);
        var chosen = rows.FindAll(one => one.row.chosen);
        done.ask(
            !group.isComplete ? L.str("CardsGUI_StillToChoose", group.missing)
                : chosen.Count == 1 ? L.str("CardsGUI_Choose", chosen[0].target.name)
                : L.str("CardsGUI_ChooseThese"),
            group.isComplete,
            "confirm"
        );
    }

    void confirm()
    {
        foreach (var (target, row) in rows)
            if (row.chosen)
                request.selectItem(target.item);
        remove();
    }
}
