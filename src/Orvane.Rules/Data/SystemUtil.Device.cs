namespace Orvane.Rules;

public static partial class SystemUtil
{
    // Views and data ask what they run on. This is a program for desktops.
    public const bool isOnMobileDevice = false;
    public const bool isSmallScreen = false;
    public const bool currentPlatformHasNews = true;
    public const bool currentPlatformHasStore = true;

    /// In megabytes.
    public static int systemMemory => (int)Math.Min(int.MaxValue, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// -1 when the density is not known.
    public static float screenDiagonalInchSize(float width, float height, float dpi) =>
        dpi == 0 ? -1 : MathF.Sqrt(width / dpi * (width / dpi) + height / dpi * (height / dpi));

    public static bool isLargeScreen(float width, float height) => width / height > 1.5f;

    public static bool streamingAssetFileExists(string? path) => fileExists(path);

    public static bool streamingAssetDirExists(string? path) => dirExists(path);

    public static List<FileInfo>? getAllFilesNameFromStreamingAssetsPath(string path, bool inSubdirectories) =>
        getAllFilesNameFromPath(path, inSubdirectories);

    public static string currentDirPath(string? append = null) => under(".", append);

    static string under(string folder, string? append) => Path.Combine(Path.GetFullPath(folder), append ?? "");
}
