namespace Orvane.Rules;

public enum CardAppliedEffects
{
    None,
    Main,
    Alternative,
}

public enum CardDiscardMode
{
    None,
    DiscNormal,
    DiscOneShot,
}

public enum CardDeckPosition
{
    None,
    DeckRandom,
    DeckTop,
    DeckBottom,
}

public enum CardConditionsOperator
{
    AllConditions,
    AnyCondition,
}

public enum CardConditionType
{
    None,
    BattleInZone,
    UnitInBattle,
    PlayerRole,
    Victory,
    NationsInBattle,
    OpponentIdentity,
    BesiegedStructure,
    TurnNumber,
    TensionIndex,
    VPLevel,
    ResourceLevel,
    UnitExistence,
    StructureExistence,
    PlayedCards,
    MapControl,
}

public enum CardMainUsage
{
    None,
    CardsPlay,
    Reinforcements,
    Economy,
    Movements,
    Combats,
    TensionIndex,
    Sieges,
    VP,
}

public enum CardEffectTargetType
{
    None,
    Area,
    Cards,
    Side,
    Sides,
    Structures,
    Nations,
    Units,
    Stacks,
    Regions,
    RegionsOrStructures,
    UnitsEngagedInBattle,
    PreviousTarget,
}

public enum CardEffectDurationType
{
    None,
    ThisGameTurn,
    ThisGameTurnThenRoll,
    ThisPlayerTurn,
    NextSpecifiedPlayersTurns,
    ThisTurn1stRounds,
    ThisBattle,
    ThisBattle1stRound,
    SpecifiedNumberOfTurns,
    Permanent,
}

public enum CardEffectValueChangeType
{
    None,
    Add,
    AddPercentage,
    SetTo,
    RandomAdd,
    RandomSetTo,
    RandomAddPercentage,
}

public enum ChoiceType
{
    PlayerChoice,
    RandomChoice,
    NoChoice,
}

public enum CardPlaySide
{
    SideSelf,
    SideOpponent,
}

public enum AIScenarioTrigger
{
    None,
    RegionConquered,
    RegionLost,
    StructureConquered,
    StructureLost,
    UnitIsInGame,
    UnitDeadInGame,
}

public enum CardAIDiscardMode
{
    Neutral,
    Always,
    Never,
}

/// <summary>The kinds of card effects. Files contain these names, so their spelling must not change.</summary>
public enum CardEffectType
{
    CE_None,
    CE_AddStructureAccessRoll,
    CE_AddToBattleVP,
    CE_AddUnitTransporter,
    CE_AllowUnitsInZone,
    CE_AllCombatUnitsPursue,
    CE_AllowBreakthrough,
    CE_AttackChange,
    CE_BlockPortSupply,
    CE_CancelPlayedCard,
    CE_CancelCards,
    CE_CancelConnectionBattleEffect,
    CE_CancelBattleDamages,
    CE_CancelPursuit,
    CE_ChangeAIEffect,
    CE_ChangeAnonymousUnitsStatus,
    CE_CloseStructureAccess,
    CE_ConvertUnits,
    CE_CreateStructure,
    CE_DelayReinforcements,
    CE_DiscardOpponentsCards,
    CE_DiscoveryRollModifier,
    CE_DisplayMessage,
    CE_DrawExtraCards,
    CE_ExamineDeck,
    CE_ExamineOpponentsStacks,
    CE_ExtraBattleRoll,
    CE_ExtraBattleLoss,
    CE_ExtraRegionIncome,
    CE_ExtraSupportUnit,
    CE_FriendlyFire,
    CE_ForbidCardPlay,
    CE_ForbidDomainMoves,
    CE_ForbidMovesDiplomacy,
    CE_ForbidHiddenUnits,
    CE_ForceBattleDices,
    CE_HealUnits,
    CE_IgnoreTerrainBattleBonuses,
    CE_IgnoreUnitsForBattle,
    CE_ImmobilizeUnits,
    CE_InflictLossesOutsideBattle,
    CE_InflictLossesBeforeBattle,
    CE_LeaderSurvivalRollModifier,
    CE_MoraleChange,
    CE_MPChange,
    CE_MultiplyBattleVP,
    CE_MultiStackAttack,
    CE_NationSideChange,
    CE_NavalManeuverModifier,
    CE_NoBattleRoll,
    CE_NoLeaderBonus,
    CE_NoLeaderSurvivalRoll,
    CE_Null,
    CE_OneWayConnections,
    CE_PursuitModifier,
    CE_RemoveCards,
    CE_RemoveStructures,
    CE_ReplaceLeaderForBattle,
    CE_Retreat,
    CE_RevealHiddenUnits,
    CE_ReviveUnits,
    CE_SeeOpponentsHand,
    CE_SetNumberOfRounds,
    CE_SetLocationControl,
    CE_SetConnectionLocomotionType,
    CE_SetRegionIncome,
    CE_SetStructureIncome,
    CE_SetUnitCost,
    CE_SetUnitProduction,
    CE_SetSuppliedSides,
    CE_SetVictoryCondition,
    CE_SkipPhases,
    CE_SideAttackChange,
    CE_SideMoraleChange,
    CE_SideIncomeChange,
    CE_SideShootsFirst,
    CE_SiegeRollModifier,
    CE_StopIncome,
    CE_StackEntrenchment,
    CE_StructureSiegeModifier,
    CE_SupplyStackEffect,
    CE_TeleportUnits,
    CE_TensionIndexChange,
    CE_UnitsEnterPlay,
    CE_UnitsRemoved,
    CE_UnlimitedMoves,
    CE_VPChange,
}

public enum CardEffectGUIFeedbackType
{
    None,
    AllowedRegions,
    CanceledCards,
    ConvertedUnits,
    CreateAnchorUnitView,
    CreateStructure,
    DiscardOpponentCards,
    DisplayMessage,
    HideMessage,
    ExamineOpponentStacks,
    ForbiddenRegions,
    FriendlyFire,
    OneWayDirection,
    DamagedStacks,
    DamagedUnits,
    DrawCards,
    DrawChosenCards,
    ExamineDeckShuffle,
    ExamineDeckReorder,
    ExamineDeck,
    MultiStackAttack,
    RemovedCards,
    RemovedUnits,
    RemoveStructures,
    ReplaceBattleLeader,
    ResourceChange,
    SeeOpponentsHand,
    SetLocomotionType,
    SideBlockPortSupply,
    StopBattleCardPlay,
    StopSiegeCardPlay,
    TeleportUnits,
    StructureCloseAccess,
    TensionIndexChange,
    UnitCostChangedAdd,
    UnitCostChangedPercent,
    UnitCostChangedSet,
    UnitsMPChanged,
    UnitsHealed,
    UnitsLocked,
    UnitsSupplied,
    UnitsUnlocked,
    UpdateAnchorUnitView,
    UpdateRegionStacks,
    UpdateRegionSide,
    UpdateStructureSide,
    RegionSetInBattle,
    VPChange,
    TreasuryChange,
}
