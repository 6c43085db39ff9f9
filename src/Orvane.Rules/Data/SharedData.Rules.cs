namespace Orvane.Rules;

public static partial class SharedData
{
    /// <summary>The upkeep in gold per turn for a stack with the given number of units. With the logistics bonus, a stack costs only as
    /// much as one of the next smaller size class.</summary>
    public static int maintenanceCost(DomainType domain, int count, bool logisticBonus) =>
        domain switch
        {
            DomainType.Land => band(
                count,
                logisticBonus,
                (maintenanceCountLandSmall, maintenanceCountLandMedium, maintenanceCountLandLarge),
                [maintenanceCostLandTiny, maintenanceCostLandSmall, maintenanceCostLandMedium, maintenanceCostLandLarge]
            ),
            DomainType.Air => band(
                count,
                logisticBonus,
                (maintenanceCountAerialSmall, maintenanceCountAerialMedium, maintenanceCountAerialLarge),
                [maintenanceCostAerialTiny, maintenanceCostAerialSmall, maintenanceCostAerialMedium, maintenanceCostAerialLarge]
            ),
            DomainType.Sea => band(
                count,
                logisticBonus,
                (maintenanceCountNavalSmall, maintenanceCountNavalMedium, maintenanceCountNavalLarge),
                [maintenanceCostNavalTiny, maintenanceCostNavalSmall, maintenanceCostNavalMedium, maintenanceCostNavalLarge]
            ),
            _ => 0,
        };

    static int band(int count, bool logisticBonus, (int small, int medium, int large) begins, ReadOnlySpan<int> costs)
    {
        int band =
            count < begins.small ? 0
            : count < begins.medium ? 1
            : count < begins.large ? 2
            : 3;
        return costs[logisticBonus ? Math.Max(0, band - 1) : band];
    }

    /// <summary>The extra move points for a step across the obstacle, unless a road, railway or bridge
    /// helps. A mountain pass saves a point.</summary>
    public static float connectionNaturalMoveCost(NaturalType type) =>
        type switch
        {
            NaturalType.MountainPass => -1,
            NaturalType.MountainCrest or NaturalType.LittleRiver => 1,
            NaturalType.Strait or NaturalType.BigRiver => 2,
            _ => 0,
        };

    /// <summary>The negative modifier for units that attack these trenches.</summary>
    public static int trenchMalus(TrenchLevelType level) =>
        level switch
        {
            TrenchLevelType.None => 0,
            TrenchLevelType.Low => entrenchedLowMalusValue,
            TrenchLevelType.Medium => entrenchedMediumMalusValue,
            _ => entrenchedHighMalusValue,
        };

    public static int connectionNaturalCombatDefFactor(NaturalType type) =>
        type switch
        {
            NaturalType.MountainCrest or NaturalType.MountainPass or NaturalType.LittleRiver => 1,
            NaturalType.Beach or NaturalType.Strait or NaturalType.BigRiver => 2,
            _ => 0,
        };

    public static int combatMaxRoundCount(DomainType domain, QV_ScenarioModel? scenario) =>
        domain == DomainType.Land || domain == DomainType.Sea && scenario is { sRule_navalBattleTwoRounds: true } ? 2 : 1;

    public static int battleVPLeaderKilled(LeaderRankType rank) =>
        rank switch
        {
            LeaderRankType.Star_2 => 1,
            LeaderRankType.Star_3 => 2,
            LeaderRankType.Monarch => 3,
            _ => 0,
        };

    public static int unitCombatMaxCountForLeaderAI(QV_Unit? leader) =>
        leader?.leaderRank switch
        {
            LeaderRankType.Star_1 => unitCombatMaxCountForStar1LeaderAI,
            LeaderRankType.Star_2 => unitCombatMaxCountForStar2LeaderAI,
            LeaderRankType.Star_3 => unitCombatMaxCountForStar3LeaderAI,
            LeaderRankType.Monarch => unitCombatMaxCountForMonarchLeaderAI,
            _ => 0,
        };

    public static int aiIncomeBonus(DifficultyLevelType difficulty) =>
        difficulty switch
        {
            DifficultyLevelType.Basic => 1,
            DifficultyLevelType.Voluntary => 2,
            DifficultyLevelType.Expert => 3,
            _ => 0,
        };

    public static int aiPVBonus(DifficultyLevelType difficulty) =>
        difficulty switch
        {
            DifficultyLevelType.Voluntary => 1,
            DifficultyLevelType.Expert => 2,
            _ => 0,
        };

    public static float aiPurchasePhaseBIVMoveRangeBonus(DomainType domain) =>
        domain switch
        {
            DomainType.Land or DomainType.Sea => 0.5f,
            DomainType.Air => 1,
            _ => 0,
        };
}
