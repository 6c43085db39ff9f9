namespace Orvane.Rules;

/// <summary>How many of the candidates must pass a test. `minimum` and `maximum` only count for `InRange`.</summary>
public readonly record struct OptionsCount(ConditionOptionsOperator op, int minimum, int maximum)
{
    public static OptionsCount from(Dictionary<string, object?>? dict, string opKey, string minKey, string maxKey)
    {
        var op = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dict, opKey, ""), ConditionOptionsOperator.AllOptions);
        return op == ConditionOptionsOperator.InRange
            ? new(op, ParserUtil.getInt32FromDict(dict, minKey, 0), ParserUtil.getInt32FromDict(dict, maxKey, 0))
            : new(op, 0, 0);
    }

    public bool accepts(int count, int candidates) =>
        op switch
        {
            ConditionOptionsOperator.AllOptions => count == candidates,
            ConditionOptionsOperator.NoneOption => count == 0,
            ConditionOptionsOperator.AnyOption => count >= 1,
            ConditionOptionsOperator.InRange => count >= minimum && count <= maximum,
            _ => false,
        };
}
