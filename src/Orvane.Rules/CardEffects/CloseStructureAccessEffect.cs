using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Forbids some sides to enter certain structures.</summary>
public sealed class CloseStructureAccessEffect : CardEffect
{
    public CloseStructureAccessEffect() => possibleTargetTypes = [CardEffectTargetType.Structures];

    public List<QV_NationSide>? targetSides { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        targetSides = createModelListFromDict<QV_NationSide>(record, "sideIds");

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(targetSides, id => sc.nationSides[id]);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasDuration || !hasChoice || targetSides is not { Count: > 0 })
            return false;
        possibleTargets = structureSelection?.structures().toList;
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => chooseTargets(chooser: card?.side);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (targets is not List<QV_Structure> { Count: > 0 } structures)
            return null;
        place(
            structures,
            modificator(ModificatorEffectType.StructureCloseAccess, ModificatorType.Malus, "CardModificator_CloseStructureAccess") with
            {
                refIds = targetSides!.ConvertAll(side => side.id),
            }
        );
        return [new(CardEffectGUIFeedbackType.StructureCloseAccess, structures, 1, this)];
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc) =>
        [new(CardEffectGUIFeedbackType.StructureCloseAccess, modifiedModels, 0, this)];
}
