namespace Orvane.Rules.Tests.Turn;

public class MoneyTests
{
    static (ScenarioController sc, QV_Player red, QV_Region home) war(int treasury = 0)
    {
        var sc = Some.war("Red", "Blue");
        var red = sc.players.current!;
        red.playerType = PlayerType.Human;
        red.treasury = treasury;
        return (sc, red, Some.region(sc, "Home", red.nationSide));
    }

    static QV_UnitStack army(
        ScenarioController sc,
        QV_Region region,
        int count,
        DomainType domain = DomainType.Land,
        bool supplyUnit = false
    )
    {
        var units = new QV_UnitStack();
        for (int i = 0; i < count; i++)
            units.addUnit(Some.unit($"{domain} {i}", region.nationSide!.mainNation, domain));
        if (supplyUnit)
        {
            var wagon = Some.unit("wagon", region.nationSide!.mainNation, domain);
            (wagon.category, wagon.isSupply) = (UnitCategoryType.Support, true);
            units.addUnit(wagon);
        }
        foreach (var unit in units)
            sc.units.add(unit);
        region.placeStack(units);
        return units;
    }

    [Fact]
    public void Income_is_paid_only_once_even_after_loading()
    {
        var (sc, red, home) = war();
        home.setResources(3, 0);
        red.nationSide!.regularIncome = new BasicResources(4, 0);
        var income = sc.phases.the<ZUN_PhaseIncome>();

        Assert.True(income.initialize(sc));
        Assert.Equal(7, red.treasury);
        Assert.Equal(3, income.regionIncomeDetails![home]);

        // After saving and loading in this state, the income is shown again, but not paid again.
        var loaded = new ZUN_PhaseIncome();
        loaded.fromDictionary(income.toDictionary());
        loaded.updateIdModels(sc);
        Assert.True(loaded.initialize(sc));
        Assert.Equal((7, 3), (red.treasury, loaded.regionIncomeDetails![home]));
    }

    [Theory]
    [InlineData(PlayerType.Human, DifficultyLevelType.Expert, 7)]
    [InlineData(PlayerType.Computer, DifficultyLevelType.Novice, 7)]
    [InlineData(PlayerType.Computer, DifficultyLevelType.Expert, 10)]
    public void Computers_at_high_levels_get_extra_income(PlayerType type, DifficultyLevelType level, int expected)
    {
        var (sc, red, home) = war();
        home.setResources(7, 0);
        (red.playerType, sc.userProfile.aiLevel) = (type, level);
        sc.phases.the<ZUN_PhaseIncome>().initialize(sc);
        Assert.Equal(expected, red.treasury);
    }

    // The place earns 3 gold in a turn. Cards change this before or after the bombing, and there are enough bombs for all of it.
    [Theory]
    [InlineData(2, 0, 0)]
    [InlineData(0, -2, 0)]
    [InlineData(0, 2, 2)]
    [InlineData(-5, -5, -2)]
    public void Bombs_take_no_more_than_the_income_of_a_place(int changeWhenBombed, int changeAtIncome, int expected)
    {
        foreach (bool town in new[] { false, true })
        {
            var (sc, red, home) = war();
            red.nationSide!.regularIncome = new BasicResources(9, 0);
            var built = Some.structure(sc, home);
            if (town)
                built.pProduction = new BasicResources(3, 0);
            else
                home.setResources(3, 0);

            change(changeWhenBombed);
            home.setBombed(9);
            change(changeAtIncome);
            var income = sc.phases.the<ZUN_PhaseIncome>();
            income.initialize(sc);
            income.endExecute(sc);

            Assert.Equal((9 + expected, false), (red.treasury, home.isBombed));

            void change(int value)
            {
                IModificator place = town ? built : home;
                var effect = town ? ModificatorEffectType.StructureIncomeChange : ModificatorEffectType.RegionIncomeChange;
                place.removeModificators(effect, force: true);
                place.addModificator(Some.modificator(effect, value));
            }
        }
    }

