using static Orvane.Rules.Tests.CardWar;

namespace Orvane.Rules.Tests;

public class EffectTests : IDisposable
{
    readonly TestFolder folder = Some.folder();

    public void Dispose() => folder.Dispose();

    /// <summary>Begins a war in which Red has one card, called "Card", for the given phase.</summary>
    ScenarioController withCard(string phase, params string[] effects) => begin(folder, card("Card", "Red", phase, effects));

    /// <summary>What a card of Red does in the income phase of turn 3.</summary>
    sealed record Example(string what, object? expected, Func<ScenarioController, object?> seen, params string[] effects);

    const string guard = """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Guard"] } """;

    static string to(string type, int value) => $$""" "valueChange": { "type": "{{type}}", "value": {{value}} } """;

    static readonly Example[] examples =
    [
        new(
            "A morale of 5 is set to 7",
            7,
            sc => unit(sc, "Guard").moral(true),
            effect("CE_MoraleChange", $"{guard}, {to("SetTo", 7)}", "Permanent")
        ),
        new(
            "The attack changes only in the domains in which the unit fights",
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
            "The price of a unit cannot fall below 0",
            0,
            sc => unit(sc, "Guard").goldCost,
            effect("CE_SetUnitCost", $"{guard}, {to("Add", -20)}", "Permanent")
        ),
        new(
            "An income is set to 1 by one effect and raised by 2 by another",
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
            "The later effect decides whether a connection is one-way",
            (false, 2),
            sc => (sc.regionsConnections[idOf("HomeGlen")]!.isOneWay, sc.regionsConnections[idOf("HomeGlen")]!.getModificators().count),
            effect("CE_OneWayConnections", """ "action": "Enable", "area": "North" """, "Permanent"),
            effect("CE_OneWayConnections", """ "action": "Disable", "area": "North" """, "Permanent")
        ),
        new(
            "A ban on roads removes the road but leaves the connection open",
            (LocomotionType.None, LocomotionType.Port, false),
            sc =>
                (
                    sc.regionsConnections[idOf("HomeGlen")]!.locomotionType,
                    sc.regionsConnections[idOf("BayHome")]!.locomotionType,
                    side(sc, "Red").hasModificator(ModificatorEffectType.NoLandMove)
                        || sc.regionsConnections[idOf("HomeGlen")]!.getModificators().hasEffect(ModificatorEffectType.NoLandMove)
                ),
            effect("CE_ForbidDomainMoves", """ "action": "Forbid", "domains": ["Land"], "restrLocoType": ["Road"] """, "Permanent")
        ),
        new(
            "A change of move points also counts for a unit with unlimited moves",
            (QV_Unit.unlimitedMove, 1d),
            sc => (unit(sc, "Guard").moveRange(true), unit(sc, "Guard").limitedMoveRange()),
            effect("CE_UnlimitedMoves", guard, "Permanent"),
            effect("CE_MPChange", $$"""{{guard}}, "moveDomains": ["Land"], {{to("SetTo", 1)}}""", "Permanent")
        ),
        new(
            "The later effect decides whether a unit can move",
            true,
            sc => unit(sc, "Guard").moveRange(true) > 0,
            effect("CE_ImmobilizeUnits", $$"""{{guard}}, "action": "LockMovement" """, "Permanent"),
            effect("CE_ImmobilizeUnits", $$"""{{guard}}, "action": "UnlockMovement" """, "Permanent")
        ),
        new(
            "One card stops the production of a unit, another starts it",
            (false, UnitStatusType.Not_Available, true, UnitStatusType.In_Force_Pool),
            sc =>
                (
                    unit(sc, "Reserve").canBeBought,
                    unit(sc, "Reserve").poolStatus,
                    unit(sc, "Levy").canBeBought,
                    unit(sc, "Levy").poolStatus
                ),
            effect("CE_SetUnitProduction", """ "action": "Stop", "unitSelection": { "combatUnits": ["@Reserve", "@Levy"] } """),
            effect("CE_SetUnitProduction", """ "action": "Start", "unitSelection": { "combatUnits": ["@Levy"] } """)
        ),
        new(
            "A unit whose production stops in one region can still be bought in another",
            (true, false),
            sc => (unit(sc, "Reserve").canBeBought, unit(sc, "Recruits").canBeBought),
            effect(
                "CE_SetUnitProduction",
                """ "action": "Start", "unitSelection": { "combatUnits": ["@Reserve", "@Recruits"] }, "restrZone": true, "zone": $north """
            ),
            effect(
                "CE_SetUnitProduction",
                """ "action": "Stop", "unitSelection": { "combatUnits": ["@Reserve"] }, "restrZone": true, "zone": $south """
            ),
            effect(
                "CE_SetUnitProduction",
                """ "action": "Stop", "unitSelection": { "combatUnits": ["@Recruits"] }, "restrZone": true, "zone": $north """
            )
        ),
        new(
            "With cards that let 3 stacks attack a region, 2 more can join, and may have to miss the first round",
            "RegionMultiStackAttack 2 of Card, RegionMultiStackAttackLateSkip 2 of Card",
            sc => string.Join(", ", modifiers(sc).Where(one => one.Contains("MultiStack")).Select(one => one.Split(": ")[1]).Order()),
            effect("CE_MultiStackAttack", """ "numStacks": 3 """),
            effect("CE_MultiStackAttack", """ "numStacks": 3, "lateStacksSkipFirstRound": true """)
        ),
        new(
            "A card protects a castle from every siege",
            "Castle: StructureNoSiege 0 of Card",
            sc => modifiers(sc).Single(one => one.StartsWith("Castle")),
            effect(
                "CE_StructureSiegeModifier",
                """ $all, "structureSelection": { "structuresIds": ["@Castle"] }, "preventSiege": true """,
                "Permanent"
            )
        ),
        new(
            "A card hides which units a side has",
            (true, false),
            sc => (side(sc, "Blue").anonymousUnits, side(sc, "Red").anonymousUnits),
            effect("CE_ChangeAnonymousUnitsStatus", """ "sideId": "@BlueSide", "anonymousStatus": "Enable" """)
        ),
        new(
            "The treasury of 50 grows by ten percent",
            55,
            sc => side(sc, "Red").treasury,
            effect("CE_SideIncomeChange", """ "sideId": "@RedSide", "applyToTreasury": true, """ + to("AddPercentage", 10), "ThisGameTurn")
        ),
        new(
            "An effect that lasts several turns is paid only in the income phase",
            50,
            sc => side(sc, "Red").treasury,
            effect("CE_SideIncomeChange", """ "sideId": "@RedSide", $add2 """, "SpecifiedNumberOfTurns")
        ),
        new(
            "A side gets 2 points for each of its 2 regions in the zone",
            14,
            sc => side(sc, "Red").victoryPoints,
            effect(
                "CE_VPChange",
                """ "targetSideId": "@RedSide", $add2, "forRegionsOwned": true, "regionsToOwn": $north, "everyNRegions": 1 """
            )
        ),
        new(
            "A side with 2 regions in the zone gets 2 points once if the card counts pairs of regions",
            12,
            sc => side(sc, "Red").victoryPoints,
            effect(
                "CE_VPChange",
                """ "targetSideId": "@RedSide", $add2, "forRegionsOwned": true, "regionsToOwn": $north, "everyNRegions": 2 """
            )
        ),
        new(
            "A side gets no points if the named unit is outside the zone",
            10,
            sc => side(sc, "Red").victoryPoints,
            effect("CE_Null"),
            effect(
                "CE_VPChange",
                """ "targetSideId": "@RedSide", $add2, "whileUnitsInZone": true, "unitSelection": { "combatUnits": ["@Guard"] }, "locations": { "locationType": "Regions", "zone": $south } """
            )
        ),
        new("The tension is set to 9", 9, sc => sc.current!.tensionIndex, effect("CE_TensionIndexChange", to("SetTo", 9))),
        new(
            "A victory condition is disabled only for the named side",
            "Blue",
            sc =>
                string.Join(
                    ",",
                    sc.current!.victoryConditions(VictoryConditionType.GoalVP).Where(goal => goal.enabled).Select(goal => goal.side!.name)
                ),
            effect("CE_SetVictoryCondition", """ "vcType": "GoalVP", "action": "Disable", "sideIds": ["@RedSide"] """)
        ),
        new(
            "A side can be made to skip its purchases but not the end of its turn",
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
            "7 units are removed, among them the passengers of a ship, and every third one is paid for",
            (54, 6, 0, UnitStatusType.In_Force_Pool),
            sc =>
                (
                    side(sc, "Blue").treasury,
                    sc.statistics.pointChanges(sc.currentTurn, sc.players.current).Sum(change => change.points),
                    region(sc, "Home").units(true).count,
                    unit(sc, "Marines").poolStatus
                ),
            effect(
                "CE_UnitsRemoved",
                """ "allUnitsInZone": true, "restrZone": true, "zone": { "zoneType": "Regions", "regions": ["@Home", "@Bay"] }, "unitsHaveValue": true, "benefSideId": "@BlueSide", "unitsGoldValue": 2, "unitsVPValue": 3, "everyNUnits": 3 """
            )
        ),
        new(
            "Removed units can be bought again only if the card says so",
            (UnitStatusType.In_Force_Pool, UnitStatusType.Not_Available),
            sc => (unit(sc, "Guard").poolStatus, unit(sc, "Hussars").poolStatus),
            effect("CE_UnitsRemoved", $"{guard}, \"staysAvailable\": true"),
            effect("CE_UnitsRemoved", """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Hussars"] } """)
        ),
        new(
            "A card that brings units back can also heal those that are left",
            (2, 2),
            sc => (unit(sc, "Rifles").stepsCurrent, unit(sc, "Guard").stepsCurrent),
            effect(
                "CE_ReviveUnits",
                """ "sideId": "@RedSide", $all, "unitSelection": { "combatUnits": ["@Rifles", "@Guard"] }, "healReducedUnits": true, "destination": { "locationType": "Regions", "zone": $north } """,
                "Permanent"
            )
        ),
        new(
            "Units that have sunk with their ship can be bought again",
            (UnitStatusType.In_Force_Pool, 2),
            sc => (unit(sc, "Marines").poolStatus, unit(sc, "Marines").stepsCurrent),
            effect(
                "CE_InflictLossesOutsideBattle",
                $$""" "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Frigate"] }, {{to("Add", 9)}} """
            )
        ),
        new(
            "A card that hits 4 of 5 units at random hits 4 different ones",
            (4, 6),
            sc =>
            {
                string[] all = ["Guard", "Watch", "Clansmen", "Militia", "Hussars"];
                return (all.Count(name => unit(sc, name).stepsCurrent == 1), all.Sum(name => unit(sc, name).stepsCurrent));
            },
            effect(
                "CE_InflictLossesOutsideBattle",
                $$""" "targetType": "Units", "targetChoice": { "choiceType": "RandomChoice", "minimumNumber": 4, "maximumNumber": 4 }, "unitSelection": { "combatUnits": ["@Guard", "@Watch", "@Clansmen", "@Militia", "@Hussars"] }, {{to("Add", 1)}} """
            )
        ),
        new(
            "A converted unit is replaced by another unit in the same region",
            ("Glen", (string?)null),
            sc => (whereIs(sc, "Regulars"), whereIs(sc, "Militia")),
            effect("CE_ConvertUnits", """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Militia"] } """)
        ),
        new(
            "The next effect of the card applies to the new unit after a conversion",
            (7, 5),
            sc => (unit(sc, "Regulars").moral(true), unit(sc, "Militia").moral(true)),
            effect("CE_ConvertUnits", """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Militia"] } """),
            effect("CE_MoraleChange", """ "targetType": "PreviousTarget", $all, $add2 """, "Permanent")
        ),
        new(
            "A unit that was replaced returns to the pool with full strength and no modifiers",
            (UnitStatusType.In_Force_Pool, 2, 0),
            sc => (unit(sc, "Militia").poolStatus, unit(sc, "Militia").stepsCurrent, unit(sc, "Militia").modificatorCount),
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
            "A nation that changes sides keeps its capital and its units there",
            ("Blue", "Glen", "Home"),
            sc => (region(sc, "Glen").nationSide!.name, whereIs(sc, "Clansmen"), whereIs(sc, "Guard")),
            effect("CE_NationSideChange", """ "nationId": "@Pink", "targetSideId": "@BlueSide" """)
        ),
        new(
            "Units in a region that changes sides are sent to the area that the card names",
            ("Red", "Moor", "Moor"),
            sc => (region(sc, "Keep").nationSide!.name, whereIs(sc, "Yeomen"), whereIs(sc, "Wardens")),
            effect(
                "CE_SetLocationControl",
                """ "sideId": "@RedSide", $all, "location": { "locationType": "Regions", "zone": { "zoneType": "Regions", "regions": ["@Keep"] } }, "destinations": [{ "sideId": "@BlueSide", "destArea": "South" }] """
            )
        ),
        new(
            "An army besieges a castle in its region that now belongs to the enemy",
            true,
            sc => structure(sc, "Castle").hasSiege(false),
            effect(
                "CE_SetLocationControl",
                """ "sideId": "@BlueSide", $all, "location": { "locationType": "Structures", "structures": { "structuresIds": ["@Castle"] } } """
            )
        ),
        new(
            "The garrison of a removed structure stays in the region",
            ("Home", false, (QV_Structure?)null),
            sc => (whereIs(sc, "Watch"), unit(sc, "Watch").insideStructure, region(sc, "Home").structure),
            effect("CE_RemoveStructures", """ "structureSelection": { "structuresIds": ["@Castle"] } """)
        ),
        new(
            "A new structure is built in a region without one",
            ("Moor", "Blue"),
            sc => (sc.regions.withStructure(structure(sc, "Tower"))?.name, structure(sc, "Tower").nation!.name),
            effect("CE_CreateStructure", """ "structId": "@Tower", "regionsSelection": $south """)
        ),
        new(
            "A removed structure can be built again in another region, and then belongs to the owner of that region",
            ("Moor", "Blue"),
            sc => (sc.regions.withStructure(structure(sc, "Castle"))?.name, structure(sc, "Castle").nation!.name),
            effect("CE_RemoveStructures", """ "structureSelection": { "structuresIds": ["@Castle"] } """),
            effect("CE_CreateStructure", """ "structId": "@Castle", "regionsSelection": $south """)
        ),
        new(
            "Units that must leave a region go to the area that the card names for their side",
            ("Glen", true),
            sc => (whereIs(sc, "Guard"), region(sc, "Home").isForbidden(unit(sc, "Guard"))),
            effect(
                "CE_AllowUnitsInZone",
                """ "action": "Forbid", "unitSelection": { "combatUnits": ["@Guard"] }, "zone": { "zoneType": "Regions", "regions": ["@Home"] }, "destinations": [{ "sideId": "@RedSide", "destArea": "North" }] """,
                "Permanent"
            )
        ),
        new(
            "A later card can let units into a forbidden region again",
            (false, true),
            sc => (region(sc, "Home").isForbidden(unit(sc, "Guard")), region(sc, "Home").isForbidden(unit(sc, "Watch"))),
            effect(
                "CE_AllowUnitsInZone",
                """ "action": "Forbid", "unitSelection": { "combatUnits": ["@Guard", "@Watch"] }, "zone": { "zoneType": "Regions", "regions": ["@Home"] }, "destinations": [{ "sideId": "@RedSide", "destArea": "North" }] """,
                "Permanent"
            ),
            effect(
                "CE_AllowUnitsInZone",
                """ "action": "Allow", "unitSelection": { "combatUnits": ["@Guard"] }, "zone": { "zoneType": "Regions", "regions": ["@Home"] } """,
                "Permanent"
            )
        ),
        new(
            "More moves by land help neither ships nor aircraft",
            (5, 3, 3),
            sc =>
                (
                    (int)unit(sc, "Guard").moveRange(true),
                    (int)unit(sc, "Balloon").moveRange(true),
                    (int)unit(sc, "Frigate").moveRange(true)
                ),
            effect("CE_MPChange", """ $redStacks, "moveDomains": ["Land"], $add2 """, "Permanent")
        ),
        new(
            "A card sends only its own side's units away, also if an earlier effect chose others too",
            ("Glen", "March"),
            sc => (whereIs(sc, "Guard"), whereIs(sc, "Sentry")),
            effect(
                "CE_MoraleChange",
                """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Guard", "@Sentry"] }, $add2 """,
                "Permanent"
            ),
            effect(
                "CE_TeleportUnits",
                """ "targetType": "PreviousTarget", "destination": { "locationType": "Regions", "zone": { "zoneType": "Regions", "regions": ["@Glen"] } } """
            )
        ),
        new(
            "A structure is closed only to the named side",
            (false, true),
            sc => (structure(sc, "Castle").closedBy(side(sc, "Red")) == null, structure(sc, "Castle").closedBy(side(sc, "Blue")) == null),
            effect(
                "CE_CloseStructureAccess",
                """ $all, "structureSelection": { "structuresIds": ["@Castle"] }, "sideIds": ["@RedSide"] """,
                "Permanent"
            )
        ),
        new(
            "A unit that was uncovered cannot hide again",
            (false, false),
            sc => (unit(sc, "Scouts").hidden, region(sc, "Keep").allowsStackToHide(new QV_UnitStack(unit(sc, "Scouts")))),
            effect("CE_ForbidHiddenUnits", """ "unitSelection": { "combatUnits": ["@Scouts"] } """, "Permanent")
        ),
        new(
            "A unit of a computer player gets its own goals",
            5,
            sc => sc.players.with("Blue")!.aiMind!.behaviour.unitsAIProfiles[idOf("Yeomen")].regionInterestPoints[idOf("Home")],
            effect(
                "CE_ChangeAIEffect",
                """ "states": [{ "side": "@BlueSide", "units": ["@Yeomen"], "regionInterestPoints": { "@Home": 5 } }] """
            )
        ),
        new(
            "A card cannot show a picture from outside the scenario's folder",
            "",
            sc => sc.current!.pathToTutorialGraphics(((DisplayMessageEffect)sc.cards[idOf("Card")]!.mainEffects![0]).picturePath!),
            effect("CE_DisplayMessage", """ "content": "Hello", "picture": "../../../secret.png" """)
        ),
        new(
            "A card that pays 5 for 3 regions pays 3 for 2 regions",
            53,
            sc => sc.phases.current.initialize(sc) ? side(sc, "Red").treasury - 7 : 0, // 3 from Home and 4 from its castle
            effect("CE_ExtraRegionIncome", """ "zone": $north, "extraIncome": 5, "everyNRegions": 3 """, "Permanent")
        ),
    ];

