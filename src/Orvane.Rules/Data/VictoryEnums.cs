namespace Orvane.Rules;

public enum VictoryConditionType { None, TensionIndex, OccupiedZone, EliminatedUnits, HighestVP, GoalVP, Custom }

public enum VictoryConditionEvaluationTime { None, EndEachTurnVC, EndGameVC, EndSpecifiedTurnsVC }

public enum VictoryConditionEliminationType { None, NationsElimination, UnitsElimination }

public enum PlayerOutcomeType { None, Wins, Loses }

public enum AchievementStatType
{
    None, StatVP, StatIncome, StatLeader1SDead, StatLeader2SDead, StatLeader3SDead, StatSiegeWon, StatBattleLandWon,
    StatBattleSeaWon, StatKilledUnit, StatBattleDone, StatPursuitDone, StatBreathroughDone,
}

public enum AchievementType
{
    None, ACH_VETERAN, ACH_PREFECT, ACH_KING, ACH_EMPEROR, ACH_MILESTONE_5, ACH_MILESTONE_6, ACH_TREASURER, ACH_BANKER,
    ACH_MILESTONE_9, ACH_MILESTONE_10, ACH_SNIPER, ACH_SERIAL_KILLER, ACH_EXECUTIONER, ACH_ASSASSIN, ACH_HEADSMAN,
    ACH_NEMESIS, ACH_EXPLORER, ACH_TRADER, ACH_CONQUISTADOR, ACH_CONQUEROR, ACH_MILESTONE_21, ACH_PLANNER,
    ACH_COMMANDER, ACH_TACTICIAN, ACH_STRATEGIST, ACH_COMMANDER_IN_CHIEF, ACH_MILESTONE_27, ACH_HISTORIAN, ACH_HERO,
    ACH_LEGEND, ACH_DEALER, ACH_LAS_VEGAS, ACH_FLAK, ACH_MILESTONE_34, ACH_FLAWLESS_VICTORY, ACH_MILESTONE_36,
    ACH_MILESTONE_37, ACH_MILESTONE_38, ACH_MILESTONE_39, ACH_MILESTONE_40, ACH_MILESTONE_41,
}
