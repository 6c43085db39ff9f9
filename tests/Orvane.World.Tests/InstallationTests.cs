using System.Text.Json.Nodes;
using Orvane.Rules.Checks;

namespace Orvane.World.Tests;

/// <summary>Tests scenarios by other authors: what the formats allow is installed, what would break a war is not, and the
/// author is told about every mistake.</summary>
public sealed class InstallationTests : ScenarioCopy
{
    const string nobody = "11111111-2222-3333-4444-555555555555",
        empty = "00000000-0000-0000-0000-000000000000";

    /// <summary>The last column is the message for the author, which is empty if there is no mistake.</summary>
    public static TheoryData<string, string, Action<JsonNode>, string> allowed =>
        new()
        {
            { "a scenario without id", "scenario.json", war => war.AsObject().Remove("id"), "" },
            {
                "a match and random seeds, as in a save",
                "scenario.json",
                war =>
                {
                    war["match"] = new JsonObject
                    {
                        ["id"] = nobody,
                        ["type"] = "Local",
                        ["scenarioId"] = nobody,
                    };
                    (war["currentRandomSeed"], war["initialRandomSeed"]) = (2_000_000_000, -2_000_000_000);
                },
                ""
            },
            { "an effect without id", "cards.json", cards => named(cards, "War Bonds")["effects"]![0]!.AsObject().Remove("id"), "" },
            {
                "an effect without a duration",
                "cards.json",
                cards =>
                    effect(
                        cards,
                        "CE_SetConnectionLocomotionType",
                        $$"""{ "region1Id": "{{empty}}", "region2Id": "{{empty}}", "newType": "RailRoad" }"""
                    ),
                ""
            },
            {
                "an empty selection of units",
                "cards.json",
                cards => effect(cards, "CE_HealUnits", """{ "unitSelection": {}, "duration": { "type": "CED_ThisPlayerTurn" } }"""),
                ""
            },
            {
                "an effect for the previous target, without an effect before it",
                "cards.json",
                cards =>
                    effect(
                        cards,
                        "CE_MPChange",
                        """
                        { "targetType": "CET_PreviousTarget", "duration": { "type": "CED_ThisPlayerTurn" }, "valueChange": { "type": "Add", "value": 1 }, "moveDomains": ["Land"] }
                        """
                    ),
                ""
            },
            {
                "a condition about the outcome of the war",
                "cards.json",
                cards =>
                    named(cards, "War Bonds")["conditions"] = JsonNode.Parse(
                        """[{ "type": "CC_Victory", "conditionParameters": { "outcome": "Loss" } }]"""
                    ),
                ""
            },
            {
                "a phase with modifiers",
                "phases.json",
                phases =>
                    phases[0]!["modificators"] = JsonNode.Parse(
                        """{ "bonusList": [{ "type": "Alteration", "effectType": "SkipPhase", "duration": "Permanent", "value": 1 }] }"""
                    ),
                ""
            },
            {
                "a number or blanks in place of a word",
                "terrainTypes.json",
                grounds =>
                {
                    foreach (JsonNode? ground in grounds.AsArray())
                        ground!["domain"] = (string?)ground["domain"] == "Sea" ? "2" : " Land ";
                },
                ""
            },
            { "no main port", "nations.json", sides => sides[0]!["nations"]![0]!["mainPort"] = empty, "" },
            {
                "a main port that does not exist",
                "nations.json",
                sides => sides[0]!["nations"]![0]!["mainPort"] = nobody,
                $"nations.json: Velmar: mainPort names nothing that exists ({nobody})"
            },
            {
                "a card that needs an unknown card",
                "cards.json",
                cards =>
                {
                    named(cards, "War Bonds")["drawIfOtherCards"] = true;
                    named(cards, "War Bonds")["neededCards"] = new JsonArray(nobody);
                },
                $"cards.json: War Bonds: neededCards names nothing that exists ({nobody})"
            },
            {
                "units without strength points, attack or movement",
                "units.json",
                units =>
                {
                    named(units, "Marshal Hale").AsObject().Remove("steps");
                    named(units, "5th Sorrin Militia").AsObject().Remove("attackDomains");
                    named(units, "5th Sorrin Militia")["isSupply"] = true;
                    named(units, "4th Sorrin Militia").AsObject().Remove("unitMoveDomains");
                    named(units, "Oster Rifles")["availableAtStart"] = true;
                },
                ""
            },
            {
                "a range and a zone that are not used",
                "cards.json",
                cards =>
                {
                    (named(cards, "War Bonds")["minTI"], named(cards, "War Bonds")["firstTurn"]) = (1, 2);
                    named(cards, "Forced March")["effects"]![0]!["effectParameters"]!["zone"] = new JsonObject { ["zoneType"] = "Regions" };
                },
                ""
            },
            {
                "a misspelt kind of effect",
                "cards.json",
                cards => named(cards, "War Bonds")["effects"]![0]!["type"] = "CE_SideIncomChange",
                "cards.json: War Bonds: type says CE_SideIncomChange, which the game does not know: did you mean CE_SideIncomeChange?"
            },
            {
                "a misspelt key",
                "regions.json",
                map => map["regions"]![0]!["descripton"] = "Region_Desc",
                "regions.json: Stann Heights: descripton is no key that is read there: did you mean description?"
            },
            {
                "a misspelt kind of slot",
                "regions.json",
                map => slot(map, "Sallowfield", "units")["type"] = "UnitStackA",
                "regions.json: Sallowfield: type says UnitStackA, which the game does not know: did you mean UnitsStackA?"
            },
            {
                "an unknown kind of change",
                "cards.json",
                cards => named(cards, "Forced March")["effects"]![0]!["effectParameters"]!["valueChange"]!["type"] = "Plus",
                "cards.json: Forced March: type says Plus, which the game does not know"
            },
            {
                "a misspelt role of a unit",
                "units.json",
                units => named(units, "Velm Guard")["role"] = "Calvary",
                "units.json: Velm Guard: role says Calvary, which the game does not know: did you mean Cavalry?"
            },
            {
                "a word in place of true or false",
                "structures.json",
                towns => towns[0]!["isPort"] = "yes",
                "structures.json: Corrant: isPort says yes, which is neither true nor false"
            },
            {
                "a fraction as the version",
                "scenario.json",
                war => war["versionNumber"] = 1.5,
                "scenario.json: Tutorial: versionNumber says 1.5, which is no whole number"
            },
            {
                "units of two sides in one stack",
                "units.json",
                units => named(units, "Oster Rifles")["nationId"] = named(units, "1st Sorrin Militia")["nationId"]!.DeepClone(),
                "regions.json: Sallowfield: units of Velmar and Sorrin stand in one stack"
            },
            {
                "land units that arrive at sea",
                "phases.json",
                phases =>
                {
                    arrival(phases)["destinationRegion"] = idOfSea;
                    arrival(phases)["units"]!.AsArray().RemoveAt(2);
                    arrival(phases)["units"]!.AsArray().RemoveAt(1);
                },
                "phases.json: Colonel Tarn: would arrive in Ambry Gulf, where it cannot stand"
            },
            {
                "a connection from a region to itself",
                "regions.json",
                map => map["connections"]![0]!["regionB"] = map["connections"]![0]!["regionA"]!.DeepClone(),
                "regions.json: Marrowford - Marrowford: a way leads from the region to itself"
            },
            {
                "a town without id",
                "structures.json",
                towns => towns.AsArray().Add(new JsonObject { ["name"] = "Corran" }),
                "the game: its readers: structures: Corran has no id and is left out."
            },
            {
                "a side that is missing in the turn order",
                "scenario.json",
                war => war["sideOrder"]!.AsArray().RemoveAt(1),
                "nations.json: Sorrin: is missing in sideOrder and would never play"
            },
            {
                "a main port that is not a port",
                "structures.json",
                towns => named(towns, "Port Aldane")["isPort"] = false,
                "nations.json: Velmar: mainPort names Port Aldane, which does not say isPort"
            },
            { "a leader without rank", "units.json", units => named(units, "Marshal Hale").AsObject().Remove("leaderRank"), "" },
            {
                "a unit outside a stack",
                "regions.json",
                map => slot(map, "Sallowfield", "units")["units"] = new JsonArray("2da36351-c5ea-5c58-5a3c-0bf7319ff90c"),
                "regions.json: Sallowfield: units says 2da36351-c5ea-5c58-5a3c-0bf7319ff90c, which is no stack: each stack is a list within the list"
            },
            {
                "a region that nobody can enter",
                "regions.json",
                map => named(map["regions"]!, "Cape Ide").AsObject().Remove("enabled"),
                "regions.json: Cape Ide: does not say enabled, so nobody can enter it"
            },
            {
                "a main nation of another side",
                "nations.json",
                sides => sides[0]!["mainNation"] = sides[1]!["mainNation"]!.DeepClone(),
                "nations.json: Velmar: has no mainNation among its nations"
            },
            {
                "a side without colour",
                "nations.json",
                sides => sides[0]!.AsObject().Remove("sideColor"),
                "nations.json: Velmar: has no sideColor"
            },
        };

