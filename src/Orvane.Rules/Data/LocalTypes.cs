using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

/// <summary>Lists of the modifier effects that change attack or morale, and the texts that players see for ranks, terrain and other
/// enumerations.</summary>
public static class LocalTypes
{
    public static readonly IReadOnlyList<ModificatorEffectType> sideAttackModificatorsAttacker =
    [
        SideAirAttackChange,
        SideLandAttackChange,
        SideSeaAttackChange,
        SideSpaceAttackChange,
        SideAirAttackChangeAttacker,
        SideLandAttackChangeAttacker,
        SideSeaAttackChangeAttacker,
        SideSpaceAttackChangeAttacker,
    ];

    public static readonly IReadOnlyList<ModificatorEffectType> sideAttackModificatorsDefender =
    [
        SideAirAttackChange,
        SideLandAttackChange,
        SideSeaAttackChange,
        SideSpaceAttackChange,
        SideAirAttackChangeDefender,
        SideLandAttackChangeDefender,
        SideSeaAttackChangeDefender,
        SideSpaceAttackChangeDefender,
    ];

    public static readonly IReadOnlyList<ModificatorEffectType> sideMoraleModificatorsAttacker =
    [
        SideMoraleChange,
        SideMoraleChangeAttacker,
    ];
    public static readonly IReadOnlyList<ModificatorEffectType> sideMoraleModificatorsDefender =
    [
        SideMoraleChange,
        SideMoraleChangeDefender,
    ];

    public static string leaderRankToString(LeaderRankType rank) =>
        rank switch
        {
            LeaderRankType.Star_1 => "★",
            LeaderRankType.Star_2 => "★★",
            LeaderRankType.Star_3 => "★★★",
            LeaderRankType.Monarch => "★★★★",
            _ => "",
        };

    /// <summary>Move points as players see them. An unlimited range is stored as a very large number and shown as "∞".</summary>
    public static string moveRangeToString(double range) =>
        range >= SharedData.unitInfiniteMovementValue ? SharedData.unitInfiniteMovementSymbol : L.number(range, "0.#");

    public static string naturalTypeLocaString(NaturalType type) => SharedData.locaNaturalTypePrefix + type;

    public static string locomotionTypeLocaString(LocomotionType type) => SharedData.locaLocomotionTypePrefix + type;

    public static string domainTypeLocaString(DomainType domain) => SharedData.locaDomainTypePrefix + domain;

    /// <summary>Explains to the player what the state of a region means for a move into it. Empty when there is nothing to
    /// explain.</summary>
    public static string regionSelectionStateLocaString(RegionState state, QV_Region region) =>
        state switch
        {
            RegionState.MoveSelectedPass => L.str("Movement_Valid_Move"),
            RegionState.MoveSelectedFail => L.str("Movement_Not_Valid_Move"),
            RegionState.MoveSelectedBattle => L.str("Movement_Engage_Battle"),
            RegionState.MoveSelectedCrossedEnemy => L.str("Movement_Stack_Cross_Enemy"),
            RegionState.MoveSelectedSiege => L.str("Movement_Engage_Siege"),
            RegionState.MoveSelectedBlockade => L.str("Movement_Engage_Blocus"),
            RegionState.MoveSelectedBreaksBlockade => L.str("Movement_Breaks_Blocus"),
            RegionState.MoveSelectedConquer => L.str("Movement_Conquer_Region"),
            RegionState.MoveSelectedCrush or RegionState.MoveSelectedCrushNoCombatUnit => L.str("Movement_Stack_Crush_Enemy"),
            RegionState.MoveSelectedIntercept => L.str("Movement_Possible_Interception"),
            RegionState.MoveSelectedAntiAircraft => L.str("Movement_AntiAircraft_Presence"),
            RegionState.MoveSelectedNoLeader => L.str("Movement_Stack_Leader_Needed"),
            RegionState.MoveSelectedTerrainDifficulty => L.str("Movement_Region_Is_Difficult", region.maxCU),
            RegionState.MoveSelectedNoCombatUnit => L.str("Movement_Stack_Has_No_UC"),
            RegionState.MoveSelectedRegionInBattle => L.str("Movement_Stack_Allied_In_Battle"),
            RegionState.MoveSelectedIsolatedSeaLeaders => L.str("Movement_Stack_SeaLeaders_Isolated"),
            RegionState.MoveSelectedNoMoveLeft => L.str("Movement_No_More_Remaining_Moves"),
            RegionState.MoveSelectedInvalidDomain => L.str("Movement_Domain_Invalid"),
            RegionState.MoveSelectedInvalidDisembark => L.str("Movement_Disembark_Invalid"),
            RegionState.MoveSelectedInvalidConnection => L.str("Movement_Connexion_Invalid"),
            RegionState.MoveSelectedPassLoadInUnit => L.str("Movement_Load_In_Unit"),
            RegionState.MoveSelectedPassLoadInStructure => L.str("Movement_Load_In_Structure"),
            RegionState.MoveSelectedPassFromPort => L.str("Movement_From_Port"),
            RegionState.MoveSelectedPassToPort => L.str("Movement_To_Port"),
            RegionState.MoveSelectedPassEmbark => L.str("Movement_Embark"),
            RegionState.MoveSelectedPassDisembark => L.str("Movement_Disembark"),
            RegionState.MoveSelectedNoUnitCanFight => L.str("Movement_No_Unit_Can_Fight"),
            RegionState.MoveNotAuthorized or RegionState.MoveUnitNotAccepted or RegionState.MoveUnitNotAcceptedDiplomacy => L.str(
                "Movement_Stack_Not_Accepted"
            ),
            _ => "",
        };

    public static List<ModificatorEffectType> bonusEffectTypeForCombatFactor() =>
        [TacticalBonus, MoraleMalus, CavalryBonus, ArtilleryMalus, MissileBonus, HeavyMalus, SupplyPenalty, GradePenalty, AttackModifier];

    public static List<ModificatorEffectType> combatFactorModificatorTypeForDomain(DomainType domain) =>
        domain switch
        {
            DomainType.Land => [LandAttackModifier, LandAttackModifierFirstRound],
            DomainType.Sea => [SeaAttackModifier, SeaAttackModifierFirstRound],
            DomainType.Air => [AirAttackModifier, AirAttackModifierFirstRound],
            DomainType.Space => [SpaceAttackModifier, SpaceAttackModifierFirstRound],
            DomainType.All =>
            [
                AirAttackModifier,
                LandAttackModifier,
                SeaAttackModifier,
                SpaceAttackModifier,
                AirAttackModifierFirstRound,
                LandAttackModifierFirstRound,
                SeaAttackModifierFirstRound,
                SpaceAttackModifierFirstRound,
            ],
            _ => [],
        };

    public static List<ModificatorEffectType> bonusEffectTypeForMoralFactor() => [GradePenalty, SupplyPenalty, MoralModifier];

    public static DomainType nextDomainType(DomainType domain) =>
        domain switch
        {
            DomainType.Land => DomainType.Sea,
            DomainType.Sea => DomainType.Air,
            DomainType.Air => DomainType.Land,
            _ => domain,
        };
}
