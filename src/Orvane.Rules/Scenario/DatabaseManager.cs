namespace Orvane.Rules;

/// <summary>Fills registries from data files.</summary>
public static class DatabaseManager
{
    /// <summary>Reads a file into one or several registries. False when the file is missing or cannot be read. Errors are logged.</summary>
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
