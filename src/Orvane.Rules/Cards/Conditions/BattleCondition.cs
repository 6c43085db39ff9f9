namespace Orvane.Rules;

/// <summary>Tests the battle being fought, and fails outside one or when the card's side takes no part in it.</summary>
public abstract class BattleCondition : CardCondition
{
    public override void updateIdModels(ScenarioController sc) { }

    public sealed override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) =>
        bc != null && evaluate(CardEffect.getSideRoleInBattle(cardSide, sc, bc), sc, bc);

    protected abstract bool evaluate(BattleRole ownRole, ScenarioController sc, BattleController bc);

    /// <summary>Who counts as engaged on that side; none when the card's side is not in the battle.</summary>
    protected static QV_UnitStack? engaged(CardPlaySide side, BattleRole ownRole, BattleController bc) =>
        (side == CardPlaySide.SideSelf ? ownRole : CardEffect.getOppositeRole(ownRole)) switch
        {
            BattleRole.Attacker => bc.attacker.units.withoutIgnoredForBattle(),
            BattleRole.Defender => bc.defender.units.withoutIgnoredForBattle(),
            _ => null,
        };
}
