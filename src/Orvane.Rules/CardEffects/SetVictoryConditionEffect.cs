using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Switches conditions for victory or defeat on or off.</summary>
public sealed class SetVictoryConditionEffect : CardEffect
{
    public SetVictoryConditionEffect() => duration = new(CardEffectDurationType.Permanent);

    public VictoryConditionType vcType { get; set; }
    public EnableAction action { get; set; }
    public Guid customVCId { get; set; }
    public List<QV_NationSide>? sides { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        vcType = getEnumFromDict(record, "vcType", VictoryConditionType.None);
        action = getEnumFromDict(record, "action", EnableAction.None);
        if (vcType == VictoryConditionType.Custom)
            customVCId = getGuidFromDict(record, "vcId", Guid.Empty);
        sides = createModelListFromDict<QV_NationSide>(record, "sideIds");
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(sides, id => sc.nationSides[id]);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (action == EnableAction.None || sc.current is not { } scenario)
            return false;
        var meant = vcType switch
        {
            VictoryConditionType.HighestVP => scenario.victoryConditions(vcType),
            VictoryConditionType.GoalVP when sides is { Count: > 0 } => scenario.victoryConditions(vcType),
            VictoryConditionType.Custom when scenario.victoryCondition(customVCId) is { } custom => [custom],
            _ => [],
        };
        if (meant.Count == 0)
            return false;
        // The victory conditions of sides that the card does not name are left out. The card can be played even if no condition is left.
        possibleTargets =
            vcType == VictoryConditionType.GoalVP ? meant.FindAll(condition => condition.side is { } side && sides!.Contains(side)) : meant;
        return true;
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => takeAll();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var (effect, key) =
            action == EnableAction.Enable
                ? (ModificatorEffectType.EnableVictoryCondition, "CardModificator_EnableVC")
                : (ModificatorEffectType.DisableVictoryCondition, "CardModificator_DisableVC");
        place(
            (List<VictoryCondition>)targets!,
            modificator(effect, ModificatorType.Alteration, key) with
            {
                phase = GamePhaseType.EndTurn,
            }
        );
        return [];
    }
}
