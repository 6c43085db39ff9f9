namespace Orvane.Rules;

/// <summary>Changes how easily a side finds hidden units. A positive value makes it harder.</summary>
public sealed class DiscoveryRollModifierEffect : CardEffect
{
    public QV_NationSide? targetSide { get; set; }

    protected override void define(Dictionary<string, object?> record) => targetSide = Placeholder.from<QV_NationSide>(record, "sideId");

    protected override void updateIdModelsImpl(ScenarioController sc) => targetSide = sc.nationSides.registered(targetSide);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        targetSide != null && valueChange != null;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        place(
            [targetSide!],
            modificator(ModificatorEffectType.ReconModifier, ModificatorType.Alteration, "", valueChange!.getValue()) with
            {
                description = "Discovery Roll Modifier for side",
            }
        );
        return [];
    }
}
