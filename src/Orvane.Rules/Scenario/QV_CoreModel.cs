namespace Orvane.Rules;

/// <summary>The base of everything that data files store: an object with an id. If only the id is set, it is a placeholder for the
/// registered object, until all files have been read.</summary>
public class QV_CoreModel
{
    public QV_CoreModel()
        : this(SystemUtil.newGuid()) { }

    public QV_CoreModel(Guid id)
    {
        this.id = id;
        name = GetType().Name;
    }

    public Guid id { get; set; }
    public virtual string name { get; set; } = "";

    /// <summary>Whether the object was read from a file before. The next file, such as a save after its
    /// scenario, then only changes it.</summary>
    public bool alreadyLoaded { get; set; }

    public bool hasValidID() => id != Guid.Empty;

    public virtual Dictionary<string, object?> toDictionary() => new() { ["id"] = id.ToString() };

    public virtual bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        id = ParserUtil.getGuidFromDict(dictionary, "id", id);
        name = ParserUtil.getStringFromDict(dictionary, "name", name);
        alreadyLoaded = true;
        return true;
    }

    public static Guid idFromDictionary(Dictionary<string, object?>? dictionary) =>
        ParserUtil.getGuidFromDict(dictionary, "id", Guid.Empty);

    /// <summary>Returns a copy of the object. It refers to the same other objects as the original.</summary>
    public static T? shallowCopy<T>(T? model)
        where T : QV_CoreModel => (T?)model?.MemberwiseClone();

    // Neither equality nor hash may depend on the name. Sets and dictionaries would lose the object when its name changes.
    public override bool Equals(object? other) => other is QV_CoreModel model && model.id == id;

    public override int GetHashCode() => id.GetHashCode();

    public override string ToString() => $"[CoreModel: id={id}, name={name}]";
}
