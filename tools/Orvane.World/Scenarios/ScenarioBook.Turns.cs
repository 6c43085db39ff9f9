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
            ["backgroundMap"] = "map.png",
            ["loadingScreen"] = "loading.png",
            ["noLeaderSprite"] = "no-leader.png",
        };
        record.take(scenario);
        if (conditions.Count > 0) record["victoryConditions"] = conditions;
        return record;
    }
}
