namespace Orvane.Rules;

/// <summary>Makes it more or less likely that a leader is hit in the battle.</summary>
public sealed class LeaderSurvivalRollModifierEffect : BattleEffect
{
    public LeaderSurvivalRollModifierEffect() => possibleTargetTypes = [CardEffectTargetType.Units];

    public QV_Unit? leader { get; set; }

    /// <summary>The side whose leader is affected. Only used if the card names no leader.</summary>
    public QV_NationSide? side { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        leader = Placeholder.from<QV_Unit>(record, "leader");
        side = Placeholder.from<QV_NationSide>(record, "side");
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        leader = sc.units.registered(leader);
        side = sc.nationSides.registered(side);
    }

    protected override bool canChange(BattleController bc, ScenarioController sc)
    {
        if (valueChange is null or { isAlwaysZero: true })
            return false;
        var role = roleIn(bc, sc);
        return role != BattleRole.None && (leader == null || leader.Equals(bc[role].leader));
    }

    BattleRole roleIn(BattleController bc, ScenarioController sc) =>
        getSideRoleInBattle(leader == null ? side : sc.nationSides.sideFor(leader.nation), sc, bc);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        placeForSide(
            bc,
            roleIn(bc, sc),
            forBattle(
                ModificatorEffectType.BattleLeaderRollModifier,
                ModificatorType.Alteration,
                "CardModificator_LeaderRoll",
                valueChange!.getValue()
            )
        );
        return null;
    }
}
