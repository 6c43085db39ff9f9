using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Gives move points to units or takes them away.</summary>
public sealed class MovementPointsChangeEffect : ZoneEffect
{
    const double EPSILON = 0.01;

    public MovementPointsChangeEffect() =>
        possibleTargetTypes = [CardEffectTargetType.PreviousTarget, CardEffectTargetType.Stacks, CardEffectTargetType.Units];

    public bool targetMustBeSupplied { get; set; }
    public bool targetMustNotBeLocked { get; set; }
    public List<DomainType>? moveDomains { get; set; }

    /// <summary>Whether the effect changes the move points of armies that are chosen when the card is played.</summary>
    public bool isForArmies => stackSelection != null && moveDomains?.Contains(DomainType.Land) == true;

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        targetMustBeSupplied = getBooleanFromDict(record, "mustBeSupplied", false);
        targetMustNotBeLocked = getBooleanFromDict(record, "mustNotBeLocked", false);
        moveDomains = createEnumListFromDict(record, "moveDomains", DomainType.None);
        if (targetMustBeSupplied && targetType == CardEffectTargetType.Stacks)
            stackSelection?.setSuppliedStacks(true);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasDuration || valueChange == null || moveDomains is not { Count: > 0 })
            return false;
        if (targetType == CardEffectTargetType.PreviousTarget)
            return true;
        if (targetChoice == null || lacksZone)
            return false;
        possibleTargets = targetType switch
        {
            CardEffectTargetType.Stacks => stacksInZone(sc)
                .FindAll(stack => isFree(stack.toStack().moveRange(true)) && stack.toUnit().Exists(fits)),
            CardEffectTargetType.Units => selectedAnywhere()?.FindAll(unit => isFree(unit.moveRange(true)) && fits(unit)),
            _ => null,
        };
        return possibleTargets is { Count: > 0 };
    }

    bool isFree(double moveRange) => !targetMustNotBeLocked || moveRange >= EPSILON;

    bool fits(QV_Unit unit) => unit.hasMoveDomain(moveDomains) && (!targetMustBeSupplied || unit.isSupplied());

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) =>
        targetType == CardEffectTargetType.PreviousTarget
            ? takeOver(previousTargets, unit => unit.hasMoveDomain(moveDomains))
            : chooseTargets("CardsGUI_MP");

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var units = getModelsToModify(targetType == CardEffectTargetType.Stacks ? fits : null);
        if (units.Count == 0)
            return null;
        foreach (var unit in units)
        {
            int change = valueChange!.getModificatorValue((int)unit.limitedMoveRange());
            if (change == 0)
                continue;
            unit.addModificator(
                modificator(ModificatorEffectType.GenericMoveModifier, goodOrBad(change), "CardModificator_MP", change, removable: true)
            );
        }
        modifiedModels = units;
        return
        [
            new(
                CardEffectGUIFeedbackType.UnitsMPChanged,
                units,
                valueChange!.getValue() >= 1 ? 1
                    : valueChange.getValue() < 0 ? -1
                    : 0,
                this
            ),
        ];
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc) =>
        modifiedModels == null
            ? []
            : [new(CardEffectGUIFeedbackType.UnitsMPChanged, modifiedModels, -(valueChange?.getValue() ?? 0), this)];
}
