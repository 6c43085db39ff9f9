namespace Orvane.Rules;

/// <summary>Tests a value of a side, such as its gold: whether it is within a range, and how it
/// compares with that of other sides.</summary>
public abstract class SideLevelCondition(string minKey, string maxKey) : CardCondition
{
    public QV_NationSide? side { get; private set; }
    public bool inRange { get; private set; }
    public int minimum { get; private set; }
    public int maximum { get; private set; }
    public SideValueComparison comparison { get; private set; }
    public List<QV_NationSide>? comparedSides { get; private set; }

    protected abstract int valueOf(QV_NationSide side);

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        if (parameters == null)
            return false;
        side = Placeholder.from<QV_NationSide>(parameters, "sideId");
        inRange = ParserUtil.getBooleanFromDict(parameters, "inRange", false);
        if (inRange)
            (minimum, maximum) = (ParserUtil.getInt32FromDict(parameters, minKey, 0), ParserUtil.getInt32FromDict(parameters, maxKey, 0));
        comparison = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(parameters, "compOp", ""), SideValueComparison.NoComparison);
        if (comparison != SideValueComparison.NoComparison)
            comparedSides = ParserUtil.createModelListFromDict<QV_NationSide>(parameters, "compSideIds") ?? [];
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        side = sc.nationSides.registered(side);
        Placeholder.resolve(comparedSides, id => sc.nationSides[id]);
    }

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc)
    {
        if (side == null)
            return false;
        int value = valueOf(side);
        if (inRange && (value < minimum || value > maximum))
            return false;
        return comparedSides == null || comparedSides.TrueForAll(other => other.Equals(side) || compares(value, valueOf(other)));
    }

    bool compares(int value, int other) =>
        comparison switch
        {
            SideValueComparison.MoreThanOtherSide => value > other,
            SideValueComparison.MoreEqualOtherSide => value >= other,
            SideValueComparison.LessThanOtherSide => value < other,
            SideValueComparison.LessEqualOtherSide => value <= other,
            SideValueComparison.EqualOtherSide => value == other,
            _ => true,
        };
}
