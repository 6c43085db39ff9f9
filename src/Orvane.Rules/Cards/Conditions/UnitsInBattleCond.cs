namespace Orvane.Rules;

/// <summary>Tests how many of the selected units a side has in the battle, how large its stack is, and
/// whether one of them commands it.</summary>
public sealed class UnitsInBattleCond : BattleCondition
{
    public CardPlaySide stackSide { get; private set; }
    public UnitSelection? unitSelection { get; private set; }
    public OptionsCount numberUnits { get; private set; }
    public bool withStackSizeCondition { get; private set; }
    public int minStackSize { get; private set; }
    public int maxStackSize { get; private set; }
    public bool unitMustCommand { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        if (parameters == null)
            return false;
        stackSide = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(parameters, "stackSide", ""), CardPlaySide.SideSelf);
        unitSelection = UnitSelection.from(parameters, "unitSelection");
        numberUnits = OptionsCount.from(parameters, "operator", "minNumUnits", "maxNumUnits");
        withStackSizeCondition = ParserUtil.getBooleanFromDict(parameters, "stackSizeCond", false);
        if (withStackSizeCondition)
        {
            minStackSize = ParserUtil.getInt32FromDict(parameters, "minStackSize", 0);
            maxStackSize = ParserUtil.getInt32FromDict(parameters, "maxStackSize", 0);
        }
        unitMustCommand =
            numberUnits.op != ConditionOptionsOperator.NoneOption && ParserUtil.getBooleanFromDict(parameters, "unitMustCommand", false);
        return true;
    }

    public override void updateIdModels(ScenarioController sc) => unitSelection?.updateIdModels(sc);

    protected override bool evaluate(BattleRole ownRole, ScenarioController sc, BattleController bc)
    {
        if (unitSelection == null || engaged(stackSide, ownRole, bc) is not { } stack)
            return false;
        if (withStackSizeCondition && (stack.count < minStackSize || stack.count > maxStackSize))
            return false;

        var selected = unitSelection.units().toUnit();
        var present = selected.FindAll(unit => stack.contains(unit, false));
        if (unitMustCommand && !(stack.leader(true, false, true, DomainType.All, false) is { } leader && present.Contains(leader)))
            return false;
        return numberUnits.accepts(present.Count, selected.Count);
    }
}
