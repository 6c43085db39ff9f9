using Orvane.Rules;

namespace Orvane.World.Checks;

/// <summary>A table of texts: a key, then one column for each language.</summary>
sealed class Texts
{
    public string[] languages { get; } = [];
    public Dictionary<string, string[]> rows { get; } = [];
    public List<string> said { get; } = [];

    public Texts(string path)
    {
        if (!File.Exists(path))
            return;
        var table = TextTable.read(File.ReadAllText(path));
        if (table.Count == 0)
            return;
        languages = [.. table[0].Skip(1)];
        foreach (var row in table.Skip(1))
        {
            said.Add(row[0]);
            rows[row[0]] = [.. row.Skip(1)];
        }
    }
}
