namespace Orvane.Rules;

/// <summary>Changes how well units fight. The units are chosen on the map, or among those that take part in the current battle.</summary>
public abstract class CombatForcesEffect : ZoneEffect
{
    protected CombatForcesEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes =
        [
            CardEffectTargetType.Units,
            CardEffectTargetType.Stacks,
            CardEffectTargetType.UnitsEngagedInBattle,
            CardEffectTargetType.PreviousTarget,
        ];
    }

    /// <summary>The domain of the battles in which units can be chosen.</summary>
    public DomainType battleDomain { get; set; } = DomainType.All;

    protected abstract string complement { get; }
    protected abstract void applyToUnit(QV_Unit unit);

    protected virtual bool fits(QV_Unit unit) => !unit.isSupport;

    protected virtual bool isOffered(QV_UnitStackList stack) => true;

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        if (targetType == CardEffectTargetType.UnitsEngagedInBattle)
            battleDomain = BattleEffect.domainOf(record);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasDuration || !hasChoice || valueChange == null)
            return false;
        if (isForOneBattle && bc?.canPlayNonPursuitCards != true)
            return false;
        if (targetType == CardEffectTargetType.PreviousTarget)
            return true;
        if (lacksZone)
            return false;
        possibleTargets = targetType switch
        {
            CardEffectTargetType.Units => selectedInZone()
                .FindAll(unit => fits(unit) && (bc == null || !isForOneBattle || isEngaged(unit, bc))),
            CardEffectTargetType.Stacks => stacksInZone(sc).FindAll(isOffered),
            CardEffectTargetType.UnitsEngagedInBattle => engagedUnits(sc, bc)?.FindAll(fits),
            _ => null,
        };
        return possibleTargets is { Count: > 0 };
    }

    bool isForOneBattle => duration?.type is CardEffectDurationType.ThisBattle or CardEffectDurationType.ThisBattle1stRound;

    static bool isEngaged(QV_Unit unit, BattleController bc) => bc.attacker.units.contains(unit) || bc.defender.units.contains(unit);

    List<QV_Unit>? engagedUnits(ScenarioController sc, BattleController? bc)
    {
        if (bc == null || engagedUnitsSelection is not { } selection)
            return null;
        if (battleDomain is not (DomainType.All or DomainType.None) && battleDomain != bc.domain)
            return null;
        if (wantedZone?.contains(bc.region) == false)
            return null;
        return selection.filterUnits(getBattleStack(selection.targetStack, sc, bc)?.toUnit());
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) =>
        targetType == CardEffectTargetType.PreviousTarget ? takeOver(previousTargets, fits) : chooseTargets(complement);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var units = getModelsToModify(fits);
        if (units.Count == 0)
            return null;
        foreach (var unit in units)
            applyToUnit(unit);
        modifiedModels = units.FindAll(unit => !unit.isGenericLeader); // generic leaders are not saved
        return [];
    }
}
