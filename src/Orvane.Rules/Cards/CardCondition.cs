namespace Orvane.Rules;

/// <summary>A test over the game, made for the side that owns the card. Holds its definition only and is never saved.</summary>
public abstract partial class CardCondition
{
    /// <summary>Tested again while the card is in play.</summary>
    public bool whileCardIsActive { get; set; }

    public virtual bool fromDictionary(Dictionary<string, object?>? parameters) => parameters is not null;
    public abstract void updateIdModels(ScenarioController sc);
    public virtual bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) => false;
}
