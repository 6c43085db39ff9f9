using System.Text.RegularExpressions;

namespace Orvane.Rules.Tests;

public class TurnOrderTests
{
    // The order of the players, and who begins and ends a turn, when some have lost the war.
    [Theory]
    [InlineData("", "Red>Blue>Green>Red", "Red", "Green")]
    [InlineData("Red", "Blue>Green>Blue", "Blue", "Green")]
    [InlineData("Blue", "Red>Green>Red", "Red", "Green")]
    [InlineData("Green", "Red>Blue>Red", "Red", "Blue")]
    [InlineData("Blue Green", "Red>nobody", "Red", "Red")]
    public void Defeated_players_are_left_out_of_the_turn_order(string eliminated, string ring, string begins, string ends)
    {
        var sc = Some.war("Red", "Blue", "Green");
        sc.current!.sideOrder.Insert(1, Guid.NewGuid()); // a mistake in the file: no side has this id
        foreach (string name in eliminated.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            sc.players.with(name)!.eliminate();

        var names = ring.Split('>');
        for (int i = 0; i + 1 < names.Length; i++)
            Assert.Equal(names[i + 1], sc.nextPlayer(sc.players.with(names[i]), alive: true)?.name ?? "nobody");

        var alive = sc.players.playersAlive;
        Assert.Equal([begins], alive.Where(sc.isBeginPlayer).Select(player => player.name));
        Assert.Equal([ends], alive.Where(sc.isLastPlayer).Select(player => player.name));
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("\"sideOrder\": [],", null)]
    [InlineData("\"sideOrder\": [\"not an id\"],", null)]
    [InlineData("\"sideOrder\": [\"not an id\", \"{1}\", \"{0}\"],", "1 0")]
    [InlineData("\"sideOrder\": [\"0e2f4c54-0000-4000-8000-000000000001\", \"{1}\", \"{0}\"],", "1 0")]
    public void The_scenario_decides_the_order_of_the_sides(string order, string? turns)
    {
        using var folder = Some.folder(shippedAssets: true);
        var sides = Some.newGame().players.Select(player => player.nationSide!.id).ToList();
        string war = folder.file("War");
        SystemUtil.copyDir(PathGameData.pathToScenario("Tutorial"), war, copySubDirs: false, overwriteFiles: true, deleteDestFirst: false);
        string file = Path.Combine(war, PathGameData.scenarioDataFileName);
        for (int i = 0; i < sides.Count; i++)
            order = order.Replace($"{{{i}}}", sides[i].ToString());
        File.WriteAllText(file, Regex.Replace(File.ReadAllText(file), "\"sideOrder\": *\\[[^]]*\\],", order));
        List<string> log = [];
        Debugger.divert((_, text) => log.Add(text));

        var sc = new ScenarioController(Some.passingTable());
        GM.seat(sc);
        bool isRead = sc.loadNewScenario(war) && sc.loadNewPlayersSides(createPlayer: true);
        sc.initCurrentPlayer();
        bool isPlayed = isRead && sc.launchNewGame(1);

        Assert.True(turns != null == isPlayed, string.Join('\n', log));
        if (isPlayed)
            Assert.Equal(
                (turns, sides[1]),
                (string.Join(' ', sc.current!.sideOrder.Select(id => sides.IndexOf(id))), sc.players.current?.nationSide?.id)
            );
        else
            Assert.Contains("sideOrder", sc.contradiction);
    }

    /// <summary>In a scenario, the side that begins need not be the first in its files.</summary>
    [Fact]
    public void The_second_player_sees_a_summary_of_the_first_players_turn()
    {
        var sc = Some.war("Red", "Blue");
        sc.current!.sideOrder.Reverse();
        sc.userProfile = new QV_UserProfile { alwaysDisplaySummary = true };
        sc.initCurrentPlayer();
        var home = Some.region(sc, "Home", sc.nationSides[0]);
        Some.connection(sc, home, Some.region(sc, "Hill"));
        var (begin, summary) = (sc.phases.the<ZUN_PhaseBeginTurn>(), sc.phases.the<ZUN_PhaseSummary>());

        var red = sc.nationSides[0]!;
        red.victoryPoints = 5;
        home.lossResourcesTension = [new(SideResourcesTensionType.Region, red, 0, -2, 0)];

        begin.initialize(sc);
        Assert.False(summary.canExecute(sc));
        sc.changeNationality(home, sc.nationSides[1]);
        sc.phases.the<ZUN_PhaseEndTurn>().endExecute(sc);
        begin.initialize(sc);

        Assert.Equal("Red", sc.players.current!.name);
        Assert.True(summary.canExecute(sc) && summary.initialize(sc));
        Assert.Equal([home], summary.lostRegions[sc.players.current]);
        Assert.Equal([new PointChange(home.id, red.id, -2)], summary.pointChanges);
        Assert.Equal(-2, summary.resourcesDelta[sc.players.current].victoryPoints);
        Assert.False(summary.cancelInitScene); // although the winner held nothing before
    }

    [Theory, InlineData(0, true), InlineData(1, false)]
    public void Anti_aircraft_fire_without_a_hit_opens_no_summary(int shotDown, bool isQuiet)
    {
        var sc = Some.war("Red", "Blue");
        sc.userProfile = new QV_UserProfile { alwaysDisplaySummary = true };
        sc.initCurrentPlayer();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        Some.region(sc, "Home", red);
        sc.phases.the<ZUN_PhaseEndTurn>().endExecute(sc);
        sc.statistics.addStatisticBattle(
            sc.currentTurn,
            sc.players.current,
            new()
            {
                attacker = blue,
                defender = red,
                winner = BattleRole.Defender,
                battleType = BattleType.AerialAAInterception,
                deathCountAttacker = shotDown,
            }
        );
        sc.phases.the<ZUN_PhaseEndTurn>().endExecute(sc);

        var summary = sc.phases.the<ZUN_PhaseSummary>();
        Assert.True(summary.initialize(sc));
        Assert.Equal((shotDown, isQuiet), (summary.numVictories, summary.cancelInitScene));
    }

    [Fact]
    public void The_map_is_shown_from_the_view_of_a_player_at_this_device()
    {
        var sc = Some.war("Red", "Blue", "Green");
        sc.userProfile = new QV_UserProfile { userEmail = "me@example.org" };
        sc.current!.match = new QV_Match { type = MatchType.Email };
        sc.players.setPlayersHuman();
        (sc.players[0]!.matchIdentifier, sc.players[1]!.matchIdentifier) = ("you@example.org", "me@example.org");

        Assert.True(sc.isEmailHuman(sc.players[0]));
        Assert.True(sc.isLocalHuman(sc.players[1]) && sc.isLocalHuman(sc.players[2]));
        Assert.Equal("Blue", sc.currentGameWatcher(alive: true)!.name);

        sc.current.match = new QV_Match();
        Assert.Equal("Red", sc.currentGameWatcher(alive: true)!.name);
    }

    [Fact]
    public void This_device_takes_over_computer_sides_of_a_defeated_player()
    {
        var sc = Some.war("Red", "Blue", "Green");
        sc.userProfile = new QV_UserProfile { userEmail = "me@example.org" };
        sc.current!.match = new QV_Match { type = MatchType.Email };
        var (me, you, computer) = (sc.players[0]!, sc.players[1]!, sc.players[2]!);
        me.playerType = you.playerType = PlayerType.Human;
        me.matchIdentifier = "me@example.org";
        you.matchIdentifier = computer.matchIdentifier = "you@example.org";
        var end = sc.phases.the<ZUN_PhaseEndTurn>();

        end.initialize(sc);
        Assert.True(end.isToBeSent(sc));
        you.eliminate();
        end.initialize(sc);
        Assert.False(end.isToBeSent(sc));
        Assert.True(sc.isLocalPlayer(computer));
    }

    [Fact]
    public void A_turn_is_sent_to_a_player_whose_last_side_has_lost()
    {
        var sc = Some.war("Red", "Blue", "Green", "Gold");
        sc.userProfile = new QV_UserProfile { userEmail = "me@example.org" };
        sc.current!.match = new QV_Match { type = MatchType.Email };
        sc.players.setPlayersHuman();
        foreach (var (player, address) in sc.players.Zip(["me@example.org", "me@example.org", "you@example.org", "you@example.org"]))
            player.matchIdentifier = address;
        var end = sc.phases.the<ZUN_PhaseEndTurn>();

        foreach (var (lost, isTold) in ((string, bool)[])[("Green", false), ("Gold", true)])
        {
            sc.players.with(lost)!.eliminate();
            sc.players.with(lost)!.hasJustLost = true;
            Assert.Equal(isTold, end.isToBeSent(sc));
        }
    }

    [Fact]
    public void A_war_continues_after_the_end_of_the_calendar()
    {
        var scenario = new QV_ScenarioModel("War") { turnTimeUnit = DateType.Millenium };
        scenario.startDate.setDate(1805, 1, 15, HistoricalDate.HistoricalDateEraType.AD);
        scenario.currentDate.setDate(1805, 1, 15, HistoricalDate.HistoricalDateEraType.AD);

        for (int i = 0; i < 12; i++)
            scenario.nextTurn();

        Assert.Equal((13, 9805, 1805), (scenario.currentTurn, scenario.currentDate.date.Year, scenario.startDate.date.Year));
    }
}
