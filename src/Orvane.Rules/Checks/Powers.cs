namespace Orvane.Rules.Checks;

/// <summary>Checks that every side has what it needs to play and to be told apart from the others.</summary>
sealed class WholeSides : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        var inOrder = war.scenario.texts("sideOrder").ToHashSet(StringComparer.OrdinalIgnoreCase);
        return from side in war.all("side")
            let fault = !side.record.yes("neutral") && !inOrder.Contains(side.id) ? "is missing in sideOrder and would never play"
            : string.IsNullOrEmpty(side.record.text("sideColor")) ? "has no sideColor"
            : side.record.records("nations").All(nation => nation.text("id") != side.record.text("mainNation"))
                ? "has no mainNation among its nations"
            : side.record.word<FOWType>("fowType") != default && !side.record.ContainsKey("fowViewRange")
                ? "has a fowType, but no fowViewRange"
            : null
            where fault != null
            select new Complaint("nations.json", side.name, fault);
    }
}

/// <summary>Checks that every main port is a port, and every main airport an airport.</summary>
sealed class MainPorts : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from nation in war.all("nation")
        from pair in new[] { (key: "mainPort", mark: "isPort"), (key: "mainAirport", mark: "isAirport") }
        let town = war.find("structure", nation.record.text(pair.key))
        where town != null && !town.record.yes(pair.mark)
        select new Complaint("nations.json", nation.name, $"{pair.key} names {town.name}, which does not say {pair.mark}");
}
