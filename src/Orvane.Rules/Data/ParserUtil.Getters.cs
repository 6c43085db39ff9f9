using System.Numerics;

namespace Orvane.Rules;

// The getters never throw. A missing value, or one that cannot be converted, gives the default. So when a save is read after its scenario,
// it changes only the values that it contains.
public static partial class ParserUtil
{
    /// <summary>Looks for a key. All getters use this method, so that authors of scenarios can be told about keys that the game never asks
    /// for.</summary>
    public static bool find(Dictionary<string, object?>? dict, string? key, out object? value)
    {
        value = null;
        if (dict == null || string.IsNullOrEmpty(key))
            return false;
        ReadingNotes.current?.asked(dict, key);
        return dict.TryGetValue(key, out value);
    }

    const string noWhole = "which is no whole number";
    const string noId = "which is no id such as 0b5a6d0e-3f7c-4c52-9f43-8f1f2b7f7a10";

    public static bool has(Dictionary<string, object?>? dict, string key) => find(dict, key, out _);

    static string text(object? value) => value as string ?? Convert.ToString(value, invariant) ?? "";

    static T convert<T>(Dictionary<string, object?>? dict, string? key, T defaultValue, Func<object, T> conversion)
        where T : struct
    {
        if (!find(dict, key, out object? value))
            return defaultValue;
        if (value == null)
            return default;
        try
        {
            return conversion(value);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            return misread(value, typeof(T) == typeof(bool) ? "which is neither true nor false" : "which is no number", defaultValue);
        }
    }

    static T misread<T>(object? value, string fault, T instead)
    {
        ReadingNotes.current?.misread(value, fault);
        return instead;
    }

    public static string getStringFromDict(Dictionary<string, object?>? dict, string? key, string defaultValue) =>
        find(dict, key, out object? value) ? text(value) : defaultValue;

    public static string getPathFromDict(Dictionary<string, object?>? dict, string? key, string defaultValue) =>
        PathGameData.convertPath(getStringFromDict(dict, key, defaultValue));

    public static int getInt32FromDict(Dictionary<string, object?>? dict, string? key, int defaultValue) =>
        convert(dict, key, defaultValue, value => Convert.ToInt32(whole(value), invariant));

    // If a whole number is written with decimals, the game rounds it, and only reports this to the author of the scenario.
    static object whole(object value) => value is double number && number % 1 != 0 ? misread(value, noWhole, value) : value;

    public static long getInt64FromDict(Dictionary<string, object?>? dict, string? key, long defaultValue) =>
        convert(dict, key, defaultValue, value => Convert.ToInt64(value, invariant));

    public static uint getUInt32FromDict(Dictionary<string, object?>? dict, string? key, uint defaultValue) =>
        convert(dict, key, defaultValue, value => Convert.ToUInt32(value, invariant));

    public static double getDoubleFromDict(Dictionary<string, object?>? dict, string? key, double defaultValue) =>
        convert(dict, key, defaultValue, value =>
            Convert.ToDouble(value, invariant) is var number && double.IsFinite(number) ? number : defaultValue
        );

    public static float getFloatFromDict(Dictionary<string, object?>? dict, string? key, float defaultValue) =>
        convert(dict, key, defaultValue, value => value as float? ?? (float)Convert.ToDecimal(value, invariant));

    public static bool getBooleanFromDict(Dictionary<string, object?>? dict, string? key, bool defaultValue) =>
        convert(dict, key, defaultValue, value => Convert.ToBoolean(value, invariant));

    public static Guid getGuidFromDict(Dictionary<string, object?>? dict, string? key, Guid defaultValue) =>
        find(dict, key, out object? value) ? value as Guid? ?? readGuid(text(value)) ?? misread(value, noId, defaultValue) : defaultValue;

    public static E getEnumFromDict<E>(Dictionary<string, object?>? dict, string? key, E defaultValue)
        where E : struct, Enum =>
        find(dict, key, out object? value) ? value as E? ?? EnumTypes.str2EnumType(text(value), defaultValue) : defaultValue;

