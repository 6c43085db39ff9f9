using System.Text;
using System.Text.RegularExpressions;

namespace Orvane.Rules.Tests;

/// <summary>A small scenario on disk, to test cards that are read from a file, and wars that are saved and loaded. Red and its ally
/// Pink fight Blue in the March. There is a fleet in the Bay, and more units wait in the pools. "@Name" stands for the id of the unit,
/// region or other thing with that name.</summary>
public static partial class CardWar
{
    const string nations = """
        { "nationSides": [
          { "id": "@RedSide", "name": "Red", "treasury": 50, "initialVP": 10, "goalVP": 99, "mainNation": "@Red", "nations": [
            { "id": "@Red", "name": "Red", "capitalRegion": "@Home", "mainPort": "@Castle", "mainAirport": "@Castle" },
            { "id": "@Pink", "name": "Pink", "capitalRegion": "@Glen" }] },
          { "id": "@BlueSide", "name": "Blue", "treasury": 50, "initialVP": 10, "goalVP": 99, "mainNation": "@Blue", "nations": [
            { "id": "@Blue", "name": "Blue", "capitalRegion": "@Keep", "mainPort": "@Citadel" }] }] }
        """;

    const string regions = """
        { "regions": [
          { "id": "@Home", "name": "Home", "sideId": "@RedSide", "nationId": "@Red", "terrainId": "@Plain", "enabled": true, "areas": ["North"], "commonResourcesProductionIncome": 3,
            "anchors": [{ "type": "UnitsStackA", "units": [["@Guard", "@Rifles", "@Guns", "@Marshal"]] }, { "type": "Structure", "structureId": "@Castle" }, { "type": "Production" }] },
          { "id": "@Glen", "name": "Glen", "sideId": "@RedSide", "nationId": "@Pink", "terrainId": "@Plain", "enabled": true, "areas": ["North"],
            "anchors": [{ "type": "UnitsStackA", "units": [["@Clansmen", "@Militia"]] }] },
          { "id": "@March", "name": "March", "sideId": "@BlueSide", "nationId": "@Blue", "terrainId": "@Plain", "enabled": true,
            "anchors": [{ "type": "UnitsStackA", "units": [["@Captain", "@Hussars", "@Lancers"]] }, { "type": "UnitsStackB", "units": [["@Colonel", "@Sentry", "@Picket"]] }] },
          { "id": "@Keep", "name": "Keep", "sideId": "@BlueSide", "nationId": "@Blue", "terrainId": "@Plain", "enabled": true, "areas": ["South"], "commonResourcesProductionIncome": 2,
            "anchors": [{ "type": "UnitsStackA", "units": [["@Yeomen", "@Scouts"]] }, { "type": "Structure", "structureId": "@Citadel" }] },
          { "id": "@Moor", "name": "Moor", "sideId": "@BlueSide", "nationId": "@Blue", "terrainId": "@Plain", "enabled": true, "areas": ["South"],
            "anchors": [{ "type": "UnitsStackA", "enabled": false }, { "type": "Structure", "enabled": false }] },
          { "id": "@Bay", "name": "Bay", "terrainId": "@Water", "enabled": true, "anchors": [{ "type": "UnitsStackA", "units": [["@Frigate"]] }] }],
          "connections": [
          { "id": "@HomeGlen", "regionA": "@Home", "regionB": "@Glen", "locomotionType": "Road", "direction": "AtoB" },
          { "id": "@HomeMarch", "regionA": "@Home", "regionB": "@March", "naturalType": "LittleRiver" },
          { "id": "@MarchKeep", "regionA": "@March", "regionB": "@Keep" },
          { "id": "@KeepMoor", "regionA": "@Keep", "regionB": "@Moor" },
          { "id": "@BayHome", "regionA": "@Bay", "regionB": "@Home", "locomotionType": "Port" },
          { "id": "@BayKeep", "regionA": "@Bay", "regionB": "@Keep", "locomotionType": "Port" }] }
        """;

    const string structures = """
        { "structures": [
          { "id": "@Castle", "name": "Castle", "nationId": "@Red", "isPort": true, "isAirport": true, "isFortification": true, "commonProductionIncome": 4, "unitsId": [["@Balloon", "@Watch"]] },
          { "id": "@Citadel", "name": "Citadel", "nationId": "@Blue", "isPort": true, "isFortification": true, "unitsId": [["@Wardens"]] },
          { "id": "@Tower", "name": "Tower", "nationId": "@Blue", "isFortification": true }] }
        """;

