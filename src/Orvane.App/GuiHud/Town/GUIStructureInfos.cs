namespace Orvane.App;

/// <summary>The page of a town that belongs to the player. It shows the town's properties, and the units inside: on land, in the port and
/// on the airfield. Units can board ships and go ashore on this page.</summary>
sealed class GUIStructureInfos : GUIScene
{
    static readonly DomainType[] domains = [DomainType.Land, DomainType.Sea, DomainType.Air];

    readonly QV_Structure town;
    readonly Column head = new() { width = 308, gap = 16 };
    readonly Dictionary<DomainType, UnitList> lists = [];
    readonly Dictionary<DomainType, Node> frames = [],
        labels = [];
    readonly Button board,
        ashore;

    public GUIStructureInfos(GameScene game, QV_Structure town)
        : base(game)
    {
        this.town = town;
        board = new(Icons.path("load"), L.str("Town_Board"), () => goAboard(chosenPassengers, chosenShip!)) { visible = false };
        ashore = new(Icons.path("load"), L.str("Town_Ashore"), () => goAshore(chosenShip!.transportedUnits!)) { visible = false };
        var side = SideLooks.of(town.nation);
        window = new Column
        {
            anchor = Anchor.center,
            width = 1120,
            padding = 20,
            gap = 20,
            surface = GameTheme.panel,
            children =
            {
                new Row
                {
                    gap = 16,
                    children =
                    {
                        new FlagFace(side) { size = new(54, 36) },
                        new Label(L.str(town.name == "" ? town.shortName : town.name)) { font = Cuts.title },
                    },
                },
                new Row
                {
                    stretch = Stretch.Width,
                    gap = 30,
                    children = { head.with(anchor: Anchor.topLeft), inside() },
                },
                new Row
                {
                    stretch = Stretch.Width,
                    gap = 12,
                    children =
                    {
                        boardingHint(),
                        ashore,
                        board,
                        new Button(L.str("GUIScene_BackToMap"), close)
                        {
                            look = GameTheme.nextButton,
                            width = 306,
                            shortcut = Keys.Enter,
                        },
                    },
                },
            },
        };
    }

    protected override void loaded()
    {
        base.loaded();
        write();
    }

    /// <summary>Returns a row with a hint about how units board ships. The row is empty if that is not possible in this town or in this
    /// phase.</summary>
    Row boardingHint()
    {
        var row = new Row { stretch = Stretch.Width, gap = 12 };
        if (town.isPort && isMoving)
            row.children.Add([
                Icons.image("load", 20, Palette.secondary),
                new Label(L.str("Town_Hint"))
                {
                    color = Palette.secondary,
                    overflow = Overflow.Shrink,
                    stretch = Stretch.Width,
                },
            ]);
        return row;
    }

    Column inside()
    {
        var all = new Column { stretch = Stretch.Width, gap = 12 };
        foreach (var domain in domains)
        {
            string icon = $"{domain}".ToLowerInvariant();
            var list = lists[domain] = new(gap: 8)
            {
                choice = UnitChoice.Several,
                stretch = Stretch.Both,
                lifted = UnitList.carry,
                chosenChanged = writeChoice,
            };
            labels[domain] = new Column
            {
                width = 84,
                gap = 4,
                children =
                {
                    Icons.image(icon, 34).with(anchor: Anchor.top),
                    new Label(L.str($"Town_{domain}")) { font = Cuts.row, anchor = Anchor.top },
                },
            };
            frames[domain] = new Node
            {
                stretch = Stretch.Width,
                padding = 8,
                surface = new Framed(Palette.well.faded(.5f), Palette.rowLine),
                children = { list },
            };
            all.add(
                new Row
                {
                    stretch = Stretch.Width,
                    gap = 12,
                    children = { labels[domain], frames[domain] },
                }
            );
        }
        var sea = lists[DomainType.Sea];
        sea.welcomes = (units, ship) => ship?.units[0] is { isTransport: true } carrier && refusesBoarding(units, carrier) == null;
        sea.taken = (units, ship) => goAboard(units, ship!.units[0]!);
        sea.explains = (units, ship) =>
            ship.units[0] is not { isTransport: true } carrier ? null
            : refusesBoarding(units, carrier) is { } refusal ? (L.str("Town_CannotBoard"), L.str(refusal))
            : (L.str("Town_TakeAboard"), L.str("Town_Room", units.transportCost, carrier.freeTransportCapacity));
        foreach (var domain in (DomainType[])[DomainType.Land, DomainType.Air])
        {
            lists[domain].welcomes = (units, _) => units.mainMoveDomain == domain && refusesLanding(units, town) == null;
            lists[domain].taken = (units, _) => goAshore(units);
        }
        return all;
    }

