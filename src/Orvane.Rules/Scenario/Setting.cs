using System.Reflection;
using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes a property of the player's profile one that is kept, under this
/// key. A new option needs no more than that, and its row on the page.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SettingAttribute(string name) : Attribute
{
    public string key => name;

    /// <summary>The configuration that ships has none of it.</summary>
    public bool isHistory { get; init; }
}

/// <summary>A kept property of the profile, as its file knows it.</summary>
sealed record Setting(PropertyInfo property, string key, bool isHistory)
{
    /// <summary>In the order of the file, which is that of their declaration.</summary>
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

    /// <summary>What is missing or cannot be read leaves things as they are.</summary>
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
