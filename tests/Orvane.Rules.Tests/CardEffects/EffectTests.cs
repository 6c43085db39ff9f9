using static Orvane.Rules.Tests.CardWar;

namespace Orvane.Rules.Tests;

public class EffectTests : IDisposable
{
    readonly TestFolder folder = Some.folder();

    public void Dispose() => folder.Dispose();

    /// <summary>Begins a war in which Red has one card, called "Card", for the given phase.</summary>
    ScenarioController withCard(string phase, params string[] effects) => begin(folder, card("Card", "Red", phase, effects));

    static QV_Unit unit(ScenarioController sc, string name) => sc.units[idOf(name)]!;

    static QV_Region region(ScenarioController sc, string name) => sc.regions[idOf(name)]!;

    static QV_Structure structure(ScenarioController sc, string name) => sc.structures[idOf(name)]!;

    static QV_NationSide side(ScenarioController sc, string name) => sc.nationSides[idOf(name + "Side")]!;

    static string? whereIs(ScenarioController sc, string name) => sc.regions.regionWith(unit(sc, name), true, true)?.name;

    /// <summary>What a card of Red does in the income phase of turn 3.</summary>
    sealed record Example(string what, object? expected, Func<ScenarioController, object?> seen, params string[] effects);

    const string guard = """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Guard"] } """;

    static string to(string type, int value) => $$""" "valueChange": { "type": "{{type}}", "value": {{value}} } """;

