namespace Orvane.Rules.Tests.Outcome;

public class AchievementTests
{
    const string shipped = """{"achievements": [{"type": "ACH_SNIPER", "stat": "StatKilledUnit", "objectiveValue": 10}]}""";

    [Fact]
    public void An_achievement_is_reached_once_and_for_good()
    {
        using var folder = Some.folder();
        string file = folder.file("own"),
            defaults = folder.file("shipped", shipped);
        var manager = new AchievementManager(file, defaults);
        List<AchievementType> reached = [];
        manager.onAchieved += achievement => reached.Add(achievement.type);

        manager.addToAchievementStat(AchievementStatType.StatKilledUnit, 9);
        Assert.Empty(reached);
        manager.addToAchievementStat(AchievementStatType.StatKilledUnit, 3);
        manager.addToAchievementStat(AchievementStatType.StatKilledUnit, 1);
        Assert.Equal([AchievementType.ACH_SNIPER], reached);
        Assert.Equal(10, manager.achievementValue(AchievementType.ACH_SNIPER));
        manager.push();

        var later = new AchievementManager(file, defaults);
        Assert.True(later[AchievementType.ACH_SNIPER]!.achieved);
        Assert.False(later.setAchievement(AchievementType.ACH_SNIPER));
        Assert.Equal(13, later.statValue(AchievementStatType.StatKilledUnit));
    }

    [Fact]
    public void A_delayed_write_does_not_overwrite_newer_values()
    {
        using var folder = Some.folder();
        string file = folder.file("own"),
            defaults = folder.file("shipped", shipped);
        var manager = new AchievementManager(file, defaults);
        manager.addToAchievementStat(AchievementStatType.StatKilledUnit, 9);
        var late = manager.prepareWriting()!;
        manager.addToAchievementStat(AchievementStatType.StatKilledUnit, 1);

        Assert.True(late());
        var later = new AchievementManager(file, defaults);
        Assert.True(later[AchievementType.ACH_SNIPER]!.achieved);
        Assert.Equal(10, later.statValue(AchievementStatType.StatKilledUnit));
    }

    [Fact]
    public void A_damaged_file_is_kept_and_the_default_goals_are_used()
    {
        using var folder = Some.folder();
        string file = folder.file("own", "{\"achievements\": [");

        var manager = new AchievementManager(file, folder.file("shipped", shipped));

        Assert.Equal(10, manager[AchievementType.ACH_SNIPER]!.objectiveValue);
        Assert.True(File.Exists(file + ".damaged"));
    }
}
