namespace Orvane.Rules;

/// <summary>Handles placeholders: objects with only the id that was read from a file. They are used
/// until all files have been read.</summary>
static class Placeholder
{
    /// <summary>Creates a placeholder with the id that is stored under this key. Null when the id is missing or empty.</summary>
    public static T? from<T>(Dictionary<string, object?>? dict, string key)
        where T : QV_CoreModel, new() =>
        ParserUtil.getGuidFromDict(dict, key, Guid.Empty) is var id && id != Guid.Empty ? new T { id = id } : null;

    /// <summary>Replaces each placeholder in the list by the registered object with its id. Removes placeholders for which no object is
    /// registered.</summary>
    public static void resolve<T>(List<T>? list, Func<Guid, T?> find)
        where T : QV_CoreModel
    {
        if (list == null)
            return;
        List<T> found = [.. list.Select(one => find(one.id)).OfType<T>()];
        list.Clear();
        list.AddRange(found);
    }
}
