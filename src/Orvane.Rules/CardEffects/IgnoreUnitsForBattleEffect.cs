namespace Orvane.Rules;

/// <summary>Keeps units out of the battles that are fought while the effect lasts. Cannot be used if one side would have no unit left to
/// fight.</summary>
public sealed class IgnoreUnitsForBattleEffect : BattleEffect
{
    public IgnoreUnitsForBattleEffect() => possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.UnitsEngagedInBattle];

    protected override bool canChange(BattleController bc, ScenarioController sc)
    {
        possibleTargets = targetType switch
        {
            CardEffectTargetType.Units => unitSelection
                ?.units()
                .withCategory(UnitCategoryType.Combat)
                .toUnit()
                .FindAll(fightersOfBoth(bc).Contains),
            CardEffectTargetType.UnitsEngagedInBattle => engagedUnitsSelection is not { } selection
                ? null
                : selection.filterUnits(getBattleStack(selection.targetStack, sc, bc)?.toUnit()),
            _ => null,
        };
        return possibleTargets is List<QV_Unit> { Count: > 0 } chosen
            && !leavesNobody(bc, BattleRole.Attacker, chosen)
            && !leavesNobody(bc, BattleRole.Defender, chosen);
    }

    static List<QV_Unit> fighters(BattleController bc, BattleRole role) => bc.playerCombatUnits(role, true, true)?.toUnit() ?? [];

    static List<QV_Unit> fightersOfBoth(BattleController bc) =>
        [.. fighters(bc, BattleRole.Attacker), .. fighters(bc, BattleRole.Defender)];

    static bool leavesNobody(BattleController bc, BattleRole role, List<QV_Unit> chosen) => fighters(bc, role).TrueForAll(chosen.Contains);

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => takeAll();

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        place(
            getModelsToModify(),
            modificator(
                ModificatorEffectType.UnitIgnoredForBattle,
                ModificatorType.Alteration,
                "Card_Modificator_UnitIgnoredForBattle"
            ) with
            {
                phase = GamePhaseType.Battle,
            }
        );
        return null;
    }
}
