using static Orvane.Rules.LeaderHierarchyType;
using static Orvane.Rules.LeaderRankType;

namespace Orvane.Rules.Tests;

public class StackTests
{
    [Fact]
    public void The_leader_comes_first_and_no_unit_is_in_a_stack_twice()
    {
        QV_Unit infantry = Some.unit(),
            captain = Some.leader(Star_1),
            general = Some.leader(Star_2);
        var stack = Some.stack(infantry, general, captain, new QV_Unit(infantry.id));

        Assert.Equal([general, infantry, captain], stack);
        Assert.Equal([captain, infantry], stack.withoutLeader());
    }

    public static TheoryData<string, QV_Unit[], int?> leaders()
    {
        QV_Unit wounded = Some.leader(Star_3),
            dead = Some.leader(Star_3),
            ignored = Some.leader(Star_3);
        wounded.setSteps(1);
        dead.setSteps(0);
        ignored.addModificator(Some.modificator(ModificatorEffectType.UnitIgnoredForBattle));
        return new()
        {
            { "the higher hierarchy among equal ranks", [Some.leader(Star_2, C), Some.leader(Star_2, B)], 1 },
            { "the first of two equal leaders", [Some.leader(Star_2, B), Some.leader(Star_2, B)], 0 },
            { "the first monarch, whatever his hierarchy", [Some.leader(Star_3), Some.leader(Monarch, Z), Some.leader(Monarch, A)], 1 },
            { "a wounded leader does not lead", [wounded, Some.leader(Star_1)], 1 },
            { "a dead leader of higher rank does", [Some.leader(Star_1), dead], 1 },
            { "a leader who is kept out of the battle does not lead", [ignored, Some.leader(Star_1)], 1 },
            { "no leader if the only one is wounded", [Some.unit(), wounded], null },
        };
    }

    [Theory]
    [MemberData(nameof(leaders))]
    public void The_right_unit_leads_a_stack(string why, QV_Unit[] units, int? leads)
    {
        // Takes the units in the given order. Adding them one by one would put the leader first.
        var leader = new QV_UnitStack(units.AsEnumerable()).leader(withoutIgnoredForBattle: true);

        Assert.True(ReferenceEquals(leads is { } place ? units[place] : null, leader), why);
    }

    [Fact]
    public void A_better_leader_aboard_leads_the_fleet()
    {
        QV_Unit ship = Some.transport(),
            admiral = Some.leader(Star_1, domain: DomainType.Sea),
            general = Some.leader(Star_3);
        general.addTransportableInDomain(DomainType.Sea);
        ship.addTransportedUnit(general);
        var fleet = Some.stack(ship, admiral);

        Assert.Same(general, fleet.leader());
        Assert.Same(admiral, fleet.leader(includeTransported: false));
        Assert.Same(admiral, fleet.leader(domain: DomainType.Sea));

        general.setSteps(1);
        general.addModificator(Some.modificator(ModificatorEffectType.JustWounded));
        Assert.Same(admiral, fleet.leader(withJustWounded: true));
    }

    [Theory]
    [InlineData(Star_1, 5, 0)]
    [InlineData(Star_1, 6, -1)]
    [InlineData(Star_1, 11, -2)]
    [InlineData(Star_2, 11, -1)]
    [InlineData(Star_3, 11, 0)]
    public void A_leader_of_too_many_units_gets_a_penalty(LeaderRankType rank, int units, int penalty)
    {
        var leader = Some.leader(rank);
        var stack = Some.stack([leader, .. Enumerable.Range(0, units).Select(_ => Some.unit())]);

        stack.updateGradePenalty();
        stack.updateGradePenalty();

        Assert.Equal(penalty, stack.getGradePenalty());
        Assert.Equal(penalty, leader.getModificators().Sum(modifier => modifier.value));
        Assert.Equal(penalty == 0 ? 0 : 1, leader.modificatorCount);
    }

    [Fact]
    public void A_leader_multiplies_the_strength_of_those_he_leads()
    {
        var troops = Enumerable.Range(0, 4).Select(_ => Some.unit(attack: 2, moral: 1)).ToArray();
        var stack = Some.stack([Some.leader(factor: 1, moral: 2), .. troops]);

        Assert.Equal(36, stack.powerIndex(BattleRole.Attacker));
        Assert.Equal(12, Some.stack(troops).powerIndex(BattleRole.Attacker));
    }

