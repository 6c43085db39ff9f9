namespace Orvane.Rules;

/// <summary>Whatever the data files store has an identity. A bare one is a placeholder: it stands for the object with its id
/// until every file is read.</summary>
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

    /// <summary>Read from a file before. The next file is then laid over what is known: a save over its scenario.</summary>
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

    /// <summary>The copy shares every object that the model refers to.</summary>
    public static T? shallowCopy<T>(T? model)
        where T : QV_CoreModel => (T?)model?.MemberwiseClone();

    // The hash must not move with the name: sets and dictionaries would lose the object.
    public override bool Equals(object? other) => other is QV_CoreModel model && model.id == id;

    public override int GetHashCode() => id.GetHashCode();

    public override string ToString() => $"[CoreModel: id={id}, name={name}]";
}
