using System.Text.RegularExpressions;
using Orvane.Rules.Checks;

namespace Orvane.World.Checks;

/// <summary>Checks that every text that players read exists in every language.</summary>
sealed class WrittenTexts : ShippedQuestion
{
    static readonly HashSet<string> read =
    [
        .. "name shortName description title content nounPhrase nameM nameF nameAdjM nameAdjF treasuryAlias shortDescription longDescription tensionIndexName".Split(
            ' '
        ),
    ];

    const string notUnicode = "has letters that cannot be read: save the file as UTF-8";

    // Bytes that are not UTF-8 are read as this character.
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
        foreach (var (key, row) in texts.rows)
            if (game.texts.rows.TryGetValue(key, out string[]? shown) && !row.SequenceEqual(shown))
                yield return new("localization.csv", key, "is also a text of the game, and players see that one: use another key");
        // A scenario in only one language needs no table of texts.
        if (texts.rows.Count == 0)
            yield break;
        // Players never read the name of a victory condition, only its description.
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

/// <summary>Checks that every text of the game exists in all languages, with the same places to fill in.</summary>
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

/// <summary>Checks that every text exists that the game's code names. Many keys are far from the place where their text is read, such as
/// the reason of a refusal, so every string that looks like a key is checked.</summary>
sealed partial class AskedTexts : GameQuestion
{
    // A string that is joined to another one is not a whole key.
    [GeneratedRegex("""L\.str\("(?<key>[^"]+)"[,)]|"(?<key>[A-Z][A-Za-z]+_\w*[A-Za-z0-9])"(?! \+)""")]
    private static partial Regex named { get; }

    public override IEnumerable<Complaint> ask(GameFiles game)
    {
        string source = Path.Combine(game.folder, "..", "src");
        if (!Directory.Exists(source))
            return [];
        HashSet<string> families = [.. game.texts.rows.Keys.Select(familyOf)];
        return from file in Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories)
            // Names of folders look like keys, and these files are full of them.
            where !file.Contains("/obj/") && !Path.GetFileName(file).StartsWith("PathGameData")
            from Match match in named.Matches(File.ReadAllText(file))
            let key = match.Groups["key"].Value
            where match.Value.StartsWith('L') || families.Contains(familyOf(key))
            where !game.texts.rows.ContainsKey(key)
            select new Complaint(Path.GetFileName(file), key, "is not written in any language");
    }

    static string familyOf(string key) => key.Split('_')[0];
}
