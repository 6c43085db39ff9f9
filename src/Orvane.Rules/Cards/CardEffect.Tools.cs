namespace Orvane.Rules;

/// <summary>Methods that many kinds of effects use.</summary>
public abstract partial class CardEffect
{
    /// <summary>Returns the text of a selection request, with the name of the card above it.</summary>
    protected string getRequestMessage(string mainKey, string? complementKey) =>
        UserSelectionRequest.getRequestMessage(card?.name, mainKey, complementKey);

    public static BattleRole getSideRoleInBattle(QV_NationSide? side, ScenarioController? sc, BattleController? bc)
    {
        if (side == null || sc == null || bc == null)
            return BattleRole.None;
        return side.Equals(sc.nationSides.sideFor(bc.attacker.units.nation)) ? BattleRole.Attacker
            : side.Equals(sc.nationSides.sideFor(bc.defender.units.nation)) ? BattleRole.Defender
            : BattleRole.None;
    }

    public BattleRole getCardOwnerRole(ScenarioController? sc, BattleController? bc) => getSideRoleInBattle(card?.side, sc, bc);

    public BattleRole getOpponentRole(ScenarioController? sc, BattleController? bc) => getOppositeRole(getCardOwnerRole(sc, bc));

    public static BattleRole getOppositeRole(BattleRole role) =>
        role switch
        {
            BattleRole.Attacker => BattleRole.Defender,
            BattleRole.Defender => BattleRole.Attacker,
            _ => BattleRole.None,
        };

    public BattleRole getBattleRole(CardPlaySide side, ScenarioController? sc, BattleController? bc) =>
        side == CardPlaySide.SideOpponent ? getOpponentRole(sc, bc) : getCardOwnerRole(sc, bc);

    /// <summary>Returns the units that the card's side or its opponent has in the battle. Null if the
    /// card's side takes no part in it.</summary>
    public QV_UnitStack? getBattleStack(CardPlaySide side, ScenarioController? sc, BattleController? bc)
    {
        var engaged = getBattleRole(side, sc, bc) switch
        {
            BattleRole.Attacker => bc!.attacker.units,
            BattleRole.Defender => bc!.defender.units,
            _ => null,
        };
        // The stack may also contain units of another side that are attacked together with those of the card's side. These other units are
        // left out.
        return side == CardPlaySide.SideSelf ? engaged?.withSide(card?.side) : engaged;
    }

    public QV_UnitStack? getCardPlayerStack(ScenarioController? sc, BattleController? bc) => getBattleStack(CardPlaySide.SideSelf, sc, bc);

    public QV_NationSide? getOpponentSide(ScenarioController? sc, BattleController? bc) =>
        sc?.nationSides.sideFor(getBattleStack(CardPlaySide.SideOpponent, sc, bc)?.nation);
}
