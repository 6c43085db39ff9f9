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

    // From home one gets past the open land to what lies beyond, but past the held land only by fighting.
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
        var plan = new MovementManager(sc);
        Assert.True(plan.startPlanningMove(army, DomainType.Land, ignoreImmobileUnits: true));
        return plan.reach(seen.Length == 0 ? null : seen.ToHashSet()).ToDictionary(one => one.Key, one => one.Value.lastState);
    }

    QV_UnitStack army => field ??= Some.army(sc, home, Some.leader(nation: red[0]), Some.unit(nation: red[0]));

    [Fact]
    public void A_stack_gets_as_far_as_nobody_bars_its_way()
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

    /// <summary>Whoever stands out of sight changes nothing, there or behind him.</summary>
    [Fact]
    public void The_reach_of_a_stack_betrays_nobody_in_the_fog()
    {
        var before = reach(home, held);
        Some.army(sc, open, Some.unit(nation: blue[0]));
        Assert.Equal(before, reach(home, held));
        Assert.Equal([held, open, beyond], before.Keys);
        Assert.Equal([held, open], reach().Keys);
    }

    [Fact]
    public void Nor_does_it_betray_who_hides()
    {
        var before = reach(home, held, open);
        var spy = Some.unit(nation: blue[0]);
        spy.hasCamouflage = true;
        Some.army(sc, open, spy).setHidden(true);
        Assert.Equal(before, reach(home, held, open));
        Assert.Equal((MoveSelectedConquer, MoveSelectedPass), (before[open], reach()[open]));
    }
}
