using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>An empty folder for one test. Everything that the program writes is looked for there, and what it ships, too.</summary>
    /// <param name="shippedAssets">Leave the real assets in place.</param>
    public static TestFolder folder(bool shippedAssets = false) => new(shippedAssets);

    /// <summary>The program reads its texts once, when somebody first asks. A test in a folder of its own would find none there, for all.</summary>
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

    /// <summary>Until the answer is disposed of. Rights do not bind an administrator, who may well run the tests.</summary>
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

        // In whose name a thread opens files concerns no other thread, and nobody else may change it.
        [DllImport("libc", EntryPoint = "setfsuid")]
        static extern int actFor(uint user);
    }

    public void Dispose()
    {
        PathGameData.useFolders(null);
        Directory.Delete(path, recursive: true);
    }
}
