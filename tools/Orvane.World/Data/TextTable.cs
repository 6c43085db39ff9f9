using System.Text;
using System.Text.RegularExpressions;

namespace Orvane.World.Data;

/// <summary>The texts of the game or of one scenario, in all languages.</summary>
sealed class TextTable
{
    readonly SortedDictionary<string, (string english, string french)> rows = new(StringComparer.Ordinal);

    public void add(string key, string english, string french) => rows[key] = (printed(english), printed(french));

    /// <summary>Replaces straight quotation marks and apostrophes by printed ones. French has spaces before some marks; they must not
    /// break, so that no line begins with such a mark. A number with a plus stays on the line of its word.</summary>
    public static string printed(string text)
    {
        text = Regex.Replace(text, " (?=[:;?!»]|\\+\\{)|(?<=«) ", "\u00A0");
        // An opening quotation mark is followed by a word, or by the brace of a value to fill in.
        return Regex.Replace(text, "\"(?=[\\w{])", "“").Replace('"', '”').Replace('\'', '’');
    }

    /// <summary>Reads lines of the form: key | English | French. A missing text is the same as the one before it.</summary>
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
