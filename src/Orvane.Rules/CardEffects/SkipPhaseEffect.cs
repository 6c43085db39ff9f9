using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Skips some phases of some sides.</summary>
public sealed class SkipPhaseEffect : CardEffect
{
    public List<GamePhaseType>? skippedPhases { get; set; }
    public List<QV_NationSide>? targetSides { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        skippedPhases = createEnumListFromDict(record, "skippedPhases", GamePhaseType.None) ?? skippedPhases;
        targetSides = createModelListFromDict(record, "sideIds", targetSides);
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(targetSides, id => sc.nationSides[id]);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        hasDuration && skippedPhases is { Count: > 0 } && targetSides is { Count: > 0 };

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var skip = modificator(ModificatorEffectType.SkipPhase, ModificatorType.Alteration, "CardModificator_SkipPhase") with
        {
            refIds = targetSides!.ConvertAll(side => side.id),
        };
        foreach (var type in skippedPhases!.Distinct())
            if (PhaseController.isIndispensable(type))
                Debugger.LogWarning($"Card {card?.name}: no turn can do without {type}, so it is not skipped");
            else
                sc.phases.getPhase(type)?.addModificator(new Modificator(skip));
        return [];
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        foreach (var type in skippedPhases ?? [])
            sc.phases.getPhase(type)?.removeModificators(id, true);
        return null;
    }
}