    static readonly string idOfSea = (string)
        named(
            JsonNode.Parse(File.ReadAllText(Path.Combine(Commands.assets, "Scenarios", "Tutorial", "regions.json")))!["regions"]!,
            "Ambry Gulf"
        )["id"]!;

    static JsonNode arrival(JsonNode phases) => phases.AsArray().First(phase => phase!["reinforcements"] != null)!["reinforcements"]![0]!;

    static void effect(JsonNode cards, string kind, string parameters)
    {
        JsonNode changed = named(cards, "War Bonds")["effects"]![0]!;
        (changed["type"], changed["effectParameters"]) = (kind, JsonNode.Parse(parameters));
    }

    static JsonNode slot(JsonNode map, string region, string with) =>
        named(map["regions"]!, region)["anchors"]!.AsArray().First(slot => slot![with] != null)!;

    /// <summary>Changes to whole files, as text. Null deletes the file, because some may be missing.</summary>
    public static TheoryData<string, string, Func<string, string>?, string> files =>
        new()
        {
            { "no theatres", "theatres.json", null, "" },
            { "a scenario without the outer record", "scenario.json", text => text[text.IndexOf('{', 1)..text.LastIndexOf('}')], "" },
            {
                "letters in another encoding",
                "nations.json",
                text => text.Replace("\"VEL\"", "\"V\uFFFDL\""),
                "nations.json: V\uFFFDL: has letters that cannot be read: save the file as UTF-8"
            },
            {
                "an unknown category in the store",
                "store.json",
                _ => """{ "category": "Product_Moderne" }""",
                "store.json: category: says Product_Moderne, which is none: did you mean Product_Modern?"
            },
        };

