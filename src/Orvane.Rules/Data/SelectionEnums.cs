namespace Orvane.Rules;

/// <summary>The kinds of things that a player may be asked to choose. None is 6, so the default value is Regions.</summary>
public enum SelectionRequestType
{
    Regions,
    Units,
    EngagedUnits,
    Stacks,
    Cards,
    Structures,
    None,
}

public enum ConditionOptionsOperator
{
    AllOptions,
    NoneOption,
    AnyOption,
    InRange,
}

public enum BinaryOperator
{
    OR,
    AND,
    XOR,
}

public enum LocationType
{
    None,
    Regions,
    Structures,
    Stacks,
}

public enum MapZoneType
{
    Regions,
    Areas,
    Theatres,
    Empty,
}

public enum SiegeStatus
{
    MustBeBesieged,
    MustBeFree,
}

public enum SideValueComparison
{
    NoComparison,
    MoreThanOtherSide,
    MoreEqualOtherSide,
    LessThanOtherSide,
    LessEqualOtherSide,
    EqualOtherSide,
}

public enum ValueComparison
{
    None,
    GreaterThanOrEqual,
    GreaterThan,
    Equal,
    LessThan,
    LessThanOrEqual,
}

public enum ResourceType
{
    Gold,
    VictoryPoints,
}

public enum BattleOutcome
{
    Victory,
    Loss,
}

public enum ForbidAction
{
    None,
    Forbid,
    Allow,
}

public enum StartAction
{
    None,
    Start,
    Stop,
}

public enum EnableAction
{
    None,
    Enable,
    Disable,
}
