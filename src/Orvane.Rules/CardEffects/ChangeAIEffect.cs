using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Gives computer players new aims, for a whole side or for certain units.</summary>
public sealed class ChangeAIEffect : CardEffect
{
    /// <summary>A profile for the listed units. If none are listed, it applies to the whole side.</summary>
    public readonly record struct ChangeAIProfile(AI_Profile aiProfile, Guid nationSideGuid, List<Guid> matchingUnits);

    public List<ChangeAIProfile>? changeAIProfiles { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        changeAIProfiles = getFromDict<IList>(record, "states")
            ?.OfType<Dictionary<string, object?>>()
            .Where(state => state.Count > 0)
            .Select(read)
            .ToList();

    ChangeAIProfile read(Dictionary<string, object?> state)
    {
        var profile = new AI_Profile();
        profile.loadFromDictionary(state, out var units);
        return new(profile, getGuidFromDict(state, "side", Guid.Empty), units);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        changeAIProfiles is { Count: > 0 };

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        changeMinds(sc);
        return [];
    }

    public void changeMinds(ScenarioController sc)
    {
        foreach (var change in changeAIProfiles ?? [])
            sc.players.with(sc.nationSides[change.nationSideGuid])
                ?.aiMind?.behaviour.applyAIProfileTo(change.aiProfile, change.matchingUnits);
    }
}
