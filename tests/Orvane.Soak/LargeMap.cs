using System.Diagnostics;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Measures how long computer players need for a turn on a map of 300 regions with 1,000 units.</summary>
static class LargeMap
{
    const int width = 20,
        height = 15,
        armies = 50,
        soldiers = 9,
        turns = 10;

    public static async Task run()
    {
        var sc = TwoSides.begin((sc, player) => new ComputerCommander(sc, player));
        makeMap(sc);
        for (int i = 0; i < armies; i++)
            foreach (var side in sc.nationSides)
                raise(sc, side, i);
        sc.players.initAI();
        sc.players.gameStartedEvent();

        List<double> times = [];
        for (int turn = 0; turn < turns; turn++)
            foreach (var player in sc.players)
            {
                sc.players.current = player;
                var clock = Stopwatch.StartNew();
                sc.moveOrders.forget();
                player.aiMind!.update();
                int orders = sc.moveOrders.orderCount(GamePhaseType.LandMovement);
                sc.setPhase(GamePhaseType.LandMovement);
                await sc.phases.current.execute(sc);
                sc.phases.current.endExecute(sc);
                foreach (var region in sc.regions.regions)
                    region.setInBattle(false);
                times.Add(clock.Elapsed.TotalMilliseconds);
                Console.WriteLine($"{player.name}: {orders} orders in {times[^1]:0} ms");
            }
        Console.WriteLine($"median {times.Order().ElementAt(times.Count / 2):0} ms, worst {times.Max():0} ms");
    }

    static void makeMap(ScenarioController sc)
    {
        for (int i = 0; i < width * height; i++)
        {
            var region = new QV_Region
            {
                name = $"{i % width}-{i / width}",
                enabled = true,
                terrain = new QV_Terrain { domain = DomainType.Land },
                strategicImportance = i % 7,
            };
            region.nationSide = sc.nationSides[i % width < width / 2 ? 0 : 1];
            region.addAnchor(RegionAnchorType.UnitsStack).isDefaultAnchor = true;
            sc.terrains.addTerrain(region.terrain);
            sc.regions.add(region);
            if (i % width > 0)
                connect(sc, i, i - 1);
            if (i >= width)
                connect(sc, i, i - width);
            if (i >= width && i % width > 0)
                connect(sc, i, i - width - 1);
        }
    }

    static void connect(ScenarioController sc, int one, int other)
    {
        var (a, b) = (sc.regions.toList[one], sc.regions.toList[other]);
        var connection = new RegionConnection { regionA = a, regionB = b };
        sc.regionsConnections.add(connection);
        a.connections = [.. a.connections ?? [], connection];
        b.connections = [.. b.connections ?? [], connection];
    }

    static void raise(ScenarioController sc, QV_NationSide side, int number)
    {
        List<QV_Region> homes = [.. sc.regions.regions.Where(region => region.nationSide == side)];
        var army = new QV_UnitStack();
        for (int i = 0; i <= soldiers; i++)
        {
            var unit = new QV_Unit
            {
                name = $"{side.name} {number}-{i}",
                nation = side[0],
                stepsMax = 2,
                stepsCurrent = 2,
                pMoveRange = 3,
                pMoveRangeAltered = 3,
                damagePerHit = 1,
            };
            unit.setMoral(3 + i % 3);
            unit.addMoveDomain(DomainType.Land, setMain: true);
            unit.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: i == 0);
            if (i == 0)
                (unit.category, unit.leaderRank) = (UnitCategoryType.Leader, (LeaderRankType)(1 + number % 3));
            sc.units.add(unit);
            army.addUnit(unit);
        }
        homes[number * homes.Count / armies].placeStack(army);
    }
}
