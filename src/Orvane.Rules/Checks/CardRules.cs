using Record = System.Collections.Generic.Dictionary<string, object?>;

namespace Orvane.Rules.Checks;

/// <summary>Checks that every card can be drawn and played at some time, and that it has an effect.</summary>
sealed class PlayableCards : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from card in war.all("card")
        let fault = !card.record.ContainsKey("sideId") ? "has no sideId, so nobody can draw it"
        : !card.record.texts("playablePhases").Any() ? "can be played in no phase"
        : !card.record.records("effects").Any() ? "does nothing"
        : card.record.yes("forceDrawOnTurn") && card.record.number("forcedDrawTurn") > war.lastTurn ? "would be drawn after the war"
        : card.record.yes("inDeckDuringTurnRange") && card.record.number("firstTurn") > war.lastTurn ? "comes into play after the war"
        : null
        where fault != null
        select new Complaint("cards.json", card.name, fault);
}

/// <summary>Checks that every card effect has the parameters that its kind needs. Without them the card can
/// never be played, or does nothing.</summary>
sealed class WholeEffects : ScenarioQuestion
{
    static readonly ILookup<string, string> needs = """
        duration: AttackChange MoraleChange SideAttackChange SideMoraleChange MPChange UnlimitedMoves ImmobilizeUnits AllowUnitsInZone ForbidDomainMoves ForbidMovesDiplomacy
        valueChange: AttackChange MoraleChange SideAttackChange SideMoraleChange MPChange SideIncomeChange SetRegionIncome SetStructureIncome SetUnitCost SiegeRollModifier PursuitModifier TensionIndexChange VPChange
        targetChoice: MPChange UnlimitedMoves ImmobilizeUnits ReviveUnits SetStructureIncome
        moveDomains: MPChange
        zone: AllowUnitsInZone ExtraRegionIncome
        content: DisplayMessage
        """.Split('\n').Select(line => line.Split(": ")).SelectMany(line =>
        line[1].Trim().Split(' ').Select(kind => (kind, need: line[0].Trim()))
    ).ToLookup(pair => "CE_" + pair.kind, pair => pair.need);

    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from effect in war.all("effect")
        let kind = effect.record.word<CardEffectType>("type")
        let parameters = effect.record.GetValueOrDefault("effectParameters") as Record ?? []
        from need in needs[$"{kind}"]
        where !parameters.ContainsKey(need)
        // An effect that takes over the targets of the previous effect needs no `targetChoice`.
        where need != "targetChoice" || parameters.text("targetType")?.EndsWith("PreviousTarget", StringComparison.Ordinal) != true
        select new Complaint("cards.json", effect.name, $"{kind} has no {need}");
}

/// <summary>Checks that each path highlighted by a message leads along connections.</summary>
sealed class PointedWays : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        var joined = war.all("connection")
            .SelectMany(c =>
                new[] { (c.record.text("regionA"), c.record.text("regionB")), (c.record.text("regionB"), c.record.text("regionA")) }
            )
            .ToHashSet();
        return from effect in war.all("effect")
            let way = (effect.record.GetValueOrDefault("effectParameters") as Record ?? []).texts("highlightPath").ToList()
            where way.Zip(way.Skip(1)).Any(step => !joined.Contains(step))
            select new Complaint("cards.json", effect.name, "a message points out a way that nobody can go");
    }
}

/// <summary>Checks that every victory condition can be met. For example, it must name the places that have to be held, or the units that
/// have to be destroyed.</summary>
sealed class Aims : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from aim in war.all("condition")
        let r = aim.record
        let fault = r.word<VictoryConditionType>("type") switch
        {
            VictoryConditionType.OccupiedZone when !r.ContainsKey("occupyingSideId") => "does not say who has to hold it",
            VictoryConditionType.OccupiedZone when !r.texts("occupiedStructures").Any() && !r.ContainsKey("occupiedZone") =>
                "names no place to hold",
            VictoryConditionType.EliminatedUnits when !r.texts("eliminatedUnits").Any() && !r.texts("eliminatedNations").Any() =>
                "names nobody to destroy",
            VictoryConditionType.TensionIndex when !war.scenario.yes("usesTensionIndex") =>
                "waits for a tension that this war does not know",
            _ => null,
        }
        where fault != null
        select new Complaint("scenario.json", aim.name, fault);
}

/// <summary>Checks that every victory condition is of a kind that exists. Otherwise nobody can win or lose by it.</summary>
sealed class KnownVictories : ScenarioQuestion
{
    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from aim in war.all("condition")
        where VictoryCondition.create(aim.record.word<VictoryConditionType>("type")) == null
        let said = aim.record.text("type") ?? ""
        select new Complaint(
            "scenario.json",
            aim.name,
            $"type says {said}, which is no kind of victory{Spelling.hint(said, Enum.GetNames<VictoryConditionType>())}"
        );
}
