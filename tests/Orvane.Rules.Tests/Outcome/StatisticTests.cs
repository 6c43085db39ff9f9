namespace Orvane.Rules.Tests.Outcome;

public class StatisticTests
{
    static StatisticBattle battle(QV_Player attacker, QV_Player defender, BattleRole winner = BattleRole.Attacker) =>
        new()
        {
            attacker = attacker.nationSide,
            defender = defender.nationSide,
            winner = winner,
            domain = DomainType.Land,
            deathCountDefender = 2,
            deathCountAttacker = 1,
        };

    [Fact]
    public void A_summary_contains_all_battles_since_the_players_last_turn()
    {
        var sc = Some.war("A", "B", "C");
        var (a, b, c) = (sc.players[0]!, sc.players[1]!, sc.players[2]!);
        var statistics = sc.statistics;
        foreach (var (turn, player, enemy) in new[] { (4, a, b), (4, b, a), (4, c, a), (5, a, b) })
            statistics.addStatisticBattle(turn, player, battle(player, enemy));

        Assert.Equal([b.nationSide, c.nationSide], statistics.statisticBattleSince(sc, 4, a, 5, a)!.Select(one => one.attacker));
        Assert.Equal([a.nationSide], statistics.statisticBattleSince(sc, 4, c, 5, b)!.Select(one => one.attacker));

        // Player A, who begins each turn, has lost the war since. What A did before B's last turn must still be left out.
        a.eliminate();
        Assert.Same(statistics.statisticBattleLast(5, a), Assert.Single(statistics.statisticBattleSince(sc, 4, b, 5, b)!));
    }

    [Fact]
    public void Searching_past_battles_ends_even_for_a_player_without_turns()
    {
        var sc = Some.war("A", "B");
        sc.current!.sideOrder.Remove(sc.players[0]!.nationSide!.id);
        sc.statistics.addStatisticBattle(1, sc.players[1], battle(sc.players[1]!, sc.players[0]!));

        Assert.NotNull(sc.statistics.statisticBattleSince(sc, 1, sc.players[1], 3, sc.players[1]));
    }

    [Fact]
    public void A_unit_that_was_replaced_does_not_count_as_a_loss()
    {
        var sc = Some.war("A", "B");
        var (a, b) = (sc.players[0]!, sc.players[1]!);
        foreach (var cause in new[] { UnitDamageCause.ReplacedByOther, UnitDamageCause.Combat })
            sc.statistics.addDeadUnit(1, b, new UnitDeathInfo(Guid.NewGuid(), GamePhaseType.Battle, cause, Guid.Empty));

        Assert.Equal([UnitDamageCause.Combat], sc.statistics.getUnitDeathsSince(sc, 1, a, 2, a)!.Select(death => death.cause));
    }

    [Theory]
    [InlineData(10, 7, 3, 0, 1.25f, 25)]
    [InlineData(10, 7, 3, 0, 0.9f, 18)]
    [InlineData(10, 7, 3, 0, 0f, 0)]
    [InlineData(-5, 0, 0, 0, 0.5f, -2)]
    public void Income_is_multiplied_and_rounded_towards_zero(
        int structures,
        int regions,
        int cards,
        int scenario,
        float multiplier,
        int income
    ) => Assert.Equal(income, new StatisticIncomeDetails(100, structures, regions, cards, scenario, multiplier, true).value());

    [Fact]
    public void The_previous_income_is_the_latest_one_really_paid()
    {
        var sc = Some.war("A");
        var player = sc.players[0]!;
        foreach (int turn in new[] { 0, 1 })
            sc.statistics.setStatisticIncome(turn, player, new StatisticIncomeDetails(0, turn + 5, 0, 0, 0, 1, true));
        sc.statistics.addStatisticBattle(2, player, new StatisticBattle());

        Assert.Equal(6, sc.statistics.incomeDetailsPreviousFor(3, player).value());
        Assert.Equal(StatisticIncomeDetails.none, sc.statistics.incomeDetailsPreviousFor(0, player));
    }

