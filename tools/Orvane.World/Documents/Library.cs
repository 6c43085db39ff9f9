using System.Globalization;
using System.Text.RegularExpressions;
using Orvane.Rules;
using Orvane.Rules.Checks;

namespace Orvane.World.Documents;

/// <summary>Prints the documents of the game: the rules, the manual for play by e-mail, and a sheet for each scenario.</summary>
static class Library
{
    const string ofScenario = "_Desc_";

    static IEnumerable<string> texts => Directory.EnumerateFiles(Path.Combine(Commands.source, "Documents"), "*.md").Order();

    public static void print(string assets)
    {
        foreach (string file in texts.Where(file => !file.Contains(ofScenario)))
            Press.print(
                File.ReadAllText(file),
                Path.Combine(
                    assets,
                    "Data",
                    "Config",
                    PathGameData.gameRulesDir,
                    Path.GetFileNameWithoutExtension(file) + PathGameData.rulesFileExt
                )
            );
        foreach (string scenario in Directory.GetDirectories(Path.Combine(assets, "Scenarios")))
        foreach (var (name, text) in sheetsOf(new(scenario)))
            Press.print(
                text,
                Path.Combine(scenario, name),
                (canvas, width) => Map.MapSketch.forPlayers(canvas, scenario, width, name.Contains("French")),
                Map.MapSketch.shape(scenario)
            );
    }

    /// <summary>The sheets of a scenario, with the scenario's own numbers filled in.</summary>
    public static IEnumerable<(string name, string text)> sheetsOf(ScenarioFiles war) =>
        from file in texts
        let name = Path.GetFileNameWithoutExtension(file)
        where name.StartsWith(war.name + ofScenario)
        select (name + PathGameData.scenarioDescFileExt, filled(File.ReadAllText(file), war));

    /// <summary>Fills in numbers: "{Velmar goalVP}" is the value of `goalVP` in the record called Velmar, or in that of the reinforcement
    /// that brings a unit of this name.</summary>
    static string filled(string text, ScenarioFiles war) => Regex.Replace(text, @"\{(.+?) (\w+)\}", gap =>
        {
            string owner = gap.Groups[1].Value,
                key = gap.Groups[2].Value;
            var named = war.things.Where(thing => thing.name == owner).ToList();
            var arrivals = war.all("phase").SelectMany(phase => phase.record.records("reinforcements"));
            var record = named
                .Select(thing => thing.record)
                .Concat(arrivals.Where(arrival => arrival.texts("units").Intersect(named.Select(thing => thing.id)).Any()))
                .FirstOrDefault(record => record.ContainsKey(key));
            return record?.number(key).ToString(CultureInfo.InvariantCulture)
                ?? throw new InvalidDataException($"{war.name}: nothing called {owner} has a {key}");
        });
}

/// <summary>Checks that the printed sheets still match the scenario.</summary>
sealed class PrintedSheets : Checks.ShippedQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war, Checks.GameFiles game) =>
        from sheet in Library.sheetsOf(war)
        let path = Path.Combine(war.folder, sheet.name)
        where !File.Exists(path) || !File.ReadAllText(path, System.Text.Encoding.Latin1).Contains(Press.markOf(sheet.text))
        select new Complaint(sheet.name, "the sheet", "is older than the scenario: run documents");
}
