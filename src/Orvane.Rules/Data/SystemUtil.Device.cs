namespace Orvane.Rules;

public static partial class SystemUtil
{
    public const bool currentPlatformHasStore = true;

    /// <summary>The available memory in megabytes.</summary>
    public static int systemMemory => (int)Math.Min(int.MaxValue, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public static string currentDirPath(string? append = null) => under(".", append);

    static string under(string folder, string? append) => Path.Combine(Path.GetFullPath(folder), append ?? "");
}
