using System.IO.Compression;
using Orvane.Rules;
using Orvane.Rules.Checks;
using Orvane.World.Checks;
using Orvane.World.Data;

namespace Orvane.World.Store;

/// <summary>Writes what the game downloads from the store: the archives of scenarios, their pictures, and the catalogue.</summary>
sealed class Shelf(string folder)
{
    /// <summary>A file in a scenario's folder. It is needed only if the catalogue must say something else than what follows
    /// from the scenario's other files.</summary>
    public const string ownWords = "store.json";

    string catalogue => Path.Combine(folder, PathGameData.storeProductListFilename);

    /// <summary>Adds scenarios to the store, or replaces their last version. All others stay.</summary>
    public int put(IEnumerable<string> scenarios)
    {
        var products = ((ParserUtil.load(catalogue) ?? []).records("products")).ToDictionary(product => product.text("name")!);
        foreach (string path in scenarios.Select(path => Path.TrimEndingDirectorySeparator(Path.GetFullPath(path))))
        {
            // The store must never offer what the game would refuse.
            if (Checker.run(path) != 0)
                return 1;
            Record product = pack(new(path));
            product["added"] = products.GetValueOrDefault(product.text("name")!)?.GetValueOrDefault("added")
                ?? new HistoricalDate().toDictionary();
            products[product.text("name")!] = product;
            Console.WriteLine($"{product.text("name")}, version {product.text("version")}");
        }
        DataFile.write(catalogue, new() { ["products"] = products.Values.ToList<object?>() });
        return 0;
    }

    Record pack(ScenarioFiles war)
    {
        string name = war.scenario.text("name")!;
        string archive = Path.Combine(folder, PathGameData.s3ServerScenariosFolder, PathGameData.storeArchive(name, digestPrefix));
        Directory.CreateDirectory(Path.GetDirectoryName(archive)!);
        File.Delete(archive);
        ZipFile.CreateFromDirectory(war.folder, archive, CompressionLevel.SmallestSize, includeBaseDirectory: true);

        QV_ScenarioModel? scenario = null;
        ScenarioController.loadScenarioFile(Path.Combine(war.folder, PathGameData.scenarioDataFileName), ref scenario);
        int year = scenario!.startDate.date.Year * (scenario.startDate.era == HistoricalDate.HistoricalDateEraType.BC ? -1 : 1);
        string[] pictures = [.. thumbnails(war, name, scenario.versionNumber)];
        Checks.Texts texts = new(Path.Combine(war.folder, PathGameData.localizationDataFilename));
        return new Record
        {
            ["id"] = name,
            ["name"] = name,
            ["type"] = "Scenario",
            ["version"] = scenario.versionNumber.ToString(),
            ["category"] = ageOf(year).ToString(),
            ["startYear"] = year,
            ["locaNames"] = inAllLanguages(texts, name),
            ["locaDescriptions"] = inAllLanguages(texts, scenario.shortDescription),
            ["thumbnail"] = pictures.FirstOrDefault() ?? "",
            ["extraThumbnails"] = pictures.Skip(1).ToList<object?>(),
            ["mBytesSize"] = Math.Ceiling(
                Directory.GetFiles(war.folder, "*", SearchOption.AllDirectories).Sum(file => new FileInfo(file).Length) / 1e6
            ),
            ["public"] = true,
            ["onSale"] = false,
        }.with(ParserUtil.load(Path.Combine(war.folder, ownWords)) ?? []);
    }

    static string digestPrefix =>
        ParserUtil.getStringFromDict(
            ParserUtil.getFromDict<Record>(ParserUtil.load(PathGameData.gameAddressesFile), "store"),
            "digestPrefix",
            ""
        );

    /// <summary>Devices keep the pictures of all scenarios in one folder and download none twice. So the name of each picture contains the
    /// name and the version of its scenario.</summary>
    IEnumerable<string> thumbnails(ScenarioFiles war, string name, int version)
    {
        string target = Directory.CreateDirectory(Path.Combine(folder, PathGameData.s3ServerThumbnailsFolder, name)).FullName;
        int number = 0;
        foreach (string key in new[] { "loadingScreen", "backgroundMap" })
        {
            string picture = war.scenario.text(key) ?? "",
                source = Path.Combine(war.folder, PathGameData.gameLevelsImagesDir, PathGameData.scenarioCustomResourcesDir, picture);
            if (picture == "" || !File.Exists(source))
                continue;
            string thumbnail = $"{name}-{version}-{++number}{Path.GetExtension(picture)}";
            File.Copy(source, Path.Combine(target, thumbnail), overwrite: true);
            yield return thumbnail;
        }
    }

    static Record inAllLanguages(Checks.Texts texts, string key) =>
        texts.rows.TryGetValue(key, out string[]? row)
            ? texts.languages.Zip(row).ToDictionary(text => text.First, text => (object?)text.Second)
            : new() { ["English"] = key };

    static StoreProductCategory ageOf(int year) =>
        year switch
        {
            < 500 => StoreProductCategory.Product_Ancient,
            < 1500 => StoreProductCategory.Product_Medieval,
            < 1792 => StoreProductCategory.Product_Classical,
            < 1816 => StoreProductCategory.Product_Napoleonic,
            >= 1861 and < 1866 => StoreProductCategory.Product_CivilWar,
            < 1914 => StoreProductCategory.Product_Industrial,
            < 1946 => StoreProductCategory.Product_WorldWars,
            _ => StoreProductCategory.Product_Modern,
        };
}
