namespace Orvane.Rules.Checks;

/// <summary>Checks that every id names an object of the right kind. The game ignores an id that names nothing, so the war goes on,
/// but it is nearly always a mistake.</summary>
class References : ScenarioQuestion
{
    static readonly Dictionary<string, string> kindOfKey = new Dictionary<string, string>
    {
        ["side"] = "sideId sideIds stacksSide compSideIds occupyingSideId suppliedSides sideOrder besiegerIds targetSideId targetSides",
        ["nation"] = "nationId mainNation destinationNation originNationId",
        ["unit"] =
            "combatUnits units unitsId highlightedUnit leader loadedUnits tempLeader transportId triggerUnits eliminatedUnits convertInto",
        ["region"] =
            "arrivalRegion regionA regionB region1Id region2Id destRegionId highlightRegion highlightPath regions regionsToFrame destinationRegion capitalRegion",
        ["structure"] = "structureId structuresIds structId destStructIds destinationStructure occupiedStructures mainPort mainAirport",
        ["terrain"] = "terrainId",
        ["card"] = "cardIds triggerCards neededCards",
        ["condition"] = "vcId",
    }
        .SelectMany(pair => pair.Value.Split(' ').Select(key => (key, kind: pair.Key)))
        .ToDictionary(pair => pair.key, pair => pair.kind);

    /// <summary>Whether the game needs the reference: a region needs its terrain, and a connection its two regions.</summary>
    protected static bool isNeeded(string key) => key is "terrainId" or "regionA" or "regionB";

    protected virtual bool concerns(string key) => !isNeeded(key);

    public sealed override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        var known = war
            .things.Where(thing => thing.id != "")
            .ToLookup(thing => thing.id, thing => thing.kind, StringComparer.OrdinalIgnoreCase);
        foreach (Entry entry in war.entries)
        {
            // Neither `id`, which is the object's own id, nor `scenarioId`, which belongs to a match, is checked. An empty id means "none",
            // which is a fault only if the game needs the reference.
            if (
                entry.key is "id" or "scenarioId"
                || !concerns(entry.key)
                || !Guid.TryParse(entry.text, out var id)
                || id == Guid.Empty && !isNeeded(entry.key)
            )
                continue;
            if (!known[entry.text].Any())
                yield return new(entry.file, entry.owner, $"{entry.key} names nothing that exists ({entry.text})");
            else if (kindOfKey.TryGetValue(entry.key, out string? kind) && !known[entry.text].Contains(kind))
                yield return new(entry.file, entry.owner, $"{entry.key} should name a {kind}, but names a {known[entry.text].First()}");
        }
    }
}

/// <summary>Checks that every region has its terrain, and every connection its two regions.</summary>
sealed class NeededReferences : References
{
    public override bool breaksWar => true;

    protected override bool concerns(string key) => isNeeded(key);
}

/// <summary>Checks that no two objects have the same id.</summary>
sealed class LastingIds : ScenarioQuestion
{
    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        war
            .things.Where(thing => thing.id != "")
            .GroupBy(thing => thing.id)
            .Where(same => same.Count() > 1)
            .Select(same => new Complaint(same.Last().file, same.Last().name, $"has the id of {same.First().name}"));
}
