namespace Orvane.App;

/// <summary>Finds the picture and sound files whose names appear in the game's data.</summary>
static class AM
{
    static readonly string[] kinds = [".jpg", ".jpeg", ".png"];

    /// <summary>Returns the file of a picture, or null when there is none. The name may have no extension. Unless it is a full path, the
    /// file is searched in the assets.</summary>
    public static string? pictureFile(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return null;
        string path = Path.Combine(PathGameData.assetsRoot, PathGameData.convertPath(name));
        if (File.Exists(path))
            return path;
        // Only a file name can have an extension. The names of folders may contain dots too, so they are not examined.
        string stem = Path.Combine(Path.GetDirectoryName(path) ?? "", Path.GetFileNameWithoutExtension(path));
        return kinds.Select(kind => stem + kind).FirstOrDefault(File.Exists);
    }

    /// <summary>Adds the extension to the name of a sound file, because the game's data contain only the name without it.</summary>
    public static string soundFile(string name) =>
        name.EndsWith(PathGameData.defaultSoundFileExtension, StringComparison.OrdinalIgnoreCase)
            ? name
            : name + PathGameData.defaultSoundFileExtension;
}
