namespace Orvane.Rules;

/// <summary>Counts what a player does across wars and unlocks achievements. One file holds definitions and statistics. A second file next
/// to it holds the unlocked achievements, so that the player keeps them when the definitions are replaced. Without a file, everything is
/// counted in memory only, for example in tests.</summary>
public sealed class AchievementManager
{
    readonly string? file;
    readonly string? shippedFile;
    readonly Dictionary<AchievementStatType, int> statistics = [];
    readonly KeptFile keptCounts = new(),
        keptReached = new();
    volatile int changes,
        written;

    public List<Achievement> achievements { get; } = [];

    /// <summary>Runs the function that writes the files after an achievement is reached. The program runs it on another thread, so that no
    /// frame waits for the disk.</summary>
    public Action<Action> worker { get; set; } = work => work();

    /// <summary>Raised once when an achievement is reached, so that the program can tell the player.</summary>
    public event Action<Achievement>? onAchieved;

    public AchievementManager(string? file = null, string? shippedFile = null)
    {
        (this.file, this.shippedFile) = (file, shippedFile);
        load();
    }

    public Achievement? this[AchievementType type] => achievements.Find(achievement => achievement.type == type);

    public int statValue(AchievementStatType type) => statistics.GetValueOrDefault(type);

    /// <summary>The value of the achievement's statistic, but at most its objective.</summary>
    public int achievementValue(AchievementType type) =>
        this[type] is { } achievement ? Math.Min(statValue(achievement.statType), achievement.objectiveValue) : 0;

    /// <summary>Unlocks the achievement. False when it does not exist or was unlocked before.</summary>
    public bool setAchievement(AchievementType type)
    {
        if (this[type] is not { achieved: false } achievement)
            return false;
        achievement.achieved = true;
        changes++;
        if (prepareWriting() is { } write)
            worker(() => write());
        onAchieved?.Invoke(achievement);
        return true;
    }

    public bool setAchievementStat(AchievementStatType type, int value)
    {
        if (!statistics.ContainsKey(type))
            return false;
        statistics[type] = value;
        changes++;
        foreach (var achievement in achievements.FindAll(one => one.statType == type && !one.achieved && one.isReachedAt(value)))
            setAchievement(achievement.type);
        return true;
    }

    public bool addToAchievementStat(AchievementStatType type, int amount) =>
        amount != 0 && setAchievementStat(type, statValue(type) + amount);

    public void clearAllStat()
    {
        foreach (var type in statistics.Keys.ToArray())
            statistics[type] = 0;
        changes++;
        push();
    }

    public void clearAllAchievement()
    {
        foreach (var achievement in achievements)
            achievement.achieved = false;
        changes++;
        push();
    }

    public void clearAll()
    {
        clearAllStat();
        clearAllAchievement();
    }

    void load()
    {
        var record = read(file) ?? read(shippedFile) ?? [];

        foreach (var type in Enum.GetValues<AchievementStatType>())
            statistics[type] = 0;
        if (record.GetValueOrDefault("achievementStats") is Dictionary<string, object?> values)
            foreach (string name in values.Keys)
                statistics[EnumTypes.str2EnumType(name, AchievementStatType.None)] = ParserUtil.getInt32FromDict(values, name, 0);

        // Prefers the list that ships with the game to the one in the player's own file, which may be older and lack new achievements.
        foreach (var entry in listed(read(shippedFile)) ?? listed(record) ?? [])
        {
            var achievement = new Achievement(AchievementType.None);
            achievement.fromDictionary(entry);
            if (achievement.type != AchievementType.None)
                achievements.Add(achievement);
        }
        foreach (var type in Enum.GetValues<AchievementType>())
            if (type != AchievementType.None && this[type] == null)
                achievements.Add(new Achievement(type));

        var unlocked = ParserUtil.getStringListFromDict(read(unlockedFile), "unlocked") ?? [];
        foreach (var achievement in achievements)
            achievement.achieved = unlocked.Contains(achievement.type.ToString());
    }

    string? unlockedFile => file == null ? null : file + ".unlocked";

    // A damaged file must not stop the game. A copy is kept, because the file itself will be overwritten.
    static Dictionary<string, object?>? read(string? path)
    {
        try
        {
            return path == null || !File.Exists(path) ? null : ParserUtil.load(path) ?? throw new FormatException("no record in it");
        }
        catch (Exception e) when (e is IOException or FormatException or UnauthorizedAccessException)
        {
            Debugger.LogError($"Can't read {path}: {e.Message}");
            try
            {
                File.Copy(path!, path + ".damaged", overwrite: true);
            }
            catch (Exception refused) when (refused is IOException or UnauthorizedAccessException) { }
            return null;
        }
    }

    static IEnumerable<Dictionary<string, object?>>? listed(Dictionary<string, object?>? record) =>
        (record?.GetValueOrDefault("achievements") as List<object?>)?.OfType<Dictionary<string, object?>>();

    /// <summary>Writes the files if anything has changed since the last time. False when that failed.</summary>
    public bool push() => prepareWriting()?.Invoke() ?? true;

    /// <summary>Prepares the new contents of the files, but leaves the writing to the caller: the returned function does it, on any thread,
    /// so that no frame waits for the disk. Null when nothing has changed.</summary>
    public Func<bool>? prepareWriting()
    {
        if (file == null || written == changes)
            return null;
        int state = changes;
        Dictionary<string, object?> counted =
                new()
                {
                    ["achievementStats"] = statistics.ToDictionary(entry => entry.Key.ToString(), entry => (object?)entry.Value),
                    ["achievements"] = achievements.ConvertAll(achievement => (object?)achievement.toDictionary()),
                },
            reached = new() { ["unlocked"] = achievements.FindAll(one => one.achieved).ConvertAll(one => (object?)one.type.ToString()) };
        var write = keptCounts.prepare(file, () => counted);
        var writeReached = keptReached.prepare(unlockedFile!, () => reached);
        return () =>
        {
            bool isKept = write() & writeReached();
            if (isKept && written < state)
                written = state;
            return isKept;
        };
    }
}