    [Fact]
    public void The_average_morale_of_a_stack_is_rounded_down_and_falls_with_panic()
    {
        QV_Unit calm = Some.unit(moral: 2),
            shaken = Some.unit(moral: 3);
        Assert.Equal(2, Some.stack(calm, shaken).battleMoral(true));

        shaken.setOnPanic(true);
        Assert.Equal(1, Some.stack(calm, shaken).battleMoral(true));
    }

    [Fact]
    public void Guards_never_panic()
    {
        var guard = Some.unit();
        guard.isGuard = true;
        guard.setOnPanic(true);
        Assert.False(guard.isInPanic);
    }

    [Fact]
    public void Sorting_keeps_equal_units_in_their_order()
    {
        QV_Unit a = Some.unit("a", moral: 3),
            b = Some.unit("b", moral: 5),
            c = Some.unit("c", moral: 3);

        Assert.Equal("b, a, c", Some.stack(a, b, c).sortByMoral(false).ToString());
        Assert.Equal("a, c, b", Some.stack(a, b, c).sortByMoral(true).ToString());
    }

    [Fact]
    public void A_shuffle_depends_on_the_seed_and_not_on_the_order_before()
    {
        GM.seat(new ScenarioController());
        var units = Enumerable.Range(0, 8).Select(_ => Some.unit()).ToArray();

        SystemUtil.initRNG(42);
        var first = Some.stack(units).shuffled();
        SystemUtil.initRNG(42);
        var second = Some.stack([.. units.Reverse()]).shuffled();

        Assert.Equal(first, second);
        Assert.NotEqual(Some.stack(units), first);
    }

    [Fact]
    public void The_heaviest_units_are_loaded_first()
    {
        var ship = Some.transport(6);
        QV_Unit four = Some.passenger(4),
            three = Some.passenger(3),
            two = Some.passenger(2);
        var fleet = Some.stack(ship);

        Assert.Equal([four, two], fleet.transportableUnits(Some.stack(two, three, four)));
        Assert.Equal(0, ship.transportedCount);
        Assert.Equal(TransportCasesType.NoTransportCapacity, fleet.canTransport(Some.stack(four, three)));
        Assert.Equal(TransportCasesType.NotAuthorized, fleet.canTransport(Some.stack(Some.unit(), four)));
        Assert.Equal(TransportCasesType.Ok, fleet.canTransportSome(Some.stack(Some.unit(), Some.unit(), four)));
        Assert.Equal(TransportCasesType.NoTransportCapacity, Some.stack(four).canTransport(three));
    }

