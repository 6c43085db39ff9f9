namespace Orvane.App;

/// <summary>Shows the units of the selected stack. The player can choose some of them, drag them
/// onto the map, and give them orders.</summary>
sealed class UnitStackViewer : Node
{
    const float entry = 124,
        besides = 406,
        widest = 1204;

    // The room to the right of the panel, which the buttons at the lower edge of the screen need.
    const float free = 371;

    readonly GameScene game;
    readonly Label title = new() { font = Cuts.heading.sized(23) },
        hint =
            new()
            {
                font = Cuts.note,
                color = Palette.secondary,
                // The instruction may need up to three lines, because the panel is narrow if it contains few units.
                wrap = true,
                lineHeight = 1.1f,
                stretch = Stretch.Width,
                isInstruction = true,
            };
    readonly Button element = new(Icons.path("land"), "") { look = GameTheme.button with { height = 36 } };
    readonly Grid orders = new()
    {
        columns = 2,
        gap = new(8, 8),
        width = 340,
        height = 148,
    };
    readonly UnitList list,
        aboard;
    readonly Row aboardRow;
    readonly Label aboardTitle = new() { font = Cuts.row },
        aboardNote = new() { font = Cuts.note, color = Palette.secondary };
    QV_UnitStack units = new();
    double closedAt;

