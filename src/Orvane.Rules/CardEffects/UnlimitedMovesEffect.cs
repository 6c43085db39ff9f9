namespace Orvane.Rules;

/// <summary>Gives units unlimited moves.</summary>
public sealed class UnlimitedMovesEffect : CardEffect
{
    public UnlimitedMovesEffect() => possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks];

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasDuration || !hasChoice)
            return false;
        possibleTargets = targetType switch
        {
            CardEffectTargetType.Stacks => stackSelection?.stacks(sc.regions, null, null),
            CardEffectTargetType.Units => unitSelection?.units().toUnit(),
            _ => null,
        };
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => chooseTargets();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var units = getModelsToModify();
        if (units.Count == 0)
            return null;
        place(units, modificator(ModificatorEffectType.UnlimitedMove, ModificatorType.Bonus, "CardModificator_UnlimitedMovement"));
        return [new(CardEffectGUIFeedbackType.UpdateRegionStacks, regionsOf(units, sc), this)];
    }
}
