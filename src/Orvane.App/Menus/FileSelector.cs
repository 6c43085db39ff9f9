namespace Orvane.App;

/// <summary>A file or folder in the browser's list.</summary>
sealed record FileSelector(string itemName, string itemPath, bool isFolder)
{
    const int maxFileSizeForThumbnail = 1_000_000;
    static readonly string[] pictures = [".jpg", ".jpeg", ".png"];

    public bool isPicture =>
        !isFolder
        && pictures.Contains(Path.GetExtension(itemName), StringComparer.OrdinalIgnoreCase)
        && new FileInfo(itemPath) is { Exists: true, Length: <= maxFileSizeForThumbnail };

    /// <summary>Folders first; what is hidden stays so. Raises what the system refuses.</summary>
    public static List<FileSelector> listed(string folder) =>
        [
            .. Directory.GetDirectories(folder).Select(path => new FileSelector(Path.GetFileName(path), path, true)).Where(isShown),
            .. Directory.GetFiles(folder).Select(path => new FileSelector(Path.GetFileName(path), path, false)).Where(isShown),
        ];

    public static List<FileSelector> drives => [.. DriveInfo.GetDrives().Select(drive => new FileSelector(drive.Name, drive.Name, true))];

    static bool isShown(FileSelector item) => !item.itemName.StartsWith('.') && Path.GetExtension(item.itemName) != ".meta";
}
