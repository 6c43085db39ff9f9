namespace Orvane.Rules;

public sealed class TensionIndexCond : CardCondition
{
    public int minTI { get; private set; }
    public int maxTI { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        minTI = ParserUtil.getInt32FromDict(parameters, "minTI", 0);
        maxTI = ParserUtil.getInt32FromDict(parameters, "maxTI", 0);
        return parameters != null;
    }

    public override void updateIdModels(ScenarioController sc) { }

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) =>
        sc.current is { usesTensionIndex: true } scenario && minTI <= scenario.tensionIndex && scenario.tensionIndex <= maxTI;
}
