namespace Orvane.Rules;

/// <summary>Carries modifiers: nations, sides, regions, structures, units, stacks, connections, phases, conditions, battles.</summary>
public interface IModificator
{
    void addModificator(Modificator mod);

    /// <summary>Takes away what the object or card effect with this id has placed.</summary>
    void removeModificators(Guid id, bool force);

    void removeModificators(ModificatorEffectType modType, bool force);

    /// <summary>A list of one's own: changing it changes nothing here.</summary>
    ModificatorList getModificators();
}
