using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Forbids units to move, or allows it again.</summary>
public sealed class LockUnitsEffect : ZoneEffect
{
    const double EPSILON = 0.01;

    public LockUnitsEffect() =>
        possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks, CardEffectTargetType.PreviousTarget];

    public UnitMovementStatus action { get; set; }

    bool locks => action == UnitMovementStatus.LockMovement;

    protected override void define(Dictionary<string, object?> record)
    {
        action = getEnumFromDict(record, "action", UnitMovementStatus.None);
        if (targetType != CardEffectTargetType.PreviousTarget)
            defineZone(record, "restZone");
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (action == UnitMovementStatus.None || lacksZone || !hasDuration)
            return false;
        if (targetType is not (CardEffectTargetType.Stacks or CardEffectTargetType.Units))
            return true;
        if (!hasChoice)
            return false;
        possibleTargets = targetType == CardEffectTargetType.Stacks ? stacksInZone(sc) : selectedAnywhere()?.FindAll(fits);
        return possibleTargets is { Count: > 0 };
    }

    // If the card forbids moves, it affects only units that can move now. If it allows moves, it affects only units that cannot.
    bool fits(QV_Unit unit) => locks ? unit.moveRange(true) >= EPSILON : unit.moveRange(true) < 1;

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) =>
        targetType != CardEffectTargetType.PreviousTarget
            ? chooseTargets(locks ? "CardsGUI_Lock" : "CardsGUI_Unlock")
            : takeOver(previousTargets, previousTargets is List<QV_UnitStackList> ? _ => true : fits);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var units = getModelsToModify();
        if (units.Count == 0)
            return null;
        place(
            units,
            locks
                ? modificator(ModificatorEffectType.LockMoveModifier, ModificatorType.Malus, "CardModificator_LockUnit", 1)
                : modificator(ModificatorEffectType.LockMoveModifier, ModificatorType.Bonus, "CardModificator_UnlockUnit")
        );
        return
        [
            new(CardEffectGUIFeedbackType.UpdateRegionStacks, regionsOf(units, sc), this),
            new(locks ? CardEffectGUIFeedbackType.UnitsLocked : CardEffectGUIFeedbackType.UnitsUnlocked, units, this),
        ];
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc) =>
        [new(locks ? CardEffectGUIFeedbackType.UnitsUnlocked : CardEffectGUIFeedbackType.UnitsLocked, modifiedModels, this)];
}
