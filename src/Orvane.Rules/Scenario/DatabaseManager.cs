namespace Orvane.Rules;

/// <summary>Fills one registry from one data file, and writes one dictionary to one file.</summary>
public static class DatabaseManager
{
    public static bool load<T>(string pathToFile, ref T? registry) where T : CoreController, new()
    {
        registry ??= new T();
        return load(pathToFile, registry);
    }

    /// <summary>False when there is no such file or it cannot be read; the log then says why.</summary>
    public static bool load(string pathToFile, CoreController registry)
    {
        try
        {
            return registry.fromDictionary(ParserUtil.load(pathToFile));
        }
        catch (Exception e)
        {
            Debugger.LogWarning($"Can't load file : {pathToFile} with type {registry.GetType().Name}: \nException={e}");
            return false;
        }
    }

    public static bool save(Dictionary<string, object?> dictionary, string file, bool force)
    {
        try
        {
            return ParserUtil.save(dictionary, file, force);
        }
        catch (FileExistsException)
        {
            Debugger.LogWarning($"Error while saving {file}");
            return false;
        }
    }
}
