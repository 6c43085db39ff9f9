namespace Orvane.App;

/// <summary>Knows which of the players at this device sits at the screen. If several people share it, the secrets of a player are hidden
/// until that player has taken the seat.</summary>
sealed class Seats(GameScene game) : IWarListener
{
    Task sitting = Task.CompletedTask;

    /// <summary>The player who has taken the seat at the screen last. Null before anybody has done so.</summary>
    public QV_Player? seated { get; private set; }

    /// <summary>The player whose view this screen shows: the one who has taken the seat, also in the turn of another player. If nobody had to
    /// take it, that is the human player at this device whose turn it is or comes next. Null when there is none.</summary>
    public QV_Player? viewer => sc.isLocalHuman(seated) ? seated : sc.personHere;

    ScenarioController sc => game.sc;

    /// <summary>Whether another player has come to the screen to answer a question in a fight, after the player in `seated` had taken the
    /// seat.</summary>
    bool hasLeftSeat;

    /// <summary>Notes that a player has come to the screen to answer a question in a fight. The screen for the change of seats is not shown
    /// for that, because nothing in a fight is secret. It is shown later, before the next secret.</summary>
    public void call(QV_Player player) => hasLeftSeat |= isShared && player != seated;

    /// <summary>Whether this player sits at the screen, and nobody else has been called to it since the player took the seat.</summary>
    public bool isAt(QV_Player player) => !isShared || seated == player && !hasLeftSeat;

    /// <summary>Whether the screen is shared by several people who are still in the war.</summary>
    public bool isShared => sc.players.Count(player => sc.isLocalHuman(player) && !player.eliminated) > 1;

    /// <summary>Whether the screen for the change of seats has already told this player whose turn it is.</summary>
    public bool hasAnnounced(QV_Player player) => announced == (sc.currentTurn, player);

    (int, QV_Player)? announced;

    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        await sitting;
        // Makes the player of the new phase take the seat first. The map and the log receive these events only after that, because both
        // show what the player at the screen may see.
        if (happened.Any(one => one is PhaseEnded or PhaseReady))
            await giveToWatcher();
    }

    /// <summary>Asks the player of the current phase to take the seat at the screen again, after another player has answered a question
    /// there. Does nothing during a battle or siege, because its screen hides the map.</summary>
    public Task giveBack() => sc.phases.isInFight ? Task.CompletedTask : giveToWatcher();

    public Task giveToWatcher() =>
        (sc.current!.outcomeType == GameOutcomeType.None || game.war.isPlayedOn && !sc.current.isOver)
        && !game.war.isToBeSent
        && sc.personHere is { } next
            ? give(next)
            : Task.CompletedTask;

    /// <summary>Asks the player to take the seat at the screen, and ends when that has happened. A person who plays alone need not be
    /// asked.</summary>
    /// <param name="isAsked">Whether the player is called to answer a question, and not for a turn.</param>
    public Task give(QV_Player player, bool isAsked = false)
    {
        // If the last opponent at this screen has just lost, the screen is no longer shared. The remaining player must still be asked to
        // take the seat, because the loser may be sitting there.
        if (!sc.isLocalHuman(player) || !isShared && (seated == null || player.eliminated))
            return Task.CompletedTask;
        // The players may have left the war while one of them was called to the screen.
        if (game.stage == null)
            return Task.CompletedTask;
        if (player != seated || hasLeftSeat)
            sitting = change(player, isAsked);
        return sitting;
    }

    async Task change(QV_Player player, bool isAsked)
    {
        (seated, hasLeftSeat) = (player, false);
        if (player == sc.players.current)
            announced = (sc.currentTurn, player);
        // The player before may still hold the mouse button on something, and the next one must not drag that.
        game.stage!.pointer.cancel();
        game.cards.putAway();
        var flag = game.stage!.screens.push(new GUISeatChange(player, sc, isAsked) { escaped = game.openOptions });
        // The map and the HUD are behind the screen for the change of seats. They must show the new player's view before that screen
        // closes.
        game.hud.turnToWatcher();
        game.map.turnToWatcher();
        // If the flag was closed because the players are leaving the war, nobody has taken the seat.
        if (!await flag.answer)
            hasLeftSeat = true;
    }
}

/// <summary>Asks the next player to sit down at the screen. A large flag hides the bar, the log and the map until that player presses a
/// button.</summary>
sealed class GUISeatChange : Dialog<bool>
{
    const float flagHeight = 748,
        timeToStop = .7f;

    double shownAt;

