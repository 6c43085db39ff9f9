using System.Collections;

namespace Orvane.Rules;

/// <summary>What many kinds need.</summary>
public abstract partial class CardEffect
{
    /// <summary>"Text (Card)" for the description of a modifier; keys begin with "CardModificator_".</summary>
    protected string getModificatorDesc(string key) => throw new NotImplementedException();

    /// <summary>The title of a selection request, with the card's name above it.</summary>
    protected string getRequestMessage(string mainKey, string? complementKey) => throw new NotImplementedException();

    public static BattleRole getSideRoleInBattle(QV_NationSide? side, ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public BattleRole getCardOwnerRole(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public BattleRole getOpponentRole(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();

    public static BattleRole getOppositeRole(BattleRole role) => role switch
    {
        BattleRole.Attacker => BattleRole.Defender,
        BattleRole.Defender => BattleRole.Attacker,
        _ => BattleRole.None,
    };

    public BattleRole getBattleRole(CardPlaySide side, ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public QV_UnitStack? getBattleStack(CardPlaySide side, ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public QV_UnitStack? getCardPlayerStack(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public QV_NationSide? getOpponentSide(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();

    /// <summary>The targets as model objects; the units of stack lists; else none.</summary>
    protected IList? getModelsToModify() => throw new NotImplementedException();

    /// <summary>Kills the units of the stack that stand on the map, and frees their places.</summary>
    protected List<CardEffectGUIFeedback>? killUnits(ScenarioController sc, QV_UnitStack? stack) => throw new NotImplementedException();
}
