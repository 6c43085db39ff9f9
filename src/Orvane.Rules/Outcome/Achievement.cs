namespace Orvane.Rules;

/// <summary>A reward that a player keeps across wars. It is reached when its statistic reaches `objectiveValue`, or
/// when the game sets it directly.</summary>
public sealed class Achievement(AchievementType type)
{
    public AchievementType type { get; private set; } = type;
    public AchievementStatType statType { get; private set; }
    public string achievedIcon { get; private set; } = "";
    public string unachievedIcon { get; private set; } = "";
    public bool hidden { get; private set; }
    public string setBy { get; private set; } = "";
    public int objectiveValue { get; private set; }

    // Keys of texts instead of the texts themselves, because the file is the same for every language.
    string nameKey = type.ToString(),
        descriptionKey = "";

    public string name => L.str(nameKey);
    public string description => descriptionKey == "" ? "" : L.str(descriptionKey).Replace("{0}", L.number(objectiveValue, L.whole));

    /// <summary>Whether the player has reached the achievement. Not part of toDictionary: AchievementManager saves it in a file of its
    /// own.</summary>
    public bool achieved { get; set; }

    public bool isReachedAt(int value) => statType != AchievementStatType.None && objectiveValue > 0 && value >= objectiveValue;

    public Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = [];
        if (type != AchievementType.None)
            record["type"] = type;
        if (statType != AchievementStatType.None)
            record["stat"] = statType;
        write("achievedIcon", achievedIcon);
        write("unachievedIcon", unachievedIcon);
        write("setBy", setBy);
        write("desc", descriptionKey);
        write("name", nameKey);
        if (hidden)
            record["hidden"] = true;
        record["objectiveValue"] = objectiveValue;
        return record;

        void write(string key, string text)
        {
            if (text != "")
                record[key] = text;
        }
    }

    public void fromDictionary(Dictionary<string, object?> record)
    {
        type = ParserUtil.getEnumFromDict(record, "type", type);
        statType = ParserUtil.getEnumFromDict(record, "stat", statType);
        achievedIcon = ParserUtil.getStringFromDict(record, "achievedIcon", achievedIcon);
        unachievedIcon = ParserUtil.getStringFromDict(record, "unachievedIcon", unachievedIcon);
        setBy = ParserUtil.getStringFromDict(record, "setBy", setBy);
        descriptionKey = ParserUtil.getStringFromDict(record, "desc", descriptionKey);
        nameKey = ParserUtil.getStringFromDict(record, "name", type.ToString());
        hidden = ParserUtil.getBooleanFromDict(record, "hidden", hidden);
        objectiveValue = ParserUtil.getInt32FromDict(record, "objectiveValue", objectiveValue);
    }
}
