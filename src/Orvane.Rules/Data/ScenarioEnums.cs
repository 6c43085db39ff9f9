namespace Orvane.Rules;

public enum PlayerType
{
    Computer,
    Human,
    Disabled,
}

public enum NationRelationType
{
    Undefined,
    Neutral,
    Allied,
    Enemy,
    Self,
}

public enum DirectionModeType
{
    Undefined,
    Up,
    Down,
    Left,
    Right,
    Stand,
}

public enum FOWType
{
    None,
    StacksStructuresRegions,
    StacksStructures,
}

public enum SideResourcesTensionType
{
    None,
    Structure,
    Region,
}

public enum DateType
{
    Millenium,
    Century,
    Decade,
    Year,
    Month,
    Week,
    Day,
    HalfDay,
    Hour,
    Minute,
    Second,
}

public enum ScenarioEraType
{
    None,
    Colonialism,
    EmpireExtension,
    Imperialism,
}

public enum GameOutcomeType
{
    None,
    AllPlayersLost,
    Won,
    WonLastSurvivor,
    Draw,
}

public enum DifficultyLevelType
{
    Novice,
    Basic,
    Voluntary,
    Expert,
}

public enum MatchType
{
    Local,
    Email,
    Online,
}

public enum MatchStatus
{
    None,
    Over,
    Playable,
    WaitingForOpponent,
}
