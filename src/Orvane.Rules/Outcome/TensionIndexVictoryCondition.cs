namespace Orvane.Rules;

/// <summary>Met when the tension index is above, at or below a threshold, depending on `tiComparison`.</summary>
public sealed class TensionIndexVictoryCondition() : VictoryCondition(VictoryConditionType.TensionIndex)
{
    public ValueComparison tiComparison { get; set; }
    public int tiThreshold { get; set; }

    protected override void fromDictionaryImpl(Dictionary<string, object?> record)
    {
        tiComparison = ParserUtil.getEnumFromDict(record, "tiComparison", tiComparison);
        tiThreshold = ParserUtil.getInt32FromDict(record, "tiThreshold", tiThreshold);
    }

    protected override bool evaluateImpl(ScenarioController sc) => isMetAt(sc.current!.tensionIndex);

    public bool isMetAt(int tension) =>
        tiComparison switch
        {
            ValueComparison.GreaterThanOrEqual => tension >= tiThreshold,
            ValueComparison.GreaterThan => tension > tiThreshold,
            ValueComparison.Equal => tension == tiThreshold,
            ValueComparison.LessThan => tension < tiThreshold,
            ValueComparison.LessThanOrEqual => tension <= tiThreshold,
            _ => false,
        };
}