    [Theory]
    [InlineData(false, false, 7)]
    [InlineData(true, false, 0)]
    [InlineData(true, true, 7)]
    public void Enemy_ships_stop_the_income_of_a_sea_without_ships_of_its_owner(bool hasEnemy, bool hasOwn, int expected)
    {
        var (sc, red, _) = war();
        var bay = Some.region(sc, "Bay", red.nationSide, DomainType.Sea);
        bay.setResources(7, 0);
        if (hasEnemy)
            Some.army(sc, bay, Some.unit(nation: sc.nationSides[1]![0], domain: DomainType.Sea));
        if (hasOwn)
            Some.army(sc, bay, Some.unit(nation: red.nationSide![0], domain: DomainType.Sea));
        sc.phases.the<ZUN_PhaseIncome>().initialize(sc);
        Assert.Equal(expected, red.treasury);
    }

    [Theory]
    [InlineData(50, 10)]
    [InlineData(-99, 0)]
    [InlineData(-100, 0)]
    [InlineData(100, 14)]
    public void Cards_change_income_by_percent(int percent, int expected)
    {
        var (sc, red, home) = war();
        home.setResources(7, 0);
        var card = percentCard(sc, red, percent);

        var income = sc.phases.the<ZUN_PhaseIncome>();
        income.initialize(sc);
        Assert.Equal((expected, percent), (red.treasury, income.cardMultiplierDetails![card]));
    }

    static QV_Card percentCard(ScenarioController sc, QV_Player red, int percent)
    {
        var effect = new SideIncomeChangeEffect
        {
            type = CardEffectType.CE_SideIncomeChange,
            targetSide = red.nationSide,
            duration = new(CardEffectDurationType.Permanent),
            valueChange = new() { type = CardEffectValueChangeType.AddPercentage, value = percent },
        };
        var card = Some.card(sc, red, effect);
        card.updatePlayableState(sc, null, GamePhaseType.Income, true);
        card.initForPlay(true, 1, 1, GamePhaseType.Income, red);
        effect.apply(sc, null);
        return card;
    }

    [Theory]
    [InlineData(1, 0, 2)]
    [InlineData(2, 0, 5)]
    [InlineData(2, 100, 10)]
    public void A_card_that_pays_for_held_regions_shows_the_right_sum(int held, int percent, int expected)
    {
        var (sc, red, home) = war();
        if (percent != 0)
            percentCard(sc, red, percent);
        var effect = new ExtraRegionIncomeEffect { type = CardEffectType.CE_ExtraRegionIncome };
        Some.card(sc, red, effect);
        var zone = new[] { home, Some.region(sc, "Hill", held > 1 ? red.nationSide : null), Some.region(sc, "Lake", sc.nationSides[1]) };
        var income = sc.phases.the<ZUN_PhaseIncome>();
        income.addModificator(
            new Modificator(
                ModificatorEffectType.ExtraRegionIncome,
                ModificatorType.Bonus,
                ModificatorDurationType.Permanent,
                "",
                0,
                GamePhaseType.Income,
                effect.id,
                false
            )
            {
                refIds = [.. zone.Select(region => region.id)],
                strings = [red.nationSide!.id.ToString(), "5", "2"],
            }
        );

        income.initialize(sc);
        Assert.Equal((expected, expected), (red.treasury, income.prePhaseCardFlatIncome()));
    }

    [Theory]
    [InlineData(5, false, 0)]
    [InlineData(6, false, 1)]
    [InlineData(12, false, 3)]
    [InlineData(12, true, 1)]
    [InlineData(16, false, 5)]
    public void Upkeep_grows_with_a_stack_and_supply_units_reduce_it(int units, bool supplyUnit, int cost)
    {
        var (sc, _, home) = war(100);
        army(sc, home, units, supplyUnit: supplyUnit);
        var maintenance = sc.phases.the<ZUN_PhaseMaintenance>();

        Assert.Equal(cost > 0, maintenance.initialize(sc));
        Assert.Equal(cost, maintenance.stackMaintenanceCost(DomainType.All));
        maintenance.endExecute(sc);
        Assert.Equal(100 - cost, sc.players.current!.treasury);
    }

