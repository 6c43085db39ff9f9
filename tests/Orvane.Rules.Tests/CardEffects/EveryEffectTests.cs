using Orvane.Rules.Checks;
using static Orvane.Rules.Tests.CardWar;

namespace Orvane.Rules.Tests;

/// <summary>Plays every kind of effect, because anything that a card leaves behind by mistake could spoil a war hours later.</summary>
public class EveryEffectTests : IDisposable
{
    readonly TestFolder folder = Some.folder();

    public void Dispose() => folder.Dispose();

    /// <summary>One card of the deck, which has every kind of effect, some of them in several forms. `alone` means that a second card like
    /// it could not be played after the first.</summary>
    sealed record Sample(
        string kind,
        string parameters,
        GamePhaseType phase = GamePhaseType.LandMovement,
        bool pursuit = false,
        string by = "Red",
        bool alone = false,
        string? duration = "",
        string[]? takes = null
    );

    static readonly Sample[] deck =
    [
        new("CE_AddStructureAccessRoll", """ $all, "structureSelection": { "structuresIds": ["@Castle"] }, "sideIds": ["@BlueSide"] """),
        new("CE_AddToBattleVP", """ "addedValue": 3 """, GamePhaseType.Battle),
        new(
            "CE_AddUnitTransporter",
            """ "sideId": "@RedSide", "transportId": "@Packet", "loadedUnits": ["@Recruits"], "destination": { "locationType": "Structures", "structures": { "structuresIds": ["@Castle"] } } """,
            GamePhaseType.DrawCard,
            alone: true,
            duration: null
        ),
        new(
            "CE_AllowUnitsInZone",
            """ "action": "Forbid", "unitSelection": { "combatUnits": ["@Yeomen", "@Guard"] }, "zone": { "zoneType": "Regions", "regions": ["@Home", "@Keep"] }, "destinations": [{ "sideId": "@RedSide", "destArea": "North" }] """
        ),
        new("CE_AllowUnitsInZone", """ "action": "Allow", "allUnits": true, "zone": $south """),
        new("CE_AllCombatUnitsPursue", "", GamePhaseType.Battle, pursuit: true),
        new("CE_AllowBreakthrough", ""),
        new("CE_AttackChange", """ $redUnits, "attackDomains": ["Land"], $add2 """),
        new("CE_AttackChange", """ $redStacks, "attackDomains": ["Land", "Sea"], $add2 """),
        new("CE_AttackChange", """ $redUnits, "attackDomains": ["Land"], $add2 """, duration: "ThisTurn1stRounds"),
        new("CE_BlockPortSupply", """ "sideIds": ["@BlueSide"] """),
        new("CE_CancelPlayedCard", "", by: "Blue", alone: true),
        new("CE_CancelCards", """ "cardIds": ["@Trifle"], "alreadyPlayed": true """, alone: true),
        new("CE_CancelConnectionBattleEffect", """ "connectionTypes": ["LittleRiver"] """, GamePhaseType.Battle),
        new("CE_CancelBattleDamages", """ "damageType": "Panic", "numberCanceled": 3 """, GamePhaseType.Battle),
        new("CE_CancelPursuit", """ "exchangeLife": true, "stepCost": 1 """, GamePhaseType.Battle, by: "Blue", pursuit: true),
        new("CE_ChangeAIEffect", """ "states": [{ "side": "@BlueSide", "units": ["@Yeomen"], "regionInterestPoints": { "@Home": 5 } }] """),
        new("CE_ChangeAnonymousUnitsStatus", """ "sideId": "@RedSide", "anonymousStatus": "Enable" """, alone: true),
        new(
            "CE_CloseStructureAccess",
            """ $all, "structureSelection": { "structuresIds": ["@Castle", "@Citadel"] }, "sideIds": ["@RedSide"] """
        ),
        new("CE_ConvertUnits", """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Militia"] } """, alone: true),
        new("CE_CreateStructure", """ "structId": "@Tower", "regionsSelection": $south """, alone: true),
        new("CE_DelayReinforcements", """ "sideId": "@RedSide", "delay": 2 """),
        new("CE_DiscardOpponentsCards", """ "sideIds": ["@BlueSide"], "number": 1 """),
        new("CE_DiscoveryRollModifier", """ "sideId": "@BlueSide", $add2 """),
        new("CE_DisplayMessage", """ "content": "Hello" """),
        new("CE_DrawExtraCards", """ "numToDraw": 1, "choose": true, "shuffleAfter": true """),
        new("CE_ExamineDeck", """ "numCards": 2, "canReorder": true """),
        new("CE_ExamineOpponentsStacks", """ "sideId": "@BlueSide", "allStacks": true """),
        new("CE_ExtraBattleRoll", """ "numExtraRolls": 1, "engagedUnitsSelection": { "targetStack": "SideSelf" } """, GamePhaseType.Battle),
        new("CE_ExtraBattleLoss", """ "numSteps": 2 """, GamePhaseType.Battle),
        new("CE_ExtraRegionIncome", """ "zone": $north, "extraIncome": 5, "everyNRegions": 2 """),
        new("CE_ExtraSupportUnit", """ "numberUnits": 2, "restrZone": true, "zone": $south """),
        new("CE_FriendlyFire", """ "targeSide": "SideOpponent" """, GamePhaseType.Battle),
        new("CE_ForbidCardPlay", """ "targetSides": ["@BlueSide"] """),
        new("CE_ForbidDomainMoves", """ "action": "Forbid", "domains": ["Land", "Sea"], "sideId": "@BlueSide" """),
        new("CE_ForbidDomainMoves", """ "action": "Forbid", "domains": ["Air"], "restrZone": true, "zone": $north """),
        new("CE_ForbidDomainMoves", """ "action": "Forbid", "domains": ["Land"], "restrLocoType": ["Road", "RailRoad"] """),
        new("CE_ForbidMovesDiplomacy", """ "side": "@RedSide", "target": "@BlueSide", "type": "ForeignRegions" """),
        new("CE_ForbidHiddenUnits", """ "unitSelection": { "combatUnits": ["@Scouts"] } """, takes: ["Scouts: HiddenAlteration"]),
        new("CE_ForceBattleDices", """ "list": [3, 9] """),
        new("CE_ForceBattleDices", """ "list": [3, 9] """, GamePhaseType.Battle),
        new("CE_HealUnits", """ $all, "unitSelection": { "combatUnits": ["@Rifles"] } """, alone: true),
        new("CE_IgnoreTerrainBattleBonuses", """ "sides": ["SideSelf", "SideOpponent"] """, GamePhaseType.Battle),
        new(
            "CE_IgnoreUnitsForBattle",
            """ "targetType": "Units", "unitSelection": { "combatUnits": ["@Hussars"] } """,
            GamePhaseType.Battle,
            alone: true
        ),
        new("CE_ImmobilizeUnits", """ "action": "LockMovement", $redStacks """),
        new("CE_ImmobilizeUnits", """ "action": "LockMovement", $redUnits """, alone: true),
        new(
            "CE_InflictLossesOutsideBattle",
            """ $redUnits, "valueChange": { "type": "Add", "value": 2 }, "restrLocation": true, "location": { "locationType": "Regions", "zone": $north }, "locationChoice": { "choiceType": "RandomChoice", "minimumNumber": 1, "maximumNumber": 1 } """,
            alone: true
        ),
        new("CE_InflictLossesOutsideBattle", """ $redStacks, "lossDitrib": "Random", "valueChange": { "type": "Add", "value": 1 } """),
        new("CE_InflictLossesBeforeBattle", """ "numStepLosses": 1, $foes """, GamePhaseType.Battle),
        new("CE_LeaderSurvivalRollModifier", """ "leader": "@Captain", $add2 """, GamePhaseType.Battle),
        new("CE_MoraleChange", """ $redUnits, $add2 """),
        new(
            "CE_MoraleChange",
            """ "targetType": "UnitsEngagedInBattle", $all, $foes, $add2 """,
            GamePhaseType.Battle,
            duration: "ThisBattle"
        ),
        new("CE_MPChange", """ $redStacks, "moveDomains": ["Land"], $add2 """),
        new("CE_MultiplyBattleVP", """ "multiplier": 2 """, GamePhaseType.Battle),
        new("CE_MultiStackAttack", """ "numStacks": 3 """),
        new("CE_NationSideChange", """ "nationId": "@Pink", "targetSideId": "@BlueSide" """, alone: true),
        new("CE_NavalManeuverModifier", "$add2", GamePhaseType.Battle),
        new("CE_NoBattleRoll", ""),
        new("CE_NoLeaderBonus", ""),
        new("CE_NoLeaderSurvivalRoll", """ "leader": "@Colonel" """, GamePhaseType.Battle),
        new("CE_Null", ""),
        new("CE_OneWayConnections", """ "action": "Enable", "area": "North" """),
        new("CE_PursuitModifier", "$add2", GamePhaseType.Battle, pursuit: true),
        new("CE_RemoveCards", """ "cardIds": ["@Trifle"] """, alone: true),
        new("CE_RemoveStructures", """ "structureSelection": { "structuresIds": ["@Castle", "@Citadel"] } """, alone: true),
        new("CE_ReplaceLeaderForBattle", """ "tempLeader": "@Marshal" """, GamePhaseType.Battle),
        new("CE_Retreat", "", GamePhaseType.Battle, alone: true),
        new("CE_RevealHiddenUnits", """ "numRegions": 9 """, takes: ["Scouts: HiddenAlteration"]),
        new(
            "CE_ReviveUnits",
            """ "sideId": "@RedSide", $all, "unitSelection": { "combatUnits": ["@Ghosts"] }, "destination": { "locationType": "Regions", "zone": $north } """,
            alone: true
        ),
        new("CE_SeeOpponentsHand", """ "sideIds": ["@BlueSide"] """),
        new("CE_SetNumberOfRounds", """ "numRounds": 5 """, GamePhaseType.Battle),
        new(
            "CE_SetLocationControl",
            """ "sideId": "@RedSide", $all, "location": { "locationType": "Regions", "zone": $south } """,
            alone: true,
            takes: ["Scouts: HiddenAlteration"]
        ),
        new(
            "CE_SetLocationControl",
            """ "sideId": "@BlueSide", $all, "location": { "locationType": "Structures", "structures": { "structuresIds": ["@Castle"] } } """,
            alone: true
        ),
        new("CE_SetConnectionLocomotionType", """ "region1Id": "@Keep", "region2Id": "@Moor", "newType": "RailRoad" """),
        new("CE_SetRegionIncome", """ $all, "regionsSelection": $north, $add2 """),
        new(
            "CE_SetStructureIncome",
            """ $all, "structureSelection": { "structuresIds": ["@Castle"] }, "valueChange": { "type": "SetTo", "value": 1 } """
        ),
        new("CE_SetUnitCost", """ $redUnits, "valueChange": { "type": "SetTo", "value": 5 } """),
        new("CE_SetUnitProduction", """ "action": "Stop", "unitSelection": { "combatUnits": ["@Reserve"] } """),
        new("CE_SetSuppliedSides", """ "sideIds": ["@RedSide"] """),
        new("CE_SetVictoryCondition", """ "vcType": "GoalVP", "action": "Disable", "sideIds": ["@RedSide"] """),
        new("CE_SkipPhases", """ "skippedPhases": ["Purchase", "EndTurn", "PreSiege"], "sideIds": ["@BlueSide"] """),
        new("CE_SideAttackChange", """ "targetSide": "@RedSide", "attackDomains": ["Land", "Sea"], $add2 """),
        new("CE_SideMoraleChange", """ "targetSide": "@BlueSide", "playerRole": "Defender", $add2 """),
        new("CE_SideIncomeChange", """ "sideId": "@RedSide", $add2 """),
        new("CE_SideShootsFirst", "", GamePhaseType.Battle),
        new("CE_SiegeRollModifier", """ "besiegerIds": ["@RedSide"], $add2 """, GamePhaseType.Siege),
        new("CE_StopIncome", """ "sideId": "@RedSide" """),
        new("CE_StackEntrenchment", """ "trenchLevel": "High", $redStacks """, alone: true),
        new("CE_StructureSiegeModifier", """ $all, "structureSelection": { "structuresIds": ["@Castle"] }, $add2 """),
        new("CE_SupplyStackEffect", "$redStacks"),
        new(
            "CE_TeleportUnits",
            """ $redUnits, "destination": { "locationType": "Regions", "zone": { "zoneType": "Regions", "regions": ["@Glen"] } } """,
            GamePhaseType.Income,
            alone: true
        ),
        new("CE_TensionIndexChange", "$add2"),
        new(
            "CE_UnitsEnterPlay",
            """ "unitSelection": { "combatUnits": ["@Reserve", "@Levy"] }, "destinationType": "OnUserChoosenRegion", "destArea": "North", "destChoice": "RandomChoice" """,
            duration: null
        ),
        new(
            "CE_UnitsRemoved",
            """ $all, "allUnitsInZone": true, "restrZone": true, "zone": { "zoneType": "Regions", "regions": ["@Home", "@Bay"] }, "unitsHaveValue": true, "benefSideId": "@BlueSide", "unitsGoldValue": 1, "everyNUnits": 3 """,
            alone: true
        ),
        new("CE_UnlimitedMoves", "$redUnits"),
        new("CE_VPChange", """ "targetSideId": "@RedSide", $add2, "forRegionsOwned": true, "regionsToOwn": $north, "everyNRegions": 2 """),
    ];

