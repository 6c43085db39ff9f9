namespace Orvane.Rules;

/// <summary>All phases of a turn and all screens that are opened from them. This is not the order of play.</summary>
public enum GamePhaseType
{
    None,
    AerialBackMovement,
    AerialBombing,
    AerialDefenseMovement,
    AerialMovement,
    Battle,
    BattleAerialDetails,
    BattleGroundDetails,
    BattleNavalDetails,
    BeginTurn,
    Breakthrough,
    Diplomatic,
    DrawCard,
    EndTurn,
    Income,
    LandMovement,
    AIComputation,
    Maintenance,
    NavalMovement,
    Summary,
    PreAerialBattle,
    PreGroundBattle,
    PreNavalBattle,
    PreSiege,
    Purchase,
    PurchaseCards,
    Reinforcements,
    Replacement,
    Siege,
    SiegeDetails,
    Supply,
    UnitDelivery,
}

public enum MaintenanceModeType
{
    None,
    Maintenance,
    Disband,
    Summary,
}

public enum ReinforcementDestination
{
    None,
    OnBiggestStack,
    OnFriendlyStack,
    OnSpecifiedRegion,
    OnSpecifiedStructure,
    IntoSpecifiedUnit,
    OnUserChoosenRegion,
    InForcePool,
}

public enum StructureTypeCondOption
{
    None,
    AnyStructure,
    NoStructure,
    Airport,
    Port,
    TradingPost,
    Fortification,
}
