using Orvane.Rules;

namespace Orvane.World.Documents;

/// The printed matter of the game: the rules, the manual of play by e-mail, and a sheet for each scenario.
static class Library
{
    public static void print(string assets)
    {
        string source = Path.Combine(assets, "..", "tools", "Orvane.World", "Documents");
        foreach (string file in Directory.EnumerateFiles(source, "*.md").Order())
        {
            string name = Path.GetFileNameWithoutExtension(file),
                text = File.ReadAllText(file);
            string scenario = Path.Combine(assets, "Scenarios", name.Split("_Desc_")[0]);
            if (name.Contains("_Desc_"))
                Press.print(
                    text,
                    Path.Combine(scenario, name + PathGameData.scenarioDescFileExt),
                    (canvas, width) => Map.MapSketch.forPlayers(canvas, scenario, width, name.EndsWith("French")),
                    Map.MapSketch.shape(scenario)
                );
            else
                Press.print(text, Path.Combine(assets, "Data", "Config", PathGameData.gameRulesDir, name + PathGameData.rulesFileExt));
        }
    }
}
