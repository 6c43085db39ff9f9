using static Orvane.Rules.RegionState;

namespace Orvane.Rules.Tests.Movement;

/// <summary>Tests moves that computer players never make, but human players do: they leave a town half empty, wait aboard a ship in port,
/// or attack by land and air at once. No unit may die or vanish because of them without a battle.</summary>
public class UnusualMoveTests
{
    readonly Chronicle seen = new();
    readonly ScenarioController sc;
    readonly QV_NationSide red,
        blue;
    readonly QV_Region camp,
        town,
        home;

    // Camp, Town and Home are in a row. Red's army is in the camp. The town is open and has a port, and Blue's capital is behind it.
    public UnusualMoveTests()
    {
        sc = Some.war(Some.passingTable(seen), "Red", "Blue");
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        camp = Some.region(sc, "Camp", red);
        town = Some.region(sc, "Town", blue);
        home = Some.region(sc, "Home", blue);
        blue.mainNation!.capital = home;
        Some.structure(sc, town, port: true);
        Some.connection(sc, camp, town);
        Some.connection(sc, town, home);
        sc.phases.setPhase(GamePhaseType.LandMovement);
    }

    /// <summary>Creates a leader for each L, and a soldier for any other letter.</summary>
    static QV_Unit[] men(QV_NationSide side, string who) =>
        [
            .. who.Select(one =>
            {
                var unit = one == 'L' ? Some.leader(nation: side[0]) : Some.unit(nation: side[0]);
                unit.addTransportableInDomain(DomainType.Sea);
                return unit;
            }),
        ];

    /// <summary>Puts units of Blue into the town, and aboard a ship in its port. Returns all of them except the ship.</summary>
    QV_UnitStack garrison(string who, string aboard = "")
    {
        var ship = Some.transport(nation: blue[0]);
        QV_Unit[] inside = men(blue, who),
            passengers = men(blue, aboard);
        foreach (var unit in (QV_Unit[])[ship, .. inside, .. passengers])
            sc.units.add(unit);
        town.structure!.addStack(Some.stack([ship, .. inside]));
        ship.addTransportedUnit(Some.stack(passengers));
        return Some.stack([.. inside, .. passengers]);
    }

    MovementManager plan(QV_UnitStack army, out RegionState state)
    {
        var plan = new MovementManager(sc);
        Assert.True(plan.startPlanningMove(army, army.mainMoveDomain, ignoreImmobileUnits: true));
        state = plan.add(town);
        return plan;
    }

    QV_UnitStack attack(string who = "Lmm")
    {
        var army = Some.army(sc, camp, men(red, who));
        Assert.True(plan(army, out _).endPlanningMove(town));
        return army;
    }

