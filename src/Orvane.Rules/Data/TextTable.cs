using System.Text;

namespace Orvane.Rules;

/// <summary>Reads tables of texts. Cells are separated by ";". Cells that contain line breaks or semicolons are in quotation
/// marks.</summary>
public static class TextTable
{
    public static List<List<string>> read(string text)
    {
        var records = new List<List<string>>();
        int at = 0;
        while (true)
        {
            while (at < text.Length && text[at] < ' ')
                at++;
            if (at == text.Length)
                return records;
            records.Add(readRecord(text, ref at));
        }
    }

    static List<string> readRecord(string text, ref int at)
    {
        var cells = new List<string>();
        // A separator at the end of a line does not begin another cell.
        while (at < text.Length && !endsLine(text[at]))
        {
            var cell = new StringBuilder();
            if (text[at] == '"')
                readQuoted(text, ref at, cell);
            while (at < text.Length && text[at] != ';' && !endsLine(text[at]))
                cell.Append(text[at++]);
            if (at < text.Length && text[at] == ';')
                at++;
            cells.Add(cell.Replace("\\n", "\n").ToString());
        }
        return cells;
    }

    static void readQuoted(string text, ref int at, StringBuilder cell)
    {
        for (at++; at < text.Length; at++)
        {
            char c = text[at];
            char next = at + 1 < text.Length ? text[at + 1] : '\0';
            if (c == '"' && next != '"')
            {
                at++;
                return;
            }
            if (c == '"' || c == '\r' && next == '\n')
                at++;
            cell.Append(c == '\r' ? '\n' : c);
        }
    }

    static bool endsLine(char c) => c is '\r' or '\n';
}
