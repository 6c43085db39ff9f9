namespace Orvane.Rules;

static class MapPictures
{
    /// <summary>Reads the name of a picture of the scenario. A name that leads out of the folder of pictures is ignored,
    /// because scenarios can be downloaded.</summary>
    public static string read(Dictionary<string, object?> dictionary, string key, string current)
    {
        string path = ParserUtil.getPathFromDict(dictionary, key, current);
        return staysInside(path) ? path : current;
    }

    static bool staysInside(string path) => !Path.IsPathRooted(path) && !path.Contains(':') && !path.Split('/', '\\').Contains("..");
}
