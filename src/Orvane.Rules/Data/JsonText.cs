using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Orvane.Rules;

/// <summary>Reads and writes JSON. A value is null, a text, a boolean, a long, a double, a list, or a
/// dictionary in the order of the file.</summary>
static class JsonText
{
    static readonly CultureInfo invariant = CultureInfo.InvariantCulture;

    /// <summary>Returns the value in the text. Null when the text is not valid JSON.</summary>
    public static object? read(string text) => read(text, out _);

    /// <param name="faultyLine">The first line that is not valid JSON, counted from 1.</param>
    public static object? read(string text, out long faultyLine)
    {
        faultyLine = 1;
        if (string.IsNullOrWhiteSpace(text))
            return null;
        try
        {
            var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
            reader.Read();
            object? value = readValue(ref reader);
            return reader.Read() ? null : value;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            faultyLine += (e as JsonException)?.LineNumber ?? 0;
            return null;
        }
    }

    /// <summary>Explains why the text could not be read as a record.</summary>
    public static string faultIn(string text) =>
        read(text, out long line) != null || string.IsNullOrWhiteSpace(text)
            ? "holds no record: it has to begin with { and to end with }"
            : $"cannot be read from line {line} on: before or in it a comma, a quotation mark or a bracket is missing, or one too many";

    static object? readValue(ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                var members = new Dictionary<string, object?>();
                while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
                {
                    string key = reader.GetString()!;
                    reader.Read();
                    members[key] = readValue(ref reader);
                }
                return members;
            case JsonTokenType.StartArray:
                var items = new List<object?>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    items.Add(readValue(ref reader));
                return items;
            case JsonTokenType.String:
                return reader.GetString();
            case JsonTokenType.Number:
                return readNumber(ref reader);
            case JsonTokenType.True:
                return true;
            case JsonTokenType.False:
                return false;
            default:
                return null;
        }
    }

    // 2 is a long and 2.0 a double, because readers of lists treat them differently.
    static object readNumber(ref Utf8JsonReader reader)
    {
        if (reader.ValueSpan.IndexOfAny("."u8[0], "e"u8[0], "E"u8[0]) < 0)
            return reader.TryGetInt64(out long whole) ? whole : 0L;
        return reader.TryGetDouble(out double value) && double.IsFinite(value) ? value : 0.0;
    }

    public static string write(object? value)
    {
        var text = new StringBuilder();
        write(text, value);
        return text.ToString();
    }

    static void write(StringBuilder text, object? value)
    {
        switch (value)
        {
            case null:
                text.Append("null");
                break;
            case string s:
                writeString(text, s);
                break;
            case bool b:
                text.Append(b ? "true" : "false");
                break;
            case IDictionary members:
                writeMembers(text, members);
                break;
            case IEnumerable items:
                writeItems(text, items);
                break;
            case float f:
                text.Append(number(f));
                break;
            case double d:
                text.Append(number(d));
                break;
            case decimal m:
                text.Append(number((double)m));
                break;
            case sbyte or byte or short or ushort or int or uint or long or ulong:
                text.Append(((IFormattable)value).ToString(null, invariant));
                break;
            default:
                writeString(text, Convert.ToString(value, invariant) ?? "");
                break;
        }
    }

    static void writeMembers(StringBuilder text, IDictionary members)
    {
        char before = '{';
        foreach (DictionaryEntry member in members)
        {
            text.Append(before);
            writeString(text, Convert.ToString(member.Key, invariant) ?? "");
            text.Append(':');
            write(text, member.Value);
            before = ',';
        }
        text.Append(before == '{' ? "{}" : "}");
    }

    static void writeItems(StringBuilder text, IEnumerable items)
    {
        char before = '[';
        foreach (object? item in items)
        {
            text.Append(before);
            write(text, item);
            before = ',';
        }
        text.Append(before == '[' ? "[]" : "]");
    }

    // JSON has no infinity and no NaN, and -0 would lose its sign. All of them are written as 0.
    static string number(float value)
    {
        if (value == 0 || !float.IsFinite(value))
            return "0";
        string brief = value.ToString("G7", invariant);
        return float.Parse(brief, invariant) == value ? brief : value.ToString("G9", invariant);
    }

    static string number(double value)
    {
        if (value == 0 || !double.IsFinite(value))
            return "0";
        string brief = value.ToString("G15", invariant);
        return double.Parse(brief, invariant) == value ? brief : value.ToString("G17", invariant);
    }

    static void writeString(StringBuilder text, string value)
    {
        text.Append('"');
        for (int i = 0; i < value.Length; i++)
        {
            char c = value[i];
            switch (c)
            {
                case '"':
                    text.Append("\\\"");
                    break;
                case '\\':
                    text.Append("\\\\");
                    break;
                case '\b':
                    text.Append("\\b");
                    break;
                case '\f':
                    text.Append("\\f");
                    break;
                case '\n':
                    text.Append("\\n");
                    break;
                case '\r':
                    text.Append("\\r");
                    break;
                case '\t':
                    text.Append("\\t");
                    break;
                case >= ' ' and <= '~':
                    text.Append(c);
                    break;
                default:
                    text.Append("\\u").Append(((int)(isHalf(value, i) ? '\uFFFD' : c)).ToString("x4", invariant));
                    break;
            }
        }
        text.Append('"');
    }

    // Whether the character is only half of a surrogate pair. No reader accepts a file that contains one.
    static bool isHalf(string value, int i) =>
        char.IsHighSurrogate(value[i])
            ? i + 1 == value.Length || !char.IsLowSurrogate(value[i + 1])
            : char.IsLowSurrogate(value[i]) && (i == 0 || !char.IsHighSurrogate(value[i - 1]));
}
