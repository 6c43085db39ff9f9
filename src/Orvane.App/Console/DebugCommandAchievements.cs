namespace Orvane.App;

/// <summary>Commands about the achievements of the player at this device.</summary>
sealed class DebugCommandAchievements(GlobalManager program)
{
    AchievementManager achievements => program.achievements;

    public CommandResult showAchievements(string[] words)
    {
        program.stage.screens.push(new GUIAchievements(program));
        return CommandResult.ok("Show Achievements window OK ");
    }

    public CommandResult listAchievementType(string[] words) => CommandResult.ok("Achievement Types ", names<AchievementType>());

    public CommandResult listStatType(string[] words) => CommandResult.ok("Achievement Stat Types ", names<AchievementStatType>());

    static string names<T>()
        where T : struct, Enum => string.Concat(EnumTypes.toString<T>(excludeNone: true).Select(name => $"\t{name}\n"));

    public CommandResult addAchievedStat(string[] words)
    {
        var usage = CommandResult.usage(words, " <AchStatTypeName> <Value>");
        if (words.Length < 3 || words.asksForUsage())
            return usage;
        if (!DebugCommandDefs.isNumber(words[2], out int amount))
            return CommandResult.error(usage.message);
        var type = EnumTypes.str2EnumType(words[1], AchievementStatType.None);
        achievements.addToAchievementStat(type, amount);
        return CommandResult.ok($"Added {amount} to {type} ({achievements.statValue(type)})");
    }

    public CommandResult push(string[] words)
    {
        achievements.push();
        return CommandResult.ok("All achievements infos pushed ");
    }

    public CommandResult clearAll(string[] words) => clear(words, achievements.clearAll, "All achievements / stats cleared OK ");

    public CommandResult clearStat(string[] words) => clear(words, achievements.clearAllStat, "All stats cleared OK ");

    public CommandResult clearAchievement(string[] words) => clear(words, achievements.clearAllAchievement, "All achievements cleared OK ");

    /// <summary>Runs a command that deletes what the player has achieved. With a question mark it deletes nothing, because `help` tells
    /// developers to type one after any command.</summary>
    static CommandResult clear(string[] words, Action deed, string done)
    {
        if (words.asksForUsage())
            return CommandResult.usage(words, "");
        deed();
        return CommandResult.ok(done);
    }
}
