namespace Orvane.Rules.Checks;

/// <summary>Checks that no unit is in two places.</summary>
sealed class Positions : ScenarioQuestion
{
    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        HashSet<string> placed = [];
        return from place in war.all("region").Concat(war.all("structure"))
            from id in place.kind == "region"
                ? place.record.records("anchors").SelectMany(slot => slot.texts("units"))
                : place.record.texts("unitsId")
            where war.find("unit", id) != null && !placed.Add(id)
            select new Complaint(place.file, war.find("unit", id)!.name, $"stands in {place.name} and somewhere else");
    }
}

/// <summary>Checks that all units can be in the region or town where they are or will arrive, and that no stack contains units of several
/// sides.</summary>
sealed class FitPlaces : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        foreach (Thing region in war.all("region"))
        foreach (var stack in region.record.records("anchors").SelectMany(stacksIn))
        {
            var units = stack.Select(id => war.find("unit", id)).OfType<Thing>().ToList();
            foreach (Thing unit in units)
                if (!canStand(war, unit, region))
                    yield return new("regions.json", unit.name, $"cannot stand in {region.name}");
            var sides = units.Select(unit => war.sideOf(unit.record.text("nationId"))).OfType<Thing>().Distinct().ToList();
            if (sides.Count > 1)
                yield return new(
                    "regions.json",
                    region.name,
                    $"units of {string.Join(" and ", sides.Select(side => side.name))} stand in one stack"
                );
        }
        foreach (Thing town in war.all("structure"))
        foreach (var unit in town.record.texts("unitsId").Select(id => war.find("unit", id)).OfType<Thing>())
            if (needs(unit) is { } key && !town.record.yes(key))
                yield return new("structures.json", unit.name, $"cannot be in {town.name}, which does not say {key}");
        foreach (var arrival in war.all("phase").SelectMany(phase => phase.record.records("reinforcements")))
            if (war.find("region", arrival.text("destinationRegion")) is { } region)
                foreach (var unit in arrival.texts("units").Select(id => war.find("unit", id)).OfType<Thing>())
                    if (!canStand(war, unit, region))
                        yield return new("phases.json", unit.name, $"would arrive in {region.name}, where it cannot stand");

        static IEnumerable<List<string>> stacksIn(Dictionary<string, object?> slot) =>
            (slot.GetValueOrDefault("units") as List<object?> ?? [])
                .OfType<List<object?>>()
                .Select(stack => stack.OfType<string>().ToList());
    }

    /// <summary>The key that a town must have so that the unit can be inside. Null for land units, which can be in every town.</summary>
    static string? needs(Thing unit) =>
        ParserUtil.createEnumListFromDict(unit.record, "unitMoveDomains", DomainType.None)?.FirstOrDefault() switch
        {
            DomainType.Sea => "isPort",
            DomainType.Air => "isAirport",
            _ => null,
        };

    /// <summary>Whether the unit can be in the region. Units that cannot move at all may be anywhere.</summary>
    static bool canStand(ScenarioFiles war, Thing unit, Thing region)
    {
        var domains = ParserUtil.createEnumListFromDict(unit.record, "unitMoveDomains", DomainType.None) ?? [];
        var ground = war.groundOf(region);
        return domains.Count == 0 || ground == DomainType.None || domains.Any(domain => domain == DomainType.Air || domain == ground);
    }
}

