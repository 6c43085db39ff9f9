namespace Orvane.Rules;

/// <summary>Fills one registry from one data file, and writes one dictionary to one file.</summary>
public static class DatabaseManager
{
    /// <summary>Several registries may read one file. False when there is no such file or it cannot be read; the log then
    /// says why.</summary>
    public static bool load(string pathToFile, params CoreController[] registries)
    {
        string type = registries[0].GetType().Name;
        try
        {
            var file = ParserUtil.load(pathToFile);
            foreach (var registry in registries)
            {
                type = registry.GetType().Name;
                if (!registry.fromDictionary(file))
                    return false;
            }
            return true;
        }
        catch (Exception e)
        {
            Debugger.LogWarning($"Can't load file : {pathToFile} with type {type}: \nException={e}");
            return false;
        }
    }
}
