namespace Orvane.App;

/// <summary>The screen that lists the sieges that were decided in this turn, each with its die, its gains and its losses.</summary>
sealed class GUISiegeDetails : GUIFights
{
    public GUISiegeDetails(GameScene game)
        : base(game)
    {
        var sieges = ((ZUN_PhaseSiegeDetails)sc.phases.current).sieges;
        tell(L.str(sieges.Count == 1 ? "Fights_SiegeDecided" : "Fights_SiegesDecided", sieges.Count), L.str("Fights_Look"));
        foreach (var siege in sieges)
            rows.add(entryOf(siege));
    }

    protected override bool areOver => true;

    FightEntry entryOf(StatisticSiege siege) =>
        new(
            siege.region,
            group,
            L.str(siege.structure?.name),
            L.str(siege.isSuccess ? "SiegeResult_Succeeded" : "SiegeResult_Failed"),
            GUIBattleDetails.flag(siege.attacker, siege.isSuccess),
            GUIBattleDetails.flag(siege.defender, !siege.isSuccess)
        )
        {
            clicked = () => show(siege.region, reportOf(siege)),
        };

    /// <summary>Returns the result of the die in a siege, followed by the highest result with which the siege succeeds.</summary>
    public static string dieOf(StatisticSiege siege)
    {
        string color = siege.diceResult > siege.defenseValue ? "red" : "green",
            die = siege.isDecidedByDie ? $"<color={color}>{siege.diceResult}</color>" : "–";
        return $"{die} / {Sums.plain(siege.defenseValue)}";
    }

    public static string reasonOf(StatisticSiege siege) =>
        siege.isDecidedByDie ? L.str("Siege_Rolled", siege.diceResult, siege.defenseValue)
        : siege.isSuccess ? L.str("Siege_Certain")
        : siege.defenseValue < 0 ? L.str("Siege_Hopeless")
        : L.str("Siege_CardDecided");

    /// <summary>Returns the gold and victory points that each side has won or lost by the siege.</summary>
    public static ((int gold, int points) attacker, (int gold, int points) defender) sumsOf(StatisticSiege siege)
    {
        var (won, lost) = ofSiege(siege);
        return (
            sum(won, siege.atkResourcesTensionChanges, siege.atkKilledUnitsGains.resources),
            sum(lost, siege.defResourcesTensionChanges, siege.defKilledUnitsGains.resources)
        );

        static (int, int) sum(int points, SideResourcesTension town, BasicResources units) =>
            (town.goldChange + units.income, points + town.vpChange + units.victoryPoints);
    }

    /// <summary>Returns how many units of the garrison have surrendered. Leaders are not counted.</summary>
    public static int unitsLost(StatisticSiege siege) => siege.deathCountDefender - leadersLost(siege).Count();

    static IEnumerable<QV_Unit> leadersLost(StatisticSiege siege) =>
        siege.isSuccess ? (siege.engagedUnits ?? new()).Where(unit => unit.isLeader && siege.attacker?.contains(unit.nation) != true) : [];

    static (int attacker, int defender) ofSiege(StatisticSiege siege) =>
        siege.isSuccess ? (siege.victoryPointWinner, siege.victoryPointLoser) : (siege.victoryPointLoser, siege.victoryPointWinner);

    /// <summary>Returns rows that compare the gains and losses of both sides. Below the victory points are the reasons for which they were
    /// given.</summary>
    public static Column gainsOf(StatisticSiege siege)
    {
        var lines = new Column { stretch = Stretch.Width };
        var (won, lost) = ofSiege(siege);
        var sums = sumsOf(siege);
        lines.add(
            VersusRows.changes("victory-points", L.str("General_VictoryPoints"), sums.attacker.points, sums.defender.points, isMain: true)
        );
        void part(string key, int first, int second)
        {
            if (first != 0 || second != 0)
                lines.add(VersusRows.changes("", L.str(key), first, second));
        }
        part("Fights_FromSiege", won, lost);
        part("Fights_FromTown", siege.atkResourcesTensionChanges.vpChange, siege.defResourcesTensionChanges.vpChange);
        part("Fights_FromUnits", siege.atkKilledUnitsGains.resources.victoryPoints, siege.defKilledUnitsGains.resources.victoryPoints);
        if (sums.attacker.gold != 0 || sums.defender.gold != 0)
            lines.add(VersusRows.changes("gold", Money.name, sums.attacker.gold, sums.defender.gold));
        return lines;
    }

    Node reportOf(StatisticSiege siege)
    {
        var lines = gainsOf(siege);
        lines.children.Add([
            new Space(12),
            FightPlace.line("fortress", L.str("General_Region"), L.str(siege.region?.name)),
            FightPlace.line("dice", L.str("Siege_DieAndLimit"), dieOf(siege)),
        ]);
        // The number of surrendered units includes ships in the port. Leaders are not counted, so their names follow.
        if (siege.deathCountDefender > 0)
            lines.add(
                FightPlace.line(
                    "land",
                    L.str("Siege_Surrendered"),
                    string.Join(", ", leadersLost(siege).Select(leader => L.str(leader.name)).Prepend($"{unitsLost(siege)}"))
                )
            );
        int tension = siege.atkResourcesTensionChanges.tiChange + siege.defResourcesTensionChanges.tiChange;
        if (tension != 0)
            lines.add(FightPlace.line("tension", L.str("General_TensionIndex"), Sums.added(tension)));

        var own = sc.players.current?.nationSide;
        return new Column
        {
            stretch = Stretch.Both,
            children =
            {
                new Label(L.str(siege.structure?.name)) { font = Cuts.title.sized(29), overflow = Overflow.Shrink },
                new Label(L.str(siege.isSuccess ? "SiegeResult_Succeeded" : "SiegeResult_Failed"))
                {
                    font = Cuts.row,
                    color =
                        own == siege.winnerSide ? Palette.signal
                        : own == siege.loserSide ? Palette.alarm
                        : null,
                },
                new Space(12),
                siege.structure is { } town
                    ? FightPlace.picture(town, siege.winnerSide)
                    : FightPlace.picture(siege.region?.terrain, NaturalType.None),
                new Space(12),
                new ScrollView(lines) { stretch = Stretch.Both },
            },
        };
    }
}
