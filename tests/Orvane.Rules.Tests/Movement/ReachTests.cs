using static Orvane.Rules.RegionState;

namespace Orvane.Rules.Tests.Movement;

public class ReachTests
{
    readonly ScenarioController sc = Some.war("Red", "Blue");
    readonly QV_NationSide red,
        blue;
    readonly QV_Region home,
        held,
        open,
        beyond,
        behind;

    // The way from Home to Beyond leads through Open, which nobody defends. The way to Behind leads
    // through Held, where an enemy must be beaten.
    public ReachTests()
    {
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        home = Some.region(sc, "Home", red);
        held = Some.region(sc, "Held", blue);
        open = Some.region(sc, "Open", blue);
        beyond = Some.region(sc, "Beyond", blue);
        behind = Some.region(sc, "Behind", blue);
        Some.connection(sc, home, held);
        Some.connection(sc, held, behind);
        Some.connection(sc, home, open);
        Some.connection(sc, open, beyond);
        Some.army(sc, held, Some.unit(nation: blue[0]));
    }

    Dictionary<QV_Region, RegionState> reach(params QV_Region[] seen)
    {
        return planned(army, seen).reach().ToDictionary(one => one.Key, one => one.Value.lastState);
    }

    /// <param name="seen">The regions that the player can see. If there are none, the plan knows everything.</param>
    MovementManager planned(QV_UnitStack units, params QV_Region[] seen)
    {
        var plan = new MovementManager(sc) { sight = seen.Length == 0 ? null : new(seen.ToHashSet()) };
        Assert.True(plan.startPlanningMove(units, DomainType.Land, ignoreImmobileUnits: true));
        return plan;
    }

    QV_UnitStack army => field ??= Some.army(sc, home, Some.leader(nation: red[0]), Some.unit(nation: red[0]));

    [Fact]
    public void The_reach_of_a_stack_ends_at_visible_enemies()
    {
        Assert.Equal(
            new()
            {
                [held] = MoveSelectedBattle,
                [open] = MoveSelectedConquer,
                [beyond] = MoveSelectedConquer,
            },
            reach()
        );
    }

    /// <summary>An enemy that cannot be seen must change nothing, neither for its own region nor for those behind.</summary>
    [Fact]
    public void The_reach_of_a_stack_reveals_no_enemy_in_the_fog()
    {
        var before = reach(home, held);
        Some.army(sc, open, Some.unit(nation: blue[0]));
        Assert.Equal(before, reach(home, held));
        Assert.Equal([held, open, beyond], before.Keys);
        Assert.Equal([held, open], reach().Keys);
    }

    [Fact]
    public void The_reach_of_a_stack_reveals_no_hidden_enemy()
    {
        var before = reach(home, held, open);
        var spy = Some.unit(nation: blue[0]);
        spy.hasCamouflage = true;
        Some.army(sc, open, spy).setHidden(true);
        Assert.Equal(before, reach(home, held, open));
        Assert.Equal((MoveSelectedConquer, MoveSelectedPass), (before[open], reach()[open]));
    }

    /// <summary>The plan shows the path as free, because the enemy on it cannot be seen. The march ends where it meets this
    /// enemy.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_march_ends_where_it_meets_an_unseen_enemy(bool mayAttack)
    {
        Some.army(sc, beyond, Some.unit(nation: blue[0]));
        var last = Some.region(sc, "Last", blue);
        Some.connection(sc, beyond, last);
        // Without a leader nobody attacks.
        var marching = mayAttack ? army : Some.army(sc, home, Some.unit(nation: red[0]));
        var plan = planned(marching, home, held, open);
        foreach (var region in new[] { open, beyond, last })
            plan.add(region);
        Assert.Equal((MoveSelectedConquer, last), (plan.state, plan.path!.lastItem));

        Assert.True(await plan.carryOut(last));
        Assert.Equal(mayAttack ? beyond : open, sc.regions.regionWith(marching[0], true, true));
        Assert.Equal((mayAttack, red, blue), (beyond.isInBattle, open.nationSide, beyond.nationSide));
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public async Task A_unit_that_is_stopped_at_its_first_step_stays_in_its_stack()
    {
        Some.army(sc, open, Some.unit(nation: blue[0]));
        var camp = Some.army(sc, home, Some.unit("goes", red[0]), Some.unit("stays", red[0]));
        var plan = planned(new(camp[0]), home, held);
        Assert.Equal(MoveSelectedConquer, plan.add(open));
        Assert.False(await plan.carryOut(open));
        Assert.Equal(2, home.unitAnchor(camp)!.toStack.count);
    }
}
