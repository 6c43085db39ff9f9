using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>An empty folder for one test. The program writes all its files there, and also looks there for its assets.</summary>
    /// <param name="shippedAssets">Whether the program uses the real assets instead.</param>
    public static TestFolder folder(bool shippedAssets = false) => new(shippedAssets);

    /// <summary>Reads the texts before all tests. The program reads them only once: if a test with a folder of its own came first,
    /// all tests would be without texts.</summary>
    [ModuleInitializer]
    internal static void readTexts() => _ = LocalizeManager.Instance;
}

public sealed class TestFolder : IDisposable
{
    public string path { get; } = Directory.CreateTempSubdirectory("orvane-").FullName;
    public string assets => Path.Combine(path, "assets");

    public TestFolder(bool shippedAssets = false) => PathGameData.useFolders(path, shippedAssets ? null : assets);

    public string file(string name, string? text = null)
    {
        string file = Path.GetFullPath(Path.Combine(path, name));
        if (text == null)
            return file;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        return file;
    }

    /// <summary>Lets this thread use files without an administrator's rights until the result is disposed of, because administrators, who
    /// may well run the tests, can write everywhere. Null on systems where this is not possible.</summary>
    public IDisposable? asNobody()
    {
        if (!OperatingSystem.IsLinux())
            return null;
        File.SetUnixFileMode(path, (UnixFileMode)0b111_111_111);
        return new Nobody();
    }

    sealed class Nobody : IDisposable
    {
        const uint administrator = 0,
            nobody = 65534;

        public Nobody() => actFor(nobody);

        public void Dispose() => actFor(administrator);

        // Sets the user for whom this thread opens files. Other threads are not affected. Only an administrator may change it.
        [DllImport("libc", EntryPoint = "setfsuid")]
        static extern int actFor(uint user);
    }

    public void Dispose()
    {
        PathGameData.useFolders(null);
        Directory.Delete(path, recursive: true);
    }
}
