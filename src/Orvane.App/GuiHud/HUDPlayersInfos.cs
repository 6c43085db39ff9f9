namespace Orvane.App;

/// <summary>The bar at the top of the screen. It shows the treasury and the victory points of the player, and the victory points and number
/// of cards of the opponents.</summary>
sealed class HUDPlayersInfos : Node
{
    readonly GameScene scene;
    readonly HUDCurrentNation currentNation = new();
    readonly HUDFigure treasury = new("gold", ""),
        victoryPoints = new("victory-points", "General_VictoryPoints");
    readonly HUDBlockTension tension = new();
    readonly HUDEnemyNation enemyNationA = new(),
        enemyNationB = new();
    readonly Row own,
        others;

    public HUDPlayersInfos(GameScene scene)
    {
        this.scene = scene;
        stretch = Stretch.Width;
        height = 60;
        padding = (16, 0);
        surface = new Drawn(paintBar);
        own = new()
        {
            anchor = Anchor.left,
            gap = 22,
            children = { currentNation, treasury, victoryPoints, tension },
        };
        var log = button("log", "HUD_Log", () => scene.hud.log.toggle());
        log.undoesItself = true;
        others = new()
        {
            anchor = Anchor.right,
            gap = 22,
            children =
            {
                enemyNationA,
                enemyNationB,
                new Row
                {
                    gap = 8,
                    children = { log, button("save", "HUD_Save", scene.openSaves), button("options", "HUD_Options", scene.openOptions) },
                },
            },
        };
        children.Add([own, others]);
    }

    /// <summary>The left end of the free part in the middle of the bar. `freeTo` is its right end.</summary>
    public float freeFrom => padding.left + own.size.X;
    public float freeTo => size.X - padding.right - others.size.X;

    static readonly ControlStyle iconButton = GameTheme.button with { height = 38, padding = default };

    static Button button(string icon, string tip, Action clicked) =>
        new()
        {
            children = { Icons.image(icon, 22) },
            clicked = clicked,
            width = 38,
            look = iconButton,
            tipContent = Tooltip.of(L.str(tip)),
        };

    static void paintBar(IPainter painter, Rect area)
    {
        painter.fill(area, Palette.panel);
        painter.fill(new(area.x, area.bottom - 3, area.width, 1), Palette.keyline);
        painter.fill(new(area.x, area.bottom - 1.5f, area.width, 1.5f), Palette.edge);
    }

    /// <summary>Whether the bar still shows the old treasury. That is so while the player has not yet seen the die of a card that changes
    /// it.</summary>
    public bool holdsTreasury { get; set; }

    /// <summary>Returns the player's treasury. While the player pays the upkeep, returns what will be left after the payments chosen so
    /// far, although the money is taken only at the end of the phase.</summary>
    int moneyOf(QV_Player player) =>
        scene.sc.phases.current is ZUN_PhaseMaintenance upkeep && upkeep.currentPlayer == player
            ? upkeep.projectedPlayerTreasury
            : player.treasury;

    /// <summary>Updates the bar. It shows the values of the player who sits at this screen, and the victory points of the
    /// opponents.</summary>
    public void update()
    {
        var sc = scene.sc;
        if (sc.current is not { } scenario || (scene.seats.viewer ?? sc.players.current) is not { nationSide: { } side } player)
            return;
        currentNation.update(player, player == sc.players.current);
        if (!holdsTreasury)
        {
            int money = moneyOf(player);
            treasury.show(money);
            treasury.tipContent = Tooltip.of($"{L.str("General_Treasury_Cap")}\n\n{Money.sum($"{money}")}");
        }
        showPoints(player.victoryPoints, side.winningScore, scenario.nextTurnToWinByPoints(side), scenario.currentTurn);
        int change = tension.update(scenario);
        if (change != 0)
            scene.signal(change > 0 ? PathGameData.soundTensionRises : PathGameData.soundTensionFalls);

        var next = sc.nextPlayer(player, false);
        enemyNationA.setPlayer(next, scenario);
        enemyNationB.setPlayer(sc.players.count > 2 && sc.nextPlayer(next, false) is { } other && other != player ? other : null, scenario);
    }

