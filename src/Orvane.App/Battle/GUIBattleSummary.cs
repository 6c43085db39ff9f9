namespace Orvane.App;

/// <summary>The full report of a recorded battle: the leaders, all units with the strength points they had left, victory points, losses,
/// and the cards that were played.</summary>
sealed class GUIBattleSummary : GUIScene
{
    const float wide = 1240,
        high = 660,
        edge = 12,
        // The width of the list of units. Three units and a scroll bar fit into it.
        armyWide = 430;
    const int columns = 3;

    static readonly Font names = new(25, FontWeight.Bold, FontWidth.Condensed),
        points = new(26, FontWeight.ExtraBold, FontWidth.Condensed);

    readonly StatisticBattle battle;
    readonly BattleAccount attacker,
        defender;
    readonly Node report;
    readonly Node cardsWindow = new()
    {
        stretch = Stretch.Both,
        visible = false,
        order = 10,
        surface = new Flat(Palette.edge.faded(.6f)),
        solid = true,
    };

    public GUIBattleSummary(GameScene game, StatisticBattle battle)
        : base(game)
    {
        this.battle = battle;
        (attacker, defender) = (new(battle, BattleRole.Attacker), new(battle, BattleRole.Defender));
        cardsWindow.clicked = closeCards;
        children.Add([
            report = new Node
            {
                size = new(wide, high),
                anchor = Anchor.center,
                position = new(0, 16),
                surface = GameTheme.panel,
                padding = edge,
                children =
                {
                    new Column { stretch = Stretch.Both, children = { field(), below() } },
                },
            },
            cardsWindow,
        ]);
    }

    public override bool isModal => true;

    Node field()
    {
        var scene = FightPlace.picture(battle.region?.terrain, NaturalType.None, 208, .17f);
        scene.children.Add([
            new Node
            {
                anchor = Anchor.top,
                minWidth = 360,
                height = 54,
                padding = (26, 0),
                surface = new Framed(Palette.panel, Palette.edge, 1.5f),
                children =
                {
                    new Label(L.str("Battle_HUD_Title", L.str(battle.region?.name)))
                    {
                        font = Cuts.title.sized(28),
                        anchor = Anchor.center,
                    },
                },
            },
            LeaderPortrait.withFate(attacker, new(148, 131)).with(anchor: Anchor.left, position: new(28, 20)),
            LeaderPortrait.withFate(defender, new(148, 131)).with(anchor: Anchor.right, position: new(-28, 20)),
            new PhaseBanner(
                SideLooks.of(BattleAccount.victorOf(battle)),
                BattleAccount.resultOf(battle),
                $"{battle.verdict()} {pointsOf(battle)}".Trim()
            )
            {
                anchor = Anchor.center,
                position = new(0, 26),
            },
        ]);
        return scene;
    }

    /// <summary>Returns a line with the victory points of both sides. The winner comes first, as in the banner at the end of the
    /// battle.</summary>
    string pointsOf(StatisticBattle battle)
    {
        var (first, second) = battle.winner == BattleRole.Defender ? (defender, attacker) : (attacker, defender);
        return pointsOf(first.side, first.points, second.side, second.points);
    }

    public static string pointsOf(QV_NationSide? first, int firstPoints, QV_NationSide? second, int secondPoints) =>
        L.str("Battle_Result_Points", L.nameOf(first), Sums.change(firstPoints), L.nameOf(second), Sums.change(secondPoints));

    Row below() =>
        new()
        {
            stretch = Stretch.Both,
            padding = new(16, 16, 16, 12),
            gap = 28,
            children = { army(attacker, BattleRole.Attacker), middle(), army(defender, BattleRole.Defender) },
        };

    Column army(BattleAccount account, BattleRole role)
    {
        bool isOnTheRight = role == BattleRole.Defender;
        var edge = isOnTheRight ? Anchor.topRight : Anchor.topLeft;
        Node[] head =
        [
            new FlagFace(SideLooks.of(account.side)) { size = new(51, 33) },
            new Label(L.nameOf(account.side)) { font = names },
            new Label(
                account.leader == null ? ""
                : account.hasLostLeader ? L.str("Battle_LeaderLoss_Killed_Phase_Desc", L.str(account.leader.name))
                : account.isLeaderWounded ? L.str("Battle_LeaderLoss_Wounded_Phase_Desc", L.str(account.leader.name))
                : L.str(account.leader.name)
            )
            {
                font = Cuts.caption,
                color = account.hasLostLeader || account.isLeaderWounded ? Palette.alarm : Palette.secondary,
                overflow = Overflow.Cut,
            },
            new Space(),
            new Label($"{Sums.added(account.points)} <size=17>{L.str("VictoryPoints_Short")}</size>")
            {
                font = points,
                color = Palette.variationColor(account.points),
                tip = account.sourcesInWords,
            },
        ];
        var list = new Column { stretch = Stretch.Width, gap = 8 };
        var (fighters, support) = (faces(role, isSupport: false), faces(role, isSupport: true));
        list.add(ranks(fighters, isOnTheRight));
        list.add(
            new Label(L.str(support.Count == 0 ? "Fights_NoSupport" : "Battle_SupportLine"))
            {
                font = Cuts.caption,
                color = Palette.secondary,
                anchor = edge,
            }
        );
        if (support.Count > 0)
            list.add(ranks(support, isOnTheRight));
        list.children.Add([.. BattleReport.lostOtherwise(account).Select(label => label.with(anchor: edge))]);
        return new()
        {
            width = armyWide,
            stretch = Stretch.Height,
            gap = 12,
            children =
            {
                new Row
                {
                    stretch = Stretch.Width,
                    gap = 12,
                    children = { isOnTheRight ? head.Reverse() : head },
                },
                new ScrollView(list) { stretch = Stretch.Both },
            },
        };
    }

