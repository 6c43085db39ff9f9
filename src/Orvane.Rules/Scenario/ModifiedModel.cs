namespace Orvane.Rules;

/// <summary>An object of a war that has modifiers and saves them in its record.</summary>
public abstract class ModifiedModel : QV_CoreModel, IModificator
{
    protected ModifiedModel() { }

    protected ModifiedModel(Guid id)
        : base(id) { }

    public ModificatorList modificators { get; } = new();

    public void addModificator(Modificator modificator) => modificators.add(modificator);

    public void removeModificators(Guid originId, bool force) => modificators.remove(originId, force);

    public void removeModificators(ModificatorEffectType type, bool force) => modificators.remove(type, force);

    public bool hasModificator(ModificatorEffectType type) => modificators.hasEffect(type);

    public ModificatorList modificatorWith(ModificatorEffectType type) => modificators.withEffect(type);

    public ModificatorList getModificators() => new(modificators);

    protected void writeModificators(Dictionary<string, object?> record, string key = "bonus")
    {
        if (modificators.count > 0)
            record[key] = modificators.toDictionary();
    }

    /// <summary>Reads the modifiers. A save contains all of them, including those of the scenario, and no list when there are none. So a
    /// save that is read over its scenario replaces the whole list. Otherwise removed modifiers would come back, and others would count
    /// twice after each loading.</summary>
    protected void readModificators(Dictionary<string, object?> record, bool isLaidOver, string key = "bonus")
    {
        bool given = ParserUtil.find(record, key, out object? listed);
        if (given || isLaidOver)
            modificators.clear(force: true);
        if (given)
            modificators.fromDictionary(listed as Dictionary<string, object?>);
    }
}