    static bool skips(ScenarioController sc, GamePhaseType phase, string name) =>
        sc.phases.phaseIsSpkipped(sc.phases.getPhase(phase), side(sc, name));

    public static TheoryData<string> exampleNames() => [.. examples.Select(example => example.what)];

    [Theory, MemberData(nameof(exampleNames))]
    public async Task Every_card_effect_has_the_expected_result(string what)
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
        // The second card delays only the reinforcements of the scenario.
        string delay = effect("CE_DelayReinforcements", """ "sideId": "@RedSide", "delay": 2 """, "Permanent");
        var sc = begin(
            folder,
            card("Card", "Red", $"{phase}", effect("CE_UnitsEnterPlay", arrivals)),
            card("Delay", "Red", $"{phase}", delay)
        );
        await enter(sc, 3, "Red", phase);
        await play(sc, "Delay");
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
        Assert.Equal(1, unit(sc, "Reserve").stepsCurrent);
    }

    const string pickOne = """ "targetChoice": { "choiceType": "PlayerChoice", "minimumNumber": 1, "maximumNumber": 1 } """;

    /// <summary>With fog, Red sees the March but not Blue's Keep.</summary>
    [Theory]
    [InlineData("Sentry, Yeomen, Guard", "Sentry Guard", "Sentry Yeomen Guard")]
    [InlineData("Yeomen, Wardens", "by chance", "Yeomen Wardens")]
    [InlineData("stacks", "March", "March Keep Keep")]
    [InlineData("regions", "March", "March Keep")]
    public void Cards_reveal_no_units_in_the_fog(string targets, string inFog, string inTheOpen)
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
    public async Task The_card_that_stops_a_regions_supply_is_named()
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
        """ "unitSelection": { "combatUnits": ["@Reserve"] }, "destinationType": "OnSpecifiedRegion", "destRegionId": "@Glen", "ifRegionOwned": true, "initiallyReduced": true """;

    /// <summary>If the war is loaded before they arrive, nobody answers, so chance chooses two of the three units.</summary>
    [Theory]
    [InlineData("PlayerChoice", false)]
    [InlineData("PlayerChoice", true)]
    [InlineData("RandomChoice", false)]
    public async Task The_player_or_chance_chooses_which_units_of_a_card_arrive(string chooser, bool reload)
    {
        var person = new ScriptedCommander
        {
            answering = question =>
                question is UnitSelectionRequest request
                && request.selectableItems!.Where(unit => unit.name is "Recruits" or "Packet").ToList().TrueForAll(request.selectItem),
        };
        string choice = $$""" "targetChoice": { "choiceType": "{{chooser}}", "minimumNumber": 2, "maximumNumber": 2 } """,
            units = """ "unitSelection": { "combatUnits": ["@Reserve", "@Recruits", "@Packet"] } """,
            port = """ "destinationType": "OnSpecifiedStructure", "destStructIds": ["@Castle"] """;
        var sc = begin(
            folder,
            new Table(new Chronicle(), _ => person),
            card("Card", "Red", "DrawCard", effect("CE_UnitsEnterPlay", $"{choice}, {units}, {port}"))
        );
        await enter(sc, 3, "Red", GamePhaseType.DrawCard);
        await play(sc, "Card");
        if (reload)
            sc = saveAndLoad(folder, sc);
        await enter(sc, 3, "Red", GamePhaseType.Reinforcements);

        string[] all = ["Reserve", "Recruits", "Packet"],
            arrived = Array.FindAll(all, name => whereIs(sc, name) == "Home");
        Assert.Equal(2, arrived.Length);
        if (chooser == "PlayerChoice" && !reload)
            Assert.DoesNotContain("Reserve", arrived);
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public async Task A_card_ends_if_its_units_could_not_arrive()
    {
        var sc = withCard("Income", effect("CE_UnitsEnterPlay", arrivals));
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        region(sc, "Glen").nationSide = side(sc, "Blue");
        await enter(sc, 4, "Red", GamePhaseType.Reinforcements);
        Assert.True(sc.cards[idOf("Card")]!.isActive);

        await enter(sc, 4, "Red", GamePhaseType.Income);
        Assert.Null(whereIs(sc, "Reserve"));
        Assert.False(sc.cards[idOf("Card")]!.isActive);
    }

    // Units are due in turn 5. The card, played in Red's income phase, delays them by 2 turns, but may end before that.
    [Theory]
    [InlineData(3, 0, 7)]
    [InlineData(3, 4, 5)]
    [InlineData(3, 6, 7)]
    [InlineData(5, 0, 5)] // the units have already come
    public async Task Delayed_reinforcements_arrive_once_in_the_right_turn(int played, int ends, int arrival)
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
    public async Task The_passengers_of_a_ship_from_a_card_arrive_together_with_it(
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
    public async Task Converted_units_keep_their_place_and_their_passengers(string before, string after, string inTheBay)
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

    [Fact]
    public async Task Two_units_cannot_turn_into_the_same_one()
    {
        var sc = withCard(
            "Income",
            effect("CE_ConvertUnits", """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Militia", "@Clansmen"] } """)
        );
        unit(sc, "Clansmen").convertInto = unit(sc, "Regulars");
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal((null, "Glen", "Glen"), (whereIs(sc, "Militia"), whereIs(sc, "Clansmen"), whereIs(sc, "Regulars")));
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
    public async Task A_unit_in_production_that_a_card_brings_arrives_only_once(string name, string where, string kind, string does)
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
    public async Task A_permanent_healing_card_heals_supplied_units_of_its_side_once_a_turn()
    {
        var sc = withCard(
            "Income",
            effect(
                "CE_HealUnits",
                """ "allUnitsInZone": true, "mustBeSupplied": true, "zone": { "zoneType": "Regions", "regions": ["@March"] } """,
                "Permanent"
            )
        );
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        foreach (string name in new[] { "Hussars", "Lancers", "Sentry" })
            unit(sc, name).setSteps(1);
        unit(sc, "Lancers").setSupplied(false, 3, 9, out _);

        await enter(sc, 3, "Blue", GamePhaseType.Reinforcements);
        Assert.Equal((1, 1), (unit(sc, "Hussars").stepsCurrent, unit(sc, "Sentry").stepsCurrent));
        await enter(sc, 4, "Red", GamePhaseType.Reinforcements);
        Assert.Equal((2, 1, 1), (unit(sc, "Hussars").stepsCurrent, unit(sc, "Lancers").stepsCurrent, unit(sc, "Sentry").stepsCurrent));
    }

    [Fact]
    public async Task A_delayed_revival_asks_for_its_region_only_once()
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
    public async Task A_healing_card_rolls_one_die_a_turn_to_stay_in_force()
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
    public async Task A_card_hits_only_units_in_the_region_that_the_player_chose()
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
    public async Task A_card_with_two_effects_works_for_humans_and_computers(string player, int from, int to, string? marks)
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
    public async Task Dice_that_a_card_has_fixed_are_used_only_in_the_next_battle()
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

    [Theory]
    [InlineData(
        "Battle",
        "ThisBattle1stRound",
        """ "targetType": "UnitsEngagedInBattle", $all, "engagedUnitsSelection": { "targetStack": "SideSelf" } """
    )]
    [InlineData("LandMovement", "ThisTurn1stRounds", "$redUnits")]
    [InlineData("LandMovement", "ThisTurn1stRounds", "$redStacks")]
    public async Task A_first_round_bonus_ends_after_the_first_round(string phase, string duration, string targets)
    {
        var seen = new Chronicle();
        string charge = effect("CE_AttackChange", $""" {targets}, "attackDomains": ["Land"], $add2 """, duration);
        var sc = begin(folder, new Table(seen, _ => new PassingCommander()), card("Card", "Red", phase, charge));
        await enter(sc, 3, "Red", GamePhaseType.LandMovement);
        if (phase == "LandMovement")
            await play(sc, "Card");
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var bc = fight(sc);
        bc.updateModificators(sc.phases.the<ZUN_PhaseBattle>().getModificators());
        if (phase == "Battle")
            await play(sc, "Card", bc);
        bc.addModificator(Some.ofCard(ModificatorEffectType.BattleForceDices, 0, Guid.NewGuid(), [.. Enumerable.Repeat("9", 50)]));
        bc.updateForcedDices();

        await new BattleFight(sc, bc).fight();

        var shots = seen.events.OfType<UnitFired>().Where(shot => shot.unit.name == "Hussars");
        Assert.Equal([2, 0], shots.Select(shot => (int)shot.strength.ofDomain.Sum(change => change.value)));
    }

    [Theory, InlineData("March", 7), InlineData("Keep", 5)]
    public async Task A_bonus_for_a_region_counts_only_in_battles_there(string place, int morale)
    {
        string bonus =
            $$""" "targetSide": "@RedSide", $add2, "restrZone": true, "zone": { "zoneType": "Regions", "regions": ["@{{place}}"] } """;
        var sc = withCard("LandMovement", effect("CE_SideMoraleChange", bonus, "ThisPlayerTurn"));
        await enter(sc, 3, "Red", GamePhaseType.LandMovement);
        await play(sc, "Card");
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        fight(sc).updateSideModificators();

        Assert.Equal(morale, unit(sc, "Hussars").moral(true));
    }

    [Fact]
    public async Task Cards_affect_the_current_battle()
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

    /// <summary>Blue is attacked, and plays the card.</summary>
    [Theory]
    [InlineData("CE_AddToBattleVP", """ "addedValue": 3 """, "battle: BattleAddToVP 3")]
    [InlineData("CE_CancelBattleDamages", """ "damageType": "Panic", "numberCanceled": 3 """, "defender: BattleCancelPanic 3")]
    [InlineData("CE_ExtraBattleLoss", """ "numSteps": 2 """, "attacker: BattleExtraStepLosses 2")]
    [InlineData("CE_ExtraBattleLoss", """ "numSteps": 2, "ifNormalLosses": true """, "attacker: BattleExtraStepLossesConditional 2")]
    [InlineData("CE_FriendlyFire", """ "targeSide": "SideOpponent" """, "attacker: BattleFriendlyFire 0")]
    [InlineData("CE_IgnoreTerrainBattleBonuses", """ "sides": ["SideOpponent"] """, "battle: BattleIgnoreAttackerTerrainBonus 0")]
    [InlineData("CE_IgnoreTerrainBattleBonuses", """ "sides": ["SideSelf"] """, "battle: BattleIgnoreDefenderTerrainBonus 0")]
    [InlineData("CE_MultiplyBattleVP", """ "multiplier": 2 """, "battle: BattleMultiplyVP 2")]
    [InlineData("CE_NavalManeuverModifier", "$add2", "defender: BattleNavalManeuver 2")]
    [InlineData("CE_Retreat", "", "defender: BattleRetreat 0")]
    [InlineData("CE_SetNumberOfRounds", """ "numRounds": 5 """, "battle: BattleSetNumberRounds 5")]
    [InlineData("CE_SideShootsFirst", "", "defender: BattleSideShootsFirst 0")]
    public async Task A_battle_card_affects_only_the_side_that_it_names(string kind, string parameters, string change)
    {
        var sc = begin(folder, card("Card", "Blue", "Battle", effect(kind, parameters, "ThisBattle")));
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var bc = fight(sc);
        await play(sc, "Card", bc);
        Assert.Equal([$"{change} of Card"], modifiers(sc, bc).Except(modifiers(sc)));
    }

    [Fact]
    public async Task A_cancelled_card_loses_its_effect_at_once_and_for_good()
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
    public async Task A_defenders_card_does_not_help_the_other_defending_side(string kind, string parameters)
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
    public async Task An_intercepted_card_has_no_effect(string kind, string parameters)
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
    public async Task A_leader_brought_by_a_card_leaves_if_the_card_is_intercepted()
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
    public async Task Goals_that_a_card_gives_a_computer_player_are_kept_after_loading(int delay, bool isChanged)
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

    [Theory]
    [InlineData(false, "Home")]
    [InlineData(true, null)]
    public async Task A_garrison_whose_fort_is_removed_fights_enemies_outside_unless_it_was_besieged(bool isBesieged, string? where)
    {
        var sc = withCard("Income", effect("CE_RemoveStructures", """ "structureSelection": { "structuresIds": ["@Castle"] } """));
        var home = region(sc, "Home");
        var enemies = new QV_UnitStack([unit(sc, "Colonel"), unit(sc, "Levy")]);
        sc.placeInPool(home.units(false));
        sc.placeInPool(enemies);
        enemies.setPoolStatus(UnitStatusType.On_Map);
        home.placeStack(enemies);
        await enter(sc, 3, "Red", GamePhaseType.Income);
        structure(sc, "Castle").setSiege(isBesieged);
        await play(sc, "Card");

        Assert.Equal((where, !isBesieged), (whereIs(sc, "Watch"), home.isInBattle));
    }

    [Fact]
    public async Task A_siege_ends_when_a_card_moves_the_castle_to_another_region()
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
    public async Task A_battle_ends_if_a_card_removes_the_enemies(string kind, string parameters)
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
    public async Task Cards_cannot_hit_stacks_without_combat_units()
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
    public async Task A_card_that_causes_losses_needs_units_in_its_region(string where, bool isPlayable)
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
    public async Task A_card_that_strengthens_walls_needs_a_structure_of_its_side(string owner, bool isPlayable)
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
    public async Task Units_leave_structures_that_now_belong_to_an_enemy(string name, string walls, string home)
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
    public async Task Units_that_are_sent_away_do_not_retake_the_region()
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
    public async Task Units_are_not_sent_home_to_a_capital_that_an_enemy_holds()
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
    public async Task Points_gained_with_a_place_are_recorded_for_that_place(string location, string points)
    {
        string control = $$""" "sideId": "@BlueSide", $all, "location": { "locationType": {{location}} } """;
        var sc = begin(folder, card("Card", "Blue", "Income", effect("CE_SetLocationControl", control)));
        region(sc, "Home").conquestResourcesTension = [new(SideResourcesTensionType.Region, side(sc, "Blue"), 0, 3, 0)];
        structure(sc, "Castle").conquestResourcesTension = [new(SideResourcesTensionType.Structure, side(sc, "Blue"), 5, 2, 1)];
        await enter(sc, 3, "Blue", GamePhaseType.Income);
        await play(sc, "Card");

        var red = sc.players.with("Red");
        var changes = sc.statistics.pointChangesSince(sc, 3, red, 4, red)!;
        string nameOf(Guid place) => sc.regions[place]?.name ?? sc.structures[place]!.name;
        Assert.Equal(points, string.Join(", ", changes.Select(one => $"{nameOf(one.place)} {one.points}")));
        Assert.Equal((50 + 5, 4 + 1), (side(sc, "Blue").treasury, sc.current!.tensionIndex));
    }

    [Fact]
    public async Task Units_leave_ships_that_now_belong_to_an_enemy()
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
    public async Task Occupied_land_stays_occupied_when_its_nation_changes_sides(bool isFort, string owner)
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

    [Fact]
    public async Task A_nation_that_changes_sides_takes_its_land_along()
    {
        var sc = withCard("Income", effect("CE_NationSideChange", """ "nationId": "@Pink", "targetSideId": "@BlueSide" """));
        var moor = region(sc, "Moor");
        (moor.nationSide, moor.nation) = (side(sc, "Red"), sc.nationSides.nationFor(idOf("Pink")));
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        Assert.Equal("Blue", moor.nationSide!.name);
    }

    [Fact]
    public async Task A_card_can_supply_units_that_are_cut_off()
    {
        var sc = withCard("Income", effect("CE_SupplyStackEffect", "$redStacks", "Permanent"));
        unit(sc, "Guard").setSupplied(false, 3, 9, out _);
        Assert.Equal(1, unit(sc, "Guard").moveRange(true));
        await enter(sc, 3, "Red", GamePhaseType.Income);
        foreach (var region in sc.regions)
            region.setSupplied(true);
        Assert.False(sc.cards.updatePlayableCards(sc.players.current, sc, null, GamePhaseType.Income));

        region(sc, "Home").setSupplied(false);
        await play(sc, "Card");
        Assert.Equal(3, unit(sc, "Guard").moveRange(true));
    }

    const string toRegion = """ "unitSelection": { "combatUnits": ["@Reserve"] }, "destinationType": "OnSpecifiedRegion" """;

    // No region is supplied. In the battle, Red's Captain attacks Blue's Colonel across a little river. Red's Marshal is elsewhere.
    [Theory]
    [InlineData("CE_HealUnits", """ $all, "unitSelection": { "combatUnits": ["?"] } """, "@Rifles", "@Guard")] // the guard is unhurt
    [InlineData("CE_MultiStackAttack", """ "numStacks": ? """, "2", "1")]
    [InlineData("CE_StackEntrenchment", """ "trenchLevel": "?", $redStacks """, "High", "None")]
    [InlineData(
        "CE_VPChange",
        """ "targetSideId": "@RedSide", $add2, "forRegionsOwned": true, "regionsToOwn": ?, "everyNRegions": 1 """,
        "$north",
        "$south" // belongs to Blue
    )]
    [InlineData("CE_NationSideChange", """ "nationId": "@?", "targetSideId": "@BlueSide" """, "Pink", "Red")] // Red leads its side
    [InlineData("CE_CreateStructure", """ "structId": "@Tower", "regionsSelection": $south, "destMustBeControlled": ? """, "false", "true")]
    [InlineData("CE_CancelCards", """ "cardIds": ["@Useful", "@Useless"], "?": true """, "neverPlayed", "alreadyPlayed")]
    [InlineData("CE_UnitsEnterPlay", $""" {toRegion}, "destRegionId": "@Home", "?": true """, "ifRegionFree", "destSupplied")]
    [InlineData("CE_UnitsEnterPlay", $""" {toRegion}, "destRegionId": "@March", "?": true """, "initiallyReduced", "ifRegionFree")]
    [InlineData("CE_RemoveCards", """ "cardIds": ["@Useful", "@Useless"], "?": true """, "neverPlayed", "alreadyPlayed")]
    [InlineData("CE_SiegeRollModifier", """ "besiegerIds": ["@?Side"], $add2 """, "Red", "Blue", GamePhaseType.Siege)]
    [InlineData("CE_ExtraBattleRoll", """ "numExtraRolls": 1, $foes, "battleDomain": "?" """, "Land", "Sea", GamePhaseType.Battle)]
    [InlineData(
        "CE_InflictLossesBeforeBattle",
        """ "numStepLosses": 1, $foes, "battleDomain": "?" """,
        "Land",
        "Sea",
        GamePhaseType.Battle
    )]
    [InlineData(
        "CE_MoraleChange",
        """ "targetType": "UnitsEngagedInBattle", $all, $foes, $add2, "battleDomain": "?" """,
        "Land",
        "Sea",
        GamePhaseType.Battle
    )]
    [InlineData("CE_Retreat", """ "domain": "?" """, "Land", "Sea", GamePhaseType.Battle)]
    [InlineData(
        "CE_IgnoreUnitsForBattle",
        """ "targetType": "Units", "unitSelection": { "combatUnits": ["@Hussars", "@?"] } """,
        "Sentry",
        "Lancers", // without both, Red has no army
        GamePhaseType.Battle
    )]
    [InlineData("CE_CancelConnectionBattleEffect", """ "connectionTypes": ["?"] """, "LittleRiver", "BigRiver", GamePhaseType.Battle)]
    [InlineData("CE_LeaderSurvivalRollModifier", """ "leader": "@?", $add2 """, "Captain", "Marshal", GamePhaseType.Battle)]
    [InlineData("CE_NoLeaderSurvivalRoll", """ "leader": "@?" """, "Captain", "Marshal", GamePhaseType.Battle)]
    [InlineData("CE_ReplaceLeaderForBattle", """ "tempLeader": "@?" """, "Marshal", "Colonel", GamePhaseType.Battle)]
    public async Task A_card_that_would_change_nothing_cannot_be_played(
        string kind,
        string parameters,
        string useful,
        string useless,
        GamePhaseType phase = GamePhaseType.Income
    )
    {
        var sc = begin(folder, one("Useful", useful), one("Useless", useless));
        await enter(sc, 3, "Red", phase);
        var bc = phase == GamePhaseType.Battle ? fight(sc) : null;
        sc.cards.updatePlayableCards(sc.players.current, sc, bc, phase);
        Assert.Equal(["Useful"], sc.cards.Where(card => card.isPlayable).Select(card => card.name));

        string one(string name, string value) =>
            card(
                name,
                "Red",
                $"{phase}",
                effect(kind, parameters.Replace("?", value), phase == GamePhaseType.Battle ? "ThisBattle" : "Permanent")
            );
    }

    // Blue flees from Red. Before that, only ordinary battle cards can be played, and during the flight only cards for the pursuit.
    [Theory]
    [InlineData("CE_AddToBattleVP", """ "addedValue": 3 """, "Red Blue", "")]
    [InlineData("CE_AllCombatUnitsPursue", "", "", "Red")]
    [InlineData("CE_PursuitModifier", """ "side": "SideSelf", $add2 """, "", "Red")]
    [InlineData("CE_PursuitModifier", """ "side": "SideOpponent", $add2 """, "", "Blue")]
    [InlineData("CE_CancelPursuit", "", "", "Blue")]
    public async Task Cards_for_a_pursuit_can_be_played_only_then_and_by_the_right_side(
        string kind,
        string parameters,
        string before,
        string inPursuit
    )
    {
        string[] sides = ["Red", "Blue"];
        var sc = begin(folder, [.. sides.Select(side => card($"Of{side}", side, "Battle", effect(kind, parameters, "ThisBattle")))]);
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var bc = fight(sc);
        Assert.Equal(before, players());
        run(sc, bc);
        Assert.Equal(inPursuit, players());

        string players() =>
            string.Join(" ", sides.Where(side => sc.cards.updatePlayableCards(sc.players.with(side), sc, bc, GamePhaseType.Battle)));
    }

    // The only army that the card names has already moved as far as it can, or is cut off.
    [Theory]
    [InlineData("", true, true)]
    [InlineData(""", "mustNotBeLocked": true """, false, true)]
    [InlineData(""", "mustBeSupplied": true """, true, false)]
    public async Task A_card_that_gives_moves_is_not_wasted(string rule, bool afterMarch, bool whenCutOff)
    {
        var sc = withCard("Income", effect("CE_MPChange", $$"""{{guard}}, "moveDomains": ["Land"], $add2{{rule}}""", "Permanent"));
        await enter(sc, 3, "Red", GamePhaseType.Income);
        unit(sc, "Guard").setSupplied(false, 3, 9, out _);
        Assert.Equal(whenCutOff, isPlayable());
        unit(sc, "Guard").setSupplied(true, 3, 9, out _);
        unit(sc, "Guard").emptyMove();
        Assert.Equal(afterMarch, isPlayable());

        bool isPlayable() => sc.cards.updatePlayableCards(sc.players.current, sc, null, GamePhaseType.Income);
    }

    [Theory]
    [InlineData("CE_ExamineDeck", """ "numCards": 2, "canReorder": ? """, nameof(CardsToOrder))]
    [InlineData("CE_DrawExtraCards", """ "numToDraw": 1, "choose": ? """, nameof(CardsToDraw))]
    public async Task The_player_makes_only_the_choices_that_the_card_allows(string kind, string parameters, string choice)
    {
        List<string> asked = [];
        var person = new ScriptedCommander
        {
            answering = question =>
            {
                asked.Add(question.GetType().Name);
                return false;
            },
        };
        string[] cards = [one("Free", "true"), one("Bound", "false"), inDeck("Top"), inDeck("Next"), inDeck("Last")];
        var sc = begin(folder, new Table(new Chronicle(), _ => person), cards);
        sc.players.with("Red")!.playerType = PlayerType.Human;
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Bound");
        Assert.Empty(asked);
        await play(sc, "Free");
        Assert.Equal([choice], asked);

        string one(string name, string value) => card(name, "Red", "Income", effect(kind, parameters.Replace("?", value)));
    }

    [Fact]
    public async Task A_removed_card_leaves_the_hand()
    {
        var sc = begin(
            folder,
            card("Old", "Blue", "Income", effect("CE_Null")),
            card("Card", "Red", "Income", effect("CE_RemoveCards", """ "cardIds": ["@Old"] """))
        );
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        Assert.Empty(sc.players.with("Blue")!.cardsInHand);
    }

    // Blue has no general here, so the game adds a generic leader. This one must be gone after the battle.
    [Fact]
    public async Task A_war_that_is_saved_after_a_battle_card_is_loaded_unchanged()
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
    public async Task Only_an_unhurt_general_can_be_called_to_a_battle(int hits, bool isPlayable)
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
    [InlineData("Land", "Blue", "Keep", "Blue", true)]
    [InlineData("Land", "Blue", "Keep", "Red", false)]
    [InlineData("Land", "Red", "Home", "Red", true)]
    [InlineData("Land", "Red", "Home", "Blue", false)]
    [InlineData("Sea", "Red", "Home", "Red", false)] // this card is for battles at sea
    public async Task A_retreat_card_needs_a_region_to_retreat_to(
        string domain,
        string player,
        string refuge,
        string owner,
        bool isPlayable
    )
    {
        var sc = begin(folder, card("Card", player, "PreGroundBattle", effect("CE_Retreat", $""" "domain": "{domain}" """, "ThisBattle")));
        (region(sc, refuge).nationSide, region(sc, refuge).nation) = (side(sc, owner), side(sc, owner).mainNation);
        await enter(sc, 3, "Red", GamePhaseType.Battle);

        Assert.Equal(isPlayable, sc.cards.updatePlayableCards(sc.players.with(player), sc, fight(sc), GamePhaseType.Battle));
    }

    [Fact]
    public async Task Pursuit_cards_can_be_played_only_by_the_side_that_they_help()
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
    public async Task A_card_sends_all_units_into_the_pursuit_even_against_bunkers(bool hasGuns)
    {
        var sc = begin(folder, card("Chase", "Red", "PreGroundBattle", effect("CE_AllCombatUnitsPursue")));
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        var bc = fight(sc, pursuit: true);
        (unit(sc, "Sentry").isBunker, unit(sc, "Sentry").isInPanic) = (hasGuns, !hasGuns);
        await play(sc, "Chase", bc);

        Assert.Equal(["Hussars", "Lancers"], bc.getPursuingUnits()!.Select(unit => unit.name));
    }
}
