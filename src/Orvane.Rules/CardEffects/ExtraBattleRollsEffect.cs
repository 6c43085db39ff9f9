using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes the strongest of the selected units elite, so that they may fire a second time after a miss.</summary>
public sealed class ExtraBattleRollsEffect : BattleEffect
{
    public DomainType battleDomain { get; set; } = DomainType.All;
    public int numberExtraRolls { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        numberExtraRolls = getInt32FromDict(record, "numExtraRolls", 0);
        battleDomain = domainOf(record);
    }

    protected override bool canChange(BattleController bc, ScenarioController sc)
    {
        if (!isOf(battleDomain, bc) || numberExtraRolls <= 0 || engagedUnitsSelection is not { } selection)
            return false;
        possibleTargets = selection.filterUnits(
            BattleController
                .prepareForCombat(getBattleStack(selection.targetStack, sc, bc) ?? new(), withPanicked: false)
                .withoutElite()
                .toUnit()
        );
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => takeAll();

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        var role = getBattleRole(engagedUnitsSelection!.targetStack, sc, bc);
        place(
            new QV_UnitStack(getModelsToModify()).sortByCF(bc.domain, role, ascending: false).firstUnits(numberExtraRolls).toUnit(),
            forBattle(ModificatorEffectType.SetEliteUnit, ModificatorType.Bonus, "CardModificator_SetEliteUnit")
        );
        return null;
    }
}