    static readonly Example[] examples =
    [
        new(
            "Morale of 5 is set to 7",
            7,
            sc => unit(sc, "Guard").moral(true),
            effect("CE_MoraleChange", $"{guard}, {to("SetTo", 7)}", "Permanent")
        ),
        new(
            "Attack changes in the domains that a unit has",
            6,
            sc => unit(sc, "Guard").combatFactor(DomainType.Land, BattleRole.Attacker, true),
            effect("CE_AttackChange", $$"""{{guard}}, "attackDomains": ["Land", "Air"], $add2""", "Permanent")
        ),
        new(
            "A price of 12 is set to 5, then raised by half",
            7,
            sc => unit(sc, "Guard").goldCost,
            effect("CE_SetUnitCost", $"{guard}, {to("SetTo", 5)}", "Permanent"),
            effect("CE_SetUnitCost", $"{guard}, {to("AddPercentage", 50)}", "Permanent")
        ),
        new(
            "Nobody is paid for buying",
            0,
            sc => unit(sc, "Guard").goldCost,
            effect("CE_SetUnitCost", $"{guard}, {to("Add", -20)}", "Permanent")
        ),
        new(
            "Two changes of an income add up",
            (3, 2),
            sc => (region(sc, "Home").income, region(sc, "Glen").income),
            effect(
                "CE_SetRegionIncome",
                """ $all, "regionsSelection": { "zoneType": "Regions", "regions": ["@Home"] }, """ + to("SetTo", 1),
                "Permanent"
            ),
            effect("CE_SetRegionIncome", """ $all, "regionsSelection": $north, $add2 """, "Permanent")
        ),
        new(
            "The later card says whether ways are one-way",
            (false, 2),
            sc => (sc.regionsConnections[idOf("HomeGlen")]!.isOneWay, sc.regionsConnections[idOf("HomeGlen")]!.getModificators().count),
            effect("CE_OneWayConnections", """ "action": "Enable", "area": "North" """, "Permanent"),
            effect("CE_OneWayConnections", """ "action": "Disable", "area": "North" """, "Permanent")
        ),
        new(
            "Roads are gone, and the way stays open",
            (LocomotionType.None, LocomotionType.Port, false),
            sc =>
                (
                    sc.regionsConnections[idOf("HomeGlen")]!.locomotionType,
                    sc.regionsConnections[idOf("BayHome")]!.locomotionType,
                    side(sc, "Red").hasModificator(ModificatorEffectType.NoLandMove)
                ),
            effect("CE_ForbidDomainMoves", """ "action": "Forbid", "domains": ["Land"], "restrLocoType": ["Road"] """, "Permanent")
        ),
        new(
            "Points for a unit that goes anywhere are reckoned from those it has itself",
            (QV_Unit.unlimitedMove, 1d),
            sc => (unit(sc, "Guard").moveRange(true), unit(sc, "Guard").limitedMoveRange()),
            effect("CE_UnlimitedMoves", guard, "Permanent"),
            effect("CE_MPChange", $$"""{{guard}}, "moveDomains": ["Land"], {{to("SetTo", 1)}}""", "Permanent")
        ),
        new(
            "The later lock decides",
            true,
            sc => unit(sc, "Guard").moveRange(true) > 0,
            effect("CE_ImmobilizeUnits", $$"""{{guard}}, "action": "LockMovement" """, "Permanent"),
            effect("CE_ImmobilizeUnits", $$"""{{guard}}, "action": "UnlockMovement" """, "Permanent")
        ),
        new(
            "A tenth of the treasury",
            55,
            sc => side(sc, "Red").treasury,
            effect("CE_SideIncomeChange", """ "sideId": "@RedSide", "applyToTreasury": true, """ + to("AddPercentage", 10), "ThisGameTurn")
        ),
        new(
            "What lasts is paid by the income phase alone",
            50,
            sc => side(sc, "Red").treasury,
            effect("CE_SideIncomeChange", """ "sideId": "@RedSide", $add2 """, "SpecifiedNumberOfTurns")
        ),
        new(
            "Points for every region held",
            14,
            sc => side(sc, "Red").victoryPoints,
            effect(
                "CE_VPChange",
                """ "targetSideId": "@RedSide", $add2, "forRegionsOwned": true, "regionsToOwn": $north, "everyNRegions": 1 """
            )
        ),
        new(
            "Points only while somebody stands there",
            10,
            sc => side(sc, "Red").victoryPoints,
            effect("CE_Null"),
            effect(
                "CE_VPChange",
                """ "targetSideId": "@RedSide", $add2, "whileUnitsInZone": true, "unitSelection": { "combatUnits": ["@Guard"] }, "locations": { "locationType": "Regions", "zone": $south } """
            )
        ),
        new("Tension", 9, sc => sc.current!.tensionIndex, effect("CE_TensionIndexChange", to("SetTo", 9))),
        new(
            "A goal is switched off for the side named",
            "Blue",
            sc =>
                string.Join(
                    ",",
                    sc.current!.victoryConditions(VictoryConditionType.GoalVP).Where(goal => goal.enabled).Select(goal => goal.side!.name)
                ),
            effect("CE_SetVictoryCondition", """ "vcType": "GoalVP", "action": "Disable", "sideIds": ["@RedSide"] """)
        ),
        new(
            "No side can be made to skip the end of its turn",
            (true, false, false),
            sc =>
                (
                    skips(sc, GamePhaseType.Purchase, "Blue"),
                    skips(sc, GamePhaseType.EndTurn, "Blue"),
                    skips(sc, GamePhaseType.Purchase, "Red")
                ),
            effect("CE_SkipPhases", """ "skippedPhases": ["Purchase", "EndTurn"], "sideIds": ["@BlueSide"] """, "Permanent")
        ),
        new(
            "Seven are removed and every third is paid for; passengers go down with their ship",
            (52, 0, UnitStatusType.In_Force_Pool),
            sc => (side(sc, "Blue").treasury, region(sc, "Home").units(true).count, unit(sc, "Marines").poolStatus),
            effect(
                "CE_UnitsRemoved",
                """ "allUnitsInZone": true, "restrZone": true, "zone": { "zoneType": "Regions", "regions": ["@Home", "@Bay"] }, "unitsHaveValue": true, "benefSideId": "@BlueSide", "unitsGoldValue": 1, "everyNUnits": 3 """
            )
        ),
        new(
            "Who has gone down with his ship can be raised again",
            (UnitStatusType.In_Force_Pool, 2),
            sc => (unit(sc, "Marines").poolStatus, unit(sc, "Marines").stepsCurrent),
            effect(
                "CE_InflictLossesOutsideBattle",
                $$""" "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Frigate"] }, {{to("Add", 9)}} """
            )
        ),
        new(
            "Regulars take the militia's place",
            ("Glen", (string?)null),
            sc => (whereIs(sc, "Regulars"), whereIs(sc, "Militia")),
            effect("CE_ConvertUnits", """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Militia"] } """)
        ),
        new(
            "What follows a change of units is done to the new ones",
            (7, 5),
            sc => (unit(sc, "Regulars").moral(true), unit(sc, "Militia").moral(true)),
            effect("CE_ConvertUnits", """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Militia"] } """),
            effect("CE_MoraleChange", """ "targetType": "PreviousTarget", $all, $add2 """, "Permanent")
        ),
        new(
            "Whoever is replaced waits in the pool as good as new",
            (2, 0),
            sc => (unit(sc, "Militia").stepsCurrent, unit(sc, "Militia").modificatorCount),
            effect(
                "CE_InflictLossesOutsideBattle",
                $$""" "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Militia"] }, {{to("Add", 1)}} """
            ),
            effect(
                "CE_StackEntrenchment",
                """ "trenchLevel": "High", $all, "stackSelection": { "stacksSide": "@RedSide", "minSize": 1, "maxSize": 99 } """
            ),
            effect("CE_ConvertUnits", """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Militia"] } """)
        ),
        new(
            "A nation takes its capital and its soldiers along",
            ("Blue", "Glen", "Home"),
            sc => (region(sc, "Glen").nationSide!.name, whereIs(sc, "Clansmen"), whereIs(sc, "Guard")),
            effect("CE_NationSideChange", """ "nationId": "@Pink", "targetSideId": "@BlueSide" """)
        ),
        new(
            "Whoever loses his region is sent to the area named for him, and lives",
            ("Red", "Moor", "Moor"),
            sc => (region(sc, "Keep").nationSide!.name, whereIs(sc, "Yeomen"), whereIs(sc, "Wardens")),
            effect(
                "CE_SetLocationControl",
                """ "sideId": "@RedSide", $all, "location": { "locationType": "Regions", "zone": { "zoneType": "Regions", "regions": ["@Keep"] } }, "destinations": [{ "sideId": "@BlueSide", "destArea": "South" }] """
            )
        ),
        new(
            "The army before walls that are the enemy's now besieges them",
            true,
            sc => structure(sc, "Castle").hasSiege(false),
            effect(
                "CE_SetLocationControl",
                """ "sideId": "@BlueSide", $all, "location": { "locationType": "Structures", "structures": { "structuresIds": ["@Castle"] } } """
            )
        ),
        new(
            "A garrison steps out of the structure that is taken down",
            ("Home", false, (QV_Structure?)null),
            sc => (whereIs(sc, "Watch"), unit(sc, "Watch").insideStructure, region(sc, "Home").structure),
            effect("CE_RemoveStructures", """ "structureSelection": { "structuresIds": ["@Castle"] } """)
        ),
        new(
            "A tower rises on the free ground",
            ("Moor", "Blue"),
            sc => (sc.regions.withStructure(structure(sc, "Tower"))?.name, structure(sc, "Tower").nation!.name),
            effect("CE_CreateStructure", """ "structId": "@Tower", "regionsSelection": $south """)
        ),
        new(
            "A castle taken down and built elsewhere",
            "Moor",
            sc => sc.regions.withStructure(structure(sc, "Castle"))?.name,
            effect("CE_RemoveStructures", """ "structureSelection": { "structuresIds": ["@Castle"] } """),
            effect("CE_CreateStructure", """ "structId": "@Castle", "regionsSelection": $south """)
        ),
        new(
            "Expelled units go to the area named for their side",
            ("Glen", true),
            sc => (whereIs(sc, "Guard"), region(sc, "Home").isForbidden(unit(sc, "Guard"))),
            effect(
                "CE_AllowUnitsInZone",
                """ "action": "Forbid", "unitSelection": { "combatUnits": ["@Guard"] }, "zone": { "zoneType": "Regions", "regions": ["@Home"] }, "destinations": [{ "sideId": "@RedSide", "destArea": "North" }] """,
                "Permanent"
            )
        ),
        new(
            "Closed to one side only",
            (false, true),
            sc => (structure(sc, "Castle").closedBy(side(sc, "Red")) == null, structure(sc, "Castle").closedBy(side(sc, "Blue")) == null),
            effect(
                "CE_CloseStructureAccess",
                """ $all, "structureSelection": { "structuresIds": ["@Castle"] }, "sideIds": ["@RedSide"] """,
                "Permanent"
            )
        ),
        new(
            "Who is seen cannot hide again",
            (false, false),
            sc => (unit(sc, "Scouts").hidden, region(sc, "Keep").allowsStackToHide(new QV_UnitStack(unit(sc, "Scouts")))),
            effect("CE_ForbidHiddenUnits", """ "unitSelection": { "combatUnits": ["@Scouts"] } """, "Permanent")
        ),
        new(
            "A computer's unit has aims of its own",
            5,
            sc => sc.players.with("Blue")!.aiMind!.behaviour.unitsAIProfiles[idOf("Yeomen")].regionInterestPoints[idOf("Home")],
            effect(
                "CE_ChangeAIEffect",
                """ "states": [{ "side": "@BlueSide", "units": ["@Yeomen"], "regionInterestPoints": { "@Home": 5 } }] """
            )
        ),
        new(
            "No picture comes from outside the scenario's own",
            "",
            sc => sc.current!.pathToTutorialGraphics(((DisplayMessageEffect)sc.cards[idOf("Card")]!.mainEffects![0]).picturePath!),
            effect("CE_DisplayMessage", """ "content": "Hello", "picture": "../../../secret.png" """)
        ),
        new(
            "5 for every 3 regions, of which it holds 2",
            53,
            sc => sc.phases.current.initialize(sc) ? side(sc, "Red").treasury - 7 : 0, // 3 from Home and 4 from its castle
            effect("CE_ExtraRegionIncome", """ "zone": $north, "extraIncome": 5, "everyNRegions": 3 """, "Permanent")
        ),
    ];

