using Record = System.Collections.Generic.Dictionary<string, object?>;

namespace Orvane.Rules.Checks;

/// <summary>An object in the files: a unit, a region, a card, but also a slot or an effect. The id is empty when it has none.</summary>
public sealed record Thing(string file, string kind, string id, string name, Record record);

/// <summary>A text in the files, with its key and the name of the object that contains it.</summary>
public sealed record Entry(string file, string owner, string key, string text);

/// <summary>A number in the files, with its key and the name of the object that contains it.</summary>
public sealed record Figure(string file, string owner, string key, double number);

/// <summary>The files of a scenario as they were written, before the game has interpreted them.</summary>
public sealed class ScenarioFiles
{
    public string folder { get; }
    public string name => Path.GetFileName(folder);
    public List<Complaint> unreadable { get; } = [];
    public List<Thing> things { get; } = [];
    public List<Entry> entries { get; } = [];
    public List<Figure> figures { get; } = [];

    // Files that every scenario must have.
    static readonly string[] needed = ["scenario", "nations", "regions", "units", "terrainTypes", "phases"];

    public ScenarioFiles(string folder)
    {
        this.folder = folder;
        foreach (string name in needed.Concat(["structures", "theatres", "cards", "players", "scenarioAI"]))
        {
            string file = name + ".json",
                path = Path.Combine(folder, file);
            if (!File.Exists(path))
            {
                if (needed.Contains(name))
                    unreadable.Add(new(file, "the file", "is missing"));
            }
            else if (ParserUtil.load(path) is not { } content)
                unreadable.Add(new(file, "the file", ParserUtil.faultIn(path)));
            else if (name == "scenario" && !content.ContainsKey("scenario"))
                step(file, "", "scenario", content);
            else
                walk(file, "", content);
        }
    }

    public IEnumerable<Thing> all(string kind) => things.Where(thing => thing.kind == kind);

    public Thing? find(string kind, string? id) => things.Find(thing => thing.id == id && thing.kind == kind);

    /// <summary>The side that contains the nation with this id.</summary>
    public Thing? sideOf(string? nation) =>
        all("side").FirstOrDefault(side => side.record.records("nations").Any(one => one.text("id") == nation));

    public DomainType groundOf(Thing? region) =>
        find("terrain", region?.record.text("terrainId"))?.record.word<DomainType>("domain") ?? DomainType.None;

    public Record scenario => all("scenario").First().record;

    public double lastTurn => scenario.ContainsKey("lastTurn") ? scenario.number("lastTurn") : SharedData.defaultTurnCountMax;

    // The kind of the objects in a list, by the key of the list.
    static readonly Dictionary<string, string> kinds = new()
    {
        ["scenario"] = "scenario",
        ["nationSides"] = "side",
        ["nations"] = "nation",
        ["regions"] = "region",
        ["connections"] = "connection",
        ["anchors"] = "slot",
        ["structures"] = "structure",
        ["units"] = "unit",
        ["theatres"] = "theatre",
        ["terraintypes"] = "terrain",
        ["cards"] = "card",
        ["effects"] = "effect",
        ["altEffects"] = "effect",
        ["victoryConditions"] = "condition",
        ["phaseList"] = "phase",
    };

    void walk(string file, string owner, Record record)
    {
        foreach (var (key, value) in record)
            step(file, owner, key, value);
    }

    void step(string file, string owner, string key, object? value)
    {
        switch (value)
        {
            case string text:
                entries.Add(new(file, owner, key, text));
                // The game also accepts numbers that are written as texts. Colours are left out, because they only look like numbers.
                if (long.TryParse(text, out long written) && !key.EndsWith("Color", StringComparison.Ordinal))
                    figures.Add(new(file, owner, key, written));
                break;
            case long or double:
                figures.Add(new(file, owner, key, Convert.ToDouble(value, System.Globalization.CultureInfo.InvariantCulture)));
                break;
            case List<object?> list:
                foreach (object? item in list)
                    step(file, owner, key, item);
                break;
            case Record record:
                string? own = record.text("name") ?? (key == "phaseList" ? record.text("type") : null);
                // Objects of these kinds are listed even if they have no id.
                if (
                    kinds.TryGetValue(key, out string? kind)
                    && (record.ContainsKey("id") || kind is "scenario" or "phase" or "effect" or "condition" or "slot")
                )
                    things.Add(new(file, kind, record.text("id") ?? "", own ?? owner, record));
                walk(file, own ?? owner, record);
                break;
        }
    }
}

public static class Reading
{
    public static string? text(this Record record, string key) => record.GetValueOrDefault(key) as string;

    public static double number(this Record record, string key) =>
        Convert.ToDouble(record.GetValueOrDefault(key) ?? 0, System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>Reads a value of an enumeration as the game does: as a name, with or without blanks around it, or as a number.</summary>
    public static E word<E>(this Record record, string key)
        where E : struct, Enum => ParserUtil.getEnumFromDict<E>(record, key, default);

    public static bool yes(this Record record, string key) => record.GetValueOrDefault(key) is true;

    public static IEnumerable<Record> records(this Record record, string key) =>
        (record.GetValueOrDefault(key) as List<object?> ?? []).OfType<Record>();

    public static IEnumerable<string> texts(this Record record, string key) =>
        (record.GetValueOrDefault(key) as List<object?> ?? []).SelectMany(flat);

    static IEnumerable<string> flat(object? item) =>
        item is List<object?> list ? list.SelectMany(flat)
        : item is string text ? [text]
        : [];
}
