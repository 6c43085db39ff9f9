namespace Orvane.Rules;

/// <summary>Supplies stacks although they are cut off.</summary>
public sealed class SupplyStackEffect : CardEffect
{
    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasChoice || !hasDuration)
            return false;
        possibleTargets = stackSelection
            ?.stacks(sc.regions, null, null)
            ?.FindAll(stack => sc.regions.regionWith(stack.firstUnit, true, false) is { } region && !region.isSupplied());
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => chooseTargets("CardsGUI_Supply_Short");

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var units = getModelsToModify();
        if (units.Count == 0)
            return null;
        place(
            units,
            modificator(ModificatorEffectType.SuppliedByCard, ModificatorType.Bonus, "") with
            {
                description = $"Supplied by Card {card?.name}",
            }
        );
        foreach (var unit in units)
            unit.removeModificators(ModificatorEffectType.SupplyPenalty, true);
        return [new(CardEffectGUIFeedbackType.UnitsSupplied, units, this)];
    }
}
