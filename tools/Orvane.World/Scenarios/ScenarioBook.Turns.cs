namespace Orvane.World.Scenarios;

partial class ScenarioBook
{
    readonly Record scenario = [];
    readonly List<Record> conditions = [];
    readonly Dictionary<string, Record> phaseRules = [];

    static readonly string[] orderOfPlay = [
        "BeginTurn", "DrawCard", "AerialBackMovement", "Reinforcements", "Income", "Maintenance", "Purchase", "PurchaseCards", "Supply",
        "AIComputation", "NavalMovement", "AerialMovement", "PreNavalBattle", "LandMovement", "PreGroundBattle", "PreSiege", "AerialBombing",
        "AerialDefenseMovement", "UnitDelivery", "Replacement", "EndTurn", "Battle",
    ];

    public void describe(Record rules)
    {
        scenario.take(rules);
    }

    public void setPhase(string phase, Record rules) => phaseRules[phase] = rules;

    public void addCondition(string name, string type, string side, string outcome, string when, Record rules)
    {
        Record condition = new()
        {
            ["id"] = names.declare("condition", name),
            ["name"] = name,
            ["type"] = type,
            ["sideId"] = this.side(side),
            ["outcome"] = outcome,
            ["evaluation"] = when,
            ["description"] = $"VictoryCondition_{name}",
        };
        condition.take(rules);
        conditions.Add(condition);
    }

    public static Record date(int year, int month, int day) => new() { ["year"] = year, ["month"] = month, ["day"] = day, ["hour"] = 0, ["minute"] = 0, ["second"] = 0 };

    List<Record> phases() => [.. orderOfPlay.Select(type => {
        Record phase = new() { ["type"] = type, ["description"] = $"PhaseDesc_{type}", ["enabled"] = true };
        phase.take(phaseRules.GetValueOrDefault(type) ?? []);
        if (type == "Reinforcements" && reinforcements.Count > 0) phase["reinforcements"] = reinforcements;
        return phase;
    })];

    Record scenarioRecord()
    {
        Record record = new()
        {
            ["id"] = names.id("scenario", folder),
            ["name"] = folder,
            ["versionNumber"] = 1,
            ["saveVersion"] = "1.0",
            ["mapW"] = mapWidth,
            ["mapH"] = mapHeight,
            ["sideOrder"] = playing.Select(side).ToList(),
            ["nbPlayers"] = playing.Count,
        };
        record.take(scenario);
        foreach (string line in pictures.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = line.Split(' ');
            record[parts[0]] = parts[1] + ".png";
        }
        if (conditions.Count > 0) record["victoryConditions"] = conditions;
        return record;
    }

    const string pictures = """
        backgroundMap map
        loadingScreen loading
        damagedUnitSprite unit-damaged
        noLeaderSprite no-leader
        imageMountainPassBattle battle-pass
        imageMajorRiverBattle battle-great-river
        imageStraitsBattle battle-strait
        imageMinorRiverBattle battle-river
        imageMountainCrestBattle battle-crest
        imageLakeBattle battle-lake
        imageBeachBattle battle-beach
        imageMinorBridgeBattle battle-bridge
        imageMajorBridgeBattle battle-great-bridge
        imageTexture paper
        tensionIndexIcon icon-tension
        iconCombatUnitAiming icon-aim
        iconCombatUnitHit icon-hit
        iconDisbandingUnit icon-disband
        iconRoutedUnit icon-panic
        iconLandCombatUnit icon-land
        iconWaterCombatUnit icon-sea
        iconAirCombatUnit icon-air
        iconLoad icon-load
        iconTransportFullUnit icon-transport-full
        iconTransportHalfUnit icon-transport-half
        iconSiege icon-siege
        iconSupplySource icon-supply
        iconStrategicStructure icon-star
        iconMinorRiver icon-river
        iconMajorRiver icon-great-river
        iconStraits icon-strait
        iconMountainPass icon-pass
        iconMountainCrest icon-crest
        iconLake icon-lake
        imageBattle icon-battle
        imageNavalBattle icon-naval-battle
        imageBackCommonUnitStack stack-back
        imageUnitStep unit-step
        iconMinorBridge icon-bridge
        iconMajorBridge icon-great-bridge
        iconPossibleBattle icon-possible-battle
        iconBeach icon-beach
        iconRoad icon-road
        iconUnitProduction icon-production
        iconRailRoad icon-railway
        iconCardsCards icon-use-cards
        iconCardsSieges icon-use-sieges
        iconCardsEndTurn icon-use-turn
        iconCardsCombats icon-use-battles
        iconCardsMovements icon-use-moves
        iconCardsVP icon-use-points
        """;
}