    [Theory]
    [MemberData(nameof(files))]
    public void Missing_or_unusual_files_do_not_prevent_an_installation(string what, string file, Func<string, string>? change, string told)
    {
        string path = Path.Combine(scenario, file);
        if (change == null)
            File.Delete(path);
        else
            File.WriteAllText(path, change(File.Exists(path) ? File.ReadAllText(path) : ""));
        Assert.True(ScenarioCheck.whatBreaks(scenario, folder) is null, $"{what}: {ScenarioCheck.whatBreaks(scenario, folder)}");
        Assert.Equal(told == "" ? [] : [told], this.told());
    }

    [Theory]
    [InlineData("cards.json")]
    [InlineData("structures.json")]
    public void A_scenario_without_cards_or_structures_can_be_installed(string file)
    {
        File.Delete(Path.Combine(scenario, file));
        Assert.Null(ScenarioCheck.whatBreaks(scenario, folder));
    }

    /// <summary>The Ember Coast is the example for all authors of scenarios, so the check must find nothing wrong in it.</summary>
    [Fact]
    public void The_example_scenario_passes_all_checks()
    {
        string other = Path.Combine(Commands.assets, "..", "tests", "Wars", "EmberCoast");
        Assert.Empty(Checks.Checker.answers(new(Commands.assets, Path.GetFullPath(other))).SelectMany(answer => answer.complaints));
        Assert.Equal(0, new Store.Shelf(Path.Combine(folder, "shelf")).put([other]));
    }

