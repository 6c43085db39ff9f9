namespace Orvane.App;

/// <summary>Lists the battles on land, at sea or in the air that were fought in this turn. A click on a row shows the region on the
/// map, and a report of the battle.</summary>
sealed class GUIBattleDetails : GUIFights
{
    public GUIBattleDetails(GameScene game)
        : base(game)
    {
        var battles = ((ZUN_BattleDetailsPhase)sc.phases.current).battles;
        tell(L.str(battles.Count == 1 ? "Fights_BattleFought" : "Fights_BattlesFought", battles.Count), L.str("Fights_Look"));
        foreach (var battle in battles)
            rows.add(entryOf(battle));
    }

    protected override bool areOver => true;

    FightEntry entryOf(StatisticBattle battle) =>
        new(
            battle.region,
            group,
            L.str(battle.region?.name),
            BattleAccount.resultOf(battle),
            flag(battle.attacker, new BattleAccount(battle, BattleRole.Attacker).isWinner),
            flag(battle.defender, new BattleAccount(battle, BattleRole.Defender).isWinner)
        )
        {
            clicked = () => show(battle.region, new BattleReport(battle, game)),
        };

    /// <summary>Returns the flag of a side in a battle. The winner's flag has a star, and the loser's is almost transparent.</summary>
    public static Node flag(QV_NationSide? side, bool hasWon) =>
        new()
        {
            size = new(48, 30),
            touchable = false,
            children =
            {
                new FlagFace(SideLooks.of(side)) { stretch = Stretch.Both, alpha = hasWon ? 1 : .5f },
                hasWon ? [star(Anchor.topRight, new(9, -10))] : Array.Empty<Node>(),
            },
        };

    public static Node star(Vector2 corner, Vector2 position, float size = 24) =>
        new()
        {
            anchor = corner,
            position = position,
            size = new(size),
            surface = new Framed(Palette.ink, Palette.paper, 1.5f, size / 2),
            children = { Icons.image("victory-points", size * .62f, Palette.paper).with(anchor: Anchor.center) },
        };
}

/// <summary>The short report of a recorded battle: leaders, points with their sources, losses and terrain.</summary>
sealed class BattleReport : Column
{
    public BattleReport(StatisticBattle battle, GameScene game)
    {
        stretch = Stretch.Both;
        var (attacker, defender) = (new BattleAccount(battle, BattleRole.Attacker), new BattleAccount(battle, BattleRole.Defender));
        // Battles in the air usually have no leaders, so the name of the side is shown instead.
        string? nobody = battle.domain == DomainType.Air ? null : "Battle_Generic_Leader_Name";
        string why = battle.verdict();
        var lines = new Column { stretch = Stretch.Width };
        lines.add(VersusRows.changes("victory-points", L.str("General_VictoryPoints"), attacker.points, defender.points, isMain: true));
        lines.children.Add([.. sources(attacker, defender)]);
        if (attacker.gold != 0 || defender.gold != 0)
            lines.add(VersusRows.changes("gold", Money.name, attacker.gold, defender.gold));
        lines.children.Add([
            breath(),
            VersusRows.counts("steps", L.str("Fights_StepsLost"), attacker.stepsLost, defender.stepsLost),
            VersusRows.counts("panic", L.str("Fights_Panics"), attacker.panics, defender.panics),
            VersusRows.counts("dead", L.str("General_Elimination_Plural"), attacker.unitsLost, defender.unitsLost),
            .. lostOtherwise(attacker),
            .. lostOtherwise(defender),
            new Label(why)
            {
                font = Cuts.note,
                wrap = true,
                margin = new(0, 6, 0, 0),
                visible = why != "",
            },
            breath(),
        ]);
        if (battle.domain == DomainType.Air)
            lines.add(FightPlace.line("air", L.str("General_Battle"), L.str($"BattleType_{battle.battleType}")));
        else
            lines.children.Add([.. FightPlace.words(battle.region?.terrain, battle.connection)]);
        int tension = SideResourcesTension.sumTIChanges(battle.srtChanges);
        if (tension != 0)
            lines.add(FightPlace.line("tension", L.str("General_TensionIndex"), Sums.added(tension)));
        if (battle.isBreakthrough)
            lines.add(FightPlace.line("move", L.str("Phase_Breakthrough"), ""));
        foreach (var account in new[] { attacker, defender })
            if (account is { hasLostLeader: true, leader: { } fallen })
                lines.add(FightPlace.line("dead", L.str("Battle_Details_Leader_Killed"), nameAndWorth(fallen)));
            else if (account is { isLeaderWounded: true, leader: { } wounded })
                lines.children.Add([
                    FightPlace.line("leader", L.str("Battle_Details_Leader_Wounded"), L.str(wounded.name)),
                    new Label(L.str("Battle_Details_Leader_Wounded_Desc")) { font = Cuts.note, wrap = true },
                ]);

        children.Add([
            new Label(L.str(battle.region?.name)) { font = Cuts.title.sized(29), overflow = Overflow.Shrink },
            new Label(Sums.begun(L.str("Fights_Who", L.phraseOf(battle.attacker), L.phraseOf(battle.defender))))
            {
                font = Cuts.caption,
                color = Palette.secondary,
            },
            new Space(12),
            new Row
            {
                stretch = Stretch.Width,
                gap = 16,
                children = { leader(attacker, nobody), leader(defender, nobody) },
            },
            breath(),
            new ScrollView(lines) { stretch = Stretch.Both },
            new Button(Icons.path("info"), L.str("Fights_WholeBattle"), () => game.open(new GUIBattleSummary(game, battle)))
            {
                stretch = Stretch.Width,
                margin = new(0, 10, 0, 0),
            },
        ]);
    }

    /// <summary>Returns lines with the names of units that are missing in the numbers of lost units: those that died with their ship, and
    /// those that were lost after the battle.</summary>
    public static IEnumerable<Label> lostOtherwise(BattleAccount account) =>
        from lost in new[]
        {
            (key: "Battle_Log_LostAboard", names: account.lostAboard),
            (key: "Battle_Log_LostInRetreat", names: account.lostInRetreat),
        }
        where lost.names != ""
        select new Label(L.str(lost.key, lost.names))
        {
            font = Cuts.note,
            wrap = true,
            margin = new(0, 4, 0, 0),
        };

    /// <summary>Returns a row for each reason for which the sides have won or lost victory points.</summary>
    public static IEnumerable<Node> sources(BattleAccount attacker, BattleAccount defender) =>
        from pair in attacker.sources.Zip(defender.sources)
        where pair.First.points != 0 || pair.Second.points != 0
        select VersusRows.changes("", L.str(pair.First.key), pair.First.points, pair.Second.points);

    static string nameAndWorth(QV_Unit leader) =>
        SharedData.battleVPLeaderKilled(leader.leaderRank) is > 0 and var points
            ? $"{L.str(leader.name)} ({points} {L.str("VictoryPoints_Short")})"
            : L.str(leader.name);

    static Node breath() =>
        new Node
        {
            stretch = Stretch.Width,
            height = 21,
            children = { new ThinLine().with(anchor: Anchor.left) },
        };

    static Node leader(BattleAccount account, string? nobody) =>
        new Column
        {
            stretch = Stretch.Width,
            gap = 3,
            children =
            {
                LeaderPortrait.withFate(account, new(146, 92)),
                new Label(L.str(account.leader?.name ?? nobody ?? account.side?.name))
                {
                    font = Cuts.caption.sized(15.5f),
                    anchor = Anchor.top,
                    overflow = Overflow.Shrink,
                },
            },
        };
}
