namespace Orvane.Rules;

public enum StructureSizeType
{
    None,
    Small,
    Medium,
    Big,
}

public enum RegionAnchorType
{
    Undefined,
    UnitsAirStackA,
    UnitsAirStackB,
    UnitsStackA,
    UnitsStackB,
    UnitsStack,
    Structure,
    LootingPillage,
    NationFlag,
    Bombed,
    SupplySource,
    Production,
    Resource,
    BattleSymbol,
}

public enum LocomotionType
{
    None,
    RailRoad,
    Road,
    Bridge,
    RoadBridge,
    RailRoadBridge,
    Port,
}

public enum NaturalType
{
    None,
    Aerial,
    Beach,
    MountainCrest,
    MountainPass,
    Strait,
    LittleRiver,
    BigRiver,
    Sea,
}

/// <summary>The direction in which a connection can be used. None is 2, so the default value is AtoB.</summary>
public enum ConnectionDirectionType
{
    AtoB,
    BToA,
    None,
}

public enum ForbiddenMovesDiplomacy
{
    None,
    ForeignRegions,
    NotEmptyForeignRegions,
    ForeignRegionsWithUnits,
}

/// <summary>How a region is shown while the player plans a move or a purchase, chooses a target or drags units. Do not change the order,
/// because the code tests ranges of these values, for example in `MovementManager.selectionStatePass`.</summary>
public enum RegionState
{
    None,
    Selected,
    Highlighted,
    MoveHighlighted,
    MoveSelectedPass,
    MoveSelectedFail,
    MoveSelectedBattle,
    MoveSelectedCrossedEnemy,
    MoveSelectedSiege,
    MoveSelectedBlockade,
    MoveSelectedBreaksBlockade,
    MoveSelectedConquer,
    MoveSelectedCrush,
    MoveSelectedCrushNoCombatUnit,
    MoveSelectedIntercept,
    MoveSelectedAntiAircraft,
    MoveSelectedNoLeader,
    MoveSelectedTerrainDifficulty,
    MoveSelectedNoCombatUnit,
    MoveSelectedRegionInBattle,
    MoveSelectedIsolatedSeaLeaders,
    MoveSelectedNoMoveLeft,
    MoveSelectedInvalidDomain,
    MoveSelectedInvalidEmbarkNoTransport,
    MoveSelectedInvalidEmbarkNoTransportCapacity,
    MoveSelectedInvalidEmbarkNoValidConnection,
    MoveSelectedInvalidDisembark,
    MoveSelectedInvalidConnection,
    MoveSelectedNoNationality,
    MoveSelectedPassLoadInUnit,
    MoveSelectedPassLoadInStructure,
    MoveSelectedPassFromPort,
    MoveSelectedPassToPort,
    MoveSelectedPassEmbark,
    MoveSelectedPassDisembark,
    MoveSelectedNoUnitCanFight,
    MoveRetreatBattle,
    MoveNotAuthorized,
    MoveUnitNotAccepted,
    MoveUnitNotAcceptedDiplomacy,
    Shadowed,
    Selectable,
    NotSelectable,
    SupplyOk,
    SupplyNot,
    DropAccepted,
    DropRefused,
    ProductionAccepted,
    ProductionAcceptedButImpossible,
    ProductionRefused,
}
