namespace Orvane.App;

/// <summary>The screen at the end of a turn. It opens only if there is something to report: victory points at the end of the war, defeated
/// sides, winners, or a turn that has to be sent to another player.</summary>
sealed class GUIPhaseEndTurn : GUIScene
{
    readonly ZUN_PhaseEndTurn phase;
    readonly PanelHead head = new("");
    readonly Column sides = new() { gap = 8, stretch = Stretch.Width };
    readonly Button playOn = new(L.str("EndTurnPanel_ContinueGame")) { minHeight = 60, minWidth = 180 },
        leave =
            new(L.str("EndGamePanel_MainMenu"))
            {
                minHeight = 60,
                minWidth = 180,
                visible = false,
            };
    readonly NextPhaseButton next = new("") { activateOnReturnKey = true, minWidth = 300 };
    readonly Button sendSaveButton;
    readonly Label problem = new()
    {
        color = Palette.alarm,
        wrap = true,
        hasTags = false,
        stretch = Stretch.Width,
        visible = false,
    };
    readonly MapStripes stripes;
    bool isOver;

    public GUIPhaseEndTurn(GameScene game)
        : base(game)
    {
        phase = sc.phases.the<ZUN_PhaseEndTurn>();
        stripes = new(game.map);
        // In the turns of computer players, screens can close by themselves. The screen at the end of a turn does so only if no person
        // plays at this device, because everybody should be able to read about defeats and victories.
        next.allowAIAutoPass = !sc.players.Any(sc.isLocalHuman);
        leave.clicked = () => game.backToMainMenu().unawaited();
        playOn.clicked = () =>
        {
            war.isPlayedOn = true;
            close();
        };
        sendSaveButton = new Button(Icons.path("mail"), L.str("EndTurnPanel_Send"), () => onSendSaveButtonPressed().unawaited())
        {
            look = GameTheme.nextButton,
            shortcut = Keys.Enter,
            minWidth = 300,
            visible = false,
        };
        window = new Column
        {
            anchor = Anchor.center,
            width = 680,
            padding = new(26, 22, 26, 26),
            gap = 14,
            surface = GameTheme.panel,
            children =
            {
                head,
                new ScrollView(sides) { stretch = Stretch.Width, maxHeight = 480 },
                problem,
                new Row
                {
                    anchor = Anchor.right,
                    gap = 12,
                    children = { leave, playOn, next, sendSaveButton },
                },
            },
        };
        if (phase.hasEndGameGains)
            showGains();
        else
            displayVictoryConditions();
    }

    /// <summary>Whether the screen closes together with its phase. If the turn has to be sent to another player, the screen stays open
    /// until that is done.</summary>
    public override bool isPhaseScene => !isOver;

    /// <summary>Lists the victory points that each side gets at the end of the war: for its regions and towns, and for valuable units that
    /// have survived. The regions are also marked on the map.</summary>
    void showGains()
    {
        head.text = L.str("EndTurnPanel_EndGameVPTitle");
        Dictionary<QV_NationSide, List<(string name, int points)>> gains = [];
        foreach (var (id, points) in phase.endGameRegionGains ?? [])
            if (sc.regions[id] is { nationSide: { } holder } region)
                add(holder, region.name, points, region);
        foreach (var (id, points) in phase.endGameStructureGains ?? [])
            if (sc.structures[id] is { } town && sc.nationSides.sideFor(town.nation) is { } holder)
                add(holder, town.name, points, sc.regions.withStructure(town));
        foreach (var unit in phase.endGameValuableUnits ?? [])
            if (sc.nationSides.sideFor(unit.nation) is { } owner)
                add(owner, unit.name, unit.onSurvivalVPGain, null);

        foreach (var (side, list) in gains)
            if (sc.players.with(side) != null)
                sides.add(
                    new SideEntry(
                        side,
                        L.str("EndTurnPanel_SideControls", L.str(side.name)),
                        string.Join(
                            "\n",
                            list.Select(gain => Sums.pair(L.str(gain.name), L.str("EndTurnPanel_nVP", Sums.change(gain.points))))
                        ),
                        list.Exists(gain => gain.points > 0)
                    )
                );
        playOn.visible = false;
        next.ask(L.str("EndTurnPanel_Results"), true);
        next.clicked = continueToOutcome;

        void add(QV_NationSide side, string name, int points, QV_Region? place)
        {
            if (points == 0)
                return;
            if (!gains.TryGetValue(side, out var list))
                gains[side] = list = [];
            list.Add((name, points));
            stripes.lay(place, SideLooks.of(side).color);
        }
    }

