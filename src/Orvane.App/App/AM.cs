namespace Orvane.App;

/// <summary>Finds the files that names in the data mean. A picture may be
/// named without its kind; a name that leads to nothing gives null.</summary>
static class AM
{
    static readonly string[] kinds = [".jpg", ".jpeg", ".png"];

    /// <summary>Inside the assets when the name is no whole path.</summary>
    public static string? pictureFile(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return null;
        string path = Path.Combine(PathGameData.assetsRoot, PathGameData.convertPath(name));
        if (File.Exists(path))
            return path;
        // Only the last part of a path has a kind: folders may have points in their names.
        string stem = Path.Combine(Path.GetDirectoryName(path) ?? "", Path.GetFileNameWithoutExtension(path));
        return kinds.Select(kind => stem + kind).FirstOrDefault(File.Exists);
    }

    /// <summary>Built-in sounds and those of a scenario are named alike, without their kind.</summary>
    public static string soundFile(string name) =>
        name.EndsWith(PathGameData.defaultSoundFileExtension, StringComparison.OrdinalIgnoreCase)
            ? name
            : name + PathGameData.defaultSoundFileExtension;
}
