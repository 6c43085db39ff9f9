using Orvane.World.Data;
using Orvane.World.Texts;

namespace Orvane.World.Scenarios;

/// <summary>Writes one scenario. Everything is given by its name, mostly in short tables, and ends up in the
/// files of the scenario's folder.</summary>
sealed partial class ScenarioBook(string folder)
{
    readonly Names names = new(folder);
    public readonly TextTable texts = new();

    public string id(string kind, string name) => names[kind, name];
    public string side(string name) => names["side", name];
    public string nation(string name) => names["nation", name];
    public string region(string name) => names["region", name];
    public string structure(string name) => names["structure", name];
    public string unit(string name) => names["unit", name];
    public string card(string name) => names["card", name];

    public void write(string scenariosFolder)
    {
        string home = Path.Combine(scenariosFolder, folder);
        void file(string name, string key, object content) => DataFile.write(Path.Combine(home, name + ".json"), new() { [key] = content });

        DataFile.write(Path.Combine(home, "regions.json"), new() { ["regions"] = regionRecords(), ["connections"] = connectionRecords() });
        file("nations", "nationSides", sides);
        file("units", "units", units);
        file("structures", "structures", structures);
        file("theatres", "theatres", theatres);
        file("terrainTypes", "terraintypes", terrains);
        file("cards", "cards", cards);
        file("phases", "phaseList", phases());
        file("scenario", "scenario", scenarioRecord());
        if (wishes.Count > 0) file("scenarioAI", "scenarioai", wishes);
        nameThings();
        texts.write(Path.Combine(home, "localization.csv"));
        names.checkAll();
    }

    /// <summary>Even a name that is the same in every language gets a line, so that a missing text is always a mistake.</summary>
    void nameThings()
    {
        IEnumerable<string> called = [.. plan.regions.SelectMany(r => r.areas.Prepend(r.name)), .. structures.Concat(theatres).Select(thing => (string)thing["name"]!)];
        foreach (string name in called)
            if (!GameTexts.all.has(name) && !texts.has(name)) texts.add(name, name, name);
    }
}
