namespace Orvane.Rules;

/// <summary>The phase in which reinforcements arrive. It also owns the schedule for the whole war.</summary>
public partial class ZUN_PhaseReinforcement : QV_Phase
{
    // The ids of the card effects that have already been applied in this phase. Saved, so that units are not healed again if the war is
    // loaded in the middle of the phase.
    readonly HashSet<Guid> appliedEffects = [];
    readonly List<Reinforcement> schedule = [];
    Due due = Due.nothing;

    /// <summary>The scheduled reinforcements: first those of the scenario, then those created during the game.</summary>
    public IReadOnlyList<Reinforcement> properties => schedule;

    /// <summary>The reinforcement that is arriving now, while the player chooses its units or its destination. Null otherwise.</summary>
    public Reinforcement? arriving { get; private set; }

    /// <summary>The units that arrived or were refused in this phase.</summary>
    public List<ReinforcementArrived> results { get; } = [];

    // The results as read from a file. They are kept here until all units have been loaded.
    List<Dictionary<string, object?>> leftResults = [];

    // Whether all arrivals are over, and the player only reads the results. Saved, so that refused
    // units are not refused again after loading.
    bool isDone;

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Reinforcements);
        showNextPhaseButton = false;
        due = Due.nothing;
        results.Clear();
        isDone = false;
        appliedEffects.Clear();
        if (loading)
            schedule.Clear();
    }

    public override bool canExecute(ScenarioController sc) => !findDue(sc).isEmpty;

    public override bool initialize(ScenarioController sc)
    {
        due = isDone ? Due.nothing : findDue(sc);
        foreach (var card in due.cards)
            sc.cards.addToRecentlyActive(card);
        return !due.isEmpty || results.Count > 0;
    }

    public void addReinforcement(Reinforcement? reinforcement)
    {
        if (reinforcement != null)
            schedule.Add(reinforcement);
    }

    /// <summary>Removes all reinforcements that this effect has scheduled.</summary>
    public void removeReinforcements(CardEffect? effect)
    {
        if (effect != null)
            schedule.RemoveAll(reinforcement => ReferenceEquals(reinforcement.cardEffect, effect));
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        var additional = schedule.Where(reinforcement => reinforcement.additional).ToList();
        if (additional.Count > 0)
            record["addReinforcements"] = additional.ConvertAll(one => (object?)one.toDictionary());
        if (appliedEffects.Count > 0)
            record["appliedEffects"] = appliedEffects.Select(id => (object?)id.ToString()).ToList();
        if (results.Count > 0)
            record["arrived"] = results.ConvertAll(one =>
            {
                var arrived = one.result.toDictionary();
                arrived["card"] = one.card?.id.ToString();
                return (object?)arrived;
            });
        if (isDone)
            record["allArrived"] = true;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (!base.fromDictionary(dictionary))
            return false;
        if (ParserUtil.find(dictionary, "reinforcements", out var ofScenario))
        {
            schedule.Clear();
            read(ofScenario);
        }
        read(ParserUtil.getFromDict<List<object?>>(dictionary, "addReinforcements"));
        leftResults = [.. ParserUtil.getFromDict<List<object?>>(dictionary, "arrived")?.OfType<Dictionary<string, object?>>() ?? []];
        isDone = ParserUtil.getBooleanFromDict(dictionary, "allArrived", false);
        appliedEffects.UnionWith(ParserUtil.getGuidListFromDict(dictionary, "appliedEffects", null) ?? []);
        return true;
    }

    void read(object? records)
    {
        foreach (var record in (records as List<object?> ?? []).OfType<Dictionary<string, object?>>())
        {
            var reinforcement = new Reinforcement();
            if (reinforcement.fromDictionary(record))
                schedule.Add(reinforcement);
        }
    }

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var reinforcement in schedule)
            reinforcement.updateIdModels(sc);
        results.AddRange(
            leftResults.Select(one => new ReinforcementArrived(
                ReinforcementResult.from(one, sc),
                sc.cards[ParserUtil.getGuidFromDict(one, "card", Guid.Empty)]
            ))
        );
        leftResults = [];
    }
}