    static bool skips(ScenarioController sc, GamePhaseType phase, string name) =>
        sc.phases.phaseIsSpkipped(sc.phases.getPhase(phase), side(sc, name));

    public static TheoryData<string> exampleNames() => [.. examples.Select(example => example.what)];

    [Theory, MemberData(nameof(exampleNames))]
    public async Task A_card_does_what_it_says(string what)
    {
        var example = examples.Single(example => example.what == what);
        var sc = withCard("Income", example.effects);
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        Assert.Equal(example.expected, example.seen(sc));
    }

    // Red's card brings units to the North. The scenario has other reinforcements too.
    [Theory]
    [InlineData(GamePhaseType.DrawCard, 3)]
    [InlineData(GamePhaseType.Income, 4)] // this turn's reinforcements have already come
    public async Task Units_enter_play_with_the_next_reinforcements_of_their_side(GamePhaseType phase, int arrival)
    {
        var sc = withCard($"{phase}", effect("CE_UnitsEnterPlay", arrivals));
        await enter(sc, 3, "Red", phase);
        await play(sc, "Card");

        List<int> comes = [];
        for (int turn = 3; turn <= 5; turn++)
        {
            if (turn > 3 || phase == GamePhaseType.DrawCard)
                await enter(sc, turn, "Red", GamePhaseType.Reinforcements);
            if (comes.Count == 0 && whereIs(sc, "Reserve") == "Glen")
                comes.Add(turn);
            await enter(sc, turn, "Red", GamePhaseType.Income);
            Assert.Equal(comes.Count == 0, sc.cards[idOf("Card")]!.isActive);
            await enter(sc, turn, "Blue", GamePhaseType.Reinforcements);
        }
        Assert.Equal([arrival], comes);
    }

    const string pickOne = """ "targetChoice": { "choiceType": "PlayerChoice", "minimumNumber": 1, "maximumNumber": 1 } """;

    /// <summary>With fog, Red sees the March but not Blue's Keep.</summary>
    [Theory]
    [InlineData("Sentry, Yeomen, Guard", "Sentry Guard", "Sentry Yeomen Guard")]
    [InlineData("Yeomen, Wardens", "by chance", "Yeomen Wardens")]
    [InlineData("stacks", "March", "March Keep Keep")]
    [InlineData("regions", "March", "March Keep")]
    public void No_card_tells_who_stands_in_the_fog(string targets, string inFog, string inTheOpen)
    {
        var sc = withCard(
            "Income",
            targets switch
            {
                "regions" => effect("CE_MultiStackAttack", """ "numStacks": 2 """),
                "stacks" => effect(
                    "CE_ImmobilizeUnits",
                    $$""" "targetType": "Stacks", {{pickOne}}, "action": "LockMovement", "stackSelection": { "stacksSide": "@BlueSide", "minSize": 1, "maxSize": 99 } """,
                    "Permanent"
                ),
                _ => effect(
                    "CE_UnitsRemoved",
                    $$""" "targetType": "Units", {{pickOne}}, "unitSelection": { "combatUnits": [{{string.Join(", ", targets.Split(", ").Select(name => $"\"@{name}\""))}}] } """
                ),
            }
        );
        (side(sc, "Red").fowType, side(sc, "Red").fowViewRange) = (FOWType.StacksStructures, 0);
        var red = sc.players.with("Red")!;
        // There is no window here, so the rules alone must hide what Red cannot see.
        foreach (
            var (player, option, match, expected) in new[]
            {
                (PlayerType.Computer, false, MatchType.Local, inFog),
                (PlayerType.Human, true, MatchType.Local, inFog),
                (PlayerType.Human, false, MatchType.Email, inFog),
                (PlayerType.Human, false, MatchType.Local, inTheOpen),
            }
        )
        {
            red.playerType = player;
            sc.userProfile.enableFogOfWar = option;
            sc.current!.match.type = match;
            var card = sc.cards[idOf("Card")]!.getEffects<CardEffect>(false)[0];
            Assert.True(card.canBeApplied(sc, null, CardEffectTargetType.None, false, false));
            string offered = string.Join(
                " ",
                card.possibleTargets!.Cast<object>()
                    .Select(target =>
                        target switch
                        {
                            QV_UnitStackList stack => sc.regions.regionWith(stack.firstUnit, true, true)!.name,
                            QV_CoreModel model => model.name,
                            _ => "",
                        }
                    )
            );
            Assert.Equal(expected, card.forceRandomTargetChoice ? "by chance" : offered);
        }
    }

