namespace Orvane.Rules;

/// <summary>Gives the card's side another leader in this battle.</summary>
public sealed class ReplaceLeaderForBattleEffect : BattleEffect
{
    public QV_Unit? tempLeader { get; set; }

    protected override void define(Dictionary<string, object?> record) => tempLeader = Placeholder.from<QV_Unit>(record, "tempLeader");

    protected override void updateIdModelsImpl(ScenarioController sc) => tempLeader = sc.units.registered(tempLeader);

    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        tempLeader is { isLeader: true, isWeakened: false } && card?.side?.contains(tempLeader.nation) == true && !hasFallen(tempLeader);

    // The leader need not be on the map, but must not be dead.
    static bool hasFallen(QV_Unit leader) =>
        !leader.hasStatus(UnitStatusType.On_Map) && leader.hasModificatorEffect(ModificatorEffectType.UnitDestroyedOnce);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        var role = getCardOwnerRole(sc, bc);
        bc.replaceLeaderForSide(role, tempLeader);
        return new(CardEffectGUIFeedbackType.ReplaceBattleLeader, new List<BattleRole> { role }, this);
    }

    /// <summary>If the card is cancelled during the battle, the leader leaves. After the battle the leader stays, because the
    /// result still depends on who led.</summary>
    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        if (bc is { isOver: false })
            bc.dismissTemporaryLeader(getCardOwnerRole(sc, bc));
        return null;
    }
}
