namespace Orvane.Rules;

// Whole collections and objects in one message, for developers.
public static partial class Debugger
{
    public enum ColorLogType
    {
        black, blue, brown, cyan, darkblue, green, grey, lightblue, lime, magenta, maroon, navy, olive, orange, purple, red,
        silver, teal, white, yellow,
    }

    public const string defaultSeparator = "\n";

    public static string formatedLog(string msg, int size, ColorLogType color, bool bold, bool italic) =>
        $"<color={color}><size={size}>{(bold ? "<b>" : "")}{(italic ? "<i>" : "")}"
        + $"{msg}{(italic ? "</i>" : "")}{(bold ? "</b>" : "")}</size></color>";

    public static void Log(string msg, int size, ColorLogType color, bool bold, bool italic) =>
        Log(formatedLog(msg, size, color, bold, italic));
    public static void Log(string msg, ColorLogType color, bool bold, bool italic) => Log(msg, 11, color, bold, italic);
    public static void Log(string msg, bool bold, bool italic) => Log(msg, ColorLogType.grey, bold, italic);
    public static void Log(string separator, IEnumerable<string> strings) => Log(string.Join(separator, strings));

    public static void Dictionary<K, V>(string separator, IEnumerable<KeyValuePair<K, V>> dictionary) =>
        Log(string.Join(separator, dictionary.Select(pair => $"{pair.Key}, {pair.Value}")));
    public static void Dictionary<K, V>(IEnumerable<KeyValuePair<K, V>> dictionary) => Dictionary(defaultSeparator, dictionary);
}
