using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Entrenches stacks, or removes their trenches. Stacks that move on lose their trenches.</summary>
public sealed class StackEntrenchmentEffect : CardEffect
{
    public StackEntrenchmentEffect() => possibleTargetTypes = [CardEffectTargetType.Stacks];

    public TrenchLevelType level { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        level = getEnumFromDict(record, "trenchLevel", TrenchLevelType.None);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasChoice)
            return false;
        possibleTargets = stackSelection?.stacks(sc.regions, null, null)?.FindAll(stack => stack.toStack().entrenchedLevel() != level);
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => chooseTargets();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var units = getModelsToModify();
        foreach (var unit in units)
            unit.setEntrenched(false);
        if (level != TrenchLevelType.None)
            place(
                units,
                modificator(
                    level switch
                    {
                        TrenchLevelType.Low => ModificatorEffectType.EntrenchedLow,
                        TrenchLevelType.Medium => ModificatorEffectType.EntrenchedMedium,
                        _ => ModificatorEffectType.EntrenchedHigh,
                    },
                    ModificatorType.Alteration,
                    "CardModificator_SetTrenchLevel",
                    removable: true
                )
            );
        return [new(CardEffectGUIFeedbackType.UpdateRegionStacks, regionsOf(units, sc), this)];
    }
}
