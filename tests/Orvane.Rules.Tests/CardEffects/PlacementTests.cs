using static Orvane.Rules.Tests.CardWar;

namespace Orvane.Rules.Tests;

/// <summary>Cards that bring units to another place, or back to life.</summary>
public class PlacementTests : IDisposable
{
    readonly TestFolder folder = Some.folder();

    public void Dispose() => folder.Dispose();

    const string toGlen = """ "destination": { "locationType": "Regions", "zone": { "zoneType": "Regions", "regions": ["@Glen"] } } """,
        threeUnits = """ "unitSelection": { "combatUnits": ["@Guard", "@Hussars", "@Balloon"] } """;

    /// <summary>The balloon of Red's ally Pink is in the March, and has come from Red's castle. Pink has no airport.
    /// Units without a destination die only if the card says so, and only if other units of their side can go.</summary>
    [Theory]
    [InlineData(threeUnits, "Glen", "Glen", "March")]
    [InlineData(
        threeUnits + """, "restrSourceLoc": true, "sourceLocation": { "locationType": "Regions", "zone": $north } """,
        "Glen",
        "March",
        "March"
    )]
    [InlineData(threeUnits + """, "destroyRejected": true """, "Glen", "Glen", null)]
    [InlineData(""" "unitSelection": { "combatUnits": ["@Balloon"] }, "destroyRejected": true """, "Home", "March", "March")]
    [InlineData(threeUnits + """, "destroyRejected": true, "sendAirUnitsToBase": true """, "Glen", "Glen", "Home")]
    public async Task A_card_teleports_only_the_units_that_may_go(string rules, string guard, string hussars, string? balloon)
    {
        var sc = begin(
            folder,
            card("Card", "Red", "Income", effect("CE_TeleportUnits", $""" "targetType": "Units", $all, {toGlen}, {rules} """))
        );
        unit(sc, "Balloon").nation = unit(sc, "Clansmen").nation;
        sc.place(new QV_UnitStack(unit(sc, "Balloon")), region(sc, "March").unitsAnchors()[0]);
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");

        Assert.Equal((guard, hussars, balloon), (whereIs(sc, "Guard"), whereIs(sc, "Hussars"), whereIs(sc, "Balloon")));
    }

    [Theory]
    [InlineData("Guard", PlayerType.Human, GamePhaseType.LandMovement, true)]
    [InlineData("Clansmen", PlayerType.Human, GamePhaseType.LandMovement, false)] // they are there already
    [InlineData("stack of Clansmen", PlayerType.Human, GamePhaseType.LandMovement, false)]
    [InlineData("Guard", PlayerType.Computer, GamePhaseType.LandMovement, false)] // the computer has planned its moves already
    [InlineData("Guard", PlayerType.Computer, GamePhaseType.Income, true)]
    public async Task A_card_that_teleports_units_needs_some_that_can_go(
        string who,
        PlayerType player,
        GamePhaseType phase,
        bool isPlayable
    )
    {
        string target = who.StartsWith("stack")
            ? """ "targetType": "Stacks", "stackSelection": { "maxSize": 9, "unitsToContain": ["@Clansmen"] } """
            : $$""" "targetType": "Units", "unitSelection": { "combatUnits": ["@{{who}}"] } """;
        var sc = begin(folder, card("Card", "Red", $"{phase}", effect("CE_TeleportUnits", $"{target}, $all, {toGlen}")));
        sc.players.with("Red")!.playerType = player;
        await enter(sc, 3, "Red", phase);

        Assert.Equal(isPlayable, sc.cards.updatePlayableCards(sc.players.current, sc, null, phase));
    }

    const string ghosts = """ "sideId": "@RedSide", $all, "unitSelection": { "combatUnits": ["@Ghosts"] } """;