    /// <summary>Authors of cards look here to see which parameters an effect has, so the deck must not contain
    /// any that the game does not read.</summary>
    [Fact]
    public void The_sample_cards_contain_only_parameters_that_the_game_reads()
    {
        CardWar.begin(
            folder,
            [
                .. deck.Index()
                    .Select(sample =>
                        card($"Card{sample.Index}", "Red", "Income", effect(sample.Item.kind, sample.Item.parameters, "Permanent"))
                    ),
            ]
        );
        Assert.Empty(new ReadableRecords().ask(new(PathGameData.pathToScenario("CardWar"))));
    }

    /// <summary>These kinds change something else than modifiers. What they do is tested in EffectTests.</summary>
    const string withoutModifiers = """
        CE_AddUnitTransporter CE_CancelCards CE_CancelPlayedCard CE_ChangeAIEffect CE_ChangeAnonymousUnitsStatus CE_ConvertUnits
        CE_CreateStructure CE_DiscardOpponentsCards CE_DisplayMessage CE_DrawExtraCards CE_ExamineDeck CE_ExamineOpponentsStacks
        CE_HealUnits CE_InflictLossesOutsideBattle CE_NationSideChange CE_Null CE_RemoveCards CE_RemoveStructures CE_ReplaceLeaderForBattle
        CE_ReviveUnits CE_SeeOpponentsHand CE_SetLocationControl CE_SetUnitProduction CE_SideIncomeChange CE_TeleportUnits
        CE_TensionIndexChange CE_UnitsEnterPlay CE_UnitsRemoved CE_VPChange
        """;