    [Fact]
    public void Units_whose_upkeep_is_unpaid_lose_strength_only_once()
    {
        var (sc, red, home) = war(2);
        var infantry = army(sc, home, 12); // 24 strength points: 4 units must lose one each
        var fleet = army(sc, Some.region(sc, "Bay", red.nationSide, DomainType.Sea), 7, DomainType.Sea);
        var maintenance = sc.phases.the<ZUN_PhaseMaintenance>();

        Assert.True(maintenance.initialize(sc));
        Assert.Equal(MaintenanceModeType.Disband, maintenance.currentMode);
        var chosen = infantry[11]!;
        Assert.True(maintenance.disbandUnit(maintenance.maintenanceList(DomainType.Land)![0]!.stack, chosen));
        maintenance.endExecute(sc);

        Assert.Equal(0, red.treasury);
        Assert.Equal(20, infantry.stepCount);
        Assert.Equal(1, chosen.stepsCurrent);
        Assert.All(fleet, ship => Assert.True(ship.isMoveLocked));

        maintenance.reset(false);
        red.treasury = 100;
        maintenance.initialize(sc);
        Assert.All(fleet, ship => Assert.False(ship.isMoveLocked));
    }

    [Fact]
    public void Unpaid_upkeep_never_hits_more_units_than_there_are()
    {
        var (sc, red, home) = war(0);
        var army = MoneyTests.army(sc, home, 8);
        foreach (var unit in army)
            unit.stepsMax = unit.stepsCurrent = 9;
        var maintenance = sc.phases.the<ZUN_PhaseMaintenance>();
        maintenance.initialize(sc);
        var stack = maintenance.maintenanceList(DomainType.Land)![0]!.stack;
        Assert.Equal(8, ZUN_PhaseMaintenance.disbandCount(stack));
        Assert.All(army, unit => Assert.True(maintenance.disbandUnit(stack, unit)));

        red.treasury = 100;
        maintenance.initialize(sc);
        maintenance.endExecute(sc);
        Assert.Equal(72, army.stepCount);
    }

    [Fact]
    public void Paid_stacks_and_chosen_units_are_remembered_after_loading()
    {
        var (sc, red, home) = war(4);
        var (paid, unpaid) = (army(sc, home, 12), army(sc, Some.region(sc, "Hill", red.nationSide), 12));
        var maintenance = sc.phases.the<ZUN_PhaseMaintenance>();
        maintenance.initialize(sc);
        Assert.True(maintenance.pay(paid));
        Assert.True(maintenance.disbandUnit(unpaid, unpaid[11]!));

        for (int load = 0; load < 2; load++)
        {
            var record = maintenance.toDictionary();
            maintenance.reset(true);
            maintenance.fromDictionary(record);
            Assert.Equal(ParserUtil.encode(record), ParserUtil.encode(maintenance.toDictionary()));
            maintenance.initialize(sc);
        }

        Assert.Equal((MaintenanceModeType.Disband, 1), (maintenance.currentMode, maintenance.projectedPlayerTreasury));
        Assert.Equal((true, false), (maintenance.paid(paid), maintenance.paid(unpaid)));
        maintenance.endExecute(sc);
        Assert.Equal((1, 24, 20, 1), (red.treasury, paid.stepCount, unpaid.stepCount, unpaid[11]!.stepsCurrent));
    }

    [Fact]
    public void A_computer_side_pays_what_it_can_and_keeps_the_rest()
    {
        var (sc, red, home) = war(4);
        red.playerType = PlayerType.Computer;
        var (first, second) = (army(sc, home, 12), army(sc, Some.region(sc, "Hill", red.nationSide), 12));
        var maintenance = sc.phases.the<ZUN_PhaseMaintenance>();

        maintenance.initialize(sc);
        maintenance.endExecute(sc);

        Assert.Equal((1, 24, 20), (red.treasury, first.stepCount, second.stepCount));
    }

    [Fact]
    public void Repairs_and_cards_are_charged_when_the_purchases_end()
    {
        var (sc, red, home) = war(10);
        foreach (var unit in army(sc, home, 3))
            unit.stepsCurrent = 1;
        Some.deck(sc, red, 1)[0].canBeDrawn = true;
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        Assert.True(purchase.initialize(sc));

        Assert.Equal((null, null), (purchase.buyRepair(), purchase.buyRepair()));
        Assert.Equal((null, "Alert_NoMoreCardsToBuy"), (purchase.buyCard(), purchase.buyCard()));
        Assert.Equal((3, 10), (purchase.projectedTreasury(), red.treasury));
        Assert.Equal((null, "Purchase_NoUnitToRepair"), (purchase.buyRepair(), purchase.buyRepair()));
        purchase.removeRepair(1);
        purchase.endExecute(sc);

        Assert.Equal(3, red.treasury);
        Assert.Equal((2, 1), (sc.phases.the<ZUN_PhaseReplacement>().replacementBought, sc.phases.the<ZUN_PhasePurchaseCards>().cardsToBuy));
    }

