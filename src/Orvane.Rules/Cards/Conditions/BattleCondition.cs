namespace Orvane.Rules;

/// <summary>A condition about the current battle. It is not met outside a battle, or if the card's
/// side takes no part in the battle.</summary>
public abstract class BattleCondition : CardCondition
{
    public override void updateIdModels(ScenarioController sc) { }

    public sealed override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) =>
        bc != null && evaluate(CardEffect.getSideRoleInBattle(cardSide, sc, bc), sc, bc);

    protected abstract bool evaluate(BattleRole ownRole, ScenarioController sc, BattleController bc);

    /// <summary>The units that fight on that side, without those that a card excludes. Null if the
    /// card's side is not in the battle.</summary>
    protected static QV_UnitStack? engaged(CardPlaySide side, BattleRole ownRole, BattleController bc) =>
        (side == CardPlaySide.SideSelf ? ownRole : CardEffect.getOppositeRole(ownRole)) switch
        {
            BattleRole.Attacker => bc.attacker.units.withoutIgnoredForBattle(),
            BattleRole.Defender => bc.defender.units.withoutIgnoredForBattle(),
            _ => null,
        };
}
