namespace Orvane.Rules;

/// <summary>Changes the income of chosen regions or structures.</summary>
public abstract class IncomeOfPlacesEffect<T> : CardEffect
    where T : QV_CoreModel, IModificator
{
    protected abstract List<T>? candidates();
    protected abstract int baseIncome(T place);
    protected abstract (ModificatorEffectType effect, string descriptionKey) change { get; }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (valueChange == null || !hasChoice)
            return false;
        possibleTargets = candidates();
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => chooseTargets();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        foreach (var place in targets as List<T> ?? [])
            place.addModificator(
                modificator(
                    change.effect,
                    ModificatorType.Alteration,
                    change.descriptionKey,
                    valueChange!.getModificatorValue(baseIncome(place))
                )
            );
        modifiedModels = targets;
        return [];
    }
}
