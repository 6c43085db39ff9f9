using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// What a region shows while a move, a drop or a purchase is planned.
public static partial class SharedData
{
    /// <summary>The step stops or fights, but the move may go there.</summary>
    public static List<RegionState> regionSelectionStateCouldPass() =>
        [
            MoveSelectedBattle,
            MoveSelectedCrush,
            MoveSelectedCrushNoCombatUnit,
            MoveSelectedSiege,
            MoveSelectedIntercept,
            MoveSelectedAntiAircraft,
        ];

    public static List<RegionState> regionSelectionStateCannotPass() =>
        [MoveUnitNotAccepted, MoveNotAuthorized, MoveUnitNotAcceptedDiplomacy];

    public static List<RegionState> regionSelectionStateFail() =>
        [
            MoveSelectedNoLeader,
            MoveSelectedIsolatedSeaLeaders,
            MoveSelectedNoUnitCanFight,
            MoveSelectedTerrainDifficulty,
            MoveSelectedNoCombatUnit,
            MoveSelectedRegionInBattle,
            MoveSelectedNoMoveLeft,
            MoveSelectedFail,
            MoveSelectedCrossedEnemy,
            MoveSelectedInvalidDomain,
            MoveSelectedInvalidDisembark,
            MoveSelectedInvalidEmbarkNoTransport,
            MoveSelectedInvalidEmbarkNoTransportCapacity,
            MoveSelectedInvalidEmbarkNoValidConnection,
            MoveSelectedInvalidConnection,
        ];

    /// <summary>The text of a planned path shows no cost for such a step.</summary>
    public static List<RegionState> regionSelectionStateNoCostMessage() =>
        [
            MoveUnitNotAccepted,
            MoveUnitNotAcceptedDiplomacy,
            MoveSelectedInvalidConnection,
            MoveSelectedInvalidDomain,
            MoveNotAuthorized,
            MoveSelectedNoMoveLeft,
        ];
}