    /// <summary>The destroyed unit comes back together with another one, which may be in a castle or aboard a ship.</summary>
    [Theory]
    [InlineData("Captain", false, "March", null)]
    [InlineData("Captain", true, "March", null)]
    [InlineData("Reserve", false, "Glen", null)] // the Reserve is not on the map, so the unit goes where the card says
    [InlineData("Watch", true, "Home", "Castle")]
    [InlineData("Marines", true, "Bay", "Frigate")]
    [InlineData("Marines", false, "Bay", "Frigate")]
    public async Task A_revived_unit_joins_or_replaces_the_unit_named_by_the_card(
        string companion,
        bool replaces,
        string where,
        string? host
    )
    {
        string rules =
            $$"""{{ghosts}}, "reduced": true, "withUnit": "@{{companion}}", "replaceUnit": {{(replaces ? "true" : "false")}}, {{toGlen}}""";
        var sc = begin(folder, card("Card", "Red", "DrawCard", effect("CE_ReviveUnits", rules, "ThisGameTurn")));
        bool isThere = unit(sc, companion).hasStatus(UnitStatusType.On_Map);
        await enter(sc, 3, "Red", GamePhaseType.DrawCard);
        await play(sc, "Card");
        await enter(sc, 3, "Red", GamePhaseType.Reinforcements);

        var revived = unit(sc, "Ghosts");
        Assert.Equal((where, host, 1), (whereIs(sc, "Ghosts"), revived.insideHost ? revived.lastHost?.name : null, revived.stepsCurrent));
        Assert.Equal(isThere && !replaces, unit(sc, companion).hasStatus(UnitStatusType.On_Map));
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public async Task A_unit_that_is_revived_after_the_reinforcements_arrives_in_the_next_turn()
    {
        var sc = begin(folder, card("Card", "Red", "Income", effect("CE_ReviveUnits", $"{ghosts}, {toGlen}", "ThisPlayerTurn")));
        await enter(sc, 3, "Red", GamePhaseType.Income);
        await play(sc, "Card");
        await enter(sc, 3, "Blue", GamePhaseType.Reinforcements);
        Assert.Null(whereIs(sc, "Ghosts"));
        await enter(sc, 4, "Red", GamePhaseType.Reinforcements);
        Assert.Equal("Glen", whereIs(sc, "Ghosts"));
    }

    [Fact]
    public async Task Units_aboard_a_replaced_ship_change_to_the_new_one()
    {
        const string rules =
            """ "unitSelection": { "combatUnits": ["@Packet"] }, "withUnit": "@Frigate", "onlyWithUnit": true, "replaceUnit": true """;
        var sc = begin(folder, card("Card", "Red", "DrawCard", effect("CE_UnitsEnterPlay", rules)));
        await enter(sc, 3, "Red", GamePhaseType.DrawCard);
        await play(sc, "Card");
        await enter(sc, 3, "Red", GamePhaseType.Reinforcements);

        Assert.Equal(("Bay", null, "Packet"), (whereIs(sc, "Packet"), whereIs(sc, "Frigate"), unit(sc, "Marines").lastTransporter?.name));
        Assert.Equal("Bay", whereIs(sc, "Marines"));
        Assert.Empty(sc.checkPlaces());
    }

    [Theory]
    [InlineData("Captain", "SpecifiedNumberOfTurns", true)]
    [InlineData("Reserve", "ThisGameTurn", false)]
    [InlineData("Reserve", "SpecifiedNumberOfTurns", true)] // the Reserve may still arrive
    public async Task Units_that_come_back_only_with_another_one_wait_for_it(string companion, string duration, bool isPlayable)
    {
        string rules = $$"""{{ghosts}}, "withUnit": "@{{companion}}", "onlyWithUnit": true""";
        var sc = begin(folder, card("Card", "Red", "DrawCard", effect("CE_ReviveUnits", rules, duration)));
        await enter(sc, 3, "Red", GamePhaseType.DrawCard);
        Assert.Equal(isPlayable, sc.cards[idOf("Card")]!.isPlayable);
        if (!isPlayable)
            return;

        await play(sc, "Card");
        await enter(sc, 3, "Red", GamePhaseType.Reinforcements);
        Assert.Equal(companion == "Captain" ? "March" : null, whereIs(sc, "Ghosts"));
    }

    [Fact]
    public async Task A_lasting_card_brings_units_back_every_time_they_are_destroyed()
    {
        var sc = begin(folder, card("Card", "Red", "DrawCard", effect("CE_ReviveUnits", $"{ghosts}, {toGlen}", "SpecifiedNumberOfTurns")));
        List<string> seen = [];
        for (int turn = 3; turn <= 6; turn++)
        {
            await enter(sc, turn, "Red", GamePhaseType.DrawCard);
            if (turn == 3)
                await play(sc, "Card");
            await enter(sc, turn, "Red", GamePhaseType.Reinforcements);
            seen.Add(whereIs(sc, "Ghosts") ?? "dead");
            sc.units.killUnit(unit(sc, "Ghosts"), UnitDamageCause.Combat, Guid.Empty);
            sc.removeDeadUnits();
            await enter(sc, turn, "Blue", GamePhaseType.Reinforcements);
            Assert.Null(whereIs(sc, "Ghosts"));
        }
        Assert.Equal(["Glen", "Glen", "dead", "dead"], seen);
    }

    /// <summary>Red's army in the March consists of a captain and two regiments. One unit is already aboard the frigate.</summary>
    [Theory]
    [InlineData(4, "Captain Hussars Lancers")]
    [InlineData(3, "Captain Hussars")]
    [InlineData(1, "")]
    public async Task A_card_lets_an_army_retreat_to_ships_that_have_room(int capacity, string saved)
    {
        var red = new ScriptedCommander { answering = question => question is CardToPlay hand && hand.choose(hand.playableCards[0]) };
        var sc = begin(
            folder,
            new Table(new Chronicle(), _ => red),
            card("Card", "Red", "PreGroundBattle", effect("CE_Retreat", """ "domain": "Land", "retreatToSea": true """, "ThisBattle"))
        );
        sc.players.with("Red")!.playerType = PlayerType.Human;
        unit(sc, "Frigate").transportCapacity = capacity;
        Some.connection(sc, region(sc, "March"), region(sc, "Bay"));
        region(sc, "March").setInBattle(true);
        await enter(sc, 3, "Red", GamePhaseType.Battle);
        sc.regions.lastBattleRegion = region(sc, "March");
        await Some.play<ZUN_PhaseBattle>(sc);

        Assert.Equal(saved, string.Join(" ", unit(sc, "Frigate").transportedUnits!.Select(unit => unit.name).Except(["Marines"])));
        Assert.Empty(sc.checkPlaces());
    }
}