    static QV_Unit recruit(ScenarioController sc, QV_Region home, int price, DomainType domain = DomainType.Land)
    {
        var unit = Some.unit("recruit", home.nationSide!.mainNation, domain);
        (unit.poolStatus, unit.canBeBought, unit.produceEverywhere) = (UnitStatusType.In_Force_Pool, true, true);
        unit.pProductionCost = new BasicResources(price, 0);
        sc.units.add(unit);
        home.enableProductionAnchor(true);
        return unit;
    }

    [Theory]
    [InlineData(6, 6, "", true)]
    [InlineData(5, 6, "", false)]
    [InlineData(9, 6, "bombs", false)]
    [InlineData(20, 6, "unit", false)]
    [InlineData(20, 6, "card", false)]
    [InlineData(20, 6, "repair", false)]
    public void Purchases_are_forgotten_only_if_a_unit_could_still_be_raised(int treasury, int price, string done, bool expected)
    {
        var (sc, red, home) = war(treasury);
        army(sc, home, 1)[0]!.stepsCurrent = 1;
        Some.deck(sc, red, 1)[0].canBeDrawn = true;
        var (unit, _) = (recruit(sc, home, price), recruit(sc, home, price));
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(sc);
        home.setBombed(done == "bombs" ? 1 : 0);
        Assert.Null(
            done switch
            {
                "unit" => purchase.dropBoughtUnit(home, Some.stack(unit)),
                "card" => purchase.buyCard(),
                "repair" => purchase.buyRepair(),
                _ => null,
            }
        );
        Assert.Equal(expected, purchase.hasForgottenToBuy(sc));
    }

    /// <summary>The player reads this sum before buying. Part of the army is inside the town. All aircraft are paid for together, so those of
    /// other regions count too.</summary>
    [Theory]
    [InlineData(DomainType.Land, 3, false, 2, 0)]
    [InlineData(DomainType.Land, 4, false, 3, 1)]
    [InlineData(DomainType.Land, 10, false, 6, 4)]
    [InlineData(DomainType.Land, 10, true, 6, 3)]
    [InlineData(DomainType.Air, 1, false, 2, 2)]
    public void New_units_cost_as_much_upkeep_as_was_shown_before(DomainType domain, int present, bool supplyUnit, int bought, int added)
    {
        var (sc, red, home) = war(100);
        var units = army(sc, home, present, domain, supplyUnit);
        Some.structure(sc, home, airport: true).addStack(Some.stack(units[0]!));
        army(sc, Some.region(sc, "Hill", red.nationSide), 1, domain);
        var recruits = Enumerable.Range(0, bought).Select(_ => recruit(sc, home, 1, domain)).ToList();
        int before = upkeep();
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(sc);

        int told = 0;
        foreach (var unit in recruits)
        {
            told += purchase.addedUpkeep(home, Some.stack(unit));
            Assert.Null(purchase.dropBoughtUnit(home, Some.stack(unit)));
        }
        Assert.Equal((added, added), (told, recruits.Sum(unit => purchase.addedUpkeep(home, Some.stack(unit)))));
        purchase.endExecute(sc);
        sc.phases.the<ZUN_PhaseUnitDelivery>().initialize(sc);

        Assert.Equal(before + added, upkeep());

        // In a scenario without upkeep, units add none.
        sc.phases.the<ZUN_PhaseMaintenance>().enabled = false;
        Assert.Equal(0, purchase.addedUpkeep(home, Some.stack(recruit(sc, home, 1, domain))));

        int upkeep()
        {
            var maintenance = sc.phases.the<ZUN_PhaseMaintenance>();
            maintenance.initialize(sc);
            return maintenance.stackMaintenanceCost(DomainType.All);
        }
    }

