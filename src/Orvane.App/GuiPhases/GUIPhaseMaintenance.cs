namespace Orvane.App;

/// <summary>The screen for the upkeep of the army. The player pays stack by stack while there is enough money, then chooses the units that
/// suffer because the rest was not paid. The money is taken only at the end of the phase. Until then, the numbers show what will be
/// left.</summary>
sealed partial class GUIPhaseMaintenance : GUIScene
{
    readonly ZUN_PhaseMaintenance phase;
    readonly PanelHead head = new("");
    readonly Label treasury = figure(),
        cost = figure(),
        costCaption = caption("General_Cost_Cap"),
        missing = new() { font = Cuts.heading, color = Palette.ink },
        leaves =
            new()
            {
                font = Cuts.caption.sized(16),
                color = Palette.secondary,
                stretch = Stretch.Width,
            },
        tooDear =
            new()
            {
                font = Cuts.caption.sized(16),
                color = Palette.alarm,
                wrap = true,
                stretch = Stretch.Width,
            },
        unitsTitle = new() { font = Cuts.row },
        unitsHint = new() { font = Cuts.caption, color = Palette.secondary };
    readonly Node shortage;
    readonly Row columns;
    readonly ChoiceList<MaintenanceStack> stacks;
    readonly UnitList units;
    readonly Column unitsBox;
    readonly NextPhaseButton next = new("")
    {
        activateOnReturnKey = true,
        allowAIAutoPass = true,
        minWidth = 320,
    };

    public GUIPhaseMaintenance(GameScene game)
        : base(game)
    {
        phase = sc.phases.the<ZUN_PhaseMaintenance>();
        stacks = new(row)
        {
            gap = 8,
            stretch = Stretch.Width,
            maxHeight = 398,
            changed = _ => update(),
        };
        units = new(UnitForm.Small)
        {
            choice = UnitChoice.None,
            // The list is higher than its units, so that there is room for the scroll bar below them.
            height = 118,
            margin = new(0, 0, 0, -8),
            stretch = Stretch.Width,
            dress = mark,
            entryClicked = entry => chooseUnit(entry.units[0]!),
        };
        shortage = new Node
        {
            padding = (14, 8),
            surface = new Flat(Palette.alarm),
            children = { missing },
        };
        head.children.Add([sum(caption("General_Treasury_Cap"), treasury), sum(costCaption, cost), shortage]);
        columns = new()
        {
            stretch = Stretch.Width,
            padding = new(278, 0, 16, 0),
            children = { caption("Upkeep_IfUnpaid"), new Space(), caption("General_Cost_Cap") },
        };
        unitsBox = new()
        {
            stretch = Stretch.Width,
            padding = new(14, 10, 14, 18),
            gap = 6,
            surface = new Framed(Palette.well, Palette.rowLine),
            children =
            {
                new Row { gap = 12, children = { unitsTitle, unitsHint } },
                units,
            },
        };
        next.clicked = onNextPhase;
        window = new Column
        {
            anchor = Anchor.center,
            width = 760,
            padding = new(26, 22, 26, 26),
            gap = 10,
            surface = GameTheme.panel,
            children =
            {
                head,
                columns,
                stacks,
                tooDear,
                unitsBox,
                new Row
                {
                    stretch = Stretch.Width,
                    margin = new(0, 12, 0, 0),
                    children = { leaves, next },
                },
            },
        };
        show();
    }

    public override bool isPhaseScene => true;

    MaintenanceModeType mode => phase.currentMode;

    IEnumerable<MaintenanceStack> all => [.. listOf(DomainType.Land), .. listOf(DomainType.Sea), .. listOf(DomainType.Air)];

    IReadOnlyList<MaintenanceStack> listOf(DomainType domain) => phase.maintenanceList(domain)?.toList ?? [];

    IEnumerable<MaintenanceStack> listed =>
        mode switch
        {
            MaintenanceModeType.Maintenance => all.Where(item => !item.paid && phase.canPay(item.stack)),
            MaintenanceModeType.Disband => all.Where(item => !item.paid && item.domain == DomainType.Land),
            _ => all,
        };

    int stillToChoose => all.Where(item => !item.paid && item.domain == DomainType.Land).Sum(item => Math.Max(0, item.disbandCount()));

    /// <summary>Called when the main button is pressed. Pays for the chosen stack, shows the result, or ends the phase, whatever comes
    /// next.</summary>
    public override void onNextPhase()
    {
        if (mode == MaintenanceModeType.Maintenance && stacks.chosen is { } stack)
            decide(() => phase.pay(stack.stack));
        else if (mode == MaintenanceModeType.Disband)
            decide(() => phase.currentMode = MaintenanceModeType.Summary);
        else
            base.onNextPhase();
    }

    void chooseUnit(QV_Unit unit)
    {
        if (mode == MaintenanceModeType.Disband && stacks.chosen is { } item)
            decide(() => phase.disbandUnit(item.stack, unit));
        else
        {
            showInfo(unit);
            hideWindow();
            game.map.moveTo(game.map.regionViewFor(regionOf(unit))!.position, Map.zoomMapExamineStack).unawaited();
        }
    }

