using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// Groups of the states in which a region is shown while a move is planned.
public static partial class SharedData
{
    /// <summary>States in which a move may enter the region, although it stops or fights there.</summary>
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

    /// <summary>States of a region for which the text of a planned path shows no cost.</summary>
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