    static Grid ranks(List<UnitFace> faces, bool isOnTheRight) =>
        new()
        {
            columns = columns,
            gap = new(8, 8),
            anchor = isOnTheRight ? Anchor.topRight : Anchor.topLeft,
            children = { faces },
        };

    /// <summary>Returns pictures of the combat units of a side, or of its support units, with the strength points that they had left at the
    /// end of the battle. Leaders are not included.</summary>
    List<UnitFace> faces(BattleRole role, bool isSupport)
    {
        List<UnitFace> faces = [];
        var engaged = battle.engagedUnits ?? new();
        for (int i = 0; i < engaged.count; i++)
        {
            var unit = engaged[i]!;
            // If the attacker also met units of a third side in the region, they are listed with the defender's.
            bool attacked = battle.attacker?.contains(unit.nation) == true;
            if (unit.isLeader || unit.isSupport != isSupport || attacked != (role == BattleRole.Attacker))
                continue;
            int came = battle.engagedUnitsInitialSteps is { } initial && i < initial.Count ? initial[i] : unit.stepsMax;
            var then = QV_CoreModel.shallowCopy(unit)!;
            then.setSteps(
                battle.killedUnits?.contains(unit) == true ? 0
                : battle.engagedUnitsFinalSteps is { } left && i < left.Count ? left[i]
                // Records of older versions do not contain the strength points at the end of the battle. The present ones are shown
                // instead, but never more than at the start, because the unit may have been reinforced since.
                : Math.Min(unit.stepsCurrent, came)
            );
            var face = new UnitFace(UnitForm.Battle)
            {
                role = role,
                isOnTheRight = role == BattleRole.Defender,
                mostSteps = came,
            };
            face.show(then);
            faces.Add(face);
        }
        return faces;
    }

    Column middle()
    {
        var rows = new Column { stretch = Stretch.Width };
        void line(Node row) => rows.children.Add([row, new ThinLine()]);
        foreach (var source in BattleReport.sources(attacker, defender))
            line(source);
        line(VersusRows.changes("attack", L.str("General_Combat_Factor"), attacker.strength, defender.strength));
        line(VersusRows.counts("steps", L.str("Fights_StepsLost"), attacker.stepsLost, defender.stepsLost));
        line(VersusRows.counts("panic", L.str("Fights_Panics"), attacker.panics, defender.panics));
        line(VersusRows.counts("dead", L.str("General_Elimination_Plural"), attacker.unitsLost, defender.unitsLost));
        rows.add(
            new Row
            {
                stretch = Stretch.Width,
                margin = new(0, 6, 0, 0),
                children =
                {
                    cardsButton(attacker),
                    new Space(),
                    new Label(L.str("Fights_CardsPlayed")) { font = Cuts.caption.sized(15.5f), color = Palette.secondary },
                    new Space(),
                    cardsButton(defender),
                },
            }
        );
        if (battle.connection is { naturalType: not (NaturalType.None or NaturalType.Sea) and var way })
            rows.add(
                new Row
                {
                    anchor = Anchor.top,
                    margin = new(0, 2, 0, 0),
                    gap = 10,
                    color = Palette.secondary,
                    children =
                    {
                        StateIcons.of(way) is { } icon ? [Icons.image(icon, 20)] : Array.Empty<Node>(),
                        new Label(L.str("Battle_Crossing", L.str(LocalTypes.naturalTypeLocaString(way))))
                        {
                            font = Cuts.caption.sized(15.5f),
                        },
                    },
                }
            );
        return new()
        {
            stretch = Stretch.Both,
            margin = new(0, 42, 0, 0),
            gap = 6,
            children =
            {
                new ScrollView(rows) { stretch = Stretch.Both },
                new Button(L.str("Fights_Close"), close)
                {
                    look = GameTheme.nextButton,
                    stretch = Stretch.Width,
                    shortcut = Keys.Enter,
                },
            },
        };
    }

    Button cardsButton(BattleAccount account) =>
        new(Icons.path("card"), $"{account.cards.Count}", () => openCards(account))
        {
            width = 62,
            look = GameTheme.button with { height = 36, padding = default },
            enabled = account.cards.Count > 0,
        };

    void openCards(BattleAccount account)
    {
        cardsWindow.children.clear();
        cardsWindow.add(
            new Column
            {
                anchor = Anchor.center,
                maxWidth = 1200,
                padding = 24,
                gap = 16,
                surface = GameTheme.panel,
                children =
                {
                    new Label(L.str("Fights_CardsOf", L.nameOf(account.side))) { font = Cuts.heading },
                    new ScrollView(new Row { gap = 14, children = { account.cards.Select(card => new CardFace(card)) } })
                    {
                        scrolls = Stretch.Width,
                        maxWidth = 1150,
                        height = CardFace.high + 12,
                    },
                    new Button(L.str("Fights_Close"), closeCards) { anchor = Anchor.topRight, shortcut = Keys.Enter },
                },
            }
        );
        // The report behind the cards gets no keys, so that Return closes only the cards.
        (cardsWindow.visible, report.touchable) = (true, false);
    }

    void closeCards() => (cardsWindow.visible, report.touchable) = (false, true);

    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Escape, isPlain: true, repeated: false })
            return base.onKey(press);
        if (cardsWindow.visible)
            closeCards();
        else
            close();
        return true;
    }
}
