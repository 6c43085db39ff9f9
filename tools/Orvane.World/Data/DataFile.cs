using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Orvane.World.Data;

/// <summary>Writes records as JSON that people can read and compare. Whatever fits is on one line, and long lists of
/// short items are wrapped like text.</summary>
static class DataFile
{
    const int lineWidth = 150;
    static readonly JsonSerializerOptions plainText = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static void write(string path, Record record) => writeText(path, text(record) + "\n");

    public static void writeText(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (!File.Exists(path) || File.ReadAllText(path) != text)
            File.WriteAllText(path, text);
    }

    public static string text(object? value)
    {
        StringBuilder page = new();
        lay(value, 0, page);
        return page.ToString();
    }

    static void lay(object? value, int indent, StringBuilder page)
    {
        string line = inline(value);
        if (line.Length + indent <= lineWidth || value is not (Record or ICollection))
        {
            page.Append(line);
            return;
        }
        string margin = "\n" + new string(' ', indent + 2);
        if (value is Record record)
        {
            bool first = true;
            foreach (var (key, part) in record)
            {
                page.Append(first ? "{" : ",").Append(margin).Append(quoted(key)).Append(": ");
                lay(part, indent + 2, page);
                first = false;
            }
            page.Append('\n').Append(' ', indent).Append('}');
            return;
        }
        List<string> items = [.. ((IEnumerable)value).Cast<object?>().Select(inline)];
        if (items.All(item => item.Length < 45))
            flow(items, indent, margin, page);
        else
        {
            bool first = true;
            foreach (object? part in (IEnumerable)value)
            {
                page.Append(first ? "[" : ",").Append(margin);
                lay(part, indent + 2, page);
                first = false;
            }
        }
        page.Append('\n').Append(' ', indent).Append(']');
    }

    static void flow(List<string> items, int indent, string margin, StringBuilder page)
    {
        page.Append('[');
        int column = lineWidth;
        foreach (string item in items)
        {
            if (page[^1] != '[')
            {
                page.Append(',');
                column++;
            }
            if (column + item.Length > lineWidth)
            {
                page.Append(margin);
                column = indent + 2;
            }
            page.Append(item);
            column += item.Length;
        }
    }

    static string inline(object? value) =>
        value switch
        {
            null => "null",
            string text => quoted(text),
            bool yes => yes ? "true" : "false",
            Guid id => quoted(id.ToString()),
            Enum name => quoted(name.ToString()),
            double number => number.ToString(CultureInfo.InvariantCulture),
            Record record => "{" + string.Join(", ", record.Select(pair => quoted(pair.Key) + ": " + inline(pair.Value))) + "}",
            IEnumerable list => "[" + string.Join(", ", list.Cast<object?>().Select(inline)) + "]",
            _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
        };

    static string quoted(string text) => JsonSerializer.Serialize(text, plainText);
}