    static readonly string[] neverApplied = ["CE_NoBattleRoll", "CE_NoLeaderBonus", "CE_SetSuppliedSides", "CE_StopIncome"];

    [Fact]
    public void The_sample_cards_contain_every_kind_of_effect() =>
        Assert.Empty(EnumTypes.toString<CardEffectType>(excludeNone: true).Except(deck.Select(sample => sample.kind)));

    public static TheoryData<int, string, bool> samples()
    {
        TheoryData<int, string, bool> data = [];
        foreach (var (i, sample) in deck.Index())
            if (!neverApplied.Contains(sample.kind))
                foreach (bool reload in new[] { false, true })
                    data.Add(i, sample.kind, reload);
        return data;
    }

    ScenarioController begin(Sample sample)
    {
        string duration = sample.duration ?? "",
            usual = sample.phase == GamePhaseType.Battle ? "ThisBattle" : "ThisPlayerTurn";
        string phase = $"{sample.phase}";
        return CardWar.begin(
            folder,
            card("Trifle", "Red", phase, effect("CE_Null", "", "Permanent")),
            card("Other", sample.by, phase, effect(sample.kind, sample.parameters, "Permanent")),
            card("Card", sample.by, phase, effect(sample.kind, sample.parameters, sample.duration == "" ? usual : duration)),
            card("Toy", "Blue", "EndTurn", effect("CE_Null")),
            inDeck("Top"),
            inDeck("Next")
        );
    }

