namespace Orvane.Rules;

/// <summary>Lists the objects of a save that are missing in another version of its scenario. They would be lost if the save were loaded
/// with that version, because a save contains only the state of objects, and the scenario defines everything else. If the sides were
/// missing, the war would have no players.</summary>
public sealed record ScenarioGap(
    IReadOnlyList<Guid> sides,
    IReadOnlyList<Guid> nations,
    IReadOnlyList<Guid> regions,
    IReadOnlyList<Guid> towns,
    IReadOnlyList<Guid> units
)
{
    public bool isEmpty => sides.Count + nations.Count + regions.Count + towns.Count + units.Count == 0;

    /// <param name="scenario">The folder of the other version of the scenario.</param>
    public static ScenarioGap between(string save, string scenario)
    {
        return new(
            missing(PathGameData.nationsDataFileName, "nationSides"),
            missingNations(),
            missing(PathGameData.regionsDataFilename, "regions"),
            missing(PathGameData.structuresDataFilename, "structures"),
            missing(PathGameData.unitsDataFileName, "units")
        );

        // A missing nation matters only if it still owns regions, towns or units.
        List<Guid> missingNations()
        {
            var known = nationsOf(scenario).Select(QV_CoreModel.idFromDictionary).ToHashSet();
            var owners = new[]
            {
                (PathGameData.regionsDataFilename, "regions"),
                (PathGameData.structuresDataFilename, "structures"),
                (PathGameData.unitsDataFileName, "units"),
            }
                .SelectMany(kind => living(save, kind.Item1, kind.Item2))
                .Select(entry => ParserUtil.getGuidFromDict(entry, "nationId", Guid.Empty))
                .ToHashSet();
            return known.Count == 0
                ? []
                : [.. nationsOf(save).Select(QV_CoreModel.idFromDictionary).Where(id => !known.Contains(id) && owners.Contains(id))];
        }

        List<Guid> missing(string file, string key)
        {
            var known = entries(scenario, file, key).Select(QV_CoreModel.idFromDictionary).ToHashSet();
            // If this version of the scenario cannot be read, nothing is listed here, because another check refuses such a version.
            return known.Count == 0
                ? []
                : [.. living(save, file, key).Select(QV_CoreModel.idFromDictionary).Where(id => !known.Contains(id))];
        }
    }

    static IEnumerable<Dictionary<string, object?>> living(string folder, string file, string key) =>
        entries(folder, file, key).Where(entry => !ParserUtil.getBooleanFromDict(entry, "isDead", false));

    static IEnumerable<Dictionary<string, object?>> nationsOf(string folder) =>
        entries(folder, PathGameData.nationsDataFileName, "nationSides")
            .SelectMany(side => ParserUtil.getFromDict<List<object?>>(side, "nations") ?? [])
            .OfType<Dictionary<string, object?>>();

    static IEnumerable<Dictionary<string, object?>> entries(string folder, string file, string key)
    {
        try
        {
            return ParserUtil
                .getFromDict<List<object?>>(ParserUtil.load(Path.Combine(folder, file)), key)
                ?.OfType<Dictionary<string, object?>>()
                ?? [];
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            Debugger.LogWarning($"{folder}: {file}: {problem.Message}");
            return [];
        }
    }

    /// <summary>The names of nations, sides, regions, towns and units in a version of the scenario, by their ids.</summary>
    public static Dictionary<Guid, string> namesIn(string scenario)
    {
        var texts = LocalizeManager.Instance.localizedCSV2Dictionary(Path.Combine(scenario, PathGameData.localizationDataFilename));
        Dictionary<Guid, string> names = [];
        foreach (var nation in nationsOf(scenario))
            note(nation);
        foreach (
            var (file, key) in new[]
            {
                (PathGameData.nationsDataFileName, "nationSides"),
                (PathGameData.regionsDataFilename, "regions"),
                (PathGameData.structuresDataFilename, "structures"),
                (PathGameData.unitsDataFileName, "units"),
            }
        )
        foreach (var entry in entries(scenario, file, key))
            note(entry);
        return names;

        void note(Dictionary<string, object?> entry)
        {
            if (ParserUtil.getStringFromDict(entry, "name", "") is { Length: > 0 } name)
                names[QV_CoreModel.idFromDictionary(entry)] = texts?.GetValueOrDefault(name) ?? name;
        }
    }
}