    void write()
    {
        var everybody = town.toStack.withoutDead();
        foreach (var domain in domains)
        {
            // Units aboard a ship are left out here, because they are shown with their ship.
            var here = everybody.withMainMoveDomain(domain).toUnit().FindAll(unit => !unit.insideTransport);
            lists[domain].show(here);
            frames[domain].height = here.Count == 0 ? 56 : 164;
            labels[domain].alpha = here.Count == 0 ? .5f : 1;
        }
        writeHead();
        writeChoice();
    }

    void writeHead()
    {
        head.children.clear();
        var side = SideLooks.of(town.nation);
        string? file = AM.pictureFile(sc.current?.pathToStructuresGraphx(town.stamp));
        var picture = new Column
        {
            stretch = Stretch.Width,
            surface = new Flat(Palette.edge),
            padding = 1.5f,
        };
        if (file != null)
            picture.add(
                new Row
                {
                    height = 152,
                    stretch = Stretch.Width,
                    children =
                    {
                        new HoistStrip(side) { width = 16, stretch = Stretch.Height },
                        new Image(file) { fit = Fit.Cover, stretch = Stretch.Both },
                    },
                }
            );
        if (town.hasSiege(false))
            picture.add(bar("siege", "Town_Besieged"));
        if (town.hasBlockade)
            picture.add(bar("blockade", "Town_Blockade"));
        head.add(picture);
        head.add(discs());
        if (TownPage.crowding(town) is { Length: > 0 } risk)
            head.add(disc("siege", risk));
        head.children.Add(TownPage.cardsOver(town, sc).Select(card => disc("card", L.str(card.name))));
        if (spoils() is { } worth)
            head.children.Add([new ThinLine(), worth, new ThinLine()]);
    }

    static Row bar(string icon, string text) =>
        new()
        {
            stretch = Stretch.Width,
            height = 40,
            gap = 12,
            padding = (14, 0),
            surface = new Flat(Palette.alarm),
            color = Palette.ink,
            children =
            {
                Icons.image(icon, 20),
                new Label(L.str(text)) { font = Cuts.row, overflow = Overflow.Shrink },
            },
        };

    /// <summary>Returns icons with texts for the properties of the town, such as its port and its fortress. There are two in each
    /// row.</summary>
    Grid discs()
    {
        var all = new Grid
        {
            columns = 2,
            ownWidths = true,
            gap = new(20, 12),
        };
        if (town.isPort)
            all.add(disc("port", L.str("Info_Port")));
        if (town.isFortification)
            all.add(
                disc(
                    "fortress",
                    $"{L.str("Structure_Prop_Is_Fortified")} {TownPage.defence(town, sc.regions.withStructure(town))}",
                    L.str("Town_Strongest")
                )
            );
        if (town.isAirport)
            all.add(disc("airport", L.str("Info_Airfield")));
        if (town.isTradingPost)
            all.add(disc("trading-post", L.str("Town_TradingPost")));
        return all;
    }

