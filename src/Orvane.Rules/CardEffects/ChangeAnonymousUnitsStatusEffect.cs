using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes the counters of a side hide the kind of its units, or show it again. The end of the card does not undo this.</summary>
public sealed class ChangeAnonymousUnitsStatusEffect : CardEffect
{
    public QV_NationSide? targetSide { get; set; }
    public EnableAction status { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        targetSide = Placeholder.from<QV_NationSide>(record, "sideId");
        status = getEnumFromDict(record, "anonymousStatus", EnableAction.None);
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => targetSide = sc.nationSides.registered(targetSide);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        targetSide != null && status != EnableAction.None && targetSide.anonymousUnits != (status == EnableAction.Enable);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        targetSide!.anonymousUnits = status == EnableAction.Enable;
        return [new(CardEffectGUIFeedbackType.UpdateRegionStacks, this)];
    }
}