    [Theory, MemberData(nameof(samples))]
    public async Task A_finished_card_leaves_no_modifiers_even_after_loading(int index, string kind, bool reload)
    {
        var sample = deck[index];
        Assert.Equal(kind, sample.kind);
        var sc = begin(sample);
        await enter(sc, 3, "Red", sample.phase);
        var bc = sample.phase == GamePhaseType.Battle ? fight(sc, sample.pursuit) : null;
        var unplayed = modifiers(sc, bc);
        if (!sample.pursuit && sample.phase != GamePhaseType.Siege)
            await play(sc, "Trifle", bc);
        if (!sample.alone)
            await play(sc, "Other", bc);
        var before = modifiers(sc, reload ? null : bc);

        await play(sc, "Card", bc);
        Assert.True(sc.cards[idOf("Card")]!.mainEffects![0].applied);
        if (!withoutModifiers.Contains(kind))
            Assert.NotEqual(unplayed, modifiers(sc, bc));

        if (reload)
        {
            var saved = modifiers(sc);
            sc = saveAndLoad(folder, sc);
            Assert.Equal(saved, modifiers(sc));
            Assert.Empty(sc.checkPlaces());
        }
        else if (bc != null)
        {
            await new CardPlay(sc).onBattleOver(bc);
        }
        if (sample.phase == GamePhaseType.DrawCard)
            await enter(sc, 3, "Red", GamePhaseType.Reinforcements);
        await enter(sc, 3, "Red", GamePhaseType.EndTurn);
        await enter(sc, 3, "Blue", GamePhaseType.BeginTurn);
        await enter(sc, 3, "Blue", GamePhaseType.Reinforcements);
        await enter(sc, 3, "Blue", GamePhaseType.EndTurn);
        await enter(sc, 4, "Red", GamePhaseType.Reinforcements);
        await enter(sc, 4, "Red", GamePhaseType.Income);
        await enter(sc, 4, "Blue", GamePhaseType.Reinforcements);
        await enter(sc, 4, "Blue", GamePhaseType.Income);

        Assert.False(sc.cards[idOf("Card")]!.isActive);
        Assert.Equal(before.Where(one => sample.takes?.Any(one.StartsWith) != true).Order(), modifiers(sc, reload ? null : bc).Order());
        Assert.Empty(sc.checkPlaces());
        Assert.Equal((0, 0), (sc.cards.cardPlayLock, sc.cards.effectsToDeactivate.Count));
    }