    [Fact]
    public void A_battle_records_gains_and_losses_only_of_the_two_sides_that_fought()
    {
        var sc = Some.war("A", "B", "C");
        var record = battle(sc.players[0]!, sc.players[1]!);
        record.atkKilledUnitsGains = new UnitEliminationGains(record.attacker, null);
        record.setSRT([
            change(SideResourcesTensionType.Region, 0, gold: 4, vp: 2),
            change(SideResourcesTensionType.Structure, 1, gold: -3, vp: -1),
            change(SideResourcesTensionType.Region, 2, gold: 9, vp: 9),
        ]);
        record.setKilledUnitGains(new UnitEliminationGains(sc.players[0]!.nationSide, new BasicResources(5, 1)));

        Assert.Equal([(4, 2), (0, 0), (0, 0), (-3, -1)], record.srtChanges.Select(change => (change.goldChange, change.vpChange)));
        Assert.Equal((5, 1), (record.atkKilledUnitsGains.resources.income, record.atkKilledUnitsGains.resources.victoryPoints));
        Assert.Equal((0, 0), (record.defKilledUnitsGains.resources.income, record.defKilledUnitsGains.resources.victoryPoints));
        Assert.Equal((2, 1), (record.killedBySide(record.attacker), record.killedBySide(record.defender)));

        SideResourcesTension change(SideResourcesTensionType type, int player, int gold, int vp) =>
            new(type, sc.players[player]!.nationSide, gold, vp, 0, false, false);
    }

    [Fact]
    public void Saved_statistics_are_loaded_unchanged()
    {
        using var folder = Some.folder();
        var sc = Some.war("A", "B");
        var (a, b) = (sc.players[0]!, sc.players[1]!);
        a.treasury = 12;
        var record = battle(a, b, BattleRole.Defender);
        record.dices = [];
        sc.statistics.addStatisticBattle(3, a, record);
        sc.statistics.addStatisticSiege(
            3,
            b,
            new StatisticSiege
            {
                attacker = b.nationSide,
                defender = a.nationSide,
                diceResult = 4,
            }
        );
        sc.statistics.addHitUnit(
            3,
            b,
            new UnitDamageInfo(Guid.NewGuid(), GamePhaseType.Battle, UnitDamageCause.Combat, Guid.Empty, 2, false)
        );
        sc.statistics.setStatisticIncome(3, a, new StatisticIncomeDetails(7, 1, 2, 3, 4, 1.5f, true));
        sc.statistics.addStatisticsEndTurn(sc, 3);
        string file = folder.file("stats.json"),
            again = folder.file("again.json");
        Assert.True(sc.statistics.saveToFile(file));

        var read = new StatisticManager();
        Assert.True(read.loadFromFile(file));
        read.updateIdModels(sc);

        Assert.True(read.saveToFile(again));
        Assert.Equal(File.ReadAllText(file), File.ReadAllText(again));
        Assert.Same(b.nationSide, read.statisticBattleLast(3, a)!.winnerSide);
        Assert.Null(read.statisticBattleLast(3, a)!.connection);
        Assert.Equal(12, read.getBasicResources(a, 3, a)!.income);
    }

    [Fact]
    public void A_damaged_entry_does_not_affect_the_others()
    {
        using var folder = Some.folder();
        var sc = Some.war("A");
        string file = folder.file(
            "stats.json",
            """{"gameStats": {"3": {"PLAYER": {"ti": 5}, "nobody": {"ti": 1}}, "abc": {}, "4": {"PLAYER": {"ti": 6, "battles": 7}}}}""".Replace(
                "PLAYER",
                sc.players[0]!.id.ToString()
            )
        );

        Assert.True(sc.statistics.loadFromFile(file));
        Assert.Equal((5, 6), (sc.statistics.getTensionIndex(3, sc.players[0]), sc.statistics.getTensionIndex(4, sc.players[0])));
    }
}
