namespace Orvane.Rules;

/// <summary>Selects the stack lists on the map that fulfil all conditions of this selection.</summary>
public sealed partial class StackSelection
{
    public QV_NationSide? stacksSide { get; private set; }
    public List<QV_Nation>? stacksNations { get; private set; }
    public BinaryOperator nationsOperator { get; private set; } = BinaryOperator.AND;
    public List<DomainType>? restrictedToDomains { get; private set; }

    /// <summary>The smallest and largest number of units that a stack list may have. Both are 0 if the record does not set them. If the
    /// largest number is 0, no stack list is selected.</summary>
    public int minSize { get; private set; }
    public int maxSize { get; private set; }
    public bool suppliedStacks { get; private set; }
    public bool hiddenStacks { get; private set; }
    public bool leaderNationCondition { get; private set; }
    public List<QV_Nation>? stacksLeaderNations { get; private set; }
    public List<QV_Unit>? unitsToContain { get; private set; }
    public ConditionOptionsOperator unitsToContainOption { get; private set; }
    public int minUnitsContained { get; private set; }
    public int maxUnitsContained { get; private set; }

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        if (ParserUtil.has(dictionary, "stacksSide"))
            stacksSide = Placeholder.from<QV_NationSide>(dictionary, "stacksSide");
        minSize = ParserUtil.getInt32FromDict(dictionary, "minSize", minSize);
        maxSize = ParserUtil.getInt32FromDict(dictionary, "maxSize", maxSize);
        hiddenStacks = ParserUtil.getBooleanFromDict(dictionary, "hiddentStacks", hiddenStacks);
        suppliedStacks = ParserUtil.getBooleanFromDict(dictionary, "suppliedStacks", suppliedStacks);
        leaderNationCondition = ParserUtil.getBooleanFromDict(dictionary, "leaderNationCondition", leaderNationCondition);
        stacksNations = ParserUtil.createModelListFromDict(dictionary, "stacksNations", stacksNations);
        nationsOperator = EnumTypes.str2EnumType(
            ParserUtil.getStringFromDict(dictionary, "nationsOperator", "").Replace("BinOp_", ""),
            nationsOperator
        );
        restrictedToDomains = ParserUtil
            .createEnumListFromDict(dictionary, "restrictedToDomains", DomainType.None)
            ?.FindAll(domain => domain != DomainType.None)
            ?? restrictedToDomains;
        if (leaderNationCondition)
            stacksLeaderNations = ParserUtil.createModelListFromDict(dictionary, "stacksLeaderNations", stacksLeaderNations);
        if (ParserUtil.has(dictionary, "unitsToContain"))
        {
            unitsToContain = ParserUtil.createModelListFromDict(dictionary, "unitsToContain", unitsToContain);
            unitsToContainOption = EnumTypes.str2EnumType(
                ParserUtil.getStringFromDict(dictionary, "unitsToContainOption", ""),
                unitsToContainOption
            );
            minUnitsContained = ParserUtil.getInt32FromDict(dictionary, "minUnitsContained", minUnitsContained);
            maxUnitsContained = ParserUtil.getInt32FromDict(dictionary, "maxUnitsContained", maxUnitsContained);
        }
        return true;
    }

    public void updateIdModels(ScenarioController sc)
    {
        stacksSide = sc.nationSides.registered(stacksSide);
        Placeholder.resolve(stacksNations, sc.nationSides.nationFor);
        Placeholder.resolve(stacksLeaderNations, sc.nationSides.nationFor);
        Placeholder.resolve(unitsToContain, id => sc.units[id]);
    }

    public void setSuppliedStacks(bool mustBeSupplied) => suppliedStacks = mustBeSupplied;

    public override string ToString() =>
        $"[StackSelection: stackWithUnit=, stacksSide={stacksSide?.name}, stacksNations={stacksNations?.Count}, nationsOperator={nationsOperator}, "
        + $"restrictedToDomains={restrictedToDomains?.Count}, minSize={minSize}, maxSize={maxSize}, suppliedStacks={suppliedStacks}, "
        + $"hiddenStacks={hiddenStacks}, leaderNationCondition={leaderNationCondition}, stacksLeaderNations={stacksLeaderNations?.Count}, withUnit=]";
}
