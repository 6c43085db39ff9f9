using System.Globalization;

namespace Orvane.Rules;

/// <summary>Converts members of enumerations to and from the names and numbers in files and console commands.</summary>
public static class EnumTypes
{
    /// <summary>Reads the exact name of a member, or its number. A text with a comma is refused: it would be read as a combination of
    /// members, which none of our enumerations has.</summary>
    public static T str2EnumType<T>(string? v, T defaultVal)
        where T : struct, Enum
    {
        bool isKnown = Enum.TryParse(v, ignoreCase: false, out T value) && !v!.Contains(',');
        if (ReadingNotes.current is { } notes && !string.IsNullOrWhiteSpace(v) && !(isKnown && Enum.IsDefined(value)))
            notes.misread(v, "which the game does not know" + Spelling.hint(v, Enum.GetNames<T>()));
        return isKnown ? value : defaultVal;
    }

    public static List<string> toString<T>(bool excludeNone)
        where T : struct, Enum => Enum.GetValues<T>().Skip(excludeNone ? 1 : 0).Select(value => value.ToString()).ToList();

    public static int enumType2Int<T>(T v)
        where T : struct, Enum => Convert.ToInt32(v, CultureInfo.InvariantCulture);

    public static T int2EnumType<T>(int v)
        where T : struct, Enum => (T)Enum.ToObject(typeof(T), v);

    public static T[] enum2ValuesArray<T>()
        where T : struct, Enum => Enum.GetValues<T>();

    public static T next<T>(T current, bool excludeNone)
        where T : struct, Enum
    {
        var values = Enum.GetValues<T>();
        int i = Math.Max(0, Array.IndexOf(values, current));
        return i < values.Length - 1 ? values[i + 1] : values[excludeNone ? 1 : 0];
    }

    public static T previous<T>(T current, bool excludeNone)
        where T : struct, Enum
    {
        var values = Enum.GetValues<T>();
        int i = Math.Max(0, Array.IndexOf(values, current));
        return i == 0 || i == 1 && excludeNone ? values[^1] : values[i - 1];
    }
}