    [Fact]
    public void An_extra_comma_is_reported_with_its_line()
    {
        File.WriteAllText(Path.Combine(scenario, "cards.json"), "{\n\"cards\": [\n{},\n]\n}");
        Assert.Contains("from line 4 on", Assert.Single(told()));
        Assert.NotNull(ScenarioCheck.whatBreaks(scenario, folder));
    }

    [Fact]
    public void Values_that_cannot_be_read_are_named()
    {
        edit("units.json", units => named(units, "Velm Guard")["unitMoveDomains"] = "Land");
        Assert.Contains("units.json: Velm Guard: unitMoveDomains says Land, which is no list", told());
        File.WriteAllText(Path.Combine(scenario, "theatres.json"), "{ \"theatre\": [] }");
        Assert.Contains("theatres.json: the file: has no theatres", told());
        edit("scenario.json", war => war["startDate"]!["month"] = 13);
        Assert.Contains(told(), words => words.StartsWith("scenario.json: ") && words.Contains("\"month\":13"));
    }

    [Theory]
    [MemberData(nameof(allowed))]
    public void Harmless_mistakes_are_named_but_do_not_prevent_an_installation(
        string what,
        string file,
        Action<JsonNode> change,
        string told
    )
    {
        edit(file, change);
        Assert.True(ScenarioCheck.whatBreaks(scenario, folder) is null, $"{what}: {ScenarioCheck.whatBreaks(scenario, folder)}");
        Assert.Equal(told == "" ? [] : [told], this.told());
    }

    public static TheoryData<string, string, Action<JsonNode>> breakers =>
        new()
        {
            {
                "two units aboard each other",
                "units.json",
                units =>
                {
                    named(units, "Velm Guard")["unitLoadedUnits"] = new JsonArray(named(units, "Oster Rifles")["id"]!.DeepClone());
                    named(units, "Oster Rifles")["unitLoadedUnits"] = new JsonArray(named(units, "Velm Guard")["id"]!.DeepClone());
                }
            },
            { "the largest number as the treasury", "nations.json", nations => nations[0]!["treasury"] = int.MaxValue },
            { "the largest number as a text", "nations.json", nations => nations[0]!["treasury"] = "2147483647" },
            { "a misspelt victory condition", "scenario.json", war => war["victoryConditions"]![0]!["type"] = "OccupiedZones" },
            { "a shot with a million hits", "units.json", units => named(units, "Velm Guard")["damagePerHit"] = 1_000_000 },
            { "a corner far outside the map", "regions.json", map => named(map["regions"]!, "Iskerry")["zone"]![3]!["x"] = 1e300 },
            { "a region with an unknown terrain", "regions.json", map => named(map["regions"]!, "Iskerry")["terrainId"] = nobody },
            { "a connection to an unknown region", "regions.json", map => map["connections"]![0]!["regionB"] = nobody },
            {
                "two units with the same id",
                "units.json",
                units => named(units, "Velm Guard")["id"] = named(units, "Oster Rifles")["id"]!.DeepClone()
            },
            { "a war of 100,000 turns", "scenario.json", war => war["lastTurn"] = 100_000 },
            {
                "a town in two regions",
                "regions.json",
                map =>
                    named(map["regions"]!, "Iskerry")["anchors"]!
                        .AsArray()
                        .Add(
                            named(map["regions"]!, "Corran")["anchors"]!.AsArray().First(slot => slot!["structureId"] != null)!.DeepClone()
                        )
            },
        };

    [Theory]
    [MemberData(nameof(breakers))]
    public void A_scenario_that_would_break_a_war_is_not_installed(string fault, string file, Action<JsonNode> plant)
    {
        Assert.Null(ScenarioCheck.whatBreaks(scenario, folder));
        edit(file, plant);
        Assert.True(ScenarioCheck.whatBreaks(scenario, folder) != null, fault);
    }
}
