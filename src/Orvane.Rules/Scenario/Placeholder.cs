namespace Orvane.Rules;

/// <summary>Objects that hold only the id read from a file, until every file is read.</summary>
static class Placeholder
{
    /// <summary>None for a missing or empty id.</summary>
    public static T? from<T>(Dictionary<string, object?>? dict, string key)
        where T : QV_CoreModel, new() =>
        ParserUtil.getGuidFromDict(dict, key, Guid.Empty) is var id && id != Guid.Empty ? new T { id = id } : null;

    /// <summary>Exchanges the placeholders for the registered objects and drops those that stand for nothing.</summary>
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
