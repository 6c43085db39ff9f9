namespace Orvane.Rules.Tests.Movement;

/// <summary>Orders random units to random places. Whatever happens, each living unit must be in exactly one place.</summary>
public class RandomMovesTests
{
    [Fact]
    public void Random_moves_never_lose_or_double_a_unit()
    {
        HashSet<Type> seen = [];
        for (int seed = 1; seed <= 10; seed++)
            play(seed, seen);
        Assert.All(
            [
                typeof(StackMoved),
                typeof(StackJoined),
                typeof(StackLoaded),
                typeof(StackEnteredStructure),
                typeof(StackOverran),
                typeof(StackIntercepted),
                typeof(StackReconnoitred),
                typeof(RegionTaken),
            ],
            kind => Assert.Contains(kind, seen)
        );
    }

    static void play(int seed, HashSet<Type> seen)
    {
        var chance = new Random(seed);
        var chronicle = new Chronicle { whenShown = one => seen.Add(one.GetType()) };
        var sc = Some.war(Some.passingTable(chronicle), "Red", "Blue");
        SystemUtil.initRNG(seed);
        map(sc, chance);
        int moved = 0;
        for (int order = 0; order < 1500; order++)
        {
            if (order % 25 == 0)
                newDay(sc, order);
            string what = "nothing";
            if (command(sc, chance, ref what))
                moved++;
            var faults = sc.checkPlaces();
            faults.AddRange(
                from region in sc.regions.regions
                from unit in region.units(false)
                where !unit.insideStructure && unit.mainMoveDomain != DomainType.Air && !unit.hasMoveDomain(region.domain)
                select $"{unit.name} cannot stand in {region.name}"
            );
            faults.AddRange(
                from ship in sc.units
                from guest in ship.transportedUnits ?? new()
                where !sc.nationSides.sameSide(ship.nation, guest.nation)
                select $"{guest.name} is aboard an enemy's {ship.name}"
            );
            faults.AddRange(
                from built in sc.structures
                from guest in built.toStack
                where !sc.nationSides.sameSide(built.nation, guest.nation)
                select $"{guest.name} is inside the enemy's {built.name}"
            );
            Assert.True(faults.Count == 0, $"seed {seed}, order {order}, {what}: {string.Join("; ", faults)}");
        }
        sc.table.show();
        Assert.InRange(moved, 200, 1400);
    }

    // A ring of regions on land and at sea, with ports, airfields and forts, and with some connections across.
    static void map(ScenarioController sc, Random chance)
    {
        List<QV_Region> ring = [];
        for (int i = 0; i < 16; i++)
        {
            var side = sc.nationSides[i / 8]!;
            var region = Some.region(sc, $"R{i}", i % 3 == 2 ? null : side, i % 3 == 2 ? DomainType.Sea : DomainType.Land);
            if (region.domain == DomainType.Land && i % 2 == 0)
                Some.structure(sc, region, port: true, airport: i % 4 == 0, fort: i % 8 == 0);
            ring.Add(region);
        }
        for (int i = 0; i < ring.Count; i++)
        {
            link(ring[i], ring[(i + 1) % ring.Count]);
            if (i % 3 == 0)
                link(ring[i], ring[(i + 5) % ring.Count]);
        }
        var armies = new RandomArmies(chance.Next());
        foreach (var region in ring)
        foreach (var domain in new[] { region.domain, DomainType.Air })
        {
            var units = armies.army(domain);
            var side = region.nationSide ?? sc.nationSides[chance.Next(2)]!;
            foreach (var unit in units)
                enlist(unit, side);
            Some.army(sc, region, units);
        }

        void enlist(QV_Unit unit, QV_NationSide side)
        {
            unit.nation = side[0];
            unit.hidden = unit.hasCamouflage = chance.Next(4) == 0;
            unit.isAirInterceptor = unit.mainMoveDomain == DomainType.Air && chance.Next(2) == 0;
            unit.addTransportableInDomain(DomainType.Sea);
            foreach (var aboard in unit.transportedUnits ?? new())
            {
                enlist(aboard, side);
                sc.units.add(aboard);
            }
        }

        void link(QV_Region a, QV_Region b)
        {
            bool coast = a.domain != b.domain;
            Some.connection(
                sc,
                a,
                b,
                coast && chance.Next(3) > 0 ? LocomotionType.Port : LocomotionType.None,
                coast ? NaturalType.Beach
                    : a.domain == DomainType.Sea ? NaturalType.Sea
                    : NaturalType.None
            );
        }
    }

    static void newDay(ScenarioController sc, int order)
    {
        sc.players.current = sc.players[order / 25 % 2];
        sc.removeDeadUnits();
        foreach (var unit in sc.units)
        {
            unit.resetMove();
            unit.isInPanic = false;
            unit.hidden = true;
        }
        foreach (var region in sc.regions)
        {
            region.hideAnchorOutOfStructure();
            region.setInBattle(false);
            region.removeModificators(ModificatorEffectType.ReconTestDone, true);
        }
    }

    static bool command(ScenarioController sc, Random chance, ref string what)
    {
        var here = sc.regions.regions[chance.Next(sc.regions.count)];
        var units = somebody(here, chance);
        if (units.isEmpty)
            return false;

        var mover = new MovementManager(sc) { forceMove = chance.Next(6) == 0 };
        int kind = chance.Next(11);
        what = $"{kind} with {units} from {here.name}{(mover.forceMove ? " by force" : "")}";
        if (kind == 0)
            return mover.moveToOrigin(units).Count > 0;
        if (kind == 1)
            return mover.moveToOriginHelicopter(units).Count > 0;

        var way = new QV_RegionList(here);
        for (int steps = chance.Next(4); steps > 0; steps--)
            way.add(way.last!.neighbours[chance.Next(way.last.neighbours.Length)]);
        what += $" over {way}";
        if (kind == 2)
            return mover.move(units, way, way.last!.structure);
        if (kind == 3)
            return mover.move(units, way, somebody(way.last!, chance));
        if (kind == 4)
            return mover.move(ZUN_PathFinding.getOneValidPath(here, sc.regions.regions[chance.Next(sc.regions.count)], units));
        return mover.move(units, way);
    }

    /// <summary>Returns a random stack in the open, a part of it, a garrison or the passengers of a ship.</summary>
    static QV_UnitStack somebody(QV_Region region, Random chance)
    {
        List<QV_UnitStack> all = [.. region.stacks(true).Select(list => list.toStack())];
        if (all.Count == 0)
            return new();
        var stack = all[chance.Next(all.Count)].withoutDead();
        if (chance.Next(4) == 0)
            stack = stack.transportedUnits();
        var domain = stack[0]?.mainMoveDomain ?? DomainType.None;
        stack = stack.withMainMoveDomain(domain);
        return chance.Next(3) == 0 ? new(stack[0]) : stack;
    }
}
