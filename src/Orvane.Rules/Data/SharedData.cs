namespace Orvane.Rules;

/// <summary>The numbers in the rules of the game, and other constants.</summary>
public static partial class SharedData
{
    public const string gameVersion = "0.070206";
    public const string saveSystemVersion = "1.0";
    public const string guiPhaseScenePrefix = "SZun_GUI";

    /// <summary>The folders of the scenarios that ship with the game. All others were installed by the player.</summary>
    public static readonly IReadOnlyList<string> defaultScenarios = ["Tutorial", "MarrowLine"];

    public const string zipFileExtension = ".zip";

    public const string locaNaturalTypePrefix = "Connection_NaturalType_";
    public const string locaLocomotionTypePrefix = "Connection_LocomotionType_";
    public const string locaDomainTypePrefix = "Domain_";

    public const int musicVolume = 50;
    public const int defaultTurnCountMax = 20;
    public const int defaultFirstTurn = 1;
    public const int maxCardsInHandDefault = 5;
    public const NationRelationType defaultNationRelation = NationRelationType.Neutral;
    public const uint aiAutoPassDefaultDelay = 5;

    /// <summary>A die shows a number from 0 to this value.</summary>
    public const int diceMaxValue = 9;
    public const int routTestThreshold = 4;
    public const int leaderLoss2ndDrawThreshold = 6;
    public const int reconTestHighLimitSuccesRsult = 3;
    public const int interceptTestHightLimitSuccesRsult = 3;
    public const int combatFactorMaxModificator = 4;
    public const int combatFactorMinModificator = -4;
    public const int combatNavalLongRangeModificatorValue = -2;
    public const int eliteMaxShotsAllowed = 2;
    public const int unitMaxShotsAllowed = 1;
    public const int entrenchedLowMalusValue = -1;
    public const int entrenchedMediumMalusValue = -2;
    public const int entrenchedHighMalusValue = -3;
    public const int siegeWonVictoryPoints = 1;
    public const int siegeLostVictoryPoints = -1;
    public const int unitCrushRatio = 8;
    public const int unitBreakthroughMoveCost = 1;

    /// <summary>A move range of this or more is unlimited.</summary>
    public const int unitInfiniteMovementValue = 99999;
    public const string unitInfiniteMovementSymbol = "∞";
    public const string unitSeveralCombatDomainsSymbol = "*";
    public const int regionDifficultyMaxCU = 6;
    public const int purchasePhaseRepairCost = 2;
    public const int purchasePhaseCardCost = 3;
    public const float disbandLandPercentMalus = 0.2f;
    public const int unitCombatMaxCountForStar1Leader = 5;
    public const int unitCombatMaxCountForStar2Leader = 10;
    public const int stackPowerIndexRoleCBonus = 1;
    public const int stackPowerIndexHeavyBonus = 1;
    public const int stackPowerIndexRoleFBonus = 1;
    public const int stacPowerIndexSizeLeaderBonus = 2;

    // For the upkeep of aircraft and ships there are no medium stacks: medium and large stacks begin at the same number of units. This is
    // intended.
    public const int maintenanceCountLandSmall = 6;
    public const int maintenanceCountLandMedium = 11;
    public const int maintenanceCountLandLarge = 16;
    public const int maintenanceCostLandTiny = 0;
    public const int maintenanceCostLandSmall = 1;
    public const int maintenanceCostLandMedium = 3;
    public const int maintenanceCostLandLarge = 5;

    public const int maintenanceCountAerialSmall = 4;
    public const int maintenanceCountAerialMedium = 7;
    public const int maintenanceCountAerialLarge = 7;
    public const int maintenanceCostAerialTiny = 1;
    public const int maintenanceCostAerialSmall = 3;
    public const int maintenanceCostAerialMedium = 5;
    public const int maintenanceCostAerialLarge = 5;

    public const int maintenanceCountNavalSmall = 4;
    public const int maintenanceCountNavalMedium = 7;
    public const int maintenanceCountNavalLarge = 7;
    public const int maintenanceCostNavalTiny = 1;
    public const int maintenanceCostNavalSmall = 3;
    public const int maintenanceCostNavalMedium = 5;
    public const int maintenanceCostNavalLarge = 5;

    public const int aiPurchasePhaseBIVRoleCBonus = 1;
    public const int aiPurchasePhaseBIVHeavyBonus = 1;
    public const int aiPurchasePhaseBIVRoleFBonus = 1;
    public const int aiPurchasePhaseThresholdMostExpensive = 4;
    public const int aiPurchasePhaseThresholdLessExpensive = 10;
    public const int unitCombatMaxCountForStar1LeaderAI = 5;
    public const int unitCombatMaxCountForStar2LeaderAI = 10;
    public const int unitCombatMaxCountForStar3LeaderAI = 20;
    public const int unitCombatMaxCountForMonarchLeaderAI = 30;
    public const int aiPresenceCountSameTheater = 2;
    public const int aiPresenceCountPredilectionTheaterPeace = 3;
    public const int aiPresenceCountPredilectionTheaterWar = 2;
    public const int aiPresenceCountAboveAvgGarrison = 5;
    public const uint aiGarrisonSpyThreshold = 3;
    public const uint aiProvisionCenterGarrisonMultiplier = 3;
    public const uint aiDefBasedAttackMultiplier = 2;
    public const uint aiFortifiedDefBasedAttackMultiplier = 3;

    /// <summary>The text keys for the names of the phases.</summary>
    public static readonly IReadOnlyDictionary<GamePhaseType, string> phaseNames = Enum.GetValues<GamePhaseType>()
        .ToDictionary(
            phase => phase,
            phase =>
                phase switch
                {
                    GamePhaseType.None => "",
                    GamePhaseType.BattleAerialDetails or GamePhaseType.BattleGroundDetails or GamePhaseType.BattleNavalDetails =>
                        "Phase_BattleDetails",
                    GamePhaseType.LandMovement => "Phase_GroundMovement",
                    GamePhaseType.PreGroundBattle or GamePhaseType.PreNavalBattle => "Phase_BattleList",
                    GamePhaseType.PreSiege => "Phase_SiegeList",
                    GamePhaseType.Reinforcements => "Phase_Reinforcement",
                    _ => $"Phase_{phase}",
                }
        );
}
