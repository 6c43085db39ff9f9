namespace Orvane.Rules.Tests;

public class RegionTests
{
    readonly ScenarioController sc = Some.war("Reds", "Blues");
    QV_NationSide reds => sc.nationSides[0]!;
    QV_NationSide blues => sc.nationSides[1]!;

    static SideResourcesTension gold(QV_NationSide side, int amount, bool once = false) =>
        new(SideResourcesTensionType.Region, side, amount, 0, 0, applyOnce: once);

    [Fact]
    public void Income_counts_each_change_as_a_whole_number()
    {
        var region = Some.region(sc, "Aln", reds);
        region.setResources(3, 0);
        region.addModificator(Some.modificator(ModificatorEffectType.RegionIncomeChange, 2));
        region.addModificator(Some.modificator(ModificatorEffectType.RegionIncomeChange, -1.5));

        Assert.Equal(4, region.income);
    }

    [Fact]
    public void A_one_time_gain_is_paid_only_for_the_first_conquest_of_a_region()
    {
        var region = Some.region(sc, "Aln", reds);
        region.originNation = reds.mainNation;
        region.lossResourcesTension = [gold(reds, -1), gold(reds, -2)];
        region.conquestResourcesTension = [gold(blues, 5, once: true)];

        Assert.Equal([-1, -2, 5], region.simulateChangeNationality(sc.nationSides, blues, true).Select(entry => entry.goldChange));
        Assert.Equal([-1, 5], region.changeNationality(sc, blues, 1914, false).Select(entry => entry.goldChange));
        Assert.Equal((blues.mainNation, 1914), (region.nation, region.yearConquest));

        Assert.Empty(region.changeNationality(sc, reds, 1915, false));
        Assert.Equal(reds.mainNation, region.pNation);
        Assert.Equal([-1], region.changeNationality(sc, blues, 1916, false).Select(entry => entry.goldChange));
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, false)]
    [InlineData(true, true, true)]
    public void A_fortress_holds_out_when_its_region_falls(bool fort, bool includeStructure, bool falls)
    {
        var region = Some.region(sc, "Aln", reds);
        var structure = Some.structure(sc, region, fort: fort);
        structure.addUnit(Some.unit(nation: reds.mainNation));

        region.changeNationality(sc, blues, 1914, includeStructure);

        Assert.Equal(falls, structure.nation == blues.mainNation);
        Assert.Equal(falls ? 0 : 1, structure.unitCount);
    }

    [Theory]
    [InlineData(DomainType.Land, DomainType.Land, true)]
    [InlineData(DomainType.Land, DomainType.Air, true)]
    [InlineData(DomainType.Land, DomainType.Sea, false)]
    [InlineData(DomainType.All, DomainType.Sea, true)]
    public void A_region_accepts_only_units_that_suit_its_terrain(DomainType ground, DomainType domain, bool accepted)
    {
        var region = Some.region(sc, "Aln", domain: ground);
        Assert.False(region.accept(domain));

        Some.connection(sc, region, Some.region(sc, "Bree"));
        Assert.Equal(accepted, region.accept(domain));
    }

    [Fact]
    public void A_fleet_enters_only_a_port_of_its_own_side()
    {
        var region = Some.region(sc, "Aln", reds);
        Some.structure(sc, region, port: true);

        Assert.Equal(RegionState.MoveSelectedPass, region.accept(fleet(reds), reds, false));
        Assert.Equal(RegionState.MoveUnitNotAccepted, region.accept(fleet(blues), blues, false));
        region.structuresAnchor!.enabled = false;
        Assert.Equal(RegionState.MoveSelectedPass, region.accept(fleet(blues), blues, false));

        static QV_UnitStack fleet(QV_NationSide side) => Some.stack(Some.unit(nation: side.mainNation, domain: DomainType.Sea));
    }

    [Fact]
    public void The_latest_card_decides_whether_a_unit_may_enter_a_region()
    {
        var region = Some.region(sc, "Aln");
        var unit = Some.unit();
        region.pForbiddenUnits = Some.stack(unit);
        Assert.True(region.isForbidden(unit));

        region.addModificator(Some.modificator(ModificatorEffectType.AllowUnits) with { refIds = [unit.id] });
        Assert.False(region.isForbidden(unit));

        Assert.Equal(Guid.Empty, region.forbiddenBy(Some.stack(unit)));
        var card = Guid.NewGuid();
        region.addModificator(Some.modificator(ModificatorEffectType.ForbidUnits) with { refIds = [unit.id], originObjectId = card });
        Assert.True(region.isForbidden(unit));
        Assert.Equal(card, region.forbiddenBy(Some.stack(unit)));
    }

    [Theory]
    [InlineData("ForeignRegions", RegionState.MoveUnitNotAcceptedDiplomacy)]
    [InlineData("NotEmptyForeignRegions", RegionState.MoveSelectedPass)]
    public void Diplomacy_can_close_foreign_regions(string closed, RegionState whenEmpty)
    {
        var region = Some.region(sc, "Aln", blues);
        var card = SystemUtil.newGuid();
        reds.addModificator(
            Some.modificator(ModificatorEffectType.FordbidMovesDiplomacy) with
            {
                refIds = [blues.id],
                strings = [closed],
                originObjectId = card,
            }
        );
        var moving = Some.stack(Some.unit(nation: reds.mainNation));

        Assert.Equal(whenEmpty, region.accept(moving, reds, false));
        region.addStack(Some.stack(Some.unit(nation: blues.mainNation)), blues);
        Assert.Equal(RegionState.MoveUnitNotAcceptedDiplomacy, region.accept(moving, reds, false));
        Assert.Equal(card, region.diplomaticEntityId);
    }

    [Fact]
    public void Land_units_embark_over_a_beach_onto_their_sides_transports()
    {
        QV_Region coast = Some.region(sc, "Aln", reds),
            sea = Some.region(sc, "Deep", domain: DomainType.Sea);
        var crossing = Some.connection(sc, coast, sea, between: NaturalType.LittleRiver);
        var troops = Some.stack(Some.passenger(nation: reds.mainNation));

        Assert.Equal(EmbarkCasesType.NoTransport, sea.canEmbark(coast, troops, reds));
        sea.addStack(Some.stack(Some.transport(nation: reds.mainNation)), reds);
        Assert.Equal(EmbarkCasesType.NoValidConnection, sea.canEmbark(coast, troops, reds));
        crossing.naturalType = NaturalType.Beach;
        Assert.Equal(EmbarkCasesType.Ok, sea.canEmbark(coast, troops, reds));
        Assert.Equal(EmbarkCasesType.NotAuthorized, coast.canEmbark(sea, troops, reds));
    }

    [Fact]
    public void Aircraft_are_built_only_beside_an_airport_of_the_owner()
    {
        var region = Some.region(sc, "Aln", reds);
        QV_Unit plane = Some.unit(nation: reds.mainNation, domain: DomainType.Air),
            infantry = Some.unit(nation: reds.mainNation);
        region.enableProductionAnchor(true);
        region.addProductibleUnits(Some.stack(plane, infantry));

        Assert.Equal((false, true), (region.canProduce(plane), region.canProduce(infantry)));
        var airport = Some.structure(sc, region, airport: true);
        Assert.True(region.canProduce(plane));
        airport.nation = blues.mainNation;
        Assert.Equal((false, false), (region.canProduce(plane), region.canProduce(infantry)));
    }

    // The bombs count first against the structure (income 2, or none) and then against the region (income 3).
    [Theory]
    [InlineData(true, 2, 2)]
    [InlineData(false, 0, 3)]
    public void Bombs_cost_no_more_than_the_income_there_is(bool structureYields, int structureShare, int regionShare)
    {
        var region = Some.region(sc, "Aln", reds);
        region.setResources(3, 0);
        var structure = Some.structure(sc, region);
        structure.pProduction = new BasicResources(structureYields ? 2 : 0, 0);

        region.bombedCount = 4;
        Assert.Equal((structureShare, regionShare), (region.bombedCountStructure, region.bombedCountRegion));

        region.bombedCount = 4;
        Assert.Equal((structureShare, 3), (region.bombedCountStructure, region.bombedCountRegion));

        // When the structure has lost its income, its share must go to the region, and not be counted for both.
        structure.pProduction = new BasicResources();
        region.bombedCount = 1;
        Assert.Equal((0, 3), (region.bombedCountStructure, region.bombedCountRegion));

        region.bombedCount = 0;
        Assert.False(region.isBombed);
    }

    [Fact]
    public void Each_further_stack_uses_up_one_allowance_to_join_a_battle()
    {
        var region = Some.region(sc, "Aln");
        region.addModificator(Some.modificator(ModificatorEffectType.RegionMultiStackAttack, 3));
        region.addModificator(Some.modificator(ModificatorEffectType.RegionMultiStackAttack, 0, removable: false));

        region.setInBattle(true);
        Assert.Equal([3, 0], values());
        region.setInBattle(true);
        Assert.Equal([2], values());
        region.setInBattle(false);
        region.setInBattle(true);
        region.setInBattle(true);
        region.setInBattle(true);
        Assert.Empty(values());

        IEnumerable<int> values() => region.modificators.Select(allowance => allowance.valueAsInt());
    }

    [Fact]
    public void A_supply_source_supplies_only_the_sides_that_it_names()
    {
        var region = Some.region(sc, "Aln", reds);
        region.terrain!.allowSupply = false;
        region.setSupplied(false);
        region.isSupplySource = true;
        Assert.Equal((true, false, false), (region.allowSupply, region.isSupplied(), region.canSupply(reds)));

        region.supplySource!.addAllowedSide(reds);
        Assert.Equal((true, true, false), (region.isSupplied(), region.canSupply(reds), region.canSupply(blues)));
    }
}
