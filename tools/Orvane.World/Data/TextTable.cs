using System.Text;
using System.Text.RegularExpressions;

namespace Orvane.World.Data;

/// <summary>The texts of the game or of one scenario, in every language it speaks.</summary>
sealed class TextTable
{
    readonly SortedDictionary<string, (string english, string french)> rows = new(StringComparer.Ordinal);

    public void add(string key, string english, string french) => rows[key] = (printed(english), printed(french));

    /// <summary>A text with the marks of a printer in place of the typewriter's. French sets a space before some marks,
    /// and none of them may begin a line.</summary>
    public static string printed(string text)
    {
        text = Regex.Replace(text, " (?=[:;?!»])|(?<=«) ", "\u00A0");
        // What opens a quotation stands before a word, or before the gap for one.
        return Regex.Replace(text, "\"(?=[\\w{])", "“").Replace('"', '”').Replace('\'', '’');
    }

    /// <summary>Lines of: key | English | French. A name that is the same in both needs only one.</summary>
    public void read(string table)
    {
        foreach (string[] row in Map.MapPlan.rows(table))
            add(
                row[0],
                row.Length > 1 ? row[1] : row[0],
                row.Length > 2 ? row[2]
                    : row.Length > 1 ? row[1]
                    : row[0]
            );
    }

    public string shown(string key, bool inFrench) =>
        !rows.TryGetValue(key, out var row) ? key
        : inFrench ? row.french
        : row.english;

    public bool has(string key) => rows.ContainsKey(key);

    public void write(string path)
    {
        StringBuilder page = new("KEY;English;French\n");
        foreach (var (key, (english, french)) in rows)
            page.Append(cell(key)).Append(';').Append(cell(english)).Append(';').Append(cell(french)).Append('\n');
        DataFile.writeText(path, page.ToString());
    }

    static string cell(string text)
    {
        text = text.Replace("\n", "\\n");
        return text.Contains(';') || text.Contains('"') ? '"' + text.Replace("\"", "\"\"") + '"' : text;
    }
}