    const string others = """
        scenario.json { "scenario": { "id": "@Scenario", "name": "CardWar", "sideOrder": ["@RedSide", "@BlueSide"], "firstTurn": 3, "lastTurn": 30,
          "turnTimeUnit": "Week", "turnTimeUnitNumber": 1, "startDate": { "year": 1911, "month": 6, "day": 1 }, "endDate": { "year": 1912, "month": 6, "day": 1 },
          "usesTensionIndex": true, "initialTensionIndex": 4, "unsuppliedSurvival": 9 } }
        terrainTypes.json { "terraintypes": [{ "id": "@Plain", "name": "Plain", "domain": "Land", "moveCost": 1 }, { "id": "@Water", "name": "Water", "domain": "Sea", "moveCost": 1 }] }
        phases.json { "phaseList": [] }
        theatres.json { "theatres": [] }
        """;

    // Name, nation, domain, and further keys.
    static readonly string[] units =
    [
        "Guard|Red|Land|",
        "Rifles|Red|Land|\"stepsCurrent\": 1",
        "Guns|Red|Land|\"category\": \"Support\"",
        "Marshal|Red|Land|\"category\": \"Leader\"",
        "Balloon|Red|Air|",
        "Watch|Red|Land|",
        "Clansmen|Pink|Land|",
        "Militia|Pink|Land|\"convertInto\": \"@Regulars\"",
        "Regulars|Pink|Land|\"availableAtStart\": false",
        "Captain|Red|Land|\"category\": \"Leader\", \"lastMovementPath\": [\"@Home\", \"@March\"]",
        "Hussars|Red|Land|\"lastMovementPath\": [\"@Home\", \"@March\"]",
        "Lancers|Red|Land|\"lastMovementPath\": [\"@Home\", \"@March\"]",
        "Frigate|Red|Sea|\"transportCapacity\": 4, \"transportableDomains\": [\"Land\"], \"unitLoadedUnits\": [\"@Marines\"]",
        "Marines|Red|Land|",
        "Reserve|Red|Land|",
        "Ghosts|Red|Land|\"bonus\": { \"bonusList\": [{ \"effectType\": \"UnitDestroyedOnce\", \"isInternal\": true }] }",
        "Packet|Red|Sea|\"transportCapacity\": 4, \"transportableDomains\": [\"Land\"]",
        "Recruits|Red|Land|",
        "Colonel|Blue|Land|\"category\": \"Leader\"",
        "Sentry|Blue|Land|",
        "Picket|Blue|Land|",
        "Yeomen|Blue|Land|",
        "Scouts|Blue|Land|\"hasCamouflage\": true, \"isHidden\": true",
        "Wardens|Blue|Land|",
        "Levy|Blue|Land|",
    ];

    static string unit(string text)
    {
        var (name, nation, domain, special) = text.Split('|', 4) is [var a, var b, var c, var d]
            ? (a, b, c, d)
            : throw new FormatException(text);
        return $$"""
            { "id": "@{{name}}", "name": "{{name}}", "nationId": "@{{nation}}", "steps": 2, "stepsCurrent": 2, "damagePerHit": 1, "moraleFactor": 5, "movementFactor": 3, "transportCost": 1,
              "unitMoveDomains": ["{{domain}}"], "transportableInDomains": ["Sea"], "canBeBought": true, "availableAtStart": true, "productionCost": { "income": 12 }, "isSupplyDependant": true,
              "attackDomains": [{ "domain": "{{domain}}", "attack": 4, "canFight": true, "isLeader": {{(
                special.Contains("Leader") ? "true" : "false"
            )}} }]{{(special == "" ? "" : ", " + special)}} }
            """;
    }

    public static Guid idOf(string name) => new(Encoding.ASCII.GetBytes(name.PadRight(16)));

    public static QV_Unit unit(ScenarioController sc, string name) => sc.units[idOf(name)]!;

    public static QV_Region region(ScenarioController sc, string name) => sc.regions[idOf(name)]!;

    public static QV_Structure structure(ScenarioController sc, string name) => sc.structures[idOf(name)]!;

    public static QV_NationSide side(ScenarioController sc, string name) => sc.nationSides[idOf(name + "Side")]!;

    public static string? whereIs(ScenarioController sc, string name) => sc.regions.regionWith(unit(sc, name), true, true)?.name;

    public static string withIds(string text) => Id().Replace(text, match => idOf(match.Groups[1].Value).ToString());

    [GeneratedRegex(@"@(\w+)")]
    private static partial Regex Id();

