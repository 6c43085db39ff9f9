namespace Orvane.App;

/// <summary>Lets the player choose which reinforcements arrive, or in which region, stack or town they are placed. The possible places are
/// marked green on the map.</summary>
sealed class ArrivalChoice : Column
{
    readonly Map map;
    const float wide = 950;

    readonly PlaceButtons places = new() { width = wide };
    readonly Label title = new() { font = Cuts.heading },
        hint = new() { font = Cuts.caption.sized(16), color = Palette.secondary },
        goal =
            new()
            {
                font = Cuts.title,
                overflow = Overflow.Shrink,
                maxWidth = 370,
            },
        company =
            new()
            {
                font = Cuts.caption.sized(16),
                color = Palette.secondary,
                overflow = Overflow.Shrink,
                maxWidth = 370,
            };
    readonly Column destination;
    readonly Label sender = new() { font = Cuts.row, overflow = Overflow.Shrink };
    readonly UnitList units;
    readonly NextPhaseButton confirm;
    UserSelectionRequest? request;
    TaskCompletionSource answered = new();

    public ArrivalChoice(Map map)
    {
        this.map = map;
        anchor = Anchor.bottom;
        margin = new(0, 0, 0, 16);
        gap = 12;
        visible = false;
        units = new()
        {
            stretch = Stretch.Both,
            choice = UnitChoice.None,
            dress = entry => entry.chosen = request is UnitSelectionRequest && request.isSelected(entry.units[0]),
            entryClicked = entry => toggle(entry.units[0]!),
        };
        confirm = new("", finish) { activateOnReturnKey = true, stretch = Stretch.Width };
        destination = new()
        {
            children =
            {
                new Label(L.str("Reinforcements_ArriveIn")) { font = Cuts.caption.sized(17), color = Palette.secondary },
                goal,
                company,
            },
        };
        children.Add([
            places,
            new Column
            {
                width = wide,
                padding = 20,
                gap = 12,
                surface = GameTheme.panel,
                children =
                {
                    new Row
                    {
                        gap = 16,
                        stretch = Stretch.Width,
                        children = { title, hint, new Space(), sender },
                    },
                    new Row
                    {
                        stretch = Stretch.Width,
                        height = 152,
                        gap = 20,
                        children =
                        {
                            units,
                            new Column
                            {
                                width = 376,
                                stretch = Stretch.Height,
                                children = { destination, new Space(), confirm },
                            },
                        },
                    },
                },
            },
        ]);
    }

    /// <summary>Shows the question and waits for the player's answer. Also ends when `giveUp` is called.</summary>
    public async Task answer(UserSelectionRequest asked, Reinforcement arrival)
    {
        request = asked;
        sender.text = L.nameOf(arrival.card);
        answered = new(TaskCreationOptions.RunContinuationsAsynchronously);
        units.show(asked is UnitSelectionRequest ? asked.getSelectableItems()!.Cast<QV_Unit>() : arrival.actualUnits);
        title.text = units.count == 1 ? L.str("Reinforcements_OneArrives") : L.str("Reinforcements_Arrive", units.count);
        visible = true;
        listen(true);
        update();
        await answered.Task;
        listen(false);
        visible = false;
        request = null;
        map.clearRegionsState();
    }

    /// <summary>Cancels the last choice of a unit or place. False when nothing is chosen.</summary>
    public bool stepBack()
    {
        if (request?.getSelection() is not { Count: > 0 } selection)
            return false;
        request.unselectItem(selection[^1]);
        update();
        return true;
    }

    /// <summary>Ends the question without an answer of the player. The computer decides then.</summary>
    public void giveUp() => answered.TrySetResult();

    void listen(bool state)
    {
        map.onRegionClicked -= onRegionClicked;
        map.onStructureClicked -= onTownClicked;
        map.onUnitStackClicked -= onStackClicked;
        if (!state)
            return;
        map.onRegionClicked += onRegionClicked;
        map.onStructureClicked += onTownClicked;
        map.onUnitStackClicked += onStackClicked;
    }

    void onRegionClicked(RegionView view) => pick(item => regionOf(item) == view.region);

    void onTownClicked(QV_Structure town) => pick(item => item == town || regionOf(item)?.structure == town);

