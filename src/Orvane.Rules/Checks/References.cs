namespace Orvane.Rules.Checks;

/// <summary>Does every id name something, and something of the right kind?</summary>
sealed class References : ScenarioQuestion
{
    public override bool breaksWar => true;

    static readonly Dictionary<string, string> kindOfKey = new Dictionary<string, string>
    {
        ["side"] = "sideId sideIds stacksSide compSideIds occupyingSideId suppliedSides sideOrder besiegerIds targetSideId targetSides",
        ["nation"] = "nationId mainNation destinationNation",
        ["unit"] =
            "combatUnits units unitsId highlightedUnit leader loadedUnits tempLeader transportId triggerUnits eliminatedUnits convertInto",
        ["region"] =
            "arrivalRegion regionA regionB region1Id region2Id destRegionId highlightRegion highlightPath regions regionsToFrame destinationRegion capitalRegion",
        ["structure"] = "structureId structuresIds structId destStructIds destinationStructure occupiedStructures",
        ["terrain"] = "terrainId",
        ["card"] = "cardIds triggerCards neededCards",
        ["condition"] = "vcId",
    }
        .SelectMany(pair => pair.Value.Split(' ').Select(key => (key, kind: pair.Key)))
        .ToDictionary(pair => pair.key, pair => pair.kind);

    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        var known = war.things.Where(thing => thing.id != "").ToLookup(thing => thing.id, thing => thing.kind);
        foreach (Entry entry in war.entries)
        {
            if (entry.key == "id" || !Guid.TryParse(entry.text, out _))
                continue;
            if (!known[entry.text].Any())
                yield return new(entry.file, entry.owner, $"{entry.key} names nothing that exists ({entry.text})");
            else if (kindOfKey.TryGetValue(entry.key, out string? kind) && !known[entry.text].Contains(kind))
                yield return new(entry.file, entry.owner, $"{entry.key} should name a {kind}, but names a {known[entry.text].First()}");
        }
    }
}

/// <summary>Does every id belong to one thing alone?</summary>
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
