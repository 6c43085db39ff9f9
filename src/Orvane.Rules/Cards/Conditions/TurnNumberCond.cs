namespace Orvane.Rules;

public sealed class TurnNumberCond : CardCondition
{
    public int firstTurn { get; private set; }
    public int lastTurn { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        firstTurn = ParserUtil.getInt32FromDict(parameters, "firstTurn", 0);
        lastTurn = ParserUtil.getInt32FromDict(parameters, "lastTurn", 0);
        return parameters != null;
    }

    public override void updateIdModels(ScenarioController sc) { }

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) =>
        firstTurn <= sc.currentTurn && sc.currentTurn <= lastTurn;
}
