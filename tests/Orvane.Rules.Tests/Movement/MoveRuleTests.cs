using static Orvane.Rules.RegionState;

namespace Orvane.Rules.Tests.Movement;

public class MoveRuleTests
{
    readonly ScenarioController sc = Some.war("Red", "Blue");
    readonly QV_NationSide red,
        blue;
    readonly QV_Region start,
        next;

    public MoveRuleTests()
    {
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        start = Some.region(sc, "Start", red);
        next = Some.region(sc, "Next", blue);
        Some.connection(sc, start, next);
    }

    QV_Unit[] soldiers(QV_NationSide side, int count, DomainType domain = DomainType.Land) =>
        [.. Enumerable.Range(1, count).Select(i => Some.unit($"{side.name} {i}", side[0], domain))];

    RegionState rate(params QV_Unit[] units)
    {
        var stack = Some.army(sc, start, units);
        var path = new MovementUnitView(stack, stack.mainMoveDomain);
        path.add(start, MovementManager.rate(start, path, stack));
        return MovementManager.rate(next, path, stack);
    }

    [Fact]
    public void Only_combat_units_can_take_empty_land()
    {
        Assert.Equal(MoveSelectedConquer, rate(soldiers(red, 1)));
        Assert.Equal(MoveSelectedNoCombatUnit, rate(Some.leader(nation: red[0])));
        next.nationSide = red;
        Assert.Equal(MoveSelectedPass, rate(Some.leader(nation: red[0])));
    }

    [Fact]
    public void An_attack_needs_a_leader_unless_the_enemy_is_overrun()
    {
        Some.army(sc, next, soldiers(blue, 1));
        Assert.Equal(MoveSelectedNoLeader, rate(soldiers(red, 2)));
        Assert.Equal(MoveSelectedBattle, rate([Some.leader(nation: red[0]), .. soldiers(red, 2)]));
        Assert.Equal(MoveSelectedCrush, rate(soldiers(red, SharedData.unitCrushRatio)));

        next.terrain!.moveCost = 3;
        Assert.Equal(MoveSelectedBattle, rate(soldiers(red, SharedData.unitCrushRatio)));
        Assert.Equal(None, next.selection);
    }

    [Fact]
    public void Only_units_that_can_fight_aircraft_must_fight_landed_ones()
    {
        Some.army(sc, next, soldiers(blue, 1, DomainType.Air));
        Assert.Equal(MoveSelectedConquer, rate(soldiers(red, 1)));
        var gun = Some.unit("gun", red[0]);
        gun.addCombatDomain(DomainType.Air, 1, 1, canFight: true, isLeader: false);
        Assert.Equal(MoveSelectedBattle, rate(Some.leader(nation: red[0]), gun));
    }

    [Fact]
    public void Difficult_terrain_has_room_for_only_a_few_units()
    {
        next.terrain = new QV_Terrain
        {
            domain = DomainType.Land,
            isDifficult = true,
            maxCombatUnits = 3,
        };
        Some.army(sc, next, soldiers(red, 2));
        Assert.Equal(MoveSelectedConquer, rate(soldiers(red, 1)));
        Assert.Equal(MoveSelectedTerrainDifficulty, rate(soldiers(red, 2)));
    }

    [Fact]
    public void Only_the_first_step_may_cost_more_moves_than_are_left()
    {
        next.terrain!.moveCost = 5;
        var fresh = Some.unit(nation: red[0]);
        Assert.Equal(MoveSelectedConquer, rate(fresh));
        var tired = Some.unit(nation: red[0]);
        tired.moved(1);
        Assert.Equal(MoveSelectedNoMoveLeft, rate(tired));
    }

    [Fact]
    public void A_unit_that_a_region_forbids_cannot_move_there()
    {
        var exile = Some.unit("exile", red[0]);
        next.pForbiddenUnits = Some.stack(exile);
        Assert.Equal(MoveUnitNotAccepted, rate(exile));
        var path = new QV_StackPath(start, next, Some.stack(exile));
        path.updateSelectionStatesAndCost();
        Assert.Equal(MoveUnitNotAccepted, path.state(next));
    }

    [Fact]
    public void The_plan_of_a_flight_shows_guns_fighters_and_targets()
    {
        var bomber = Some.unit("bomber", red[0], DomainType.Air);
        bomber.addCombatDomain(DomainType.Land, 3, 1, canFight: true, isLeader: false);
        Some.army(sc, next, soldiers(blue, 1));
        Assert.Equal(MoveSelectedBattle, rate(bomber));

        var fighter = Some.unit("fighter", blue[0], DomainType.Air);
        fighter.isAirInterceptor = true;
        Some.army(sc, next, fighter);
        Assert.Equal(MoveSelectedIntercept, rate(Some.unit("escort", red[0], DomainType.Air)));
        var liner = Some.unit("liner", red[0], DomainType.Air);
        liner.category = UnitCategoryType.Support;
        Assert.Equal(MoveSelectedNoCombatUnit, rate(liner));

        var flak = Some.unit("flak", blue[0]);
        flak.isAntiAircraft = true;
        flak.addCombatDomain(DomainType.Air, 3, 3, canFight: true, isLeader: false);
        Some.army(sc, next, flak);
        Assert.Equal(MoveSelectedAntiAircraft, rate(Some.unit("raider", red[0], DomainType.Air)));
    }
}
