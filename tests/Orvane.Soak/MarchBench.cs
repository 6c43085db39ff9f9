using System.Diagnostics;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Measures the questions about movement that players and planners ask most, on a map larger than any that ships,
/// and on one four times as large.</summary>
static class MarchBench
{
    const int across = 20,
        stacksARegion = 4,
        unitsAStack = 5;

    public static void run()
    {
        foreach (int down in new[] { 15, 60 })
        {
            var sc = greatWar(down);
            var regions = sc.regions.regions;
            var stacks = regions
                .Where(region => region.domain == DomainType.Land)
                .Select(region => region.unitsAnchors()[0].toStack)
                .ToArray();
            Console.WriteLine(
                $"{regions.Length} regions, {sc.regions.regions.Sum(region => region.unitsAnchors().Count)} stacks, {sc.units.count} units"
            );
            measure("reachable regions of a stack", i => ZUN_PathFinding.regionStatesForStackMovement(stacks[i % stacks.Length]).Count);
            measure("reach of a chosen stack", i =>
            {
                var plan = new MovementManager(sc) { sight = new(null) };
                plan.startPlanningMove(stacks[i % stacks.Length], DomainType.Land, ignoreImmobileUnits: true);
                return plan.reach().Count;
            });
            measure("best path across the map", i =>
                ZUN_PathFinding
                    .getOneValidPath(
                        regions[i % across],
                        regions[14 * across + i * 7 % across],
                        regions[i % across].unitsAnchors()[0].toStack
                    )
                    ?.count
                ?? 0
            );
            measure("supply of a side", _ =>
            {
                sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);
                return regions.Count(region => region.isSupplied());
            });
        }
    }

    static void measure(string what, Func<int, int> question)
    {
        const int times = 400;
        for (int i = 0; i < times; i++)
            question(i);
        var taken = new double[times];
        long found = 0;
        for (int i = 0; i < times; i++)
        {
            long start = Stopwatch.GetTimestamp();
            found += question(i);
            taken[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(taken);
        Console.WriteLine(
            $"  {what}: {taken[times / 2]:0.00} ms in the middle, {taken[times * 95 / 100]:0.00} ms for 95 of 100 ({found / times} regions)"
        );
    }

    // Two sides face each other. Every fifth row is sea, with some regions of land in between.
    static ScenarioController greatWar(int down)
    {
        var sc = TwoSides.begin((_, _) => new PassingCommander());
        sc.phases.setPhase(GamePhaseType.LandMovement);

        QV_Terrain land = new() { domain = DomainType.Land },
            hills = new() { domain = DomainType.Land, moveCost = 2 },
            sea = new() { domain = DomainType.Sea };
        for (int i = 0; i < across * down; i++)
        {
            var side = sc.nationSides[i % across * 2 / across]!;
            bool isSea = i / across % 5 == 4 && i % across % 4 != 0;
            var region = new QV_Region
            {
                name = $"Region {i}",
                enabled = true,
                terrain =
                    isSea ? sea
                    : i % 7 == 0 ? hills
                    : land,
                nationSide = isSea ? null : side,
            };
            sc.regions.add(region);
            if (i % 40 == 0)
                region.isSupplySource = true;
            region.supplySource?.addAllowedSide(side);
            for (int stack = 0; stack < stacksARegion; stack++)
                region.placeStack(army(sc, side[0]!, isSea ? DomainType.Sea : DomainType.Land));
        }
        for (int i = 0; i < across * down; i++)
        {
            if (i % across < across - 1)
                link(sc, i, i + 1);
            if (i / across < down - 1)
                link(sc, i, i + across);
            if (i / across < down - 1 && i % across < across - 1 && i % 2 == 0)
                link(sc, i, i + across + 1);
        }
        foreach (var region in sc.regions.regions)
            region.setConnections(sc.regionsConnections.connectionsFor(region));
        return sc;
    }

    static void link(ScenarioController sc, int from, int to)
    {
        var (a, b) = (sc.regions[from]!, sc.regions[to]!);
        var between =
            a.domain != b.domain ? NaturalType.Beach
            : a.domain == DomainType.Sea ? NaturalType.Sea
            : NaturalType.None;
        sc.regionsConnections.add(
            new RegionConnection
            {
                regionA = a,
                regionB = b,
                naturalType = between,
            }
        );
    }

    static QV_UnitStack army(ScenarioController sc, QV_Nation nation, DomainType domain)
    {
        var army = new QV_UnitStack();
        for (int i = 0; i < unitsAStack; i++)
        {
            var unit = new QV_Unit
            {
                name = "regiment",
                nation = nation,
                stepsMax = 2,
                stepsCurrent = 2,
                pMoveRange = 4,
                pMoveRangeAltered = 4,
            };
            unit.addMoveDomain(domain, setMain: true);
            unit.addCombatDomain(domain, 3, 3, canFight: true, isLeader: false);
            sc.units.add(unit);
            army.addUnit(unit);
        }
        return army;
    }
}
