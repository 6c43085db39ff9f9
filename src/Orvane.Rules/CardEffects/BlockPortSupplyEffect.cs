using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Stops the supply that some sides get through their ports.</summary>
public sealed class BlockPortSupplyEffect : CardEffect
{
    public List<QV_NationSide>? targetSides { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        targetSides = createModelListFromDict<QV_NationSide>(record, "sideIds");

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(targetSides, id => sc.nationSides[id]);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        hasDuration && targetSides is { Count: > 0 };

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        place(
            [.. targetSides!],
            modificator(ModificatorEffectType.SideBlockPortSupply, ModificatorType.Malus, "CardModificator_BlockPortSupply")
        );
        return [new(CardEffectGUIFeedbackType.SideBlockPortSupply, targetSides!.ToList(), this)];
    }
}
