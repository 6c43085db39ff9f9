using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Forbids some sides to play cards.</summary>
public sealed class ForbidCardPlayEffect : CardEffect
{
    public ForbidCardPlayEffect() => canBeAppliedInBattle = true;

    public List<QV_NationSide>? targetSides { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        targetSides = createModelListFromDict(record, "targetSides", targetSides);

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(targetSides, id => sc.nationSides[id]);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        hasDuration
        && targetSides is { Count: > 0 }
        && (duration!.type != CardEffectDurationType.ThisBattle || bc?.canPlayNonPursuitCards == true);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        place(
            [.. targetSides!],
            modificator(ModificatorEffectType.ForbidCardPlay, ModificatorType.Malus, "CardModificator_ForbidCardPlay")
        );
        return [];
    }
}