    [Fact]
    public async Task Whoever_a_card_cuts_off_from_supply_learns_which()
    {
        var sc = withCard("Income", effect("CE_BlockPortSupply", """ "sideIds": ["@RedSide"] """, "Permanent"));
        var (home, keep, red) = (region(sc, "Home"), region(sc, "Keep"), side(sc, "Red"));
        keep.nationSide = red;
        home.isSupplySource = true;
        home.supplySource!.addAllowedSide(red);
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc, red);
        Assert.False(keep.isSupplied());
        Assert.Equal("Card", ZUN_PhaseSupply.barriers(sc, red)(keep)?.card?.name);
    }

    const string arrivals =
        """ "unitSelection": { "combatUnits": ["@Reserve"] }, "destinationType": "OnSpecifiedRegion", "destRegionId": "@Glen", "ifRegionOwned": true """;

    [Fact]
    public async Task A_card_whose_units_cannot_come_is_over_when_their_phase_has_passed()
    {
        var sc = withCard("Income", effect("CE_UnitsEnterPlay", arrivals));
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        region(sc, "Glen").nationSide = side(sc, "Blue");
        await enter(sc, 4, "Red", GamePhaseType.Reinforcements);
        Assert.True(sc.cards[idOf("Card")]!.isActive);

        await enter(sc, 4, "Red", GamePhaseType.Income);
        Assert.False(sc.cards[idOf("Card")]!.isActive);
    }

    // Units are due in turn 5. The card, played in Red's income phase, delays them by 2 turns, but may end before that.
    [Theory]
    [InlineData(3, 0, 7)]
    [InlineData(3, 4, 5)]
    [InlineData(3, 6, 7)]
    [InlineData(5, 0, 5)] // the units have already come
    public async Task Delayed_reinforcements_come_once_on_the_turn_they_were_put_off_to(int played, int ends, int arrival)
    {
        var sc = withCard("Income", effect("CE_DelayReinforcements", """ "sideId": "@RedSide", "delay": 2 """, "Permanent"));
        sc.phases.the<ZUN_PhaseReinforcement>()
            .addReinforcement(
                new Reinforcement(
                    side(sc, "Red"),
                    new QV_UnitStack(unit(sc, "Reserve")),
                    new QV_RegionList(region(sc, "Glen")),
                    5,
                    null,
                    false,
                    false
                )
            );

        List<int> comes = [];
        for (int turn = 3; turn <= 9; turn++)
        {
            await enter(sc, turn, "Red", GamePhaseType.Reinforcements);
            if (unit(sc, "Reserve").hasStatus(UnitStatusType.On_Map))
            {
                comes.Add(turn);
                sc.placeInPool(new QV_UnitStack(unit(sc, "Reserve"))); // as if they were destroyed: they must not come back for free
            }
            await enter(sc, turn, "Red", GamePhaseType.Income);
            if (turn == played)
                await play(sc, "Card");
            if (turn != ends)
                continue;
            CardController.leavePlay(sc.cards[idOf("Card")]!, sc);
            sc.cards.deactivateEffects(sc, null);
            sc = saveAndLoad(folder, sc);
        }
        Assert.Equal([arrival], comes);
    }

    [Theory]
    [InlineData(GamePhaseType.DrawCard, 3, true, "Home", UnitStatusType.On_Map)]
    [InlineData(GamePhaseType.DrawCard, 3, false, null, UnitStatusType.In_Force_Pool)] // the port is lost first: they can be bought again
    [InlineData(GamePhaseType.Income, 4, true, "Home", UnitStatusType.On_Map)] // this turn's reinforcements have already come
    [InlineData(GamePhaseType.Income, 4, false, null, UnitStatusType.In_Force_Pool)]
    public async Task Passengers_wait_with_their_ship_and_go_ashore_unsold(
        GamePhaseType phase,
        int arrival,
        bool hasPort,
        string? where,
        UnitStatusType status
    )
    {
        var sc = withCard(
            $"{phase}",
            effect(
                "CE_AddUnitTransporter",
                """ "sideId": "@RedSide", "transportId": "@Packet", "loadedUnits": ["@Recruits", "@Guard"], "destination": { "locationType": "Structures", "structures": { "structuresIds": ["@Castle"] } } """
            )
        );
        await enter(sc, 3, "Red", phase);
        await play(sc, "Card");
        sc = saveAndLoad(folder, sc);
        if (arrival > 3)
            await enter(sc, 3, "Blue", GamePhaseType.Reinforcements);
        Assert.Equal(
            (UnitStatusType.Not_Available, null, "Home"),
            (unit(sc, "Recruits").poolStatus, whereIs(sc, "Recruits"), whereIs(sc, "Guard"))
        );

        if (!hasPort)
            structure(sc, "Castle").nation = side(sc, "Blue").mainNation;
        await enter(sc, arrival, "Red", GamePhaseType.Reinforcements);
        await enter(sc, arrival, "Red", GamePhaseType.Income);

        Assert.False(sc.cards[idOf("Card")]!.isActive);
        Assert.Equal((where, status), (whereIs(sc, "Recruits"), unit(sc, "Recruits").poolStatus));
        if (hasPort)
            Assert.Empty(sc.checkPlaces());
    }

    [Theory]
    [InlineData("Frigate", "Packet", "Packet Marines")] // the new ship takes over the load
    [InlineData("Frigate", "Balloon", "")] // the balloon carries nobody, and soldiers cannot stay at sea
    [InlineData("Marines", "Recruits", "Frigate Recruits")]
    public async Task Units_that_change_keep_their_place_and_their_load(string before, string after, string inTheBay)
    {
        var sc = withCard(
            "Income",
            effect("CE_ConvertUnits", $$""" "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@{{before}}"] } """)
        );
        sc.placeInPool(new QV_UnitStack(unit(sc, "Balloon")));
        unit(sc, before).convertInto = unit(sc, after);
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        var fleet = region(sc, "Bay").units(false);
        Assert.Equal(
            inTheBay == "" ? "Balloon" : inTheBay,
            string.Join(" ", fleet.Concat(fleet.transportedUnits()).Select(unit => unit.name))
        );
    }

    [Theory]
    [InlineData(
        "Regulars",
        "Glen",
        "CE_ConvertUnits",
        """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Militia"] } """
    )]
    [InlineData(
        "Recruits",
        "Home",
        "CE_AddUnitTransporter",
        """ "sideId": "@RedSide", "transportId": "@Packet", "loadedUnits": ["@Recruits"], "destination": { "locationType": "Structures", "structures": { "structuresIds": ["@Castle"] } } """
    )]
    [InlineData(
        "Ghosts",
        "Home",
        "CE_ReviveUnits",
        """ "sideId": "@RedSide", $all, "unitSelection": { "combatUnits": ["@Ghosts"] }, "destination": { "locationType": "Regions", "zone": { "zoneType": "Regions", "regions": ["@Home"] } } """
    )]
    public async Task Who_is_being_built_and_comes_by_a_card_is_not_delivered_as_well(string name, string where, string kind, string does)
    {
        var sc = withCard("Income", effect(kind, does, "Permanent"));
        var ordered = unit(sc, name);
        (ordered.produceEverywhere, ordered.poolStatus) = (true, UnitStatusType.In_Force_Pool);
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(sc);
        Assert.Null(purchase.dropBoughtUnit(region(sc, "Home"), new(ordered)));

        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        await enter(sc, 4, "Red", GamePhaseType.Reinforcements);
        sc.phases.the<ZUN_PhaseUnitDelivery>().initialize(sc);

        Assert.Equal(
            (where, "Purchase_Drop_Unit_Cannot_Be_Produced"),
            (whereIs(sc, name), purchase.refusesDrop(region(sc, "Home"), new(ordered)))
        );
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public async Task Healing_goes_on_in_its_own_sides_reinforcements_and_for_its_own_soldiers()
    {
        var sc = withCard(
            "Income",
            effect("CE_HealUnits", """ "allUnitsInZone": true, "zone": { "zoneType": "Regions", "regions": ["@March"] } """, "Permanent")
        );
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        foreach (string name in new[] { "Hussars", "Sentry" })
            unit(sc, name).setSteps(1);

        await enter(sc, 3, "Blue", GamePhaseType.Reinforcements);
        Assert.Equal((1, 1), (unit(sc, "Hussars").stepsCurrent, unit(sc, "Sentry").stepsCurrent));
        await enter(sc, 4, "Red", GamePhaseType.Reinforcements);
        Assert.Equal((2, 1), (unit(sc, "Hussars").stepsCurrent, unit(sc, "Sentry").stepsCurrent));
    }

    [Fact]
    public async Task Where_the_dead_come_back_is_asked_once_when_the_card_takes_its_time()
    {
        int asked = 0;
        var person = new ScriptedCommander { answering = question => question is RegionSelectionRequest && ++asked < 0 };
        var sc = begin(
            folder,
            new Table(new Chronicle(), _ => person),
            card(
                "Card",
                "Red",
                "Income",
                effect(
                    "CE_ReviveUnits",
                    """ "sideId": "@RedSide", $all, "unitSelection": { "combatUnits": ["@Ghosts"] }, "destination": { "locationType": "Regions", "zone": $north } """,
                    "Permanent",
                    """ "delay": 1, """
                )
            )
        );
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        await enter(sc, 4, "Red", GamePhaseType.BeginTurn);
        await enter(sc, 4, "Red", GamePhaseType.Reinforcements);

        Assert.Equal((1, true), (asked, unit(sc, "Ghosts").hasStatus(UnitStatusType.On_Map)));
    }

    [Fact]
    public async Task A_card_that_heals_every_turn_throws_one_die_a_turn_to_go_on()
    {
        var seen = new Chronicle();
        var sc = begin(
            folder,
            new Table(seen, _ => new PassingCommander()),
            card(
                "Card",
                "Red",
                "Income",
                effect(
                    "CE_HealUnits",
                    """ $all, "allUnitsInZone": true, "zone": $north, "duration": { "type": "ThisGameTurnThenRoll", "maxRoll": 9 } """
                )
            )
        );
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        foreach (var phase in new[] { GamePhaseType.DrawCard, GamePhaseType.Reinforcements, GamePhaseType.Income })
            await enter(sc, 4, "Red", phase);

        Assert.Single(seen.events.OfType<DurationDieRolled>());
    }

    [Fact]
    public async Task Who_is_hit_stands_where_the_player_points()
    {
        var sc = withCard(
            "Income",
            effect(
                "CE_InflictLossesOutsideBattle",
                """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Guard", "@Clansmen"] }, "valueChange": { "type": "Add", "value": 1 }, "restrLocation": true, "location": { "locationType": "Regions", "zone": $north }, "locationChoice": { "choiceType": "PlayerChoice", "minimumNumber": 1, "maximumNumber": 1 } """
            )
        );
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal(3, unit(sc, "Guard").stepsCurrent + unit(sc, "Clansmen").stepsCurrent);
    }

    // The second effect has a die of its own, and takes over the two targets of the first. One of them, the Guard, cannot move anyway.
    [Theory]
    [InlineData("Red", 0, 9, "Guard: MoralModifier 2 of Card|Watch: LockMoveModifier 1 of Card|Watch: MoralModifier 2 of Card")]
    [InlineData("Red", 10, 10, "Guard: MoralModifier 2 of Card|Watch: MoralModifier 2 of Card")]
    [InlineData("Blue", 0, 9, null)]
    public async Task A_card_of_two_effects_is_played_by_a_person_and_by_a_computer(string player, int from, int to, string? marks)
    {
        var person = new ScriptedCommander
        {
            answering = question =>
                question is UnitSelectionRequest request
                && request.selectableItems!.Where(unit => unit.name is "Guard" or "Watch").ToList().TrueForAll(request.selectItem),
        };
        var sc = begin(
            folder,
            new Table(new Chronicle(), player => player.isHuman ? person : new ComputerCommander(GM.sc, player)),
            card(
                "Card",
                player,
                "Income",
                effect(
                    "CE_MoraleChange",
                    """ "targetType": "Units", "targetChoice": { "choiceType": "PlayerChoice", "minimumNumber": 2, "maximumNumber": 2 }, "unitSelection": { "combatUnits": ["@Guard", "@Watch", "@Clansmen"] }, $add2 """,
                    "ThisPlayerTurn"
                ),
                effect(
                    "CE_ImmobilizeUnits",
                    """ "targetType": "PreviousTarget", "action": "LockMovement" """,
                    "ThisPlayerTurn",
                    $$""" "diceRollCondition": true, "drcMinimum": {{from}}, "drcMaximum": {{to}}, """
                )
            )
        );
        sc.players.with("Red")!.playerType = PlayerType.Human;
        unit(sc, "Guard").emptyMove();
        var before = modifiers(sc);
        await enter(sc, 3, player, GamePhaseType.Income);
        await play(sc, "Card");

        var made = modifiers(sc).Except(before).Order().ToList();
        if (marks != null)
            Assert.Equal(marks.Split('|'), made);
        else
            Assert.Equal(2, made.Count(one => one.Contains("MoralModifier")));

        await enter(sc, 3, player == "Red" ? "Blue" : "Red", GamePhaseType.DrawCard);
        Assert.Equal(before, modifiers(sc));
    }

    [Fact]
    public async Task The_next_battle_rolls_the_dice_that_a_card_has_fixed_and_the_one_after_it_does_not()
    {
        var sc = withCard("LandMovement", effect("CE_ForceBattleDices", """ "list": [3, 9, -1, 12] """));
        await enter(sc, 3, "Red", GamePhaseType.LandMovement);
        await play(sc, "Card");
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var phase = sc.phases.the<ZUN_PhaseBattle>();

        var bc = fight(sc);
        bc.updateModificators(phase.getModificators());
        Assert.Equal([3, 9, 9], new[] { bc.throwDie(), bc.throwDie(), bc.throwDie() });
        phase.reset(false);
        Assert.Equal(0, phase.getModificators().count);
    }

    [Fact]
    public async Task Cards_reach_into_the_battle_at_hand()
    {
        var sc = withCard(
            "Battle",
            effect(
                "CE_InflictLossesBeforeBattle",
                """ "numStepLosses": 2, "engagedUnitsSelection": { "targetStack": "SideOpponent", "nations": ["@Blue"] } """
            ),
            effect("CE_ExtraBattleRoll", """ "numExtraRolls": 1, "engagedUnitsSelection": { "targetStack": "SideSelf" } """),
            effect("CE_IgnoreUnitsForBattle", """ "targetType": "Units", "unitSelection": { "combatUnits": ["@Picket"] } """),
            effect("CE_CancelConnectionBattleEffect", """ "connectionTypes": ["BigRiver"] """)
        );
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        unit(sc, "Lancers").addModificator(Some.modificator(ModificatorEffectType.LandAttackModifier, 1));
        var bc = fight(sc);
        await play(sc, "Card", bc);

        Assert.Equal(
            (2, 0),
            (bc.playerStepsLostToDistributeCount(BattleRole.Defender), bc.playerStepsLostToDistributeCount(BattleRole.Attacker))
        );
        Assert.Equal((true, false), (unit(sc, "Lancers").isElite, unit(sc, "Hussars").isElite));
        Assert.Equal(["Sentry"], BattleController.prepareForCombat(bc.defender.units, false).Select(unit => unit.name));
        Assert.False(sc.cards[idOf("Card")]!.mainEffects![3].applied); // they came across a little river, not a big one
    }

    [Fact]
    public async Task A_cancelled_card_loses_its_power_at_once_and_for_good()
    {
        var sc = begin(
            folder,
            card("Old", "Red", "Income", effect("CE_BlockPortSupply", """ "sideIds": ["@BlueSide"] """, "Permanent")),
            card("Card", "Red", "Income", effect("CE_CancelCards", """ "cardIds": ["@Old"] """))
        );
        var before = modifiers(sc);
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Old");
        await play(sc, "Card");

        Assert.Equal(before, modifiers(sc));
        var old = sc.cards[idOf("Old")]!;
        Assert.Equal((false, true), (old.isActive, old.hasNoEffect));
    }

    // Red attacks two enemies at once.
    [Theory]
    [InlineData("CE_MoraleChange", """ "targetType": "UnitsEngagedInBattle", $all, $own, $add2 """)]
    [InlineData("CE_ExtraBattleRoll", """ "numExtraRolls": 9, $own """)]
    public async Task Whoever_is_attacked_beside_a_stranger_helps_only_his_own_units(string kind, string parameters)
    {
        parameters = parameters.Replace("$own", """ "engagedUnitsSelection": { "targetStack": "SideSelf", "categories": ["Combat"] } """);
        var sc = begin(folder, card("Card", "Blue", "Battle", effect(kind, parameters, "ThisBattle")));
        var green = new QV_NationSide { name = "Green" };
        green.addNation(new QV_Nation { name = "Green" });
        sc.nationSides.addNationSide(green);
        unit(sc, "Picket").nation = green[0];
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        await play(sc, "Card", fight(sc));

        Assert.Equal((1, 0), (unit(sc, "Sentry").modificatorCount, unit(sc, "Picket").modificatorCount));
    }

    [Theory]
    [InlineData("CE_SideAttackChange", """ "targetSide": "@RedSide", "attackDomains": ["Land"], $add2 """)]
    [InlineData("CE_InflictLossesBeforeBattle", """ "numStepLosses": 2, $foes """)]
    [InlineData("CE_InflictLossesBeforeBattle", """ "numStepLosses": 3, $foes, "damageType": "Panic" """)]
    [InlineData("CE_ReplaceLeaderForBattle", """ "tempLeader": "@Marshal" """)]
    public async Task What_the_enemy_has_just_played_does_nothing_once_it_is_intercepted(string kind, string parameters)
    {
        var sc = begin(
            folder,
            card("Charge", "Red", "Battle", effect(kind, parameters, "ThisBattle")),
            card("Letter", "Blue", "Battle", effect("CE_CancelPlayedCard"))
        );
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var bc = fight(sc);
        bc.updateBattlePhase();
        var before = state();
        await play(sc, "Charge", bc);
        bc.updateSideModificators();
        Assert.NotEqual(before, state());

        await play(sc, "Letter", bc);
        Assert.Equal(before, state());

        List<string> state() =>
            [
                .. modifiers(sc, bc),
                $"{bc.playerStepsLostToDistributeCount(BattleRole.Both)} losses, {bc.playerPanicToDistributeCount(BattleRole.Defender)} panics",
                $"{bc.attacker.leader?.name} leads",
            ];
    }

    [Fact]
    public async Task Who_came_by_a_card_is_in_no_danger_once_it_is_intercepted_in_the_pursuit()
    {
        var sc = begin(
            folder,
            card("Telephone", "Red", "Battle", effect("CE_ReplaceLeaderForBattle", """ "tempLeader": "@Marshal" """, "ThisBattle")),
            card("Letter", "Blue", "Battle", effect("CE_CancelPlayedCard"))
        );
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var bc = fight(sc);
        await play(sc, "Telephone", bc);
        Assert.Equal("Marshal", bc.attacker.leader?.name);

        run(sc, bc);
        await play(sc, "Letter", bc);
        Assert.Equal("Captain", bc.attacker.leader?.name);
    }

    [Theory, InlineData(0, true), InlineData(1, false)]
    public async Task A_computer_has_the_same_aims_after_loading(int delay, bool isChanged)
    {
        var sc = withCard(
            "Income",
            effect("CE_Null", "", "Permanent"),
            effect("CE_ChangeAIEffect", """ "states": [{ "side": "@BlueSide", "units": ["@Yeomen"] }] """, more: $"\"delay\": {delay},")
        );
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        Assert.Equal(isChanged, hasAims());
        sc = saveAndLoad(folder, sc);
        Assert.Equal(isChanged, hasAims());

        bool hasAims() => sc.players.with("Blue")!.aiMind!.behaviour.unitsAIProfiles.ContainsKey(idOf("Yeomen"));
    }

    [Fact]
    public async Task A_garrison_without_walls_fights_whoever_stands_outside()
    {
        var sc = withCard("Income", effect("CE_RemoveStructures", """ "structureSelection": { "structuresIds": ["@Castle"] } """));
        var home = region(sc, "Home");
        var enemies = new QV_UnitStack([unit(sc, "Colonel"), unit(sc, "Levy")]);
        sc.placeInPool(home.units(false));
        sc.placeInPool(enemies);
        enemies.setPoolStatus(UnitStatusType.On_Map);
        home.placeStack(enemies);
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal(("Home", true), (whereIs(sc, "Watch"), home.isInBattle));
    }

    [Fact]
    public async Task Its_besiegers_do_not_follow_a_castle_that_is_built_elsewhere()
    {
        var sc = withCard(
            "Income",
            effect("CE_RemoveStructures", """ "structureSelection": { "structuresIds": ["@Castle"] } """),
            effect("CE_CreateStructure", """ "structId": "@Castle", "regionsSelection": $south """)
        );
        var castle = structure(sc, "Castle");
        castle.setSiege(true);
        castle.hasBlockade = true;
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal(("Moor", false, false), (sc.regions.withStructure(castle)?.name, castle.hasSiege(false), castle.hasBlockade));
    }

    // Red's army in the March waits for its battle. If the enemies are gone, it may march on in the same phase.
    [Theory]
    [InlineData("CE_UnitsRemoved", """ "targetType": "Units", $all """)]
    [InlineData(
        "CE_AllowUnitsInZone",
        """ "action": "Forbid", "zone": { "zoneType": "Regions", "regions": ["@March"] }, "destinations": [{ "sideId": "@BlueSide", "destArea": "North" }] """
    )]
    [InlineData("CE_InflictLossesOutsideBattle", """ "targetType": "Units", $all, "valueChange": { "type": "Add", "value": 9 } """)]
    public async Task Nobody_is_held_by_enemies_whom_a_card_has_taken_away(string kind, string parameters)
    {
        string enemies = """ "unitSelection": { "combatUnits": ["@Colonel", "@Sentry", "@Picket"] } """;
        var sc = withCard("LandMovement", effect(kind, $"{parameters}, {enemies}", "Permanent"));
        var march = region(sc, "March");
        march.setInBattle(true);
        await enter(sc, 3, "Red", GamePhaseType.LandMovement);
        await play(sc, "Card");

        Assert.Equal((null, false, "Red"), (whereIs(sc, "Sentry"), march.isInBattle, march.nationSide!.name));
    }

    // The only stack left consists of a general and a support unit. It could not lose anything, so the card must not choose it.
    [Fact]
    public async Task Only_armies_with_soldiers_are_struck()
    {
        var sc = withCard(
            "Income",
            effect(
                "CE_InflictLossesOutsideBattle",
                """ "targetType": "Stacks", "targetChoice": { "choiceType": "RandomChoice", "minimumNumber": 1, "maximumNumber": 1 }, "stackSelection": { "stacksSide": "@RedSide", "minSize": 1, "maxSize": 99 }, $add2, "lossDitrib": "Random", "restrLocation": true, "location": { "locationType": "Regions", "zone": { "zoneType": "Regions", "regions": ["@Home"] } }, "locationChoice": { "choiceType": "NoChoice" } """
            )
        );
        sc.placeInPool(new QV_UnitStack([unit(sc, "Guard"), unit(sc, "Rifles"), unit(sc, "Balloon"), unit(sc, "Watch")]));
        await enter(sc, 3, "Red", GamePhaseType.Income);
        Assert.False(sc.cards[idOf("Card")]!.isPlayable);
    }

    [Theory, InlineData("$north", true), InlineData("$south", false)]
    public async Task Losses_are_dealt_only_where_somebody_can_suffer_them(string where, bool isPlayable)
    {
        var sc = withCard(
            "Income",
            effect(
                "CE_InflictLossesOutsideBattle",
                $$""" $redStacks, $add2, "lossDitrib": "Random", "restrLocation": true, "location": { "locationType": "Regions", "zone": {{where}} }, "locationChoice": { "choiceType": "NoChoice" } """
            )
        );
        await enter(sc, 3, "Red", GamePhaseType.Income);
        Assert.Equal(isPlayable, sc.cards[idOf("Card")]!.isPlayable);
    }

    [Theory, InlineData("Red", true), InlineData("Blue", false)]
    public async Task Walls_are_made_harder_to_take_only_where_one_has_any(string owner, bool isPlayable)
    {
        var sc = withCard(
            "Income",
            effect("CE_StructureSiegeModifier", """ $all, "structureSelection": { "structuresIds": ["@Castle"] }, $add2 """, "Permanent")
        );
        structure(sc, "Castle").nation = side(sc, owner).mainNation;
        await enter(sc, 3, "Red", GamePhaseType.Income);
        Assert.Equal(isPlayable, sc.cards[idOf("Card")]!.isPlayable);
    }

    [Theory]
    [InlineData("Clansmen", "Castle", "Glen")] // Pink soldiers alone in Red's castle
    [InlineData("Guard", "Tower", "Home")] // Red's guards alone in a Pink tower
    public async Task Nobody_stays_behind_the_walls_of_those_who_are_enemies_now(string name, string walls, string home)
    {
        var sc = withCard("Income", effect("CE_NationSideChange", """ "nationId": "@Pink", "targetSideId": "@BlueSide" """));
        region(sc, "Moor").structuresAnchor!.structure = structure(sc, "Tower");
        structure(sc, "Tower").nation = sc.nationSides.nationFor(idOf("Pink"));
        sc.placeInPool(structure(sc, "Castle").toStack);
        sc.placeInPool(region(sc, "Home").units(true));
        unit(sc, name).poolStatus = UnitStatusType.On_Map;
        Assert.True(sc.place(new QV_UnitStack(unit(sc, name)), structure(sc, walls)).isEmpty);
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal((home, false), (whereIs(sc, name), structure(sc, walls).contains(unit(sc, name))));
    }

    /// <summary>Soldiers and aircraft leave the region one after the other.</summary>
    [Fact]
    public async Task Those_who_are_sent_away_do_not_take_the_land_back_as_they_go()
    {
        var sc = withCard("Income", effect("CE_NationSideChange", """ "nationId": "@Pink", "targetSideId": "@BlueSide" """));
        var glen = region(sc, "Glen");
        sc.place(new QV_UnitStack(unit(sc, "Clansmen")).addUnit(new QV_UnitStack(unit(sc, "Militia"))), structure(sc, "Citadel"));
        foreach (string stranger in new[] { "Balloon", "Guard" })
            sc.place(new QV_UnitStack(unit(sc, stranger)), (RegionAnchorUnit)glen.addAnchor(RegionAnchorType.UnitsStack));
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal(("Blue", "Home", "Home"), (glen.nationSide!.name, whereIs(sc, "Balloon"), whereIs(sc, "Guard")));
    }

    /// <summary>The area that the card names does not accept the units, and an enemy holds their capital.</summary>
    [Fact]
    public async Task Nobody_is_sent_home_into_the_hands_of_the_enemy()
    {
        const string card =
            """ "sideId": "@RedSide", $all, "location": { "locationType": "Regions", "zone": { "zoneType": "Regions", "regions": ["@Moor"] } }, "destinations": [{ "sideId": "@BlueSide", "destArea": "North" }] """;
        var sc = withCard("Income", effect("CE_SetLocationControl", card));
        var (keep, scouts) = (region(sc, "Keep"), new QV_UnitStack(unit(sc, "Scouts")));
        sc.place(
            scouts,
            region(sc, "Moor").firstFreeAnchorUnit() ?? (RegionAnchorUnit)region(sc, "Moor").addAnchor(RegionAnchorType.UnitsStack)
        );
        sc.placeInPool(keep.units(true));
        (keep.nationSide, region(sc, "Glen").nationSide) = (side(sc, "Red"), side(sc, "Blue"));
        region(sc, "Glen").pForbiddenUnits = scouts;
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal(("Red", false), (keep.nationSide!.name, unit(sc, "Scouts").hasStatus(UnitStatusType.On_Map)));
    }

    /// <summary>Otherwise the summary could not say where the points come from.</summary>
    [Theory]
    [InlineData(""" "Regions", "zone": { "zoneType": "Regions", "regions": ["@Home"] } """, "Castle 2, Home 3")]
    [InlineData(""" "Structures", "structures": { "structuresIds": ["@Castle"] } """, "Castle 2")]
    public async Task Points_that_come_with_a_place_are_recorded_for_it(string location, string points)
    {
        string control = $$""" "sideId": "@BlueSide", $all, "location": { "locationType": {{location}} } """;
        var sc = begin(folder, card("Card", "Blue", "Income", effect("CE_SetLocationControl", control)));
        region(sc, "Home").conquestResourcesTension = [new(SideResourcesTensionType.Region, side(sc, "Blue"), 0, 3, 0)];
        structure(sc, "Castle").conquestResourcesTension = [new(SideResourcesTensionType.Structure, side(sc, "Blue"), 0, 2, 0)];
        await enter(sc, 3, "Blue", GamePhaseType.Income);
        await play(sc, "Card");

        var red = sc.players.with("Red");
        var changes = sc.statistics.pointChangesSince(sc, 3, red, 4, red)!;
        string nameOf(Guid place) => sc.regions[place]?.name ?? sc.structures[place]!.name;
        Assert.Equal(points, string.Join(", ", changes.Select(one => $"{nameOf(one.place)} {one.points}")));
    }

    [Fact]
    public async Task Nobody_stays_aboard_the_ships_of_those_who_are_enemies_now()
    {
        var sc = withCard("Income", effect("CE_NationSideChange", """ "nationId": "@Pink", "targetSideId": "@BlueSide" """));
        Assert.True(sc.place(new QV_UnitStack(unit(sc, "Clansmen")), unit(sc, "Frigate")).isEmpty);
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal("Glen", whereIs(sc, "Clansmen"));
        Assert.Equal([unit(sc, "Marines")], unit(sc, "Frigate").transportedUnits!);
    }

    [Theory]
    [InlineData(false, "Red")]
    [InlineData(true, "Blue")]
    public async Task Land_that_others_hold_stays_theirs_when_its_nation_leaves_and_so_does_an_open_town(bool isFort, string owner)
    {
        var sc = withCard("Income", effect("CE_NationSideChange", """ "nationId": "@Pink", "targetSideId": "@BlueSide" """));
        var (moor, tower) = (region(sc, "Moor"), structure(sc, "Tower"));
        moor.structuresAnchor!.structure = tower;
        (tower.nation, tower.isFortification, moor.nationSide) = (sc.nationSides.nationFor(idOf("Pink")), isFort, side(sc, "Red"));
        moor.nation = tower.nation;
        sc.place(
            new QV_UnitStack(unit(sc, "Guard")),
            moor.firstFreeAnchorUnit() ?? (RegionAnchorUnit)moor.addAnchor(RegionAnchorType.UnitsStack)
        );
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal(("Red", owner), (moor.nationSide!.name, sc.nationSides.sideFor(tower.nation)!.name));
        Assert.Equal("Red", sc.nationSides.sideFor(moor.nation)!.name);
    }

    // Blue has no general here, so the game adds a generic leader. This one must be gone after the battle.
    [Fact]
    public async Task A_war_loaded_after_a_battle_card_is_the_one_that_was_saved()
    {
        string all = """ "targetType": "UnitsEngagedInBattle", $all, $foes, $add2 """;
        var sc = withCard("Battle", effect("CE_MoraleChange", all, "Permanent"));
        sc.placeInPool(new QV_UnitStack(unit(sc, "Colonel")));
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var bc = fight(sc);
        await play(sc, "Card", bc);
        await new CardPlay(sc).onBattleOver(bc);
        await enter(sc, 3, "Red", GamePhaseType.EndTurn);

        string saved = sc.fingerprint();
        Assert.Equal(saved, saveAndLoad(folder, sc).fingerprint());
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(2, false)]
    public async Task A_general_who_waits_can_be_called_to_a_battle_and_one_who_is_hurt_or_has_fallen_cannot(int hits, bool isPlayable)
    {
        var sc = withCard("Battle", effect("CE_ReplaceLeaderForBattle", """ "tempLeader": "@Marshal" """));
        if (hits == 0)
            sc.placeInPool(new QV_UnitStack(unit(sc, "Marshal")));
        sc.units.hitUnit(unit(sc, "Marshal"), UnitDamageCause.Combat, Guid.Empty, hits);
        sc.removeDeadUnits();
        await enter(sc, 3, "Red", GamePhaseType.Battle);

        Assert.Equal(isPlayable, sc.cards.updatePlayableCards(sc.players.current, sc, fight(sc), GamePhaseType.Battle));
    }

    // Both armies are in the March. Red has come from Home, and Blue can only go back to the Keep.
    [Theory]
    [InlineData("Blue", "Keep", "Blue", true)]
    [InlineData("Blue", "Keep", "Red", false)]
    [InlineData("Red", "Home", "Red", true)]
    [InlineData("Red", "Home", "Blue", false)]
    public async Task Nobody_slips_away_who_has_nowhere_to_go(string player, string refuge, string owner, bool isPlayable)
    {
        var sc = begin(folder, card("Card", player, "PreGroundBattle", effect("CE_Retreat", """ "domain": "Land" """, "ThisBattle")));
        (region(sc, refuge).nationSide, region(sc, refuge).nation) = (side(sc, owner), side(sc, owner).mainNation);
        await enter(sc, 3, "Red", GamePhaseType.Battle);

        Assert.Equal(isPlayable, sc.cards.updatePlayableCards(sc.players.with(player), sc, fight(sc), GamePhaseType.Battle));
    }

    [Fact]
    public async Task Only_the_pursuers_press_on_and_only_the_routed_escape()
    {
        string presses = effect("CE_PursuitModifier", """ "side": "SideSelf", $add2 """),
            escapes = effect("CE_CancelPursuit");
        var sc = CardWar.begin(
            folder,
            card("Chase", "Red", "PreGroundBattle", presses),
            card("Mercy", "Red", "PreGroundBattle", escapes),
            card("Folly", "Blue", "PreGroundBattle", presses),
            card("Escape", "Blue", "PreGroundBattle", escapes),
            card("Guns", "Red", "PreGroundBattle", effect("CE_ExtraSupportUnit", """ "numberUnits": 2 """, "ThisBattle"))
        );
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var blueRuns = fight(sc, pursuit: true);

        foreach (var player in sc.players)
            sc.cards.updatePlayableCards(player, sc, blueRuns, GamePhaseType.Battle);

        Assert.Equal(["Chase", "Escape"], sc.cards.Where(card => card.isPlayable).Select(card => card.name));
        Assert.Equal(
            ["Mercy: NotPursued", "Folly: NoPursuit", "Guns: NothingToActOn"],
            sc.cards.Where(card => !card.isPlayable).Select(card => $"{card.name}: {card.obstacle(sc, blueRuns, GamePhaseType.Battle)}")
        );
    }

    [Theory, InlineData(false), InlineData(true)]
    public async Task All_units_join_the_pursuit_also_where_guns_in_concrete_still_hold_the_ground(bool hasGuns)
    {
        var sc = begin(folder, card("Chase", "Red", "PreGroundBattle", effect("CE_AllCombatUnitsPursue")));
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var bc = fight(sc, pursuit: true);
        (unit(sc, "Sentry").isBunker, unit(sc, "Sentry").isInPanic) = (hasGuns, !hasGuns);
        await play(sc, "Chase", bc);

        Assert.Equal(["Hussars", "Lancers"], bc.getPursuingUnits()!.Select(unit => unit.name));
    }
}
