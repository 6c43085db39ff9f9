using System.Reflection;
using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Marks a property of the player's profile that is saved, under this key. A new setting needs only this
/// attribute, and a row on the options page.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SettingAttribute(string name) : Attribute
{
    public string key => name;

    /// <summary>Whether the configuration that ships with the game does not contain the setting.</summary>
    public bool isHistory { get; init; }
}

/// <summary>A property of the player's profile that is saved, with its key in the file.</summary>
sealed record Setting(PropertyInfo property, string key, bool isHistory)
{
    /// <summary>All settings, in the order of the file, which is the order of their declaration.</summary>
    public static Setting[] all { get; } =
    [
        .. from property in typeof(QV_UserProfile).GetProperties()
        let known = property.GetCustomAttribute<SettingAttribute>()
        where known != null
        orderby property.MetadataToken
        select new Setting(property, known.key, known.isHistory),
    ];

    public object? of(QV_UserProfile profile) => property.GetValue(profile);

    public void give(QV_UserProfile profile, object? value) => property.SetValue(profile, value);

    /// <summary>Reads the setting from the player's file. If it is missing there or cannot be read, the property keeps its value.</summary>
    public void read(QV_UserProfile profile, Dictionary<string, object?> record) =>
        give(
            profile,
            of(profile) switch
            {
                bool now => getBooleanFromDict(record, key, now),
                int now => getInt32FromDict(record, key, now),
                uint now => getUInt32FromDict(record, key, now),
                float now => getFloatFromDict(record, key, now),
                Guid now => getGuidFromDict(record, key, now),
                Enum now => Enum.TryParse(property.PropertyType, getStringFromDict(record, key, ""), out object? named) ? named : now,
                string now => getStringFromDict(record, key, now),
                var nothing => getFromDict<string>(record, key) ?? nothing,
            }
        );
}
