namespace Orvane.Rules.Tests;

/// <summary>Red has infantry in a field, a garrison in the town there, and a ship at sea. Blue's cavalry is in another region.</summary>
public class CardTargetTests
{
    readonly ScenarioController sc = Some.cardGame().sc;
    readonly QV_NationSide red,
        blue;
    readonly QV_Region field,
        sea,
        far;
    readonly QV_Structure town;
    readonly QV_Unit infantry,
        garrison,
        cavalry,
        ship;

    public CardTargetTests()
    {
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        (field, sea, far) = (Some.region(sc, "field", red), Some.region(sc, "sea", domain: DomainType.Sea), Some.region(sc, "far", blue));
        town = Some.structure(sc, field, port: true, fort: true);
        town.nation = red[0];
        infantry = placed(field, red);
        garrison = registered(Some.unit("garrison", red[0]));
        town.addUnit(garrison);
        cavalry = placed(far, blue);
        ship = placed(sea, red, DomainType.Sea);
    }

    QV_Unit placed(QV_Region region, QV_NationSide side, DomainType domain = DomainType.Land)
    {
        var unit = registered(Some.unit($"unit of {region.name}", side[0], domain));
        region.placeStack(Some.stack(unit));
        return unit;
    }

    QV_Unit registered(QV_Unit unit)
    {
        sc.units.add(unit);
        return unit;
    }

    MapZone zone(params QV_Region[] regions)
    {
        var zone = new MapZone(MapZoneType.Regions);
        zone.addRegions(new(regions));
        return zone;
    }

    [Fact]
    public void A_zone_finds_its_units_and_survives_saving_and_loading()
    {
        far.areas = ["north"];
        var record = zone(sea, field).toDictionary();
        var read = new MapZone();
        Assert.True(read.fromDictionary(record));
        read.updateIdModels(sc);

        Assert.Equal(record["regions"], read.toDictionary()["regions"]);
        Assert.Equal([sea], read.regions(DomainType.Sea));
        Assert.Equal([ship, infantry], read.filterUnits([infantry, garrison, cavalry, ship], false));
        Assert.True(read.contains([infantry, garrison], true));
        Assert.False(read.contains([infantry, garrison], false) || read.contains([], true));

        read.fromDictionary(
            new()
            {
                ["zoneType"] = "Areas",
                ["areas"] = new List<object?> { "north", "nowhere" },
            }
        );
        read.updateIdModels(sc);
        Assert.Equal([far], read.regions(DomainType.All));
    }

    [Theory]
    [InlineData("OR", "Red Blue", true)]
    [InlineData("AND", "Red Blue", false)]
    [InlineData("AND", "Red", true)]
    [InlineData("BinOp_XOR", "Red Blue", true)]
    [InlineData("XOR", "Blue", false)]
    public void Stacks_can_be_selected_by_their_nations(string op, string nations, bool selected)
    {
        var selection = new StackSelection();
        selection.fromDictionary(
            new()
            {
                ["maxSize"] = 5,
                ["nationsOperator"] = op,
                ["stacksNations"] = nations
                    .Split(' ')
                    .Select(name => (object?)sc.players.with(name)!.nationSide![0]!.id.ToString())
                    .ToList(),
            }
        );
        selection.updateIdModels(sc);

        Assert.Equal(selected, selection.stacks(sc.regions, null, zone(field))!.Count > 0);
        Assert.Equal(selected ? [infantry] : [], selection.removeUnitsOutside([infantry], sc.regions, red));
    }

    const string units = """ "combatUnits": ["@Guard", "@Clansmen", "@Sentry", "@Frigate"] """,
        structures = """ "structuresIds": ["@Castle", "@Citadel", "@Tower"] """,
        towns = $$""" "locationType": "Structures", "structures": { {{structures}} } """,
        regions = """ "locationType": "Regions", "zone": { "zoneType": "Regions", "regions": ["@Home", "@Glen", "@March", "@Keep"] } """,
        stacks = """ "minSize": 1, "maxSize": 9 """;