    [Fact]
    public void Bought_units_are_paid_only_once_even_if_a_delivery_is_skipped()
    {
        var (sc, red, home) = war(10);
        var (one, two) = (recruit(sc, home, 6), recruit(sc, home, 5));
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(sc);

        Assert.Equal("Purchase_Drop_Not_Enough_Treasury", purchase.dropBoughtUnit(home, Some.stack(one, two)));
        Assert.Null(purchase.dropBoughtUnit(home, Some.stack(one)));
        purchase.endExecute(sc);
        purchase.reset(false);
        Assert.Equal(4, red.treasury);

        // A turn later, after the delivery was skipped, and the war was saved and loaded.
        var record = purchase.toDictionary();
        purchase.reset(true);
        purchase.fromDictionary(record);
        purchase.initialize(sc);
        Assert.Equal((0, true), (purchase.totalCost(), purchase.boughtUnitsList.isEmpty));

        // The other side's delivery must leave the units alone.
        var delivery = sc.phases.the<ZUN_PhaseUnitDelivery>();
        var camp = Some.region(sc, "Camp", sc.nationSides[1]);
        camp.enableProductionAnchor(true);
        sc.players.current = sc.players[1];
        delivery.initialize(sc);
        Assert.True(home.produces(one));

        // The units are not delivered into a region with an enemy either, because there would be no
        // battle before the next turn. Their side is told.
        sc.players.current = red;
        var enemy = Some.stack(Some.unit(nation: sc.nationSides[1]!.mainNation));
        home.placeStack(enemy);
        delivery.reset(false);
        Assert.True(delivery.canExecute(sc));
        delivery.initialize(sc);
        Assert.True(home.produces(one));
        Assert.Equal([one], Assert.Single(delivery.deliveryResults!).rejectedUnits);

        home.removeStack(enemy);
        delivery.reset(false);
        Assert.True(delivery.initialize(sc));
        Assert.Equal(UnitStatusType.On_Map, one.poolStatus);
        Assert.True(home.contains(one, false, false));
        Assert.True(Assert.Single(delivery.deliveryResults!).isSuccess);
    }

