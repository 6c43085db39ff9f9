namespace Orvane.Rules;

/// <summary>Shortcuts to the achievements in the running war.</summary>
public static class ACHM
{
    static AchievementManager manager => GM.scenarioController.achievements;

    public static bool set(AchievementType type) => manager.setAchievement(type);

    public static bool add(AchievementStatType type, int amount) => manager.addToAchievementStat(type, amount);
}