    /// <summary>Begins the war in turn 3. All questions are answered at once.</summary>
    public static ScenarioController begin(TestFolder folder, params string[] cards) => begin(folder, Some.passingTable(), cards);

    public static ScenarioController begin(TestFolder folder, Table table, params string[] cards)
    {
        var files = others
            .Split('\n', StringSplitOptions.TrimEntries)
            .Aggregate("", (all, line) => all + (FileName().IsMatch(line) ? "\n" : " ") + line);
        foreach (string file in files.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            write(file.Split(' ', 2)[0], file.Split(' ', 2)[1]);
        write("nations.json", nations);
        write("regions.json", regions);
        write("structures.json", structures);
        write("units.json", $"{{ \"units\": [{string.Join(", ", units.Select(unit))}] }}");
        write("cards.json", $"{{ \"cards\": [{string.Join(", ", cards)}] }}");

        var sc = new ScenarioController(table);
        GM.seat(sc);
        Assert.True(sc.loadNewScenario(PathGameData.pathToScenario("CardWar")));
        Assert.True(sc.loadNewPlayersSides(createPlayer: true));
        sc.initCurrentPlayer();
        Assert.True(sc.launchNewGame(7));
        sc.gameStartedEvent();
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);
        Assert.Empty(sc.checkPlaces());
        return sc;

        void write(string name, string text) => folder.file(Path.Combine(PathGameData.pathToScenario("CardWar"), name), withIds(text));
    }

    [GeneratedRegex(@"^\w+\.json ")]
    private static partial Regex FileName();

    public static ScenarioController saveAndLoad(TestFolder folder, ScenarioController sc)
    {
        sc.scenarioBaseDirPath = folder.file("Saves/CardWar");
        sc.save(force: true);
        var loaded = Some.savedGame(sc.scenarioBaseDirPath, Some.passingTable());
        loaded.gameStartedEvent();
        return loaded;
    }

    /// <summary>Moves the war to a phase of a player's turn. Only the phase of reinforcements is played as well.</summary>
    public static async Task enter(ScenarioController sc, int turn, string player, GamePhaseType phase)
    {
        (sc.current!.currentTurn, sc.players.current) = (turn, sc.players.with(player));
        sc.phases.pCurrentOrderIndex = Math.Max(0, sc.phases.orderIndexOf(phase));
        sc.phases.currentPhaseType = phase;
        sc.phases.forgetCardPlay();
        await new CardPlay(sc).onPhaseChanged();
        sc.phases.prePhaseCardsPlayed = true;
        if (phase != GamePhaseType.Reinforcements)
            return;
        if (sc.phases.current.initialize(sc))
            await sc.phases.current.execute(sc);
        sc.phases.current.reset(false);
    }

    /// <summary>Everything in the game that can have modifiers, with its name.</summary>
    public static IEnumerable<(string name, ModificatorList list)> carriers(ScenarioController sc) =>
        [
            .. sc.units.Select(unit => (unit.name, unit.modificatorList)),
            .. sc.regions.regions.Select(region => (region.name, region.getModificators())),
            .. sc.structures.Select(structure => (structure.name, structure.getModificators())),
            .. sc.regionsConnections.Select(way => (way.ToString(), way.getModificators())),
            .. sc.nationSides.Select(side => (side.name, side.getModificators())),
            .. sc.nationSides.toNationList.Select(nation => (nation.name, nation.getModificators())),
            .. sc.phases.phases.Select(phase => (phase.name, phase.getModificators())),
            .. (sc.current!.victoryConditionsArray() ?? []).Select(condition => (condition.description, condition.getModificators())),
        ];

    /// <summary>All modifiers of the game, and of a battle if there is one. Leaves out those that only record that a unit has moved or was
    /// destroyed once, because no card has added them.</summary>
    public static List<string> modifiers(ScenarioController sc, BattleController? bc = null)
    {
        List<(string name, ModificatorList list)> all = [.. carriers(sc)];
        if (bc != null)
            all.AddRange([
                ("battle", bc.getModificators()),
                ("attacker", bc.getModificators(BattleRole.Attacker)),
                ("defender", bc.getModificators(BattleRole.Defender)),
            ]);
        return
        [
            .. from one in all
            from mod in one.list
            where mod.effect is not (ModificatorEffectType.UnitDestroyedOnce or ModificatorEffectType.MoveModifier)
            select $"{one.name}: {mod.effect} {mod.value} of {sc.cards.cardWithEffectId(mod.originObjectId)?.name ?? "nobody"}",
        ];
    }
}
