namespace Orvane.Rules;

/// <summary>Owns objects of a game, reads and writes their file, and joins their references once every file is read.</summary>
public abstract class CoreController
{
    public virtual Dictionary<string, object?> toDictionary() => [];

    public virtual bool fromDictionary(Dictionary<string, object?>? dictionary) => dictionary != null;

    public virtual void updateIdModels(ScenarioController sc) { }
}
