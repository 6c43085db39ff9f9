using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// What a region shows while a move, a drop or a purchase is planned.
public static partial class SharedData
{
    public static Colour colorForState(RegionState state, Colour baseColor, bool alt) =>
        state switch
        {
            Selected => mapSelectedColor,
            Selectable => mapSelectableColor,
            Shadowed => Colour.black,
            MoveSelectedPass or (>= MoveSelectedPassLoadInUnit and <= MoveSelectedPassDisembark) => alt
                ? movementAltBlueColor
                : movementBlueColor,
            MoveSelectedBattle or MoveSelectedSiege or MoveSelectedBlockade or MoveSelectedBreaksBlockade => alt
                ? movementAltOrangeColor
                : movementOrangeColor,
            MoveSelectedConquer or DropAccepted or ProductionAccepted => alt ? movementAltGreenColor : movementGreenColor,
            (>= MoveSelectedCrush and <= MoveSelectedAntiAircraft) or ProductionAcceptedButImpossible => alt
                ? movementAltYellowColor
                : movementYellowColor,
            MoveNotAuthorized or MoveUnitNotAccepted or MoveUnitNotAcceptedDiplomacy or NotSelectable => alt
                ? movementAltGreyColor
                : movementGreyColor,
            DropRefused or ProductionRefused => alt ? movementAltRedColor : movementRedColor,
            _ when isFailed(state) => alt ? movementAltRedColor : movementRedColor,
            _ => baseColor,
        };

    /// The pointer's shape over such a region. With fusion the dragged stack would join another.
    public static CursorType cursorForState(RegionState state, bool fusion) =>
        state switch
        {
            MoveSelectedPass
            or MoveSelectedBreaksBlockade
            or MoveSelectedConquer
            or MoveSelectedIntercept
            or MoveSelectedPassFromPort
            or MoveSelectedPassDisembark => fusion ? CursorType.Fusion : CursorType.Standard,
            DropAccepted or ProductionAccepted => fusion ? CursorType.Fusion : CursorType.Valid,
            MoveNotAuthorized
            or MoveUnitNotAccepted
            or MoveUnitNotAcceptedDiplomacy
            or DropRefused
            or ProductionAcceptedButImpossible
            or ProductionRefused => CursorType.Forbidden,
            MoveSelectedBattle => CursorType.Attack,
            MoveSelectedSiege or MoveSelectedBlockade => CursorType.Siege,
            MoveSelectedCrush or MoveSelectedCrushNoCombatUnit => CursorType.Crush,
            MoveSelectedPassLoadInUnit or MoveSelectedPassLoadInStructure or MoveSelectedPassToPort or MoveSelectedPassEmbark =>
                CursorType.Enter,
            _ => isFailed(state) ? CursorType.Forbidden : CursorType.Standard,
        };

    static bool isFailed(RegionState state) =>
        state
            is MoveSelectedFail
                or MoveSelectedCrossedEnemy
                or MoveSelectedNoUnitCanFight
                or (>= MoveSelectedNoLeader and <= MoveSelectedInvalidConnection);

    /// The step stops or fights, but the move may go there.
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

    /// The text of a planned path shows no cost for such a step.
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
