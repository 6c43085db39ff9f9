namespace Orvane.Rules;

public enum ModificatorType { None, Bonus, Malus, Alteration }

public enum ModificatorDurationType { Permanent, NextPhase, EndOfTurn }

/// <summary>What a modifier changes. Files hold the names as they are spelt here.</summary>
public enum ModificatorEffectType
{
    None, GradePenalty, TacticalBonus, MoraleMalus, ArtilleryMalus, CavalryBonus, AerialSuperiority, MissileBonus,
    HeavyMalus, AttackModifier, AirAttackModifier, LandAttackModifier, SeaAttackModifier, SpaceAttackModifier,
    AirAttackModifierFirstRound, LandAttackModifierFirstRound, SeaAttackModifierFirstRound,
    SpaceAttackModifierFirstRound, DefenseModifier, MoralModifier, SupplyPenalty, SuppliedByCard, FlyPenalty,
    HiddenAlteration, GenericMoveModifier, MoveModifier, EmptyMoveModifier, LockMoveModifier, UnlockMoveModifier,
    UnlimitedMove, SetEliteUnit, NoBreakthrough, AllowBreakthrough, SiegeCardModifier, SiegeUnitModifier,
    SiegeLeaderInStructureBonus, SiegeLeaderAttackerBonus, SiegeArtilleryModifier, SiegeUnitSuperiorityBonus, Disbanded,
    ReconCancel, ReconModifier, InterceptionCancel, InterceptionModifier, SearchBonus, SiegeBonus, EntrenchedLow,
    EntrenchedMedium, EntrenchedHigh, ForbidUnits, AllowUnits, UnitDestroyedOnce, UnitProdCostSet, UnitProdCostAdd,
    UnitProdCostAddPercent, UnitIgnoredForBattle, UnitIgnoredForBattleFirstTurn, EnableVictoryCondition,
    DisableVictoryCondition, BattleRetreat, BattleRetreatToSea, BattleCancelStepLoss, BattleCancelPanic,
    BattleCancelPanicAndLoss, BattleFilterVictims, BattleFirstRoundAttackChange, BattleForceDices,
    BattleInflictPanicsBeforeBattle, BattleLeaderRollModifier, BattleCancelConnectionEffect, BattleAddToVP,
    BattleMultiplyVP, BattleIgnoreAttackerTerrainBonus, BattleIgnoreDefenderTerrainBonus, BattleSideShootsFirst,
    BattleSetNumberRounds, BattleNavalManeuver, BattleSkipLeaderSurvivalRoll, BattleAllCUCanPursue, BattleCancelPursuit,
    BattleFriendlyFire, BattleExtraStepLosses, BattleExtraStepLossesConditional, PhaseDisplayMessage,
    ReinforcementsDelayed, SideBlockPortSupply, SideMoraleChange, SideMoraleChangeDefender, SideMoraleChangeAttacker,
    SideAirAttackChange, SideLandAttackChange, SideSeaAttackChange, SideSpaceAttackChange, SideAirAttackChangeDefender,
    SideLandAttackChangeDefender, SideSeaAttackChangeDefender, SideSpaceAttackChangeDefender,
    SideAirAttackChangeAttacker, SideLandAttackChangeAttacker, SideSeaAttackChangeAttacker,
    SideSpaceAttackChangeAttacker, NoAirMove, NoLandMove, NoSeaMove, NoSpaceMove, SetLocomotionType,
    OneWayConnectionEnabled, OneWayConnectionDisabled, ExtraRegionIncome, RegionIncomeChange, StructureIncomeChange,
    StructureCloseAccess, StructureNoSiege, StructureSiegeModifier, SkipPhase, ForbidCardPlay, RegionForbidCamouflage,
    RegionMultiStackAttack, RegionMultiStackAttackLateSkip, VirtualArtilleryUnits, JustWounded, JustConquered,
    ReconTestDone, UnitNoHit, ForceReturnToBase, FordbidMovesDiplomacy,
}
