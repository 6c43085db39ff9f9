namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>An empty folder for one test. Everything that the program writes or ships is looked for there, too.</summary>
    public static TestFolder folder() => new();
}

public sealed class TestFolder : IDisposable
{
    public string path { get; } = Directory.CreateTempSubdirectory("orvane-").FullName;
    public string assets => Path.Combine(path, "assets");

    public TestFolder() => PathGameData.useFolders(path, assets);

    public string file(string name, string? text = null)
    {
        string file = Path.Combine(path, name);
        if (text is null) return file;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        return file;
    }

    public void Dispose()
    {
        PathGameData.useFolders(null);
        Directory.Delete(path, recursive: true);
    }
}
