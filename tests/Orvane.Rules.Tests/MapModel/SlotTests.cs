using System.Numerics;

namespace Orvane.Rules.Tests;

public class SlotTests
{
    readonly ScenarioController sc = Some.war("Reds", "Blues");
    QV_NationSide reds => sc.nationSides[0]!;
    QV_NationSide blues => sc.nationSides[1]!;

    QV_Unit red(string name = "red", DomainType domain = DomainType.Land) => registered(Some.unit(name, reds.mainNation, domain));

    QV_Unit blue(string name = "blue", DomainType domain = DomainType.Land) => registered(Some.unit(name, blues.mainNation, domain));

    QV_Unit registered(QV_Unit unit)
    {
        sc.units.add(unit);
        return unit;
    }

    [Fact]
    public void A_stack_joins_its_side_before_it_takes_a_free_slot()
    {
        var region = Some.region(sc, "Aln");
        var first = region.addStack(Some.stack(red()), reds);
        Assert.Null(region.addStack(Some.stack(blue()), blues));

        region.addAnchor(RegionAnchorType.UnitsStack);
        Assert.Same(first, region.addStack(Some.stack(red()), reds));
        Assert.NotSame(first, region.addStack(Some.stack(blue()), blues));
        Assert.Equal((2, 1), (region.unitsAllied(reds, false).count, region.unitsEnemy(reds, false).count));
    }

    [Fact]
    public void Units_of_an_enemy_structure_count_for_the_region_only_when_asked()
    {
        var region = Some.region(sc, "Aln", blues);
        var town = Some.structure(sc, region);
        town.addStack(Some.stack(blue("guard"), blue("gun"), blue("plane", DomainType.Air)));
        town.isAirport = true;
        town.addUnit(blue("plane", DomainType.Air));

        Assert.Equal((false, true), (region.hasEnemyUnit(reds, false), region.hasEnemyUnit(reds, true)));
        Assert.Equal((false, true), (region.hasAlliedUnit(blues, false, false), region.hasAlliedUnit(blues, true, false)));
        Assert.Equal([2, 1], region.unitsEnemyStackList(reds, true).Select(stack => stack.count));
        Assert.Equal(0, region.unitsAllied(reds, true).count);
    }

    [Fact]
    public void Empty_slots_stay_only_if_they_come_from_the_scenario()
    {
        var region = Some.region(sc, "Aln");
        var fixedPlace = region.addStack(Some.stack(red()), reds)!;
        var made = region.placeStack(Some.stack(blue()));

        Assert.True(region.anchors.removeAnchor(made) && region.anchors.removeAnchor(fixedPlace));

        Assert.Equal([fixedPlace], region.unitsAnchors());
        Assert.Equal((false, true), (fixedPlace.enabled, fixedPlace.free));
        Assert.Same(fixedPlace, region.placeStack(Some.stack(red())));
        Assert.True(fixedPlace.enabled);
    }

    [Fact]
    public void Slots_of_a_side_merge_but_units_behind_walls_stay_there()
    {
        var region = Some.region(sc, "Aln", reds);
        var town = Some.structure(sc, region);
        town.addUnit(red("guard"));
        var first = region.placeStack(Some.stack(red()));
        region.placeStack(Some.stack(blue()));
        region.placeStack(Some.stack(red()));
        region.outOfStructure(town.toStack);

        region.fusionAnchorUnitStacks(DomainType.Land);

        Assert.Equal(2, first.unitCount);
        Assert.Equal((1, 3), (town.unitCount, region.unitsAnchors().Count(slot => !slot.free)));
    }

    [Fact]
    public void A_garrison_comes_out_to_fight_and_goes_back_in()
    {
        var region = Some.region(sc, "Aln", blues);
        var town = Some.structure(sc, region, airport: true, port: true);
        town.addStack(Some.stack(blue("guard"), blue("ship", DomainType.Sea)));
        var attacker = Some.stack(red());
        region.placeStack(attacker);

        sc.regions.startBattle(region, attacker);
        Assert.True(region.isInBattle);
        Assert.Equal("guard", region.unitsEnemy(reds, false).toString(", "));
        Assert.Equal(2, town.unitCount);
        Assert.Empty(sc.checkPlaces());
        // Otherwise units that arrive now would keep the garrison in the open, while it is also in the town.
        Assert.Null(region.firstAlliedAnchorUnit(blues, DomainType.All));

        sc.regions.cancelBattle(region, attacker);
        Assert.False(region.isInBattle || region.hasEnemyUnit(reds, false));
        Assert.Equal(2, town.unitCount);
    }

