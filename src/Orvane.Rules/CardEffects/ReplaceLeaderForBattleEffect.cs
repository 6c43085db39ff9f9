namespace Orvane.Rules;

/// <summary>Another leader commands the card's side in this battle.</summary>
public sealed class ReplaceLeaderForBattleEffect : BattleEffect
{
    public QV_Unit? tempLeader { get; set; }

    protected override void define(Dictionary<string, object?> record) => tempLeader = Placeholder.from<QV_Unit>(record, "tempLeader");

    protected override void updateIdModelsImpl(ScenarioController sc) => tempLeader = sc.units.registered(tempLeader);

    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        tempLeader is { isLeader: true, isWeakened: false } && card?.side?.contains(tempLeader.nation) == true && !hasFallen(tempLeader);

    // He need not stand on the map, but the wounded and the dead lead nobody.
    static bool hasFallen(QV_Unit leader) =>
        !leader.hasStatus(UnitStatusType.On_Map) && leader.hasModificatorEffect(ModificatorEffectType.UnitDestroyedOnce);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        var role = getCardOwnerRole(sc, bc);
        bc.replaceLeaderForSide(role, tempLeader);
        return new(CardEffectGUIFeedbackType.ReplaceBattleLeader, new List<BattleRole> { role }, this);
    }

    /// <summary>Cancelled while they fight, he is gone. After the battle he still counts for its result.</summary>
    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        if (bc is { isOver: false })
            bc.dismissTemporaryLeader(getCardOwnerRole(sc, bc));
        return null;
    }
}