    static Row disc(string icon, string text, string note = "") =>
        new()
        {
            gap = 10,
            anchor = Anchor.left,
            children =
            {
                new IconDisc(icon, pale: false, radius: 17),
                new Column
                {
                    children =
                    {
                        new Label(text) { font = Cuts.row, wrap = true },
                        new Label(note)
                        {
                            font = Cuts.caption,
                            color = Palette.secondary,
                            visible = note != "",
                        },
                    },
                },
            },
        };

    /// <summary>Returns what a side gains by taking the town. This is the side whose turn it is, or another one if that side would gain
    /// nothing. Null if nobody gains anything.</summary>
    Node? spoils()
    {
        var mine = sc.players.current?.nationSide;
        var gains = town.conquestResourcesTension ?? [];
        var taker = gains.Exists(gain => gain.side == mine) ? mine : gains.Find(gain => gain.side != null)?.side;
        (string icon, int value)[] all =
        [
            ("victory-points", town.conquestVP(taker, true)),
            ("gold", town.conquestTreasury(taker, true)),
            ("tension", town.conquestTension(taker, true)),
        ];
        if (taker == null || all.All(one => one.value == 0))
            return null;
        return new Row
        {
            stretch = Stretch.Width,
            gap = 12,
            children =
            {
                new Label(L.str("Town_Spoils")) { font = Cuts.caption, color = Palette.secondary },
                new Space(),
                all.Where(one => one.value != 0)
                    .Select(one => new Row
                    {
                        gap = 6,
                        children =
                        {
                            Icons.image(one.icon, 17),
                            new Label(Sums.change(one.value)) { font = Cuts.heading.sized(20) },
                        },
                    }),
            },
        };
    }

    QV_Unit? chosenShip => lists[DomainType.Sea].chosen is { count: 1 } ship ? ship[0] : null;
    QV_UnitStack chosenPassengers => lists[DomainType.Land].chosen;

    // Updates the buttons for boarding a ship and going ashore. Players can also drag the units, but not without a mouse.
    void writeChoice()
    {
        ashore.visible = chosenShip?.transportedUnits is { isEmpty: false };
        string? stays = ashore.visible ? refusesLanding(chosenShip!.transportedUnits!, town) : null;
        ashore.enabled = stays == null;
        ashore.tip = stays == null ? null : L.str(stays);
        board.visible = chosenShip is { isTransport: true } && !chosenPassengers.isEmpty;
        string? refusal = board.visible ? refusesBoarding(chosenPassengers, chosenShip!) : null;
        board.enabled = refusal == null;
        board.tip = refusal == null ? null : L.str(refusal);
    }

    // Whether units can board ships and go ashore now. That is not so during purchases, when the page of a town can also be opened.
    bool isMoving => sc.phases.current is ZUN_MovementPhase;

    string? refusesBoarding(QV_UnitStack units, QV_Unit ship) => isMoving ? HarbourOrders.refusesBoarding(units, ship) : "March_NotNow";

    string? refusesLanding(QV_UnitStack units, QV_Structure town) => isMoving ? HarbourOrders.refusesLanding(units, town) : "March_NotNow";

    void goAboard(QV_UnitStack units, QV_Unit ship) => give(() => HarbourOrders.board(sc, units, ship));

    void goAshore(QV_UnitStack units) => give(() => HarbourOrders.goAshore(sc, units, town));

    void give(Func<Task<bool>> wish)
    {
        bool isNoted = war.order(async () =>
        {
            if (!await wish())
                game.hud.log.tell(L.str("Order_TooLate"));
            game.hud.updateMovement();
        });
        if (!isNoted)
            game.hud.log.tell(L.str("Order_TooLate"));
    }

    public override Task show(IReadOnlyList<GameEvent> happened)
    {
        // Closes the page when the turn has ended or the town has been lost, because the player can no longer give orders in it.
        if (sc.players.current?.owns(town) != true || happened.Any(one => one is PhaseEnded))
            close();
        else if (!sc.table.isThinking)
            write();
        return Task.CompletedTask;
    }

    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Escape, isPlain: true })
            return base.onKey(press);
        close();
        return true;
    }
}