    /// <summary>Shows the victory points and, if they can win the war, how many it takes and from which turn on.</summary>
    /// <param name="firstTurn">The next turn at whose end points win. Null if they do not win the war.</param>
    void showPoints(int points, int goal, int? firstTurn, int turn)
    {
        string beside = "",
            tip = L.str("General_VictoryPoints");
        if (goal > 0 && firstTurn != null)
        {
            bool isLater = firstTurn > turn;
            beside = L.str("HUD_OfGoal", goal) + (isLater ? "\n" + L.str("HUD_GoalLater", firstTurn) : "");
            tip += "\n\n" + L.str(isLater ? "HUD_GoalLaterTip" : "HUD_GoalTip", goal, firstTurn);
        }
        victoryPoints.show(points, beside);
        victoryPoints.tipContent = Tooltip.of(tip);
    }
}

/// <summary>The flag and the name of the player who sits at the screen.</summary>
sealed class HUDCurrentNation : Row
{
    readonly Label title = new() { font = Cuts.heading.sized(20) };
    SideLook? shown;

    public HUDCurrentNation() => gap = 11;

    public void update(QV_Player player, bool isPlaying)
    {
        string called = L.str(player.name);
        tipContent = Tooltip.of(
            $"{(isPlaying ? L.str("Tooltip_ActiveNationShield", called) : called)}\n\n{L.str("Tooltip_HUD_CurrentNationFlag")}"
        );
        title.text = called;
        var look = SideLooks.of(player.nationSide);
        if (look == shown)
            return;
        shown = look;
        children.clear();
        children.Add([new FlagFace(look) { size = new(54, 35) }, title]);
    }
}

/// <summary>An icon with a number. The number becomes larger for a moment when it changes.</summary>
sealed class HUDFigure : Row
{
    readonly Label value = new() { font = Cuts.heading },
        note =
            new()
            {
                font = Cuts.caption,
                color = Palette.secondary,
                margin = new(0, 0, -4, 0),
            };
    readonly Image sign;
    readonly string icon;

    public HUDFigure(string icon, string tip, float size = 22, Font? font = null)
    {
        gap = 8;
        this.icon = icon;
        sign = Icons.image(icon, size);
        if (font != null)
            value.font = font;
        if (tip != "")
            tipContent = Tooltip.of(L.str(tip));
        children.Add([sign, value, note]);
    }

    public void show(int number, string beside = "")
    {
        // Updates the icon as well as the number, because players who share the screen may have different currencies.
        sign.show(Icons.path(icon));
        string next = number.ToString();
        if (value.text != "" && value.text != next)
        {
            // If the number changes while it is still jumping, the jump starts again from the usual size.
            value.stopTweens();
            value.scale = Vector2.One;
            value.punch(.25f, .5f, 2);
        }
        value.text = next;
        note.text = beside;
        note.visible = beside != "";
    }
}

/// <summary>The flag of an opponent, with victory points and the number of cards.</summary>
sealed class HUDEnemyNation : Row
{
    static readonly Font digits = Cuts.row.sized(19);

    readonly HUDFigure victoryPoints = new("victory-points", "", 18, digits),
        cards = new("card", "", 18, digits);
    SideLook? shown;

    public HUDEnemyNation()
    {
        gap = 11;
        visible = false;
    }

    public void setPlayer(QV_Player? player, QV_ScenarioModel scenario)
    {
        visible = player != null;
        if (player == null)
            return;
        string goal =
            player.nationSide is { winningScore: > 0 } side && scenario.nextTurnToWinByPoints(side) != null
                ? "\n" + L.str("HUD_WinsWith", side.winningScore)
                : "";
        tipContent = Tooltip.of(
            $"{L.str("Tooltip_OpposingNationShield", L.str(player.name))}\n{Sums.pair(L.str("General_Treasury_Cap"), player.treasury)}{goal}\n\n{L.str("Tooltip_Delayed_OpposingNationShield")}"
        );
        victoryPoints.show(player.victoryPoints);
        cards.show(player.cardsInHandCount);
        var look = SideLooks.of(player.nationSide);
        if (look == shown)
            return;
        shown = look;
        children.clear();
        children.Add([new FlagFace(look) { size = new(41, 27) }, victoryPoints, cards]);
    }
}

sealed class HUDBlockTension : Node
{
    readonly HUDFigure figure = new("tension", "");

    int? previousValue;

    public HUDBlockTension() => children.Add(figure);

    /// <summary>Shows the tension between the sides. Returns by how much it has changed since the last call.</summary>
    public int update(QV_ScenarioModel scenario)
    {
        visible = scenario.usesTensionIndex;
        if (!visible)
            return 0;
        int change = scenario.tensionIndex - (previousValue ?? scenario.tensionIndex);
        previousValue = scenario.tensionIndex;
        figure.show(scenario.tensionIndex);
        figure.tipContent = Tooltip.of(L.str("Tooltip_TI", L.told(scenario.tensionIndexName)));
        return change;
    }
}
