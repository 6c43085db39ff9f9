namespace Orvane.Rules;

/// <summary>Protects a leader from being hit in this battle.</summary>
public sealed class NoLeaderSurvivalRollEffect : BattleEffect
{
    public QV_Unit? leader { get; set; }

    protected override void define(Dictionary<string, object?> record) => leader = Placeholder.from<QV_Unit>(record, "leader");

    protected override void updateIdModelsImpl(ScenarioController sc) => leader = sc.units.registered(leader);

    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        leader != null && (leader.Equals(bc.attacker.leader) || leader.Equals(bc.defender.leader));

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        bc.addModificator(
            forBattle(
                ModificatorEffectType.BattleSkipLeaderSurvivalRoll,
                ModificatorType.Alteration,
                "CardModificator_SkipLeaderSurvivalRoll",
                removable: true
            ) with
            {
                refIds = [leader!.id],
            }
        );
        return null;
    }
}