    [Theory]
    [InlineData("L", "mmm", "", "m", MoveSelectedNoLeader)]
    [InlineData("m", "Lmmm", "", "Lmmmmmmmm", MoveSelectedBattle)]
    [InlineData("", "mmm", "L", "Lmm", MoveSelectedBattle)]
    public void An_attack_on_an_open_town_meets_its_whole_garrison(
        string before,
        string inside,
        string aboard,
        string attackers,
        RegionState state
    )
    {
        var defenders = garrison(inside, aboard).addUnit(Some.army(sc, town, men(blue, before)));
        var march = plan(Some.army(sc, camp, men(red, attackers)), out var met);

        Assert.Equal((state, state == MoveSelectedBattle), (met, march.endPlanningMove(town)));
        Assert.Equal((blue, state == MoveSelectedBattle), (town.nationSide, town.isInBattle));
        if (town.isInBattle)
            Assert.Equal(defenders.ToHashSet(), town.unitsEnemy(red, false).ToHashSet());
        Assert.DoesNotContain(defenders, unit => unit.isDead);
        Assert.Empty(sc.checkPlaces());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_army_cannot_pass_an_enemy_to_join_its_aircraft_or_board_its_ships(bool toShips)
    {
        var bay = Some.region(sc, "Bay", domain: DomainType.Sea);
        Some.connection(sc, town, bay, LocomotionType.Port);
        Some.army(sc, bay, Some.transport(9, red[0]));
        Some.army(sc, town, men(blue, "Lmm"));
        Some.army(sc, home, men(blue, "m"));
        Some.army(sc, home, Some.unit(nation: red[0], domain: DomainType.Air));
        home.setInBattle(true);

        var march = plan(Some.army(sc, camp, men(red, "Lmm")), out _);

        var goal = toShips ? bay : home;
        Assert.Equal((MoveSelectedCrossedEnemy, false), (march.add(goal), march.endPlanningMove(goal)));
    }

    sealed record UnusualMove(string what, Func<UnusualMoveTests, object> result, object expected);

    static readonly UnusualMove[] moves =
    [
        new(
            "If a card removes the attackers before the battle, the garrison returns to its town",
            war =>
            {
                war.garrison("Lmmm");
                war.sc.units.killStack(war.attack(), UnitDamageCause.Card, Guid.Empty);
                war.sc.removeDeadUnits();
                war.sc.lookAgainAt(war.town);
                return (war.town.isInBattle, war.town.units(false).count, war.town.structure!.unitCount);
            },
            (false, 0, 5)
        ),
        new(
            "If bombers break off the battle outside their own town, its garrison returns to it",
            war =>
            {
                war.garrison("mm");
                Some.army(war.sc, war.town, men(war.red, "m"));
                var bombers = Some.army(war.sc, war.town, Some.unit(nation: war.blue[0], domain: DomainType.Air));
                war.sc.regions.startBattle(war.town, bombers);
                war.sc.regions.cancelBattle(war.town, bombers);
                return (war.town.isInBattle, war.town.units(false).count);
            },
            (false, 2)
        ),
        new(
            "If a card puts an army into a region with an enemy unit and an open town, the garrison fights too",
            war =>
            {
                war.garrison("mm");
                Some.army(war.sc, war.town, men(war.blue, "m"));
                Some.army(war.sc, war.town, men(war.red, "Lmm"));
                war.sc.lookAgainAt(war.town);
                return (war.town.isInBattle, war.town.unitsEnemy(war.red, false).count);
            },
            (true, 3)
        ),
        new(
            "A battle still takes place if a unit of the attacking army is disbanded and its leader is wounded",
            war =>
            {
                war.garrison("mm");
                var army = war.attack();
                army.leader()!.setSteps(1);
                war.order<DisbandOrder>(army, new(army.last));
                return war.town.isInBattle;
            },
            true
        ),
        new(
            "If a hidden army shows itself outside an open town, the garrison fights it",
            war =>
            {
                war.garrison("mm");
                var spies = Some.army(war.sc, war.town, men(war.red, "Lm"));
                foreach (var spy in spies)
                    (spy.hasCamouflage, spy.hidden) = (true, true);
                war.order<CamouflageOrder>(spies, new());
                return (war.town.isInBattle, war.town.unitsEnemy(war.red, false).count);
            },
            (true, 2)
        ),
        new(
            "An army outside an open town can leave if there is no battle",
            war =>
            {
                war.garrison("mm");
                return war.goes(Some.army(war.sc, war.town, men(war.red, "Lm")), war.camp);
            },
            (MoveSelectedPass, true)
        ),
        new(
            "A leader alone outside an open town can leave",
            war =>
            {
                war.garrison("mm");
                return war.goes(Some.army(war.sc, war.town, men(war.red, "L")), war.camp);
            },
            (MoveSelectedPass, true)
        ),
        new(
            "The garrison of a besieged port can leave by ship",
            war =>
            {
                var bay = Some.region(war.sc, "Bay", domain: DomainType.Sea);
                Some.connection(war.sc, war.town, bay, LocomotionType.Port);
                Some.army(war.sc, bay, Some.transport(9, war.blue[0]));
                war.town.structure!.isFortification = true;
                Some.army(war.sc, war.town, men(war.red, "Lmm"));
                return war.goes(war.garrison("Lm"), bay);
            },
            (MoveSelectedPassEmbark, true)
        ),
        new(
            "A leader who is lost aboard a ship in a conquered port gets a successor",
            war =>
            {
                var chief = war.garrison("", aboard: "L")[0]!;
                var heir = Some.leader(nation: war.blue[0]);
                (heir.name, heir.poolStatus, chief.convertInto) = ("heir", UnitStatusType.Not_Available, heir);
                war.sc.units.add(heir);
                war.attack("m");
                war.sc.table.show().Wait();
                var replaced = war.seen.events.OfType<LeaderReplaced>().Single();
                return (replaced.successor.name, replaced.asReinforcement);
            },
            ("heir", true)
        ),
    ];

    (RegionState met, bool arrives) goes(QV_UnitStack army, QV_Region goal)
    {
        var march = new MovementManager(sc);
        Assert.True(march.startPlanningMove(army, DomainType.Land, ignoreImmobileUnits: true));
        return (march.add(goal), march.endPlanningMove(goal) && sc.regions.regionWith(army[0], false, true) == goal);
    }

    void order<T>(QV_UnitStack army, QV_UnitStack chosen)
        where T : StackOrder
    {
        var order = StackOrder.offered(new OrderedUnits(sc, army, chosen)).OfType<T>().Single();
        Assert.Null(order.refusal);
        Assert.True(order.carryOut().Result);
    }

    public static TheoryData<string> allMoves() => [.. moves.Select(move => move.what)];

    [Theory, MemberData(nameof(allMoves))]
    public void Unusual_moves_have_the_expected_result(string what)
    {
        var move = moves.Single(move => move.what == what);
        Assert.Equal(move.expected, move.result(this));
        Assert.Empty(sc.checkPlaces());
    }
}