    [Fact]
    public void A_bought_ship_appears_in_the_port()
    {
        var (sc, _, home) = war(10);
        var (port, frigate) = (Some.structure(sc, home, port: true), recruit(sc, home, 6, DomainType.Sea));
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(sc);
        Assert.Null(purchase.dropBoughtUnit(home, Some.stack(frigate)));
        purchase.endExecute(sc);

        sc.phases.the<ZUN_PhaseUnitDelivery>().initialize(sc);

        Assert.True(port.contains(frigate));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_lost_unit_that_is_bought_again_is_paid_for_again(bool nothingElseIsForSale)
    {
        var (sc, red, home) = war(20);
        var recruit = MoneyTests.recruit(sc, home, 6);
        if (!nothingElseIsForSale)
            MoneyTests.recruit(sc, home, 1);
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        sc.phases.setPhase(GamePhaseType.Purchase);
        buy();
        purchase.endExecute(sc);
        purchase.reset(false);
        sc.phases.the<ZUN_PhaseUnitDelivery>().initialize(sc);
        sc.units.killUnit(recruit, UnitDamageCause.Combat, home.id);
        sc.removeDeadUnits();

        buy();
        var record = purchase.toDictionary();
        purchase.reset(true);
        purchase.fromDictionary(record);
        purchase.initialize(sc);
        purchase.endExecute(sc);

        Assert.Equal(20 - 6 - 6, red.treasury);

        void buy()
        {
            purchase.initialize(sc);
            Assert.Null(purchase.dropBoughtUnit(home, Some.stack(recruit)));
        }
    }

    /// <summary>Begins the phase for replacements, after two of them were bought. `weak` is the number of weakened units.</summary>
    (ScenarioController, QV_Region home, QV_UnitStack, ZUN_PhaseReplacement) repairs(int weak)
    {
        var (sc, _, home) = war();
        var units = army(sc, home, weak);
        foreach (var unit in units)
            unit.stepsCurrent = 1;
        var replacement = sc.phases.the<ZUN_PhaseReplacement>();
        replacement.replacementBought = 2;
        Assert.True(replacement.initialize(sc));
        return (sc, home, units, replacement);
    }

    [Fact]
    public void A_repair_brings_a_unit_back_to_strength_and_can_be_taken_back()
    {
        var (sc, _, units, replacement) = repairs(weak: 3);

        Assert.Null(replacement.replaceUnit(units[0]!));
        Assert.Null(replacement.replaceUnit(units[1]!));
        Assert.Equal("Alert_NoReplacementRemaining_Msg", replacement.replaceUnit(units[2]!));
        Assert.Null(replacement.replaceUnit(units[0]!));
        Assert.Null(replacement.replaceUnit(units[2]!));
        Assert.Equal([1, 2, 2], units.Select(unit => unit.stepsCurrent));

        // After the phase, the units must no longer count as just restored.
        replacement.endExecute(sc);
        Assert.All(units, unit => Assert.Equal(-1, unit.stepsBeforeRefill));
    }

    [Fact]
    public void Units_that_have_lost_most_come_first_among_those_to_repair()
    {
        var (sc, home, units, replacement) = repairs(weak: 3);
        units[1]!.stepsMax = 4;
        Assert.Equal([units[1]!, units[0]!, units[2]!], replacement.updateWeakenedUnits(sc)[home]);
    }

    [Fact]
    public void A_repair_can_be_used_for_a_unit_aboard_a_ship()
    {
        var (sc, red, _) = war(2);
        var nation = red.nationSide!.mainNation;
        var (ship, marines) = (Some.transport(nation: nation), Some.passenger(nation: nation));
        sc.units.add(marines);
        Some.army(sc, Some.region(sc, "Bay", red.nationSide, DomainType.Sea), ship);
        ship.addTransportedUnit(marines);
        marines.stepsCurrent = 1;
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(sc);
        Assert.Null(purchase.buyRepair());
        purchase.endExecute(sc);

        Assert.True(sc.phases.the<ZUN_PhaseReplacement>().initialize(sc));
        Assert.True(marines.isFullHealth);
    }

    [Fact]
    public void A_repair_can_be_taken_back_after_loading()
    {
        var (sc, home, units, replacement) = repairs(weak: 3);
        replacement.replaceUnit(units[0]!);
        replacement.replaceUnit(units[1]!);

        for (int load = 0; load < 2; load++)
        {
            var record = replacement.toDictionary();
            replacement.reset(true);
            foreach (var unit in units)
                unit.stepsBeforeRefill = -1; // the record of a unit does not contain this
            replacement.fromDictionary(record);
            Assert.Equal(ParserUtil.encode(record), ParserUtil.encode(replacement.toDictionary()));
            Assert.True(replacement.initialize(sc));
        }

        Assert.Equal([1, 2, 2], [replacement.candidates.Count, .. units.Take(2).Select(unit => unit.stepsCurrent)]);
        Assert.Equal((3, 0), (replacement.candidates[home].count, replacement.replacementBought));
        replacement.replaceUnit(units[0]!);
        replacement.replaceUnit(units[2]!);
        Assert.Equal([1, 2, 2], units.Select(unit => unit.stepsCurrent));
    }

    [Fact]
    public void A_repair_that_was_taken_back_does_not_return_after_loading()
    {
        var (sc, _, units, replacement) = repairs(weak: 1);
        var unit = units[0]!;
        replacement.replaceUnit(unit);

        var record = replacement.toDictionary();
        replacement.reset(true);
        replacement.fromDictionary(record);
        Assert.True(replacement.initialize(sc));

        Assert.Equal((1, 2), (unit.stepsCurrent, replacement.replacementBought));
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(4, true)]
    public async Task A_computer_uses_every_repair_that_it_has_bought(int bought, bool knowsForWhom)
    {
        var (sc, red, home) = war();
        var units = army(sc, home, 3);
        foreach (var unit in units)
            unit.stepsCurrent = 1;
        var replacement = sc.phases.the<ZUN_PhaseReplacement>();
        replacement.replacementBought = bought;
        if (knowsForWhom)
            sc.phases.the<ZUN_PhasePurchase>().planner.unitsToReplace.addUnit(units);
        replacement.initialize(sc); // restores all units if enough replacements were bought
        await new ComputerCommander(sc, red).play(replacement);
        Assert.Equal(3 + Math.Min(bought, 3), units.stepCount);
    }
}