    /// <summary>The card belongs to Red. Only Home and Keep are supplied.</summary>
    [Theory]
    [InlineData("units", units, """ "moraleCondition": true, "minMorale": 6, "maxMorale": 7 """, "Guard")]
    [InlineData("units", units, """ "nations": ["@Pink"] """, "Clansmen")]
    [InlineData("units", units, """ "sideId": "@BlueSide" """, "Sentry")]
    [InlineData("fighters", units, """ "roles": ["Cavalry"] """, "Guard")]
    [InlineData("fighters", units, """ "domains": ["Sea"] """, "Frigate")]
    [InlineData("fighters", units, """ "nations": ["@Blue"] """, "Sentry")]
    [InlineData("structures", structures, """ "port": true """, "Castle Citadel")]
    [InlineData("structures", structures, """ "airport": true """, "Castle")]
    [InlineData("structures", structures, """ "fortified": true """, "Castle Citadel")]
    [InlineData("structures", structures, """ "producesGold": true """, "Castle")]
    [InlineData("places", towns, """ "mustBeSupplied": true """, "Castle Citadel")]
    [InlineData("places", towns, """ "mustBeControlled": true """, "Castle")]
    [InlineData("places", regions, """ "mustBeSupplied": true """, "Home")]
    [InlineData("places", regions, """ "mustBeControlled": true """, "Home Glen")]
    [InlineData("places", regions, """ "mustBeEnnemyFree": true """, "Home Glen")]
    [InlineData("stacks", stacks, """ "restrictedToDomains": ["Sea"] """, "Bay")]
    [InlineData("stacks", stacks, """ "leaderNationCondition": true, "stacksLeaderNations": ["@Blue"] """, "March")]
    [InlineData("stacks", stacks, """ "unitsToContain": ["@Hussars", "@Guard"], "unitsToContainOption": "AnyOption" """, "Home March")]
    [InlineData("stacks", stacks, """ "hiddentStacks": true """, "Keep")]
    public void A_card_finds_only_the_targets_that_it_describes(string kind, string all, string condition, string found)
    {
        using var folder = Some.folder();
        var war = CardWar.begin(folder);
        CardWar.unit(war, "Guard").setMoral(7);
        CardWar.unit(war, "Guard").role = UnitRoleType.Cavalry;
        CardWar.unit(war, "Sentry").setMoral(8);
        CardWar.structure(war, "Tower").isFortification = false;
        war.placeInPool(new QV_UnitStack(CardWar.unit(war, "Yeomen"))); // leaves only the hidden scouts in Keep
        foreach (var region in war.regions)
            region.setSupplied(region.name is "Home" or "Keep");
        Dictionary<string, object?> read(string record) => ParserUtil.load(new StringReader(CardWar.withIds($"{{ {record} }}")))!;
        var record = read($"{all}, {condition}");

        Assert.Equal(found, string.Join(" ", names()));

        IEnumerable<string> names()
        {
            switch (kind)
            {
                case "units":
                    return unitsIn(record);
                case "fighters":
                    var fighters = new EngagedUnitSelection();
                    fighters.fromDictionary(record);
                    fighters.updateIdModels(war);
                    return fighters.filterUnits([.. unitsIn(read(all)).Select(name => CardWar.unit(war, name))])!.Select(unit => unit.name);
                case "structures":
                    var structures = new StructureSelection();
                    structures.fromDictionary(record);
                    structures.updateIdModels(war);
                    return structures.structures().Select(structure => structure.name);
                case "places":
                    var location = new LocationSelection();
                    location.fromDictionary(record);
                    location.updateIdModels(war);
                    return location.places(CardWar.side(war, "Red"), war.regions).Select(place => place.name);
                default:
                    var stacks = new StackSelection();
                    stacks.fromDictionary(record);
                    stacks.updateIdModels(war);
                    return stacks.stacks(war.regions, null, null)!.Select(one => war.regions.regionWith(one.firstUnit, true, true)!.name);
            }
        }

        IEnumerable<string> unitsIn(Dictionary<string, object?> record)
        {
            var selection = new UnitSelection();
            selection.fromDictionary(record);
            selection.updateIdModels(war);
            return selection.units().Select(unit => unit.name);
        }
    }

    [Fact]
    public void A_selection_of_stacks_without_a_maximum_size_is_empty() =>
        Assert.Empty(new StackSelection().stacks(sc.regions, null, null)!);

    [Fact]
    public void A_location_splits_units_into_those_inside_and_those_outside()
    {
        var location = new LocationSelection();
        location.fromDictionary(
            new()
            {
                ["locationType"] = "Regions",
                ["mustBeControlled"] = true,
                ["zone"] = zone(field, far).toDictionary(),
            }
        );
        location.updateIdModels(sc);
        List<QV_Unit> all = [cavalry, garrison, infantry];

        Assert.Equal([field], location.regions(red));
        Assert.Null(location.regions(null));
        Assert.Equal([infantry], location.removeUnitsOutside(all, sc.regions, red, false));
        Assert.Equal([cavalry, garrison], location.removeUnitsInside(all, sc.regions, red, false));
    }

