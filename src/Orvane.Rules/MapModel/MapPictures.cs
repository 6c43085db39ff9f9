namespace Orvane.Rules;

static class MapPictures
{
    /// <summary>The name of a picture of the scenario. Scenarios are downloaded: a name that leads out of the folder of pictures
    /// is no picture.</summary>
    public static string read(Dictionary<string, object?> dictionary, string key, string current)
    {
        string path = ParserUtil.getPathFromDict(dictionary, key, current);
        return staysInside(path) ? path : current;
    }

    static bool staysInside(string path) => !Path.IsPathRooted(path) && !path.Contains(':') && !path.Split('/', '\\').Contains("..");
}
