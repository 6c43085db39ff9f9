namespace Orvane.App;

/// <summary>A file or folder in the list of the file browser.</summary>
sealed record FileSelector(string itemName, string itemPath, bool isFolder)
{
    const int maxFileSizeForThumbnail = 1_000_000;
    static readonly string[] pictures = [".jpg", ".jpeg", ".png"];

    public bool isPicture =>
        !isFolder
        && pictures.Contains(Path.GetExtension(itemName), StringComparer.OrdinalIgnoreCase)
        && new FileInfo(itemPath) is { Exists: true, Length: <= maxFileSizeForThumbnail };

    /// <summary>Returns the contents of a folder for the list: first the folders, then the files, both sorted by name. Hidden ones are left
    /// out. Throws an exception when the folder cannot be read.</summary>
    public static List<FileSelector> listed(string folder) =>
        [.. byName(Directory.GetDirectories(folder), isFolder: true), .. byName(Directory.GetFiles(folder), isFolder: false)];

    static IEnumerable<FileSelector> byName(string[] paths, bool isFolder) =>
        paths
            .Select(path => new FileSelector(Path.GetFileName(path), path, isFolder))
            .Where(isShown)
            .OrderBy(item => item.itemName, StringComparer.CurrentCultureIgnoreCase);

    public static List<FileSelector> drives => [.. DriveInfo.GetDrives().Select(drive => new FileSelector(drive.Name, drive.Name, true))];

    static bool isShown(FileSelector item) => !item.itemName.StartsWith('.') && Path.GetExtension(item.itemName) != ".meta";
}