    [Fact]
    public async Task Units_that_a_card_kills_are_removed_from_the_map()
    {
        List<CardUnitDamage> damages = [new(Guid.Empty, garrison, 9), new(Guid.Empty, infantry, 1), new(Guid.Empty, ship, 0)];
        await new CardPlay(sc).applyFeedbackList([new(CardEffectGUIFeedbackType.DamagedUnits, damages, null)]);

        Assert.Null(sc.regions.regionWith(garrison, true, true));
        Assert.NotEqual(UnitStatusType.On_Map, garrison.poolStatus);
        Assert.Equal((1, 2), (infantry.stepsCurrent, ship.stepsCurrent));
        // The losses are shown later, so the record must keep each unit's strength and region from before.
        Assert.Equal([(2, 0), (2, 1), (2, 2)], damages.Select(one => (one.target!.units[0].stepsBefore, one.target.units[0].stepsAfter)));
        Assert.Equal(field, damages[0].target!.region);

        List<CardStackDamage> blow = [new(Guid.Empty, field.stacks(false)[0], 5, LossDistribution.Random)];
        await new CardPlay(sc).applyFeedbackList([new(CardEffectGUIFeedbackType.DamagedStacks, blow, null)]);
        Assert.Null(sc.regions.regionWith(infantry, true, true));
        Assert.Equal(
            (field, infantry, 1, 0),
            (
                blow[0].target!.region,
                blow[0].target!.units[0].unit,
                blow[0].target!.units[0].stepsBefore,
                blow[0].target!.units[0].stepsAfter
            )
        );
    }

    [Fact]
    public async Task A_structure_that_is_removed_takes_its_garrison_with_it()
    {
        var effect = new MarkingEffect();
        Some.card(sc, sc.players[0]!, effect);

        await new CardPlay(sc).applyFeedbackList([
            new(CardEffectGUIFeedbackType.RemoveStructures, new List<QV_Structure> { town }, effect),
        ]);

        Assert.Equal(0, town.unitCount);
        Assert.NotEqual(UnitStatusType.On_Map, garrison.poolStatus);
        Assert.False(field.structuresAnchor?.enabled ?? false);
        Assert.Equal(UnitStatusType.On_Map, infantry.poolStatus);
    }

    [Fact]
    public async Task Only_units_in_the_chosen_regions_can_be_chosen()
    {
        sc.phases.setPhase(GamePhaseType.Reinforcements);
        var where = new RegionSelectionRequest([field], null, 1, 1, null);
        var who = new UnitSelectionRequest([cavalry, garrison, ship], red, 1, 3, null, filter: true);

        await new CardPlay(sc).answerRequests([where, who]);

        Assert.Equal([garrison], who.selection);
    }

    [Fact]
    public void A_choice_of_stacks_is_recognised_by_the_units_in_them()
    {
        var request = new StackSelectionRequest([new(Some.stack(infantry, garrison)), new(Some.stack(cavalry))], null, 1, 1, null);

        Assert.False(request.selectItem(new QV_UnitStackList(Some.stack(infantry))));
        Assert.True(request.selectItem(new QV_UnitStackList(Some.stack(infantry, garrison))));
        Assert.True(request.isSelected(request.selectableItems![0]));
        Assert.False(request.selectItem(request.selectableItems[1]));
        request.unselectItem(request.selectableItems[0]);
        request.selectRandomItems(5);
        Assert.Single(request.selection);
    }

    [Fact]
    public void Cards_for_armies_also_find_those_with_fortress_guns_and_those_of_nations_that_joined_the_side()
    {
        var war = Some.newGame(scenario: "MarrowLine");
        QV_Region region(string name) => war.regions.regions.Single(one => one.name == name);
        var (sorrin, tarn) = (region("Ansgate").nationSide!, region("Tarnwater").nation!);
        war.nationSides.sideFor(tarn)!.removeNation(tarn);
        sorrin.addNation(tarn);
        // The fusiliers of Stann Heights march into the fortress there. The guns of the other fortresses are alone.
        war.place(region("Stann Heights").units(false), region("Stann Heights").structure!);

        foreach (string card in new[] { "Spades", "Broken Bridge" })
        {
            var stacks = war.cards.Single(one => one.name == card).mainEffects![0].stackSelection!.stacks(war.regions, null, null)!;
            var places = stacks.ConvertAll(stack => war.regions.regionWith(stack.firstUnit, true, true)!.name);
            Assert.Contains("Stann Heights", places);
            Assert.Contains("Tarnwater", places);
            Assert.DoesNotContain(stacks, stack => stack.toUnit().TrueForAll(unit => unit.isBunker));
        }
    }
}