    void continueToOutcome()
    {
        sides.children.clear();
        if (phase.hasOutcomeToTell(sc) || phase.isToBeSent(sc))
            displayVictoryConditions();
        else
            close();
    }

    void displayVictoryConditions()
    {
        if (phase.hasOutcomeToTell(sc))
            showOutcome();
        if (!phase.isToBeSent(sc))
            return;
        if (!phase.hasOutcomeToTell(sc))
        {
            head.text = L.str("EndTurnPanel_Title", sc.currentTurn);
            head.wish = L.str("EndTurnPanel_NextFarAway", L.str(sc.nextPlayer(true)!.name));
        }
        playOn.visible = leave.visible = next.visible = false;
        sendSaveButton.visible = true;
    }

    /// <summary>Ends the phase and sends the turn to the next player. If sending fails, the player can press the button again, which then
    /// only repeats the sending.</summary>
    async Task onSendSaveButtonPressed()
    {
        sendSaveButton.enabled = false;
        if (!isOver)
        {
            isOver = true;
            if (!await war.finishTurn())
                return;
        }
        if (await game.sendPBEMSave() is not { } trouble)
        {
            await game.backToMainMenu();
            return;
        }
        problem.text = $"{L.str("PBEM_CannotSendSave")}. {trouble}";
        problem.visible = true;
        sendSaveButton.text = L.str("EndTurnPanel_SendAgain");
        sendSaveButton.enabled = true;
    }

    void showOutcome()
    {
        var scenario = sc.current!;
        bool isDecided = scenario.outcomeType != GameOutcomeType.None;
        head.text = L.str("EndTurnPanel_Title", scenario.currentTurn);
        var beaten = (scenario.loosingConditions ?? []).FindAll(condition => condition.turnMet == scenario.currentTurn);
        head.wish = isDecided
            ? L.str("EndTurn_Decided")
            : L.str("EndTurn_GoesOnWithout", string.Join(", ", beaten.Select(condition => L.str(condition.side?.name)).Distinct()));
        if (scenario.outcomeType == GameOutcomeType.WonLastSurvivor && sc.players.notLoosingPlayers is [var survivor])
            sides.add(new SideEntry(survivor.nationSide!, L.str(survivor.name), L.str("VictoryCondition_WonLastSurvivor"), true));
        foreach (var condition in scenario.winningConditions ?? [])
            addCondition(condition, isGood: true);
        foreach (var condition in beaten)
            addCondition(condition, isGood: false);

        playOn.visible = isDecided && scenario.currentTurn < scenario.lastTurn;
        // If all people at this device have lost, they can leave the war, or watch how the other players end it.
        leave.visible = !isDecided && !sc.players.Any(player => sc.isLocalHuman(player) && !player.eliminated);
        next.ask(
            L.str(
                isDecided ? "EndTurnPanel_FinishGame"
                : leave.visible ? "EndTurnPanel_Watch"
                : "EndTurnPanel_ContinueGame"
            ),
            true
        );
        next.clicked = onNextPhase;
    }

    void addCondition(VictoryCondition condition, bool isGood)
    {
        if (condition.side is { } side)
            sides.add(new SideEntry(side, L.str(sc.players.with(side)?.name ?? side.name), L.told(condition.description), isGood));
    }

    protected override void closed()
    {
        stripes.clear();
        base.closed();
    }

    sealed class SideEntry : Row
    {
        public SideEntry(QV_NationSide side, string name, string words, bool isGood)
        {
            stretch = Stretch.Width;
            padding = (16, 12);
            gap = 16;
            surface = new Framed(Palette.well, isGood ? Palette.rowLine : Palette.alarm);
            children.Add([
                new FlagFace(SideLooks.of(side)) { size = new(54, 35), anchor = Anchor.top },
                new Column
                {
                    stretch = Stretch.Width,
                    children =
                    {
                        new Label(name) { font = Cuts.row.sized(19) },
                        new Label(words)
                        {
                            font = Cuts.caption.sized(16),
                            color = isGood ? Palette.signal : Palette.alarm,
                            wrap = true,
                        },
                    },
                },
            ]);
        }
    }
}