/// <summary>Checks that every unit has strength points and can do something: fight, lead, transport or supply. A combat unit
/// must also be of use when it has lost half its strength.</summary>
sealed class UsefulUnits : ScenarioQuestion
{
    static readonly (string full, string weakened)[] factors =
    [
        ("moraleFactor", "moralFactorAltered"),
        ("movementFactor", "movementFactorAltered"),
    ];

    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from unit in war.all("unit")
        let r = unit.record
        // A leader has two strength points, whatever the file says.
        let isLeader = r.word<UnitCategoryType>("category") == UnitCategoryType.Leader
        let fault = r.number("steps") < 1 && !isLeader ? "has no steps"
        : r.number("steps") > 1 && !r.ContainsKey("stepsCurrent") ? "lacks stepsCurrent, so it begins with 1 step"
        : r.number("stepsCurrent") > Math.Max(r.number("steps"), isLeader ? 2 : 0) ? "has more steps than it can have"
        : isLeader && !r.records("attackDomains").Any(domain => domain.yes("isLeader"))
            ? "leads nowhere, because no entry of attackDomains says isLeader"
        : !isLeader
        && !r.yes("isSupply")
        && r.number("transportCapacity") < 1
        && !r.records("attackDomains").Any(domain => domain.yes("canFight"))
            ? "can fight nowhere, because no entry of attackDomains says canFight"
        : r.word<UnitCategoryType>("category") == UnitCategoryType.Combat
        && r.number("steps") > 1
        && Array.Find(factors, key => r.number(key.full) > 0 && !r.ContainsKey(key.weakened)) is { weakened: { } key }
            ? $"lacks {key}, so this is 0 once it has lost half its steps"
        : null
        where fault != null
        select new Complaint("units.json", unit.name, fault);
}

/// <summary>Checks that every town is in a region or can be built by a card, and that no region has two towns, because the game uses only
/// the first.</summary>
sealed class TownsOnMap : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        var standing = war.all("slot").Select(slot => slot.record.text("structureId")).ToHashSet();
        var used = war.all("region")
            .Select(region => region.record.records("anchors").FirstOrDefault(isForTown)?.text("structureId"))
            .ToHashSet();
        var built = war.entries.Where(entry => entry.key == "structId").Select(entry => entry.text).ToHashSet();
        return from town in war.all("structure")
            where !used.Contains(town.id) && !built.Contains(town.id)
            select new Complaint(
                "structures.json",
                town.name,
                standing.Contains(town.id) ? "stands in a region that has another town" : "stands nowhere, and no card builds it"
            );
    }

    static bool isForTown(Dictionary<string, object?> slot) => slot.word<RegionAnchorType>("type") == RegionAnchorType.Structure;
}

/// <summary>Checks that no town is in two regions. Otherwise its garrison would exist twice.</summary>
sealed class TownsInOnePlace : ScenarioQuestion
{
    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from places in war.all("slot").Select(slot => slot.record.text("structureId")).GroupBy(id => id)
        where places.Count() > 1 && war.find("structure", places.Key) != null
        select new Complaint("regions.json", war.find("structure", places.Key)!.name, "stands in two places");
}

/// <summary>Checks that all reinforcements arrive during the war.</summary>
sealed class TimelyReinforcements : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from arrival in war.all("phase").SelectMany(phase => phase.record.records("reinforcements"))
        let turn = arrival.number("turnNumber")
        where turn < war.scenario.number("firstTurn") || turn > war.lastTurn
        select new Complaint(
            "phases.json",
            war.find("unit", arrival.texts("units").FirstOrDefault())?.name ?? "reinforcements",
            $"would arrive in turn {turn}, outside the war"
        );
}

/// <summary>Checks that the war does not begin after its last turn, and is not absurdly long.</summary>
sealed class Course : ScenarioQuestion
{
    const int mostTurns = 10_000;

    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        double begin = war.scenario.number("turnCount");
        if (war.lastTurn > mostTurns)
            yield return new("scenario.json", war.name, $"would last {war.lastTurn} turns");
        else if (begin < 0 || begin > war.lastTurn)
            yield return new("scenario.json", war.name, $"begins in turn {begin}, outside the war");
    }
}

/// <summary>Checks that there is at least one turn to play.</summary>
sealed class TurnsToPlay : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        if (war.lastTurn < 1)
            yield return new("scenario.json", war.name, $"lastTurn says {war.lastTurn}, so the war is over before it begins");
    }
}