    /// <summary>The value if it has the requested type, for example a nested dictionary or a list. Otherwise the default.</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(defaultValue))]
    public static T? getFromDict<T>(Dictionary<string, object?>? dict, string? key, T? defaultValue = default) =>
        !find(dict, key, out object? value) ? defaultValue
        : value is T found ? found
        : value == null ? defaultValue
        : misread(value, "which does not belong there", defaultValue);

    const string noList = "which is no list";

    static List<T>? list<T>(object? value, string fault, Func<object?, T?> item)
        where T : struct
    {
        if (value is not IList items)
            return misread<List<T>?>(value, noList, null);
        var result = new List<T>(items.Count);
        foreach (object? one in items)
            if (item(one) is { } good)
                result.Add(good);
            else
                return misread<List<T>?>(one, fault, null);
        return result;
    }

    static List<int>? intList(object? value) => list<int>(value, noWhole, item => item switch
            {
                long whole => unchecked((int)whole),
                int whole => whole,
                _ => null,
            });

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(defaultValue))]
    public static List<string>? getStringListFromDict(Dictionary<string, object?>? dict, string? key, List<string>? defaultValue = null)
    {
        if (!find(dict, key, out object? value))
            return defaultValue;
        if (value is not IList items)
            return misread(value, noList, defaultValue);
        var result = new List<string>(items.Count);
        foreach (object? item in items)
            if (item == null)
                return defaultValue;
            else
                result.Add(text(item));
        return result;
    }

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(defaultValue))]
    public static List<int>? getIntListFromDict(Dictionary<string, object?>? dict, string? key, List<int>? defaultValue = null) =>
        find(dict, key, out object? value) ? intList(value) ?? defaultValue : defaultValue;

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(defaultValue))]
    public static List<Guid>? getGuidListFromDict(Dictionary<string, object?>? dict, string? key, List<Guid>? defaultValue = null) =>
        find(dict, key, out object? value)
            ? list(value, noId, item => item as Guid? ?? readGuid(text(item))) ?? defaultValue
            : defaultValue;

    public static Vector3 getVector3FromDict(Dictionary<string, object?>? dict, string? key, Vector3 defaultValue) =>
        find(dict, key, out object? value) ? getVector3FromDict(value as Dictionary<string, object?>, Vector3.Zero) : defaultValue;

    public static Vector3 getVector3FromDict(Dictionary<string, object?>? dict, Vector3 defaultValue) =>
        new(
            getFloatFromDict(dict, "x", defaultValue.X),
            getFloatFromDict(dict, "y", defaultValue.Y),
            getFloatFromDict(dict, "z", defaultValue.Z)
        );

    public static Vector2 getVector2FromDict(Dictionary<string, object?>? dict, Vector2 defaultValue) =>
        new(getFloatFromDict(dict, "x", defaultValue.X), getFloatFromDict(dict, "y", defaultValue.Y));

    public static Dictionary<string, object?> vector2ToDict(Vector2 v) => new() { ["x"] = v.X, ["y"] = v.Y };

    /// <summary>Creates objects that contain only an id. When all files have been read, the owner of the list replaces them by the real
    /// objects with these ids.</summary>
    public static List<T>? createModelListFromDict<T>(Dictionary<string, object?>? dict, string? key, List<T>? defaultList = null)
        where T : QV_CoreModel, new() =>
        dict == null || string.IsNullOrEmpty(key) ? null
        : getGuidListFromDict(dict, key) is { } ids ? ids.ConvertAll(id => new T { id = id })
        : defaultList;

    public static List<E>? createEnumListFromDict<E>(Dictionary<string, object?>? dict, string? key, E defaultValue)
        where E : struct, Enum => getStringListFromDict(dict, key)?.ConvertAll(name => EnumTypes.str2EnumType(name, defaultValue));
}
