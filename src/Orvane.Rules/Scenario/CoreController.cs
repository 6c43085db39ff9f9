namespace Orvane.Rules;

/// <summary>Owns objects of a war, reads and writes their file, and resolves the references between
/// them when all files have been read.</summary>
public abstract class CoreController
{
    public virtual Dictionary<string, object?> toDictionary() => [];

    public virtual bool fromDictionary(Dictionary<string, object?>? dictionary) => dictionary != null;

    public virtual void updateIdModels(ScenarioController sc) { }
}
