using System.Text.Json.Nodes;
using Orvane.World.Checks;

namespace Orvane.World.Tests;

/// <summary>A copy of the tutorial, First Smoke, without its pictures, in a folder where tests can change it.</summary>
public abstract class ScenarioCopy : IDisposable
{
    protected readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;
    protected string scenario => Path.Combine(folder, "Scenarios", "Tutorial");

    protected ScenarioCopy()
    {
        copy(Path.Combine("Data", "Config"), "*.*");
        copy(Path.Combine("Data", "Config", "AI"), "*.*");
        copy(Path.Combine("Scenarios", "Tutorial"), "*.*");
    }

    public void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected void copy(string place, string pattern)
    {
        Directory.CreateDirectory(Path.Combine(folder, place));
        foreach (string file in Directory.GetFiles(Path.Combine(Commands.assets, place), pattern))
            File.Copy(file, Path.Combine(folder, place, Path.GetFileName(file)));
    }

    /// <summary>All messages for the author: file, name and fault of each.</summary>
    protected List<string> told() =>
        [
            .. Checker
                .answers(new GameFiles(folder))
                .SelectMany(answer => answer.complaints)
                .Select(c => $"{c.file}: {c.name}: {c.fault}")
                .Order(StringComparer.Ordinal),
        ];

    /// <summary>Changes a file of the scenario. If the file contains a single list or record under a name, `change` gets that.</summary>
    protected void edit(string file, Action<JsonNode> change)
    {
        string path = Path.Combine(scenario, file);
        JsonNode root = JsonNode.Parse(File.ReadAllText(path))!;
        change(root.AsObject().Count == 1 ? root.AsObject().First().Value! : root);
        File.WriteAllText(path, root.ToJsonString());
    }

    protected static JsonNode named(JsonNode list, string name) => list.AsArray().First(item => (string?)item!["name"] == name)!;
}
