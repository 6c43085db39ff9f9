using System.IO.Compression;
using Orvane.Rules;
using Orvane.World.Store;
using Record = System.Collections.Generic.Dictionary<string, object?>;

namespace Orvane.World.Tests;

public sealed class ShelfTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_scenario_with_faults_does_not_change_the_store_files()
    {
        string shelf = Path.Combine(folder, "shelf"),
            scenario = Path.Combine(folder, "Tutorial"),
            catalogue = Path.Combine(shelf, "scenarios.json");
        SystemUtil.copyDir(Path.Combine(Commands.assets, "Scenarios", "Tutorial"), scenario, true, true, false);
        File.WriteAllText(Path.Combine(scenario, "store.json"), "{\"category\": \"Product_Modern\"}");

        Assert.Equal(0, new Shelf(shelf).put([scenario]));
        string offered = File.ReadAllText(catalogue);
        var product = (Record)((List<object?>)ParserUtil.load(catalogue)!["products"]!).Single()!;
        Assert.Equal(("Tutorial", "Product_Modern", 1910L), (product["name"], product["category"], product["startYear"]));
        Assert.Equal("First Smoke", ((Record)product["locaNames"]!)["English"]);
        Assert.True(File.Exists(Path.Combine(shelf, "Thumbnails", "Tutorial", (string)product["thumbnail"]!)));
        using (var archive = ZipFile.OpenRead(Path.Combine(shelf, "Scenarios", PathGameData.storeArchive("Tutorial", ""))))
            Assert.All(archive.Entries, entry => Assert.StartsWith("Tutorial/", entry.FullName));

        File.Delete(Path.Combine(scenario, "units.json"));
        Assert.Equal(1, new Shelf(shelf).put([scenario]));
        Assert.Equal(offered, File.ReadAllText(catalogue));
    }
}
