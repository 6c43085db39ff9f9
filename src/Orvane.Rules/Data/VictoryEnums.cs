namespace Orvane.Rules;

public enum VictoryConditionType
{
    None,
    TensionIndex,
    OccupiedZone,
    EliminatedUnits,
    HighestVP,
    GoalVP,
    Custom,
}

public enum VictoryConditionEvaluationTime
{
    None,
    EndEachTurnVC,
    EndGameVC,
    EndSpecifiedTurnsVC,
}

public enum VictoryConditionEliminationType
{
    None,
    NationsElimination,
    UnitsElimination,
}

public enum PlayerOutcomeType
{
    None,
    Wins,
    Loses,
}

public enum AchievementStatType
{
    None,
    StatVP,
    StatIncome,
    StatLeader1SDead,
    StatLeader2SDead,
    StatLeader3SDead,
    StatSiegeWon,
    StatBattleLandWon,
    StatBattleSeaWon,
    StatKilledUnit,
    StatBattleDone,
    StatPursuitDone,
    StatBreathroughDone,
}

public enum AchievementType
{
    None,
    ACH_VETERAN,
    ACH_PREFECT,
    ACH_KING,
    ACH_EMPEROR,
    ACH_CHAMPION,
    ACH_WARLORD,
    ACH_TREASURER,
    ACH_BANKER,
    ACH_HOARDER,
    ACH_TYCOON,
    ACH_SNIPER,
    ACH_SERIAL_KILLER,
    ACH_EXECUTIONER,
    ACH_ASSASSIN,
    ACH_HEADSMAN,
    ACH_NEMESIS,
    ACH_EXPLORER,
    ACH_TRADER,
    ACH_CONQUISTADOR,
    ACH_CONQUEROR,
    ACH_SIEGE_ENGINEER,
    ACH_PLANNER,
    ACH_COMMANDER,
    ACH_TACTICIAN,
    ACH_STRATEGIST,
    ACH_COMMANDER_IN_CHIEF,
    ACH_SCOURGE,
    ACH_HISTORIAN,
    ACH_HERO,
    ACH_LEGEND,
    ACH_DEALER,
    ACH_LAS_VEGAS,
    ACH_FLAK,
    ACH_AIR_ACE,
    ACH_FLAWLESS_VICTORY,
    ACH_GRAND_MARSHAL,
    ACH_ADMIRAL,
    ACH_HORDE_MASTER,
    ACH_WORLD_CONQUEROR,
    ACH_CAVALRY_MARSHAL,
    ACH_FIELD_GENERAL,
}
