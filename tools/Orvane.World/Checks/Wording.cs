using System.Text.RegularExpressions;
using Orvane.Rules.Checks;

namespace Orvane.World.Checks;

/// <summary>Is everything that a player reads written, in every language?</summary>
sealed class WrittenTexts : ShippedQuestion
{
    static readonly HashSet<string> read =
    [
        .. "name shortName description title content nounPhrase nameM nameF nameAdjM nameAdjF treasuryAlias shortDescription longDescription tensionIndexName".Split(
            ' '
        ),
    ];

    const string notUnicode = "has letters that cannot be read: save the file as UTF-8";

    // What is no UTF-8 is read as this.
    static bool isGarbled(string text) => text.Contains('\uFFFD');

    public override IEnumerable<Complaint> ask(ScenarioFiles war, GameFiles game)
    {
        Texts texts = new(Path.Combine(war.folder, "localization.csv"));
        foreach (Complaint complaint in Languages.gaps(texts))
            yield return complaint;
        if (texts.rows.Any(row => row.Value.Prepend(row.Key).Any(isGarbled)))
            yield return new("localization.csv", texts.rows.First(row => row.Value.Prepend(row.Key).Any(isGarbled)).Key, notUnicode);
        foreach (var entries in war.entries.Where(entry => isGarbled(entry.text)).GroupBy(entry => entry.file))
            yield return new(entries.Key, entries.First().text, notUnicode);
        // Who writes in one language alone needs no table.
        if (texts.rows.Count == 0)
            yield break;
        // An aim of the war has a name for the files; players read its description.
        HashSet<string> missing = [],
            unread = [.. war.all("condition").Select(aim => aim.name)];
        foreach (Entry entry in war.entries)
            if (
                read.Contains(entry.key)
                && !(entry.key == "name" && unread.Contains(entry.text))
                && !texts.rows.ContainsKey(entry.text)
                && !game.texts.rows.ContainsKey(entry.text)
                && missing.Add(entry.text)
            )
                yield return new(entry.file, entry.owner, $"{entry.key} {entry.text} stands in no line of localization.csv");
    }
}

/// <summary>Does the game speak all its languages, and say the same in each?</summary>
sealed class Languages : GameQuestion
{
    public override IEnumerable<Complaint> ask(GameFiles game) => gaps(game.texts);

    public static IEnumerable<Complaint> gaps(Texts texts)
    {
        foreach (string key in texts.said.GroupBy(key => key).Where(same => same.Count() > 1).Select(same => same.Key))
            yield return new("localization.csv", key, "is written twice");
        foreach (var (key, row) in texts.rows)
        {
            string[] silent = [.. texts.languages.Where((_, i) => i >= row.Length || row[i] == "")];
            if (silent.Length > 0)
                yield return new("localization.csv", key, $"is not written in {string.Join(", ", silent)}");
            else if (row.Select(gapsToFill).Distinct().Count() > 1)
                yield return new("localization.csv", key, "has not the same places to fill in in every language");
        }
    }

    static string gapsToFill(string text) =>
        string.Join(' ', Regex.Matches(text, @"\{\w+\}").Select(match => match.Value).Distinct().Order());
}

/// <summary>Is every text there that the game's own code names? Many are named far from where they are
/// asked for: the title of an option, the reason of a refusal.</summary>
sealed partial class AskedTexts : GameQuestion
{
    // What is put together with a word is no whole key.
    [GeneratedRegex("""L\.str\("(?<key>[^"]+)"[,)]|"(?<key>[A-Z][A-Za-z]+_\w*[A-Za-z0-9])"(?! \+)""")]
    private static partial Regex named { get; }

    public override IEnumerable<Complaint> ask(GameFiles game)
    {
        string source = Path.Combine(game.folder, "..", "src");
        if (!Directory.Exists(source))
            return [];
        HashSet<string> families = [.. game.texts.rows.Keys.Select(familyOf)];
        return from file in Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories)
            // Folders have such names, too.
            where !file.Contains("/obj/") && !Path.GetFileName(file).StartsWith("PathGameData")
            from Match match in named.Matches(File.ReadAllText(file))
            let key = match.Groups["key"].Value
            where match.Value.StartsWith('L') || families.Contains(familyOf(key))
            where !game.texts.rows.ContainsKey(key)
            select new Complaint(Path.GetFileName(file), key, "is not written in any language");
    }

    static string familyOf(string key) => key.Split('_')[0];
}
