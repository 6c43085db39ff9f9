namespace Orvane.Rules;

/// <summary>Stores the objects of one kind in the order of their file, and finds them by id. When a second file is read, such as a save, it
/// changes the objects that it names, adds new ones and leaves the others as they are.</summary>
public abstract class ModelRegistry<T>(string fileKey) : CoreController, IEnumerable<T>
    where T : QV_CoreModel
{
    readonly List<T> items = [];
    readonly Dictionary<Guid, T> byId = [];

    public int count => items.Count;
    protected IReadOnlyList<T> all => items;

    public T? this[int index] => index >= 0 && index < items.Count ? items[index] : null;

    public T? this[Guid id] => byId.GetValueOrDefault(id);

    /// <summary>The registered object with the id of the placeholder.</summary>
    public T? registered(T? placeholder) => placeholder == null ? null : this[placeholder.id];

    public bool contains(T? model) => model != null && byId.ContainsKey(model.id);

    public virtual void reset()
    {
        items.Clear();
        byId.Clear();
    }

    /// <summary>Adds an object. If two objects have the same id, a search for this id finds only the first.</summary>
    protected void register(T model)
    {
        items.Add(model);
        if (model.hasValidID())
            byId.TryAdd(model.id, model);
    }

    /// <summary>Whether the file that is being read changes objects that were read before. For example, a save changes the objects of its
    /// scenario.</summary>
    protected bool isLaidOver { get; private set; }

    /// <summary>Creates the object for an entry whose id is not known yet. If this returns null, the entry is skipped.</summary>
    protected abstract T? create(Guid id, Dictionary<string, object?> entry);

    public override Dictionary<string, object?> toDictionary() =>
        new() { [fileKey] = items.Select(model => (object?)model.toDictionary()).ToList() };

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !ParserUtil.find(dictionary, fileKey, out var value))
            return false;
        if (value is not List<object?> entries)
            throw new FormatException($"\"{fileKey}\" is no list");

        isLaidOver = items.Count > 0;
        foreach (var one in entries)
        {
            if (one == null)
                continue;
            if (one is not Dictionary<string, object?> entry)
                throw new FormatException($"\"{fileKey}\" lists something that is no object");

            var id = QV_CoreModel.idFromDictionary(entry);
            if (id == Guid.Empty)
            {
                Debugger.LogWarning($"{fileKey}: {ParserUtil.getStringFromDict(entry, "name", "one")} has no id and is left out.");
                continue;
            }
            if (this[id] is { } known)
                known.fromDictionary(entry);
            else if (create(id, entry) is { } model)
            {
                model.fromDictionary(entry);
                register(model);
            }
        }
        return true;
    }

    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();
}
