namespace Orvane.App;

/// Finds the files that names in the data mean. A picture may be named without its kind; a name that leads to nothing gives null.
static class AM
{
    static readonly string[] kinds = [".jpg", ".jpeg", ".png"];

    /// Inside the assets when the name is no whole path.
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

    /// Built-in sounds and those of a scenario are named alike, without their kind.
    public static string soundFile(string name) =>
        name.EndsWith(PathGameData.defaultSoundFileExtension, StringComparison.OrdinalIgnoreCase)
            ? name
            : name + PathGameData.defaultSoundFileExtension;
}