    /// <summary>Marks several units that will suffer because their stack was not paid. Units that are already marked stay marked, and no
    /// more units are marked than necessary.</summary>
    void chooseStretch(IReadOnlyList<StackCounters> entries)
    {
        if (stacks.chosen is { } item)
            decide(() =>
            {
                foreach (var entry in entries)
                    if (!isMarked(entry.units[0]!))
                        phase.disbandUnit(item.stack, entry.units[0]!);
            });
    }

    void decide(Action wish) =>
        war.order(() =>
        {
            wish();
            show();
            game.hud.updateHUDInfos();
            return Task.CompletedTask;
        });

    void show()
    {
        if (mode == MaintenanceModeType.Disband && stillToChoose == 0 && !listed.Any())
            phase.currentMode = MaintenanceModeType.Summary;
        stacks.marksChoice = mode != MaintenanceModeType.Summary;
        stacks.show(listed);
        if (!stacks.hasChoice && mode != MaintenanceModeType.Summary && stacks.items.Count > 0)
            stacks.chosen = stacks.items.FirstOrDefault(item => mode == MaintenanceModeType.Maintenance || item.disbandCount() > 0)
                ?? stacks.items[0];
        update();
    }

    void update()
    {
        int left = phase.projectedPlayerTreasury,
            unpaid = phase.totalUnpaid();
        // At the end, the screen shows the upkeep that was paid, and before that the upkeep that is still unpaid.
        bool isPaid = mode == MaintenanceModeType.Summary;
        (treasury.text, cost.text) = ($"{left}", $"{(isPaid ? phase.stackMaintenanceCost(DomainType.All) - unpaid : unpaid)}");
        costCaption.text = L.str(isPaid ? "Upkeep_Paid" : "Upkeep_Unpaid");
        shortage.visible = mode == MaintenanceModeType.Maintenance;
        missing.text = L.str("Upkeep_Short", unpaid - left);
        columns.visible = mode == MaintenanceModeType.Maintenance;
        // Names the stacks that the player can no longer afford. They are missing in the list, but their upkeep is still part of the unpaid
        // sum.
        var beyond = mode == MaintenanceModeType.Maintenance ? all.Where(item => !item.paid && !phase.canPay(item.stack)).ToList() : [];
        tooDear.visible = beyond.Count > 0;
        tooDear.text = L.str("Upkeep_TooDear", string.Join(", ", beyond.Select(item => $"{inText(item)} (<icon=gold> {item.cost})")));
        (head.text, head.wish) = mode switch
        {
            MaintenanceModeType.Maintenance => (L.str("Maintenance_Title"), L.str("Maintenance_Help_Message")),
            MaintenanceModeType.Disband => (L.str("Disbanding_Title"), L.str("Disbanding_Help_Message")),
            _ => (L.str("Maintenance_Summary_Title"), ""),
        };
        showUnits();
        showNext(left);
    }

    void showUnits()
    {
        var item = mode == MaintenanceModeType.Summary ? null : stacks.chosen;
        unitsBox.visible = item != null;
        if (item == null)
            return;
        unitsTitle.text = nameOf(item);
        unitsHint.text = mode == MaintenanceModeType.Disband ? L.str("Upkeep_ClickUnit") : "";
        units.stretchClicked = mode == MaintenanceModeType.Disband ? chooseStretch : null;
        units.show(item.stack);
    }

    void showNext(int left)
    {
        leaves.text = "";
        if (mode == MaintenanceModeType.Maintenance)
        {
            var item = stacks.chosen;
            next.ask(
                item == null ? L.str("Upkeep_ChooseStack") : $"{L.str("Upkeep_Pay", inText(item))}  <icon=gold> {item.cost}",
                item != null,
                ""
            );
            if (item != null && stacks.items.Count > 1)
                leaves.text = L.str("Upkeep_Leaves", $"<icon=gold> {left - item.cost}");
        }
        else if (mode == MaintenanceModeType.Disband)
            next.ask(
                stillToChoose > 0 ? L.str("Upkeep_ChooseMore", stillToChoose) : L.str("Upkeep_SeeResult"),
                stillToChoose == 0,
                "confirm"
            );
        else
            next.ask(NextPhaseButton.onTo(sc), true);
    }

    static Label figure() => new() { font = Cuts.heading.sized(26) };

    static Label caption(string key) => new(L.str(key)) { font = Cuts.caption, color = Palette.secondary };

    static Column sum(Label caption, Label value) =>
        new()
        {
            gap = -2,
            margin = new(8, 0, 0, 0),
            children =
            {
                caption.with(Anchor.right),
                new Row
                {
                    gap = 8,
                    anchor = Anchor.right,
                    children = { Icons.image("gold", 20), value },
                },
            },
        };
}
