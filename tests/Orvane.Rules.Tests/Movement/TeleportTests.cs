namespace Orvane.Rules.Tests.Movement;

public class TeleportTests
{
    readonly ScenarioController sc = Some.war(Some.passingTable(), "Red", "Blue");
    readonly QV_NationSide red;
    readonly QV_Region here,
        there;

    public TeleportTests()
    {
        red = sc.nationSides[0]!;
        here = Some.region(sc, "Here", red);
        there = Some.region(sc, "There", red);
        Some.connection(sc, here, there);
    }

    [Fact]
    public async Task Only_the_chosen_units_of_a_stack_are_teleported()
    {
        var army = Some.army(sc, here, Some.unit("goes", red[0]), Some.unit("stays", red[0]));
        var friend = Some.army(sc, there, Some.unit("friend", red[0]));
        here.addModificator(Some.modificator(ModificatorEffectType.ReconTestDone));

        var teleports = new TeleportManager(sc);
        await teleports.run(new Reinforcement(red, new(army[0]), new QV_RegionList(there), sc.currentTurn, null, true, false));
        teleports.lookAgain();

        Assert.Equal(["friend", "goes"], there.unitAnchor(friend)!.toStack.Select(unit => unit.name));
        Assert.Equal(["stays"], here.units(false).Select(unit => unit.name));
        Assert.False(here.hasModificator(ModificatorEffectType.ReconTestDone));
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public async Task Units_can_be_teleported_into_a_structure_or_onto_a_ship()
    {
        var ship = Some.transport(1, red[0]);
        var sea = Some.region(sc, "Sea", domain: DomainType.Sea);
        Some.army(sc, sea, ship);
        var town = Some.structure(sc, there);
        var army = Some.army(
            sc,
            here,
            Some.passenger(1, "sailor", red[0]),
            Some.passenger(2, "heavy", red[0]),
            Some.unit("citizen", red[0])
        );

        await new TeleportManager(sc).run(new Reinforcement(red, new(army[0]), ship, sc.currentTurn, null, true, false));
        await new TeleportManager(sc).run(new Reinforcement(red, new(army[1]), ship, sc.currentTurn, null, true, false));
        await new TeleportManager(sc).run(
            new Reinforcement(red, new(army[2]), new QV_StructureList(town), sc.currentTurn, null, true, false)
        );

        Assert.Equal(["sailor"], ship.transportedUnits!.Select(unit => unit.name));
        Assert.Equal(["citizen"], town.toStack.Select(unit => unit.name));
        Assert.Equal(["heavy"], here.units(false).Select(unit => unit.name));
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public async Task Units_teleported_into_an_open_town_join_the_battle_outside()
    {
        var town = Some.structure(sc, there);
        Some.army(sc, there, Some.unit("guard", red[0]));
        there.openBattle();
        var army = Some.army(sc, here, Some.unit("citizen", red[0]));

        await new TeleportManager(sc).run(new Reinforcement(red, army, new QV_StructureList(town), sc.currentTurn, null, true, false));

        Assert.Equal(["citizen"], town.toStack.Select(unit => unit.name));
        Assert.Equal(["citizen", "guard"], there.unitsAllied(red, false).Select(unit => unit.name).Order());
        Assert.Empty(sc.checkPlaces());
    }
}