    public GUISeatChange(QV_Player player, ScenarioController sc, bool isAsked)
    {
        var side = SideLooks.of(player.nationSide);
        string called = L.str(player.name);
        var current = sc.players.current!;
        bool plays = player == current;
        var ownFlag =
            side.flag == null
                ? []
                : new Node[]
                {
                    new FlagFace(side)
                    {
                        size = new(420, 250),
                        anchor = Anchor.right,
                        margin = new(0, 0, 70, 0),
                    },
                };
        children.Add([
            new Node
            {
                stretch = Stretch.Width,
                height = flagHeight,
                anchor = Anchor.top,
                surface = new Drawn((painter, area) => paintFlag(painter, area, side)),
                color = side.figures,
                children =
                {
                    ownFlag,
                    new Column
                    {
                        anchor = Anchor.left,
                        margin = new(278, 0, 0, 0),
                        gap = -22,
                        children =
                        {
                            new Label(
                                plays
                                    ? $"{L.str("General_Turn_Text")} {sc.currentTurn}"
                                    : Sums.pair(L.str(current.name), L.str(sc.phases.current.name))
                            )
                            {
                                font = Cuts.title.sized(46),
                            },
                            new Label(called)
                            {
                                font = Cuts.title.sized(200),
                                overflow = Overflow.Shrink,
                                maxWidth = 640,
                            },
                            new Label(
                                L.str(
                                    plays ? "General_Playing_Text"
                                    : isAsked ? "Seats_Decides"
                                    : "Seats_Watches"
                                )
                            )
                            {
                                font = Cuts.title.sized(64),
                            },
                        },
                    },
                },
            },
            new Node
            {
                stretch = Stretch.Both,
                margin = new(0, flagHeight, 0, 0),
                surface = new Drawn(paintBar),
                padding = new(66, 0, 66, 0),
                children =
                {
                    new Row
                    {
                        anchor = Anchor.left,
                        gap = 16,
                        children = { TurnSigns.of(player, sc) },
                    },
                    new Row
                    {
                        anchor = Anchor.right,
                        gap = 28,
                        children =
                        {
                            new Label(L.str("Seats_OnlyFor", called)) { font = Cuts.caption },
                            new NextPhaseButton(L.str(sc.phases.isInFight ? "NextPhase_GoOn" : "Seats_ShowMap"), lift)
                            {
                                activateOnReturnKey = true,
                                icon = sc.phases.isInFight ? "next-phase" : "map",
                                width = 314,
                            },
                        },
                    },
                },
            },
        ]);
    }

    protected override void loaded() => shownAt = stage!.clock.now;

    // Removes the flag when the button is pressed, but not in the first moment. The last player may have pressed a key twice to end the
    // turn, and must not see the secrets of the next player.
    void lift()
    {
        if (stage!.clock.now - shownAt > timeToStop)
            choose(true);
    }

    static void paintFlag(IPainter painter, Rect area, SideLook side)
    {
        const float hoist = 197;
        painter.fill(area, side.color);
        painter.fill(area with { x = 899, width = MathF.Max(0, area.width - 899) }, side.dark.faded(.25f));
        hoists.GetValue(side, look => new(pen => look.paintHoist(pen, new(0, 0, hoist, flagHeight), 50))).paint(painter);
        painter.fill(new(hoist, 0, 4, flagHeight), Palette.ink);
        painter.fill(new(240, 40, area.width - 280, 2), side.figures.faded(.55f));
        painter.fill(new(240, flagHeight - 42, area.width - 280, 2), side.figures.faded(.55f));
        // The emblem is beside the name of the player, and smaller in a narrow window so that both fit.
        float emblem = Math.Clamp((area.width - 930) * .74f, 160, 484);
        if (side.flag == null)
            side.paintEmblem(painter, new(area.width - 35 - emblem * .653f, flagHeight / 2), emblem);
    }

    static readonly System.Runtime.CompilerServices.ConditionalWeakTable<SideLook, Sketch> hoists = [];

    static void paintBar(IPainter painter, Rect area)
    {
        painter.fill(area, Palette.panel);
        painter.fill(area with { height = 2 }, Palette.edge);
        painter.fill(new(area.x, area.y + 5, area.width, 1), Palette.keyline);
    }
}

/// <summary>Icons with texts that show whether a human or the computer plays a side, and whether the fog of war hides parts of the map from
/// it.</summary>
static class TurnSigns
{
    public static IEnumerable<Node> of(QV_Player player, ScenarioController sc) =>
        all(player, sc)
            .SelectMany(sign =>
                (Node[])
                    [Icons.image(sign.icon, 28, Palette.secondary), new Label(sign.text) { font = Cuts.heading, margin = new(0, 0, 24, 0) }]
            );

    /// <summary>Returns one line of text with icons: whether a human or the computer plays the side, and whether the fog of war hides parts
    /// of the map from it.</summary>
    public static string inLine(QV_Player player, ScenarioController sc) =>
        string.Join("    ", all(player, sc).Select(sign => $"<icon={sign.icon}> {sign.text}"));

    static IEnumerable<(string icon, string text)> all(QV_Player player, ScenarioController sc)
    {
        yield return player.isComputer ? ("computer", L.str("Seats_Computer")) : ("person", L.str("Seats_Person"));
        if (sc.isFogOn)
            yield return player.hasFOW ? ("hidden", L.str("Seats_Fog")) : ("reveal", L.str("Seats_NoFog"));
    }
}