    void onStackClicked(RegionAnchorUnitView view) =>
        pick(
            item => item is QV_UnitStackList stack && stack.contains(view.units.unitInFront, false),
            item => regionOf(item) == view.regionView.region
        );

    // Chooses a place after a click on the map. A click can have several meanings, which are tried one after the other, the most likely one
    // first. If several stacks in a region are possible, each further click chooses the next of them.
    void pick(params ReadOnlySpan<Func<object, bool>> meanings)
    {
        if (request is null or UnitSelectionRequest)
            return;
        foreach (var isMeant in meanings)
            if (offered.Where(isMeant).ToList() is { Count: > 0 } meant)
            {
                choosePlace(meant[(meant.IndexOf(chosenPlace!) + 1) % meant.Count]);
                return;
            }
    }

    object? chosenPlace => request?.getSelection().Cast<object>().FirstOrDefault();

    IEnumerable<object> offered => request?.getSelectableItems()?.Cast<object>() ?? [];

    void choosePlace(object item)
    {
        foreach (object last in request!.getSelection().Cast<object>().ToList())
            request.unselectItem(last);
        request.selectItem(item);
        update();
    }

    void toggle(QV_Unit unit)
    {
        if (request is not UnitSelectionRequest several)
            return;
        if (several.isSelected(unit))
            several.unselectItem(unit);
        else
        {
            // If the player has already chosen as many units as allowed, the one that was chosen first is removed.
            if (several.isFull)
                several.unselectItem(several.selection[0]);
            several.selectItem(unit);
        }
        update();
    }

    void finish()
    {
        if (request is { hasEnoughItems: true })
            answered.TrySetResult();
    }

    void update()
    {
        bool asksWho = request is UnitSelectionRequest;
        object? chosen = asksWho ? null : chosenPlace;
        units.update();
        hint.text = request switch
        {
            UnitSelectionRequest => L.str("Reinforcements_ClickUnits", request.minSelectedItems, request.maxSelectedItems),
            StackSelectionRequest => L.str("Reinforcements_ClickStack"),
            StructureSelectionRequest => L.str("Reinforcements_ClickTown"),
            _ => L.str("Reinforcements_ClickRegion"),
        };
        destination.visible = chosen != null;
        goal.text = nameOf(chosen);
        company.text = chosen is QV_UnitStackList friends ? L.str("Reinforcements_Join", L.str(friends.toStack().name)) : "";
        bool isReady = request!.hasEnoughItems;
        confirm.ask(
            isReady ? L.str("Reinforcements_Validate")
                : asksWho ? L.str("Reinforcements_ChooseMore", request.minSelectedItems - request.numSelected)
                // Only the last line of the question is shown, because its other lines name the card, which is already shown above.
                : request.text.Split('\n')[^1],
            isReady,
            "confirm"
        );
        places.visible = false;
        if (!asksWho)
            showPlaces(chosen);
    }

    void showPlaces(object? chosen)
    {
        places.show("", offered.Select(item => (labelOf(item), regionOf(item), item == chosen, (Action)(() => choosePlace(item)))));
        var green = offered.Select(regionOf).ToHashSet();
        foreach (var view in map.views)
            view.setSelectState(
                chosen != null && view.region == regionOf(chosen) ? RegionState.Selected
                : green.Contains(view.region) ? RegionState.Selectable
                : RegionState.None
            );
    }

    /// <summary>Returns the name of a place for its button. If several stacks are in the same place, the name of a unit tells them
    /// apart.</summary>
    string labelOf(object item) =>
        item is QV_UnitStackList stack && offered.Count(other => nameOf(other) == nameOf(item)) > 1
            ? Sums.pair(nameOf(item), L.str(stack.toStack().unitInFront?.shortName))
            : nameOf(item);

    static string nameOf(object? item) =>
        item switch
        {
            QV_Structure town => L.str(town.name),
            QV_UnitStackList { firstUnit: { } unit } when regionOf(item)?.structure is { } town && town.contains(unit) => L.str(
                "CardsGUI_Garrison",
                L.str(town.name)
            ),
            null => "",
            _ => PlaceWords.of(regionOf(item)),
        };

    static QV_Region? regionOf(object item) =>
        item switch
        {
            QV_Region region => region,
            QV_Structure town => GM.regions.withStructure(town),
            QV_UnitStackList { firstUnit: { } unit } => GM.regions.regionWith(unit, true, false),
            _ => null,
        };
}
