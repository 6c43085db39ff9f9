using static Orvane.Rules.RegionState;

namespace Orvane.App;

/// <summary>Chooses the colour of a region and the shape of the pointer while the player plans a move or places units on the map.</summary>
static class StateLook
{
    public static readonly Color movementOrangeColor = new(209, 107, 16);

    static readonly Color movementRedColor = new(221, 12, 17),
        movementYellowColor = new(228, 187, 23),
        movementGreyColor = new(127, 130, 133);

    public static readonly Color regionSuppliedColor = new(.5f, 1, .5f),
        regionUnsuppliedColor = new(1, .5f, .5f);

    /// <summary>Returns the colour in which a region with this state is marked. Null if it is not marked. Everything that is possible
    /// without a fight is green. Blue is not used, because it is the colour of a side.</summary>
    public static Color? colorForState(RegionState state) =>
        state switch
        {
            Selected => Color.White,
            Selectable
            or MoveSelectedPass
            or (>= MoveSelectedPassLoadInUnit and <= MoveSelectedPassDisembark)
            or MoveSelectedConquer
            or DropAccepted
            or ProductionAccepted => Palette.signal,
            MoveSelectedBattle or MoveSelectedSiege or MoveSelectedBlockade or MoveSelectedBreaksBlockade or MoveRetreatBattle =>
                movementOrangeColor,
            (>= MoveSelectedCrush and <= MoveSelectedAntiAircraft) or ProductionAcceptedButImpossible => movementYellowColor,
            MoveNotAuthorized or MoveUnitNotAccepted or MoveUnitNotAcceptedDiplomacy or NotSelectable => movementGreyColor,
            SupplyOk => regionSuppliedColor,
            SupplyNot => regionUnsuppliedColor,
            Shadowed => Color.Black,
            DropRefused or ProductionRefused => movementRedColor,
            _ => isFailed(state) ? movementRedColor : null,
        };

    /// <summary>Returns the shape of the pointer over a region with this state. With `fusion`, the dragged units would join another
    /// stack.</summary>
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
}