    [Fact]
    public void A_stack_that_arrives_late_does_not_take_part_in_the_battle()
    {
        var region = Some.region(sc, "Aln", blues);
        region.addModificator(Some.modificator(ModificatorEffectType.RegionMultiStackAttackLateSkip, 2));
        QV_UnitStack aircraft = Some.stack(red("plane", DomainType.Air)),
            first = Some.stack(red("first")),
            attacker = Some.stack(red("second"));
        // The first army must not count as late because aircraft came before it.
        foreach (var stack in new[] { aircraft, first, attacker })
        {
            Assert.Equal(2, region.modificators.sumAsInt(ModificatorEffectType.RegionMultiStackAttackLateSkip));
            region.placeStack(stack);
            sc.regions.startBattle(region, stack);
        }
        Assert.Equal(0, aircraft.modificatorCount(recursive: true) + first.modificatorCount(recursive: true));
        Assert.Equal(1, region.modificators.sumAsInt(ModificatorEffectType.RegionMultiStackAttackLateSkip));
        attacker.removeModificators(ModificatorEffectType.UnitIgnoredForBattle, false);
        Assert.Equal(
            [ModificatorEffectType.UnitIgnoredForBattleFirstTurn, ModificatorEffectType.UnitIgnoredForBattle],
            attacker.getModificators().Select(entry => entry.effect)
        );

        sc.regions.cancelBattle(region, attacker);
        Assert.Equal(0, attacker.modificatorCount(recursive: true));
    }

    [Fact]
    public void A_port_takes_ships_and_soldiers_but_no_aircraft()
    {
        var port = Some.structure(sc, Some.region(sc, "Aln", reds), port: true);
        QV_UnitStack all = Some.stack(red("a"), red("ship", DomainType.Sea), red("plane", DomainType.Air), red("b"));

        Assert.Equal("plane", port.addStack(all)!.toString(", "));
        Assert.Equal("b, ship, a", port.toStack.toString(", "));
        Assert.Equal(4, port.addStack(all)!.count);
        Assert.True(port.toStack.All(unit => unit.insideStructure && unit.lastHost == port));
    }

    [Fact]
    public void A_siege_or_a_card_keeps_stacks_out_of_a_structure()
    {
        QV_Region region = Some.region(sc, "Aln", reds),
            away = Some.region(sc, "Bree", reds);
        Some.connection(sc, region, away);
        var town = Some.structure(sc, region);
        var stack = Some.stack(red());
        Assert.Equal((true, false), (town.accepts(stack, reds), town.accepts(Some.stack(blue()), blues)));

        town.setSiege(true);
        Assert.Equal((true, false), (town.isShutOffFor(stack, away), town.isShutOffFor(stack, region)));

        town.addModificator(Some.modificator(ModificatorEffectType.StructureCloseAccess) with { refIds = [reds.id] });
        Assert.False(town.accepts(stack, reds));
    }

    [Fact]
    public void A_new_war_begins_with_the_battles_and_blockades_on_its_map()
    {
        QV_Region city = Some.region(sc, "Aln", reds),
            sea = Some.region(sc, "Deep", domain: DomainType.Sea),
            field = Some.region(sc, "Bree", reds);
        Some.connection(sc, city, sea, LocomotionType.Port);
        Some.connection(sc, city, field);
        var port = Some.structure(sc, city, port: true);
        port.nation = null;
        sea.placeStack(Some.stack(blue("ship", DomainType.Sea)));
        field.placeStack(Some.stack(red()));
        field.placeStack(Some.stack(blue(), registered(Some.leader(nation: blues.mainNation))));

        sc.regions.prepareForPlay(sc);

        Assert.Equal((reds.mainNation, true), (port.nation, port.hasBlockade));
        Assert.Equal((true, false), (field.isInBattle, sea.isInBattle));
    }

    [Fact]
    public void Counters_never_lie_under_the_map()
    {
        var slot = new RegionAnchorUnit { regionPosition = new Vector3(5, 6, 0), mapPosition = new Vector3(5, 6, -3) };

        Assert.Equal((new Vector3(5, 6, -1), new Vector3(5, 6, -3)), (slot.regionPosition, slot.mapPosition));
    }
}
