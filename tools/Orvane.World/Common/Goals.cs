using Orvane.Rules;
using static Orvane.Rules.AchievementStatType;
using static Orvane.Rules.AchievementType;

namespace Orvane.World.Common;

/// <summary>The achievements that players reach over several wars. For comparison: a war of The Marrow Line brings
/// about ten battles and 100 gold.</summary>
static class Goals
{
    static readonly (AchievementStatType counted, (AchievementType reward, int goal)[] steps)[] ladders =
    [
        (StatBattleDone, [(ACH_VETERAN, 10), (ACH_HERO, 50), (ACH_HISTORIAN, 150), (ACH_LEGEND, 500)]),
        (StatBattleLandWon, [(ACH_PLANNER, 1), (ACH_COMMANDER, 10), (ACH_FIELD_GENERAL, 40), (ACH_GRAND_MARSHAL, 150)]),
        (StatBattleSeaWon, [(ACH_EXPLORER, 1), (ACH_ADMIRAL, 15)]),
        (StatBreathroughDone, [(ACH_TACTICIAN, 1), (ACH_STRATEGIST, 10), (ACH_COMMANDER_IN_CHIEF, 40)]),
        (StatPursuitDone, [(ACH_CAVALRY_MARSHAL, 15)]),
        (StatSiegeWon, [(ACH_SIEGE_ENGINEER, 1), (ACH_CONQUISTADOR, 5), (ACH_CONQUEROR, 20), (ACH_WORLD_CONQUEROR, 75)]),
        (StatKilledUnit, [(ACH_FLAK, 10), (ACH_AIR_ACE, 30), (ACH_WARLORD, 100), (ACH_SCOURGE, 300), (ACH_HORDE_MASTER, 1000)]),
        (StatVP, [(ACH_PREFECT, 10), (ACH_CHAMPION, 30), (ACH_KING, 100), (ACH_EMPEROR, 300)]),
        (StatIncome, [(ACH_TRADER, 100), (ACH_TREASURER, 500), (ACH_BANKER, 1500), (ACH_HOARDER, 5000), (ACH_TYCOON, 15000)]),
        (StatLeader1SDead, [(ACH_SNIPER, 1), (ACH_SERIAL_KILLER, 10)]),
        (StatLeader2SDead, [(ACH_ASSASSIN, 1), (ACH_EXECUTIONER, 5)]),
        (StatLeader3SDead, [(ACH_HEADSMAN, 1), (ACH_NEMESIS, 3)]),
    ];

    /// <summary>The game awards these directly, without counting anything.</summary>
    static readonly AchievementType[] feats = [ACH_FLAWLESS_VICTORY, ACH_DEALER, ACH_LAS_VEGAS];

    public static Record file => new()
    {
        ["achievements"] = (List<object?>)
        [
            .. from ladder in ladders
               from step in ladder.steps
               select new Record
               {
                   ["type"] = $"{step.reward}", ["stat"] = $"{ladder.counted}", ["objectiveValue"] = step.goal, ["desc"] = $"Achievement_{ladder.counted}_Desc",
               },
            .. from feat in feats select new Record { ["type"] = $"{feat}", ["objectiveValue"] = 1, ["desc"] = $"Achievement_{feat}_Desc" },
        ],
    };
}
