namespace Orvane.Rules;

// Reads from the scenario's file which regions each computer side wants. An entry applies in certain turns, or after a certain event, such
// as the loss of a region.
public partial class AI_Behaviour
{
    static ScenarioController sc => GM.sc;

    public void updateAIProfilesFromDictionary()
    {
        foreach (var side in records(AI.read(sc.current?.fullPathScenarioAIFile), "scenarioai"))
            if (mind.nationSide is { } own && ParserUtil.getGuidFromDict(side, "side", Guid.Empty) == own.id)
                loadTurnsFromDictionary(side);
        if (mainAIProfile == null)
            ofWholeSide();
    }

    /// <summary>Reads all entries of the scenario's file for computer players, whatever the turn, to check that they can be read.</summary>
    internal static void readWhole(ScenarioController sc)
    {
        foreach (var side in records(AI.read(sc.current?.fullPathScenarioAIFile), "scenarioai"))
        {
            ParserUtil.getGuidFromDict(side, "side", Guid.Empty);
            foreach (var turn in records(side, "turns"))
            {
                isDue(turn);
                ParserUtil.getEnumFromDict(turn, "trigger", AIScenarioTrigger.None);
                new AI_Profile().loadFromDictionary(turn, out _);
            }
        }
    }

    static IEnumerable<Dictionary<string, object?>> records(Dictionary<string, object?>? parser, string key) =>
        (ParserUtil.getFromDict<List<object?>>(parser, key) ?? []).OfType<Dictionary<string, object?>>();

    public void loadTurnsFromDictionary(Dictionary<string, object?> parser)
    {
        foreach (var turn in records(parser, "turns"))
            if (isDue(turn) && isTriggered(turn))
                loadTurnFromDictionary(turn);
    }

    static bool isDue(Dictionary<string, object?> entry) =>
        ParserUtil.getIntListFromDict(entry, "gameTurns") is { Count: > 0 } turns
            ? turns.Contains(sc.currentTurn)
            : ParserUtil.getInt32FromDict(entry, "turn", -1) is >= 0 and var first && sc.currentTurn >= first;

    bool isTriggered(Dictionary<string, object?> entry)
    {
        var side = mind.nationSide;
        return ParserUtil.getEnumFromDict(entry, "trigger", AIScenarioTrigger.None) switch
        {
            AIScenarioTrigger.RegionConquered => regions().Any(region => region.isAllied(side)),
            AIScenarioTrigger.RegionLost => regions().Any(region => region.isEnemy(side)),
            AIScenarioTrigger.StructureConquered => homes().Any(region => region.isAllied(side)),
            AIScenarioTrigger.StructureLost => homes().Any(region => region.isEnemy(side)),
            AIScenarioTrigger.UnitIsInGame => units().Any(unit => sc.regions.regionWith(unit, true, true) != null),
            AIScenarioTrigger.UnitDeadInGame => units().Any(unit => unit.isDead),
            _ => true,
        };

        IEnumerable<Guid> named(string key) => ParserUtil.getGuidListFromDict(entry, key) ?? [];
        IEnumerable<QV_Region> regions() => named("triggerRegions").Select(id => sc.regions[id]).OfType<QV_Region>();
        IEnumerable<QV_Region> homes() =>
            named("triggerStructures").Select(id => sc.regions.withStructure(sc.structures[id])).OfType<QV_Region>();
        IEnumerable<QV_Unit> units() => named("triggerUnits").Select(id => sc.units[id]).OfType<QV_Unit>();
    }

    /// <summary>Reads one entry of the scenario's file. Its profile applies to the units that the entry names, or to the whole side if it
    /// names none. A profile that was given in a later turn is not replaced.</summary>
    public void loadTurnFromDictionary(Dictionary<string, object?> parser)
    {
        var profile = new AI_Profile();
        profile.loadFromDictionary(parser, out var matchingUnits);
        profile.aiRole = roleNamed(profile.roleName);
        profile.setGameTurnUpdated(sc.currentTurn);
        if (matchingUnits.Count == 0 && !isNewer(mainAIProfile))
            mainAIProfile = profile;
        foreach (var unit in matchingUnits)
            if (!isNewer(unitsAIProfiles.GetValueOrDefault(unit)))
                unitsAIProfiles[unit] = profile;

        bool isNewer(AI_Profile? known) => known?.gameTurnUpdated > profile.gameTurnUpdated;
    }
}
