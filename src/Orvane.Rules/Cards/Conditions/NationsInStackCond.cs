namespace Orvane.Rules;

/// <summary>Tests how many of the listed nations have units on one side of the battle.</summary>
public sealed class NationsInStackCond : BattleCondition
{
    public CardPlaySide stackSide { get; private set; }
    public List<QV_Nation> requiredNations { get; private set; } = [];
    public OptionsCount numberNations { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        if (parameters == null)
            return false;
        stackSide = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(parameters, "side", ""), CardPlaySide.SideSelf);
        requiredNations = ParserUtil.createModelListFromDict<QV_Nation>(parameters, "nationIds") ?? [];
        numberNations = OptionsCount.from(parameters, "condition", "min", "max");
        return true;
    }

    public override void updateIdModels(ScenarioController sc) => Placeholder.resolve(requiredNations, sc.nationSides.nationFor);

    protected override bool evaluate(BattleRole ownRole, ScenarioController sc, BattleController bc)
    {
        if (engaged(stackSide, ownRole, bc) is not { } stack)
            return false;
        int present = stack.toUnit().Select(unit => unit.nation).OfType<QV_Nation>().Distinct().Count(requiredNations.Contains);
        return numberNations.accepts(present, requiredNations.Count);
    }
}