    public UnitStackViewer(GameScene game)
    {
        this.game = game;
        name = "stack";
        anchor = Anchor.bottomLeft;
        margin = new(16, 0, free, 16);
        stretch = Stretch.Width;
        surface = GameTheme.panel;
        padding = new(20, 14, 20, 22);
        visible = false;
        list = new()
        {
            choice = UnitChoice.Several,
            // The list is higher than its units, so that there is room for the scroll bar below them.
            height = 156,
            margin = new(0, 0, 0, -8),
            anchor = Anchor.topLeft,
            stretch = Stretch.Width,
            lifted = game.map.march,
            chosenChanged = writeChoice,
        };
        aboard = new(UnitForm.Line)
        {
            choice = UnitChoice.Several,
            height = 50,
            stretch = Stretch.Width,
            lifted = game.map.march,
        };
        aboardRow = new()
        {
            height = 62,
            margin = new(0, 8, 0, 0),
            gap = 16,
            stretch = Stretch.Width,
            children =
            {
                Icons.image("transport", 22, Palette.secondary),
                new Column { gap = -2, children = { aboardTitle, aboardNote } },
                aboard,
            },
        };
        element.clicked = nextElement;
        children.Add(
            new Column
            {
                stretch = Stretch.Width,
                children =
                {
                    new Row
                    {
                        stretch = Stretch.Width,
                        height = 48,
                        gap = 14,
                        children = { title, hint, element, closing() },
                    },
                    aboardRow,
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 16,
                        children =
                        {
                            list,
                            new Node
                            {
                                width = 1,
                                stretch = Stretch.Height,
                                surface = new Flat(Palette.keyline),
                            },
                            orders,
                        },
                    },
                },
            }
        );
    }

    Button closing()
    {
        var button = GameTheme.iconButton("close", 36, L.str("Stack_Close"));
        button.clicked = () =>
        {
            game.signal(PathGameData.soundClose);
            close();
        };
        return button;
    }

    /// <summary>Whether the panel is at the upper edge of the screen, so that it does not cover the selected stack at the lower
    /// edge.</summary>
    public bool isAbove
    {
        get;
        set
        {
            field = value;
            // During purchases the panel is higher up, because the units for sale are below it.
            (anchor, margin) = value
                ? (Anchor.topLeft, new Edges(16, 100, free, 0))
                : (Anchor.bottomLeft, new(16, 0, free, game.sc.phases.currentPhaseType == GamePhaseType.Purchase ? 290 : 16));
            // When the player chooses a ship, the panel grows by the row with the units aboard. The row is where the panel grows, so that the
            // other units stay under the pointer.
            aboardRow.parent!.children.Insert(value ? 3 : 1, aboardRow);
        }
    }

    /// <summary>Shows the units of the selected stack, or units that are still being built.</summary>
    public void show(QV_UnitStack chosen)
    {
        // Opening the panel makes a sound, but not if it was closed only a moment ago because another stack was selected.
        if (!visible && stage!.seconds - closedAt > .1)
            game.signal(PathGameData.soundOpen);
        if (!visible)
            isAbove = false;
        visible = true;
        list.chooseNone();
        list.domain =
            game.sc.phases.currentMoveDomain is var moving && chosen.toUnit().Exists(unit => unit.canFightInDomain(moving))
                ? moving
                : DomainType.None;
        write(chosen);
        list.showStart();
    }

    public void close()
    {
        if (visible)
            closedAt = stage!.seconds;
        visible = false;
        game.map.chosenPart = null;
    }

    /// <summary>Updates the panel. Units that have moved away or died are removed from it. Call this after something has changed in the
    /// war.</summary>
    public void update()
    {
        if (!visible)
            return;
        var now = game.map.selectedUnitView is { } counter
            ? counter.units
            : new QV_UnitStack(units.toUnit().FindAll(unit => unit.isInProduction));
        if (now.isEmpty)
            close();
        else
            write(now);
    }

    void write(QV_UnitStack now)
    {
        units = now;
        var region = game.sc.regions.regionWith(now[0], true, true) ?? game.sc.regions.getProductionRegion(now[0]);
        title.text = L.nameOf(region);
        list.show(now);
        maxWidth = MathF.Min(widest, besides + entry * now.count);
        writeChoice();
    }

    void writeChoice()
    {
        var chosen = list.chosen;
        game.map.chosenPart = chosen;
        hint.text = hintFor(chosen);
        writeElement();
        orders.children.clear();
        foreach (var order in StackOrder.offered(new(game.sc, units, chosen)))
            orders.add(new UnitActionButton(order, units) { clicked = () => give(order).unawaited() });
        for (int empty = orders.children.Count; empty < StackOrder.most; empty++)
            orders.add(new Node { size = new(UnitActionButton.wide, 70), surface = new Flat(Palette.well.faded(.6f)) });
        writeAboard(chosen);
    }

    string hintFor(QV_UnitStack chosen)
    {
        var moving = game.sc.phases.currentMoveDomain;
        if (chosen.isEmpty)
            return units.count == 1 ? "" : L.str("Stack_Hint");
        string count = $"<color=green><b>{L.str("Stack_Chosen", chosen.count, units.count)}</b></color>";
        return chosen.count == units.count || !units.hasMoveDomain(moving)
            ? count
            : $"{count} {L.str($"Stack_Drag{(chosen.count == 1 ? "One" : "")}_{moving}")}";
    }

    /// <summary>If the player has chosen a single transport ship, shows the units aboard it.</summary>
    void writeAboard(QV_UnitStack chosen)
    {
        var ship = chosen.count == 1 && chosen[0]!.isTransport ? chosen[0] : null;
        aboardRow.visible = ship != null;
        if (ship == null)
            return;
        aboardTitle.text = L.str("Stack_Aboard", ship.transportedCost, ship.transportCapacity);
        aboard.emptyText = L.str("Stack_NobodyAboard");
        var load = ship.transportedUnits ?? new();
        aboard.show(load);
        // Counts the units that cannot leave the ship. In a port they need move points for that, and units that have just gone aboard have
        // none left.
        int staying = ship.insideStructure ? load.Count(unit => unit.moveRange(true) == 0) : 0;
        aboardNote.text = staying > 0 ? L.str("Stack_StayAboard", staying) : L.str("Stack_DragAshore");
        aboardNote.visible = !load.isEmpty && game.sc.phases.current is ZUN_PhaseLandMovement;
    }

    void writeElement()
    {
        var elements = (DomainType[])[DomainType.Land, DomainType.Sea, DomainType.Air];
        element.visible = elements.Count(fights) > 1;
        var shown = list.domain == DomainType.None ? UnitNumbers.domainOf(units[0]!) : list.domain;
        element.text = L.str($"Stack_Strength_{shown}");
        ((Image)element.children[0]).show(Icons.path($"{shown}".ToLowerInvariant()));
    }

    bool fights(DomainType domain) =>
        units.toUnit().Exists(unit => unit.isLeader ? unit.isLeaderInDomain(domain) : unit.canFightInDomain(domain));

    void nextElement()
    {
        var shown = list.domain == DomainType.None ? UnitNumbers.domainOf(units[0]!) : list.domain;
        var next = LocalTypes.nextDomainType(shown);
        while (next != shown && !fights(next))
            next = LocalTypes.nextDomainType(next);
        list.domain = next;
        writeElement();
    }

    Task<bool> mayDisband(QV_UnitStack leaving)
    {
        var answer = game.alerts.alertDisbandUnit();
        if (leaving.transportedUnitsCount > 0)
            game.alerts.appendLine(L.str("Order_Disband_Load"));
        return answer;
    }

    async Task give(StackOrder order)
    {
        // Ignores the second click of a double click. It would cancel the order, because the button for that is now in the same place.
        // Submarines could then not hide again in this turn.
        if (stage!.pointer.isDoubleClick)
            return;
        if (order is DisbandOrder && !await mayDisband(order.units))
            return;
        if (order is CancelProductionOrder && !await game.alerts.alertCancelUnitProduction())
            return;
        bool isNoted = game.war.order(async () =>
        {
            if (!await order.carryOut())
                game.hud.log.tell(L.str("Order_TooLate"));
            update();
            game.hud.updateMovement();
        });
        if (!isNoted)
            game.hud.log.tell(L.str("Order_TooLate"));
    }
}