    /// <summary>In the last two cases all units fit only if the large ones go aboard first, or if one changes ships.</summary>
    [Theory]
    [InlineData("2 2", "2 2", "")]
    [InlineData("8 8", "2 2 2 3 3 3", "")]
    [InlineData("3 2", "2 3", "2")]
    public void All_units_go_aboard_if_there_is_any_way_to_fit_them_in(string ships, string load, string onFirstShipBefore)
    {
        static int[] numbers(string text) => [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        var fleet = Some.stack([.. numbers(ships).Select(room => Some.transport(room))]);
        var troops = Some.stack([.. numbers(load).Select(cost => Some.passenger(cost))]);
        foreach (int cost in numbers(onFirstShipBefore))
        {
            var returning = troops.First(unit => unit.transportCost == cost);
            fleet[0]!.addTransportedUnit(returning);
            returning.removeFromHost();
        }

        Assert.Equal(troops.count, fleet.transportableUnits(troops).count);
        Assert.Equal(troops.count, fleet.transportUnits(troops).count);
        Assert.True(troops.insideTransport);
    }

    [Fact]
    public void Units_go_back_to_the_ship_they_came_from()
    {
        QV_Unit first = Some.transport(2),
            second = Some.transport(2),
            returning = Some.passenger(2),
            other = Some.passenger(2),
            left = Some.passenger(2);
        second.addTransportedUnit(returning);
        returning.removeFromHost();

        var loaded = Some.stack(first, second).transportUnits(Some.stack(other, left, returning));

        Assert.Equal([returning, other], loaded);
        Assert.Same(second, returning.lastTransporter);
        Assert.Same(first, other.lastTransporter);
        Assert.False(left.insideTransport);
    }

    [Fact]
    public void The_slowest_unit_decides_the_range_of_a_stack()
    {
        QV_Unit half = Some.unit(range: 2.5),
            three = Some.unit(range: 3),
            far = Some.unit(),
            further = Some.unit();
        far.infiniteMovement = further.infiniteMovement = true;

        Assert.Equal(2.5, Some.stack(half, three).moveRange(true));
        Assert.Equal(2.5, Some.stack(three, half).moveRange(true));
        Assert.True(Some.stack(far, further).moveRange(true) >= SharedData.unitInfiniteMovementValue);
        Assert.False(Some.stack().allImmobile(true));
    }

    [Fact]
    public void Stacks_can_be_split_by_their_ships_and_by_how_they_move()
    {
        var ship = Some.transport(9);
        QV_Unit a = Some.passenger(name: "a"),
            b = Some.unit("b"),
            c = Some.passenger(name: "c"),
            d = Some.passenger(name: "d");
        foreach (var unit in new[] { a, c, d })
            ship.addTransportedUnit(unit);
        Assert.Equal(["a, d, c", "b"], Some.stack(a, b, c, d).groupByLastHost().Select(group => group.ToString()));

        QV_Unit plane = Some.unit("plane", domain: DomainType.Air),
            tank = Some.unit("tank"),
            marines = Some.unit("marines");
        marines.addMoveDomain(DomainType.Sea, false);
        Assert.Equal(
            ["plane", "tank, marines", "transport"],
            Some.stack(tank, ship, plane, marines).splitByMoveDomain().Select(stack => stack.ToString())
        );
        Assert.Equal(
            "marines, transport, tank",
            Some.stack(tank, marines, ship).withMoveDomain([DomainType.Sea, DomainType.Land]).ToString()
        );
    }

    [Fact]
    public void Each_side_gains_from_enemy_losses_and_pays_for_its_own()
    {
        GM.seat(new ScenarioController());
        QV_NationSide side = new(),
            enemy = new();
        QV_Nation ours = new(),
            theirs = new();
        side.addNation(ours);
        enemy.addNation(theirs);
        QV_Unit lost = Some.unit(nation: ours),
            killed = Some.unit(nation: theirs),
            alive = Some.unit(nation: ours);
        (lost.onKilledGoldLoss, lost.onKilledVPLoss, alive.onKilledGoldLoss) = (3, 1, 100);
        killed.killerSideGains = [new(side, new BasicResources(5, 0)), new(enemy, new BasicResources(50, 0))];
        lost.setDead(true);
        killed.setDead(true);

        var gains = Some.stack(lost, killed, alive).getEliminationGains(side);

        Assert.Equal((2, -1), (gains.resources.income, gains.resources.victoryPoints));
        Assert.Equal(5, killed.killerSideGains[0].resources.income);
    }

    [Fact]
    public void A_list_of_stacks_contains_copies_and_saves_no_empty_stacks()
    {
        QV_Unit a = Some.unit("a"),
            b = Some.unit("b"),
            c = Some.unit("c");
        var handedIn = Some.stack(a, b);
        var list = new QV_UnitStackList();
        list.addStack(handedIn);
        list.addUnit(c);
        handedIn.removeUnit(a);
        Assert.Equal(3, list.unitCount());

        Assert.True(list.removeUnit(c));
        Assert.Equal(2, list.stackCount);
        var stored = list.toStringList();
        Assert.Single(stored);

        var read = new QV_UnitStackList();
        Assert.True(read.fromStringList([.. stored, new List<object?> { "x" }, new List<object?>(), 5L]));
        Assert.Equal([2, 0], read.Select(stack => stack.count));
        Assert.Equal(Some.stack(a, b), read[0]);

        list.removeStack(Some.stack(a, b));
        Assert.Equal(0, list.stackCount);
    }
}
