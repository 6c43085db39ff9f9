using System.IO.Compression;
using System.Text;
using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Scenarios to download, made from the smallest one that ships.</summary>
static class SomeShelf
{
    const string bucket = "scenarios";

    public static StoreSettings settings(SmallStore server, float patience = 20) =>
        new()
        {
            address = server.address,
            scenarioBucket = bucket,
            fileBucket = "files",
            patience = TimeSpan.FromSeconds(patience),
        };

    public static Dictionary<string, object?> product(string name, string version = "1", int year = 1911) =>
        new()
        {
            ["id"] = "id of " + name,
            ["name"] = name,
            ["version"] = version,
            ["category"] = "Product_Industrial",
            ["startYear"] = year,
            ["mBytesSize"] = 12,
            ["locaNames"] = new Dictionary<string, object?> { ["English"] = name },
        };

    public static void offer(this SmallStore server, params Dictionary<string, object?>[] products) =>
        server.objects[$"{bucket}/{PathGameData.storeProductListFilename}"] = Encoding.UTF8.GetBytes(
            ParserUtil.encode(new() { ["products"] = products.ToList<object?>() })
        );

    public static void put(this SmallStore server, string name, byte[] archive) =>
        server.objects[$"{bucket}/Scenarios/{PathGameData.storeArchive(name, "")}"] = archive;

    /// <param name="change">Gets the name and the text of each file, and returns the text for the archive.</param>
    public static byte[] archive(string name, Func<string, string, string>? change = null, Action<ZipArchive>? more = null)
    {
        var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            string folder = Path.Combine(PathGameData.pathToDefaultScenarios, "Tutorial");
            foreach (string file in Directory.GetFiles(folder).Where(file => !file.EndsWith(".pdf")))
            {
                string own = Path.GetFileName(file),
                    text = File.ReadAllText(file);
                if (own == PathGameData.scenarioDataFileName)
                    text = text.Replace("\"name\": \"Tutorial\"", $"\"name\": \"{name}\"")
                        .Replace("\"name\":\"Tutorial\"", $"\"name\":\"{name}\"");
                write(zip, $"{name}/{own}", change?.Invoke(own, text) ?? text);
            }
            more?.Invoke(zip);
        }
        return bytes.ToArray();
    }

    public static void write(ZipArchive zip, string path, string text)
    {
        using var entry = new StreamWriter(zip.CreateEntry(path).Open());
        entry.Write(text);
    }
}
