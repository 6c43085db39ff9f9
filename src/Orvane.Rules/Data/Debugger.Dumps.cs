using System.Reflection;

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

    public static void Array(string separator, Array array) => Log(string.Join(separator, array.Cast<object?>()));
    public static void Array(Array array) => Array(defaultSeparator, array);

    public static void Array2D<T>(string separator, T[,] grid) => Array(separator, grid);
    public static void Array2D<T>(T[,] grid) => Array(defaultSeparator, grid);

    public static void Array3D<T>(string separator, T[,,] block)
    {
        Array(separator, block);
        Log(block.Length.ToString());
    }
    public static void Array3D<T>(T[,,] block) => Array3D(defaultSeparator, block);

    public static void List<T>(string separator, IEnumerable<T> list) => Log(string.Join(separator, list.Select(item => $"{item} ")));
    public static void List<T>(IEnumerable<T> list) => Log(string.Join(defaultSeparator, list));

    public static void Dictionary<K, V>(string separator, IEnumerable<KeyValuePair<K, V>> dictionary) =>
        Log(string.Join(separator, dictionary.Select(pair => $"{pair.Key}, {pair.Value}")));
    public static void Dictionary<K, V>(IEnumerable<KeyValuePair<K, V>> dictionary) => Dictionary(defaultSeparator, dictionary);

    /// <summary>Every public property with its value. One that cannot be read is left out.</summary>
    public static string LogObject(object o, string infos = "")
    {
        var text = new System.Text.StringBuilder(infos == "" ? "" : infos + "\n").Append($"[{o.GetType().Name}]\n");
        foreach (var property in o.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance))
        {
            object? value;
            try { value = property.GetValue(o); }
            catch (Exception e) when (e is TargetInvocationException or TargetParameterCountException or ArgumentException) { continue; }

            if (property.PropertyType.IsArray) text.Append($" ARRAY OF LENGTH {(value as Array)?.Length ?? 0}");
            text.Append($" {property.Name} --> {value ?? "Null"} ({property.PropertyType.Name})\n");
        }
        return text.ToString();
    }
}