    // Both players have the whole deck in their hands. Whatever is played when, a modifier must not outlast the effect that added it.
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public async Task No_modifier_outlasts_its_effect_when_many_cards_are_played(int seed)
    {
        string[] durations = ["ThisPlayerTurn", "ThisGameTurn", "SpecifiedNumberOfTurns", ""];
        var cards =
            from one in deck.Index()
            from side in new[] { "Red", "Blue" }
            let battle = one.Item.phase == GamePhaseType.Battle
            select card(
                $"{side[0]}{one.Index}",
                side,
                $"{one.Item.phase}",
                effect(one.Item.kind, one.Item.parameters, battle ? "ThisBattle" : durations[(one.Index + seed) % durations.Length])
            );
        var sc = CardWar.begin(folder, [.. cards]);
        SystemUtil.initRNG(seed);
        int played = 0;

        for (int turn = 3; turn < 12; turn++)
            foreach (string name in new[] { "Red", "Blue" })
            {
                foreach (
                    var phase in new[]
                    {
                        GamePhaseType.BeginTurn,
                        GamePhaseType.DrawCard,
                        GamePhaseType.Reinforcements,
                        GamePhaseType.Income,
                        GamePhaseType.LandMovement,
                        GamePhaseType.Battle,
                        GamePhaseType.Siege,
                        GamePhaseType.EndTurn,
                    }
                )
                {
                    await enter(sc, turn, name, phase);
                    noneIsLeft(sc, $"{phase} of {name} in turn {turn}");
                    sc.regions.lastBattleRegion = sc.regions.regions.FirstOrDefault(region => region.isInBattle);
                    if (phase == GamePhaseType.Battle && sc.regions.lastBattleRegion == null)
                        continue;
                    var bc = phase == GamePhaseType.Battle ? new BattleController(sc) : null;
                    var player = sc.players.with(name)!;
                    for (int i = 0; i < 4 && sc.cards.updatePlayableCards(player, sc, bc, phase); i++)
                    {
                        var card = new QV_CardDeck(player.cardsInHand.Where(card => card.isPlayable)).getRandomCard()!;
                        await new CardPlay(sc).playCard(player, card, bc);
                        played++;
                        noneIsLeft(sc, $"{card.mainEffects![0].type} in {phase} of {name} in turn {turn}");
                    }
                    if (bc == null)
                        continue;
                    await new CardPlay(sc).onBattleOver(bc);
                    // Removes the modifiers of units that the battle has made from those of the sides, as the battle phase would.
                    foreach (var unit in sc.units)
                        unit.modificatorList.list.RemoveAll(mod =>
                            mod is { phase: GamePhaseType.Battle, duration: ModificatorDurationType.NextPhase }
                        );
                }
                if (SystemUtil.randomRange(0, 2) == 0)
                    sc = saveAndLoad(folder, sc);
            }
        Assert.InRange(played, 50, 500);
    }

    static void noneIsLeft(ScenarioController sc, string after)
    {
        var active = sc
            .cards.SelectMany(card => card.getEffects<CardEffect>(true))
            .Where(effect => effect.active)
            .Select(effect => effect.id)
            .ToHashSet();
        var left = carriers(sc)
            .SelectMany(one =>
                one.list.Where(mod => mod.originObjectId != Guid.Empty && !active.Contains(mod.originObjectId))
                    .Select(mod => $"{one.name}: {mod.effect}")
            )
            .ToList();
        Assert.True(left.Count == 0, $"After {after}: {string.Join(", ", left)}");
        var places = sc.checkPlaces();
        Assert.True(places.Count == 0, $"After {after}: {string.Join(", ", places)}");
    }
}
