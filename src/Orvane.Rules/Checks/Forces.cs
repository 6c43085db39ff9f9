namespace Orvane.Rules.Checks;

/// <summary>Does every unit stand in one place at most, and on ground where it can move?</summary>
sealed class Positions : ScenarioQuestion
{
    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        HashSet<string> placed = [];
        foreach (Thing region in war.all("region"))
        {
            string? ground = war.find("terrain", region.record.text("terrainId"))?.record.text("domain");
            foreach (string id in region.record.records("anchors").SelectMany(slot => slot.texts("units")))
            {
                if (war.find("unit", id) is not { } unit)
                    continue;
                if (!placed.Add(id))
                    yield return new("regions.json", unit.name, $"stands in {region.name} and somewhere else");
                else if (unit.record.texts("unitMoveDomains").All(domain => domain != "Air" && domain != ground))
                    yield return new("regions.json", unit.name, $"cannot stand in {region.name}");
            }
        }
        foreach (Thing structure in war.all("structure"))
        foreach (string id in structure.record.texts("unitsId"))
            if (!placed.Add(id))
                yield return new("structures.json", war.find("unit", id)?.name ?? id, $"stands in {structure.name} and somewhere else");
    }
}

/// <summary>Can every unit do something: fight, lead or carry supplies, with steps to lose?</summary>
sealed class UsefulUnits : ScenarioQuestion
{
    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from unit in war.all("unit")
        let fault = unit.record.number("steps") < 1 ? "has no steps"
        : unit.record.number("stepsCurrent") > unit.record.number("steps") ? "has more steps than it can have"
        : !unit.record.records("attackDomains").Any() ? "can fight nowhere"
        : unit.record.yes("availableAtStart") && !unit.record.yes("canBeBought") ? "waits to be bought, but cannot be"
        : null
        where fault != null
        select new Complaint("units.json", unit.name, fault);
}

/// <summary>Does every town stand in a region, or can a card build it?</summary>
sealed class TownsOnMap : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        var standing = war.all("slot").Select(slot => slot.record.text("structureId")).ToHashSet();
        var built = war.entries.Where(entry => entry.key == "structId").Select(entry => entry.text).ToHashSet();
        return from town in war.all("structure")
            where !standing.Contains(town.id) && !built.Contains(town.id)
            select new Complaint("structures.json", town.name, "stands nowhere, and no card builds it");
    }
}

/// <summary>Does every town stand in one region at most? Its garrison would be there twice.</summary>
sealed class TownsInOnePlace : ScenarioQuestion
{
    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from places in war.all("slot").Select(slot => slot.record.text("structureId")).GroupBy(id => id)
        where places.Count() > 1 && war.find("structure", places.Key) != null
        select new Complaint("regions.json", war.find("structure", places.Key)!.name, "stands in two places");
}

/// <summary>Do all reinforcements arrive before the war is over?</summary>
sealed class TimelyReinforcements : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from arrival in war.all("phase").SelectMany(phase => phase.record.records("reinforcements"))
        let turn = arrival.number("turnNumber")
        where turn < war.scenario.number("firstTurn") || turn > war.scenario.number("lastTurn")
        select new Complaint(
            "phases.json",
            war.find("unit", arrival.texts("units").FirstOrDefault())?.name ?? "reinforcements",
            $"would arrive in turn {turn}, outside the war"
        );
}

/// <summary>Does the war begin within its turns, and does it end in a lifetime?</summary>
sealed class Course : ScenarioQuestion
{
    const int mostTurns = 10_000;

    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        double last = war.scenario.ContainsKey("lastTurn") ? war.scenario.number("lastTurn") : SharedData.defaultTurnCountMax,
            begin = war.scenario.number("turnCount");
        if (last > mostTurns)
            yield return new("scenario.json", war.name, $"would last {last} turns");
        else if (begin < 0 || begin > last)
            yield return new("scenario.json", war.name, $"begins in turn {begin}, outside the war");
    }
}
